namespace Twinsight.Slots;

/// <summary>The players of a tournament, best first.</summary>
public sealed class LeaderboardData
{
    /// <param name="rows">The rows in the order in which the server sends them.</param>
    public LeaderboardData(IReadOnlyList<EventLeaderboardResponse> rows)
    {
        // The sort is stable: players with equal values stay in the server's order.
        var sorted = rows.OrderByDescending(row => row.ts).ThenBy(row => row.ts == 0 ? 0 : row.tt);
        data = [.. sorted.Select((row, place) => new LeaderboardUserData(PlainName(row.u ?? ""), row.p, row.ts, place))];
        PlayerRank = data.FirstOrDefault(row => row.IsPlayer)?.ServerPosition ?? -1;
    }

    public IReadOnlyList<LeaderboardUserData> data { get; }

    /// <summary>The player's place, from 0; -1 if the player is not on the leaderboard.</summary>
    public int PlayerRank { get; }

    /// <summary>Makes the name of another player safe to display: tags are shown as text, and line breaks become spaces.</summary>
    private static string PlainName(string name) => string.Concat(name.Select(static letter => char.IsControl(letter) ? ' ' : letter)).Replace("<", "<\u2060");
}

/// <summary>A player of a tournament.</summary>
/// <param name="IsPlayer">Whether this is the player of this game.</param>
/// <param name="ServerPosition">The place, from 0.</param>
public sealed record LeaderboardUserData(string Name, bool IsPlayer, int Score, int ServerPosition);
