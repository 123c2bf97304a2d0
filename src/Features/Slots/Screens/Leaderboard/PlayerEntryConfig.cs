namespace Twinsight.Slots;

/// <summary>What all rows of a leaderboard have in common: the places that win a medal, and how players are named.</summary>
/// <param name="trophies">The medals with the last places, counting from 1, that get them; the best first.</param>
public sealed class PlayerEntryConfig(IReadOnlyList<(TrophyType Medal, int MaxPlace)> trophies)
{
    // So begins what the house's own players are called, if that is words: the key of a text.
    private const string WordsKey = "slots_player_";

    /// <summary>What a place, counting from 0, wins.</summary>
    public TrophyType MedalFor(int place)
    {
        foreach (var (medal, maxPlace) in trophies)
            if (place < maxPlace) return medal;
        return TrophyType.None;
    }

    /// <summary>What a row is called. A player who has given himself no name is just "You".</summary>
    public static Words FormatName(LeaderboardUserData row)
    {
        if (row.IsPlayer && string.IsNullOrEmpty(SlotsController.Instance.InitializeData.AppStateSender.AuthUserInfo.name)) return "um_slots_me";
        return !row.IsPlayer && row.Name.StartsWith(WordsKey, StringComparison.Ordinal) ? row.Name : Words.Plain(row.Name);
    }
}
