namespace Twinsight.Game;

/// <summary>The ladders of the main game, of which the player climbs one.</summary>
/// <param name="Main">One ladder with all levels.</param>
/// <param name="ByDifficulty">A ladder for each difficulty, for players who choose one before each level.</param>
public sealed record Ladders(DefaultProgressManager Main, DifficultySelectorProgressManager ByDifficulty)
{
    /// <summary>The ladder that the player climbs. It is fixed once all A/B tests have started.</summary>
    public ProgressManager Current => DevicePrefsManager.IsAbDifficultSelector ? ByDifficulty : Main;
}
