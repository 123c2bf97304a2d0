namespace Twinsight.Slots;

/// <summary>What all rows of a leaderboard have in common: the places that win a medal, and how players are named.</summary>
public sealed class PlayerEntryConfig
{
    private readonly List<TrophyType> _ranks = [];

    /// <param name="trophies">The medals with the last places, counting from 1, that get them.</param>
    public PlayerEntryConfig(IReadOnlyList<(TrophyType Medal, int MaxPlace)> trophies)
    {
        foreach (var (medal, maxPlace) in trophies)
            while (_ranks.Count < maxPlace) _ranks.Add(medal);
    }

    /// <summary>What a place, counting from 0, wins.</summary>
    public TrophyType MedalFor(int place) => place < _ranks.Count ? _ranks[place] : TrophyType.None;

    /// <summary>What a row is called. A player who has given himself no name is just "You".</summary>
    public static Words FormatName(LeaderboardUserData row) =>
        row.IsPlayer && string.IsNullOrEmpty(SlotsController.Instance.InitializeData.AppStateSender.AuthUserInfo.name) ? "um_slots_me" : Words.Plain(row.Name);
}
