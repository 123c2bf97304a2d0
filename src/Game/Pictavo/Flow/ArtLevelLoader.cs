namespace Twinsight.Game.Pictavo;

/// <summary>Downloads and reads a picture of the picture-pieces game.</summary>
public sealed class ArtLevelLoader(LevelFetcher fetcher, UidResolver paths, GameModeController modes, PreloadController preloader)
{
    /// <summary>Returns the picture with all its pieces. A damaged file is downloaded again once.</summary>
    /// <exception cref="DownloadException">The download failed, or the file is locked.</exception>
    /// <exception cref="DamagedLevelException">The file can't be read, even after it was downloaded again.</exception>
    public async Task<Template> LoadLevel(Level level)
    {
        string file = paths.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData);
        for (bool isAnew = false; ; isAnew = true)
        {
            await fetcher.Fetch(level, modes.Mode, waitsForPreloader: true);
            try
            {
                return await LevelFile.Read(file, () => LevelBundle.Read(file));
            }
            catch (DamagedLevelException e)
            {
                preloader.DeleteLevelContent(level, needDeleteLevelFile: true);
                if (isAnew) throw;
                Log.Warn($"The file of the picture '{level.ContentUrl}' is damaged; it is downloaded again: {e.Message}");
            }
        }
    }
}
