namespace Twinsight.Slots;

/// <summary>Settings for all rows of a leaderboard: the medals for the places, and the names of the players.</summary>
/// <param name="trophies">The medals, best first, each with the last place that wins it, from 1.</param>
public sealed class PlayerEntryConfig(IReadOnlyList<(TrophyType Medal, int MaxPlace)> trophies)
{
    // The names of some simulated players are text keys with this prefix.
    private const string WordsKey = "slots_player_";

    /// <summary>Returns the medal for a place, from 0.</summary>
    public TrophyType MedalFor(int place)
    {
        foreach (var (medal, maxPlace) in trophies)
            if (place < maxPlace) return medal;
        return TrophyType.None;
    }

    /// <summary>Returns the name to show in a row. A player without a name is called "You".</summary>
    public static Words FormatName(LeaderboardUserData row)
    {
        if (row.IsPlayer && string.IsNullOrEmpty(SlotsController.Instance.InitializeData.AppStateSender.AuthUserInfo.name)) return "um_slots_me";
        return !row.IsPlayer && row.Name.StartsWith(WordsKey, StringComparison.Ordinal) ? row.Name : Words.Plain(row.Name);
    }
}
