namespace Twinsight.Slots;

/// <summary>Follows a tournament, and tells how many places its newest leaderboard has brought the player up.</summary>
public sealed class RankDelta : IDisposable
{
    private readonly SlotEvent _tournament;
    private LeaderboardData? _known;

    public RankDelta(SlotEvent tournament)
    {
        (_tournament, _known) = (tournament, tournament.Leaderboard);
        tournament.OnUpdated += Follow;
    }

    /// <summary>Less than 0 when others went past the player; 0 as long as there is nothing to compare.</summary>
    public int Places { get; private set; }

    /// <summary>The player has seen the change.</summary>
    public void Reset() => Places = 0;

    public void Dispose() => _tournament.OnUpdated -= Follow;

    private void Follow()
    {
        // The tournament also tells of its clock and of other news.
        if (_tournament.Leaderboard is not { } newest || newest == _known) return;
        Places = _known is { PlayerRank: >= 0 and var old } && newest.PlayerRank >= 0 ? old - newest.PlayerRank : 0;
        _known = newest;
    }
}
