namespace Twinsight.Game.Pictavo;

/// <summary>The current picture of the picture-pieces game, with counters for analytics.</summary>
public sealed class MainModel
{
    /// <summary>The picture being loaded or played; null until the first one is chosen.</summary>
    public LevelModel? CurrentLevelModel { get; set; }

    /// <summary>The number of pieces placed since the picture was opened.</summary>
    public int MatchSuccessCount { get; set; }

    /// <summary>The number of pieces that returned to the deck.</summary>
    public int MatchFailedCount { get; set; }

    /// <summary>Whether the player has scrolled the deck.</summary>
    public bool IsDeckSwiped { get; set; }

    /// <summary>Resets the counters for a new picture.</summary>
    public void Clear() => (MatchSuccessCount, MatchFailedCount, IsDeckSwiped) = (0, 0, false);
}
