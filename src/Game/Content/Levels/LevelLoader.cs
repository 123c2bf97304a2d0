namespace Twinsight.Game;

/// <summary>Loads the level to play: downloads its file if necessary, then reads it.</summary>
/// <param name="showProgress">Called with the download progress from 0 to 1.</param>
public sealed class LevelLoader(
    LevelFetcher fetcher,
    LevelReader reader,
    DownloadLevelController levelDownloads,
    PreloadController preloader,
    Action<float> showProgress)
{
    private const int TimeOut = 60;

    /// <summary>Returns the layout of a level. The pictures are read at the same time and are available from the <see cref="LevelReader"/>.</summary>
    /// <param name="isWanted">Called after the download; returns false if the player has left. The reader may already be used for another level then.</param>
    /// <returns>The layout; null if the level is no longer wanted.</returns>
    /// <exception cref="DownloadException">The level could not be downloaded, the disk is full, or the file is locked.</exception>
    /// <exception cref="DamagedLevelException">The level's file can't be read.</exception>
    public async Task<PsdLevel?> LoadLevel(Level level, GameModeType mode, Func<bool> isWanted)
    {
        // Only levels of the ladder are preloaded early enough to be worth waiting for.
        await fetcher.Fetch(level, mode, waitsForPreloader: GameMode.Of(mode) is { HasTokens: true, IsPremium: false }, showProgress);
        if (!isWanted()) return null;
        showProgress(1);
        try
        {
            var layout = await reader.Read(level);
            PreloadNext(mode);
            return layout;
        }
        catch (DownloadException)
        {
            // Delete the partly unpacked level to free disk space.
            preloader.DeleteLevelContent(level, needDeleteLevelFile: false);
            throw;
        }
    }

    /// <summary>Downloads further levels of a mode, one at a time, while the player is in one of them.</summary>
    private void PreloadNext(GameModeType mode)
    {
        if (GameMode.Of(mode).LevelsToPreload.FirstOrDefault(level => !levelDownloads.Exists(level)) is not { } next) return;
        levelDownloads.DownloadForce(next, mode, "preload", preloader.GetActualTaskCount(), TimeOut, null, null, (_, _) =>
        {
            if (levelDownloads.Exists(next)) PreloadNext(mode);
        }, null);
    }
}
