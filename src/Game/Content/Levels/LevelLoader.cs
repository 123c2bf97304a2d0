namespace Twinsight.Game;

/// <summary>Brings the level that is to be played onto the disk, and has it read.</summary>
public sealed class LevelLoader(
    DownloadLevelController downloadLevelController,
    LevelReader reader,
    PreloadController preloadController,
    GameEventSystem eventSystem,
    GameModeController gameModeController,
    DailyProgressManager dailyProgressManager,
    LiveOpsProgressManager liveOpsProgressManager,
    LoadLevelController? loadLevelController)
{
    private const int TimeOut = 60;

    private readonly LevelFetcher _fetcher = new(downloadLevelController, preloadController, eventSystem, gameModeController);

    /// <summary>Answers once, through one of the two.</summary>
    public void LoadLevel(Level? level, Action<PsdLevel> onComplete, LevelLoadError onDownloadError)
    {
        if (level == null)
        {
            onDownloadError(new Exception("Level is null"), errorOnLoad: true, errorOnGenerate: false);
            return;
        }
        // Only the levels of the ladder are preloaded in time.
        bool waits = gameModeController.Mode is GameModeType.Default or GameModeType.Random or GameModeType.Replay;
        _fetcher.Fetch(level, waits, (_, share) => loadLevelController?.SetBarValue(share), () =>
        {
            loadLevelController?.SetBarValue(1);
            reader.Read(level, (layout, failure) => Show(level, layout, failure, onComplete, exception =>
            {
                bool isDamaged = exception.Type != WebRequestErrorType.DiskFull;
                // So that the next try downloads it anew, or has the room that half a level takes.
                preloadController.DeleteLevelContent(level, isDamaged);
                onDownloadError(exception, errorOnLoad: !isDamaged, errorOnGenerate: isDamaged);
            }));
        }, exception => onDownloadError(exception, errorOnLoad: true, errorOnGenerate: false));
    }

    private void Show(Level level, PsdLevel? layout, Exception? failure, Action<PsdLevel> onComplete, Action<DownloadException> onFailed)
    {
        try
        {
            onComplete(layout ?? throw failure ?? new InvalidDataException("The level's layout is empty."));
        }
        catch (Exception e)
        {
            bool isFull = Files.IsDiskFull(e);
            Log.Error($"The level '{level.ContentUrl}' can't be shown; it is {(isFull ? "unpacked" : "downloaded")} anew the next time.", e);
            onFailed(new DownloadException(isFull ? WebRequestErrorType.DiskFull : WebRequestErrorType.Other, e.Message));
            return;
        }
        if (gameModeController.Mode == GameModeType.LiveOps) PreloadEvent();
        else if (gameModeController.Mode == GameModeType.Daily) PreloadDay();
    }

    /// <summary>Fetches the other levels of the day while the player is in one of them, one by one: the next is wanted first.</summary>
    private void PreloadDay()
    {
        if (dailyProgressManager.Actual is not DailyLevel actual) return;
        int next = dailyProgressManager.GetProgress(actual.Date).Actual;
        foreach (var level in dailyProgressManager.GetLevels(actual.Date) ?? [])
        {
            if (level.Place <= next || downloadLevelController.Exists(level)) continue;
            Preload(level, GameModeType.Daily, (_, _) =>
            {
                if (downloadLevelController.Exists(level)) PreloadDay();
            });
            return;
        }
    }

    /// <summary>Fetches the later levels of the event's stage.</summary>
    private void PreloadEvent()
    {
        if (liveOpsProgressManager.Actual is not { } actual) return;
        foreach (var level in liveOpsProgressManager.GetLevels(actual.ContentUrl.Split('_')[0]) ?? [])
            if (level.v > actual.v) Preload(level, GameModeType.LiveOps);
    }

    private void Preload(Level level, GameModeType mode, Action<Uid, HttpAnswer>? done = null)
    {
        if (!downloadLevelController.Exists(level))
            downloadLevelController.DownloadForce(level, mode, "preload", preloadController.GetActualTaskCount(), TimeOut, null, null, done, null);
    }
}

/// <summary>Hears why a level can't be played.</summary>
/// <param name="errorOnLoad">It could not be fetched.</param>
/// <param name="errorOnGenerate">It was fetched, but it is damaged.</param>
public delegate void LevelLoadError(Exception exception, bool errorOnLoad, bool errorOnGenerate);
