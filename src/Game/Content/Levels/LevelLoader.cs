namespace Twinsight.Game;

/// <summary>Brings the level that is to be played onto the disk and reads its layout.</summary>
public sealed class LevelLoader(
    DownloadLevelController downloadLevelController,
    UidResolver pathResolver,
    PreloadController preloadController,
    GameEventSystem eventSystem,
    GameModeController gameModeController,
    DailyProgressManager dailyProgressManager,
    LiveOpsProgressManager liveOpsProgressManager,
    LoadLevelController loadLevelController)
{
    /// <summary>Answers once, through one of the two.</summary>
    /// <param name="onDownloadError">Hears of the failure, and whether the level could not be fetched or not be read.</param>
    public void LoadLevel(Level? level, Action<PsdLevel> onComplete, LevelLoadError onDownloadError) => throw new NotImplementedException();
}

/// <summary>Hears why a level can't be played.</summary>
/// <param name="errorOnLoad">It could not be fetched.</param>
/// <param name="errorOnGenerate">It was fetched, but it is damaged.</param>
public delegate void LevelLoadError(Exception exception, bool errorOnLoad, bool errorOnGenerate);
