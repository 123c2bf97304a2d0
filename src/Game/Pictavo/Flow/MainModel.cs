namespace Twinsight.Game.Pictavo;

/// <summary>Which picture is being put together, and what the statistics want to know of it.</summary>
public sealed class MainModel
{
    /// <summary>The picture that is prepared or played; null until one was chosen.</summary>
    public LevelModel? CurrentLevelModel { get; set; }

    /// <summary>How many pieces were placed since the picture was opened.</summary>
    public int MatchSuccessCount { get; set; }

    /// <summary>How many pieces went back to the deck.</summary>
    public int MatchFailedCount { get; set; }

    /// <summary>Whether the player looked through the deck.</summary>
    public bool IsDeckSwiped { get; set; }

    /// <summary>A picture is opened: everything is counted anew.</summary>
    public void Clear() => (MatchSuccessCount, MatchFailedCount, IsDeckSwiped) = (0, 0, false);
}
