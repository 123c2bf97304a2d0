namespace Twinsight.Game.Pictavo;

/// <summary>Starts the next picture.</summary>
/// <remarks>A picture that can't be played is skipped.</remarks>
public static class NextPictureStarter
{
    /// <summary>Returns the next picture; null if there is none, for example before the first catalogue was downloaded.</summary>
    public static LevelModel? Find() => ProjectContext.Require<PictavoProgressManager>() is { Actual: { } level } progress
        && LevelModel.TryCreateForProgressionLevel(level, progress.CompletedLevelsCount, out var model)
        ? model
        : null;

    /// <param name="source">What the player pressed, for analytics.</param>
    /// <param name="start">Receives the action that starts the picture, and may show an ad before calling it.</param>
    /// <param name="onNone">Called when there is no next picture.</param>
    public static void Start(string source, Action<Action> start, Action onNone)
    {
        if (Find() is not { } model)
        {
            onNone();
            return;
        }
        var (analytics, modes) = (ProjectContext.Require<TwinsightAnalytics>(), ProjectContext.Require<GameModeController>());
        modes.IsCompletedJustNow = false;
        modes.SetGameStartSource(GameStartSource.Default);
        analytics.StartSource = source;
        var game = ProjectContext.Require<GamePlayController>();
        game.PrepareGame(model, isMissing =>
        {
            analytics.GameDataError(model.TwsLevelData.ContentUrl, isMissing ? "download_error" : "parse_error", "",
                "Error occurred when trying to start level", "game", "0");
            Start(source, start, onNone);
        });
        start(game.StartGame);
    }
}
