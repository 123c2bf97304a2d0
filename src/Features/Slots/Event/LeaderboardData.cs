namespace Twinsight.Slots;

/// <summary>All who take part in a tournament, the best first.</summary>
public sealed class LeaderboardData
{
    /// <param name="rows">As the server sends them.</param>
    public LeaderboardData(IReadOnlyList<EventLeaderboardResponse> rows)
    {
        // Sorting keeps the server's order where nothing else decides.
        var sorted = rows.OrderByDescending(row => row.ts).ThenBy(row => row.ts == 0 ? 0 : row.tt);
        data = [.. sorted.Select((row, place) => new LeaderboardUserData(PlainName(row.u ?? ""), row.p, row.ts, place))];
        PlayerRank = data.FirstOrDefault(row => row.IsPlayer)?.ServerPosition ?? -1;
    }

    public IReadOnlyList<LeaderboardUserData> data { get; }

    /// <summary>The player's place, counting from 0; -1 when the player is not among them.</summary>
    public int PlayerRank { get; }

    /// <summary>Others have written it: what looks like a tag in it is to be read and not obeyed, and a line break is a blank.</summary>
    private static string PlainName(string name) => string.Concat(name.Select(static letter => char.IsControl(letter) ? ' ' : letter)).Replace("<", "<\u2060");
}

/// <summary>One who takes part.</summary>
/// <param name="IsPlayer">Whether it is the player of this game.</param>
/// <param name="ServerPosition">The place, counting from 0.</param>
public sealed record LeaderboardUserData(string Name, bool IsPlayer, int Score, int ServerPosition);
