namespace Twinsight.Slots;

/// <summary>Observes a tournament and reports by how many places the latest leaderboard moved the player up.</summary>
public sealed class RankDelta : IDisposable
{
    private readonly SlotEvent _tournament;
    private LeaderboardData? _lastLeaderboard;

    public RankDelta(SlotEvent tournament)
    {
        (_tournament, _lastLeaderboard) = (tournament, tournament.Leaderboard);
        tournament.OnUpdated += OnTournamentUpdated;
    }

    /// <summary>The number of places gained, negative if the player fell back; 0 until there are two leaderboards to compare.</summary>
    public int Places { get; private set; }

    /// <summary>Resets the change after the player has seen it.</summary>
    public void Reset() => Places = 0;

    public void Dispose() => _tournament.OnUpdated -= OnTournamentUpdated;

    private void OnTournamentUpdated()
    {
        // The tournament raises the same event for its clock and other changes.
        if (_tournament.Leaderboard is not { } newest || newest == _lastLeaderboard) return;
        Places = _lastLeaderboard is { PlayerRank: >= 0 and var old } && newest.PlayerRank >= 0 ? old - newest.PlayerRank : 0;
        _lastLeaderboard = newest;
    }
}
