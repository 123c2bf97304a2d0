namespace Twinsight.Game.Pictavo;

/// <summary>Begins the picture that comes next.</summary>
/// <remarks>Where one can't be played, the one after it takes its place.</remarks>
public static class NextPicture
{
    /// <summary>Null when there is none, such as before the first list has come.</summary>
    public static LevelModel? Find() => ProjectContext.Require<PictavoProgressManager>() is { Actual: { } level } progress
        && LevelModel.TryCreateForProgressionLevel(level, progress.CompletedLevelsCount, out var model)
        ? model
        : null;

    /// <param name="source">What the player pressed, for the statistics.</param>
    /// <param name="start">Is handed what begins the picture; an ad may come before.</param>
    /// <param name="onNone">There is no picture any more.</param>
    public static void Begin(string source, Action<Action> start, Action onNone)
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
            Begin(source, start, onNone);
        });
        start(game.StartGame);
    }
}
