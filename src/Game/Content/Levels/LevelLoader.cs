namespace Twinsight.Game;

/// <summary>Brings the level that is to be played onto the disk, and has it read.</summary>
/// <param name="showProgress">Hears how much of the level has come, from 0 to 1.</param>
public sealed class LevelLoader(
    LevelFetcher fetcher,
    LevelReader reader,
    DownloadLevelController downloadLevelController,
    PreloadController preloadController,
    DailyProgressManager dailyProgressManager,
    LiveOpsProgressManager liveOpsProgressManager,
    Action<float> showProgress)
{
    private const int TimeOut = 60;

    /// <summary>Gets the layout of a level; its pictures are read with it, and wait in the reader.</summary>
    /// <exception cref="DownloadException">The level could not be had, or the disk has no room for it.</exception>
    /// <exception cref="DamagedLevelException">Its file can't be read.</exception>
    public async Task<PsdLevel> LoadLevel(Level level, GameModeType mode)
    {
        // Only the levels of the ladder are preloaded in time.
        await fetcher.Fetch(level, mode, waitsForPreloader: GameMode.Of(mode) is { HasTokens: true, IsPremium: false }, showProgress);
        showProgress(1);
        try
        {
            var layout = await reader.Read(level);
            if (mode == GameModeType.LiveOps) PreloadEvent();
            else if (mode == GameModeType.Daily) PreloadDay();
            return layout;
        }
        catch (DownloadException)
        {
            // Half a level takes room too.
            preloadController.DeleteLevelContent(level, needDeleteLevelFile: false);
            throw;
        }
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
