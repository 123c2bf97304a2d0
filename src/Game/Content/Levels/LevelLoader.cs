namespace Twinsight.Game;

/// <summary>Brings the level that is to be played onto the disk, and has it read.</summary>
/// <param name="showProgress">Hears how much of the level has come, from 0 to 1.</param>
public sealed class LevelLoader(
    LevelFetcher fetcher,
    LevelReader reader,
    DownloadLevelController downloadLevelController,
    PreloadController preloadController,
    Action<float> showProgress)
{
    private const int TimeOut = 60;

    /// <summary>Gets the layout of a level; its pictures are read with it, and wait in the reader.</summary>
    /// <param name="isWanted">Asked when the level has come. If the player has left, another one may be in the reader by then.</param>
    /// <returns>Nothing for a level that nobody wants any more.</returns>
    /// <exception cref="DownloadException">The level could not be had, the disk has no room for it, or something keeps its file.</exception>
    /// <exception cref="DamagedLevelException">Its file can't be read.</exception>
    public async Task<PsdLevel?> LoadLevel(Level level, GameModeType mode, Func<bool> isWanted)
    {
        // Only the levels of the ladder are preloaded in time.
        await fetcher.Fetch(level, mode, waitsForPreloader: GameMode.Of(mode) is { HasTokens: true, IsPremium: false }, showProgress);
        if (!isWanted()) return null;
        showProgress(1);
        try
        {
            var layout = await reader.Read(level);
            FetchAhead(mode);
            return layout;
        }
        catch (DownloadException)
        {
            // Half a level takes room too.
            preloadController.DeleteLevelContent(level, needDeleteLevelFile: false);
            throw;
        }
    }

    /// <summary>Fetches further levels of a mode while the player is in one of them, one by one.</summary>
    private void FetchAhead(GameModeType mode)
    {
        if (GameMode.Of(mode).LevelsAhead.FirstOrDefault(level => !downloadLevelController.Exists(level)) is not { } next) return;
        downloadLevelController.DownloadForce(next, mode, "preload", preloadController.GetActualTaskCount(), TimeOut, null, null, (_, _) =>
        {
            if (downloadLevelController.Exists(next)) FetchAhead(mode);
        }, null);
    }
}
