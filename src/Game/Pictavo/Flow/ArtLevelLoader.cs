namespace Twinsight.Game.Pictavo;

/// <summary>Brings a picture of the picture-pieces game onto the disk and reads it.</summary>
public sealed class ArtLevelLoader(LevelFetcher fetcher, UidResolver pathResolver, GameModeController modes, PreloadController preloader)
{
    /// <summary>Gets the picture with all its pieces. If its file is damaged, that is fetched anew once.</summary>
    /// <exception cref="DownloadException">It could not be had, or something keeps its file.</exception>
    /// <exception cref="DamagedLevelException">Its file can't be read, although it has just come.</exception>
    public async Task<Template> LoadLevel(Level level)
    {
        string file = pathResolver.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData);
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
                Log.Warn($"The file of the picture '{level.ContentUrl}' is damaged, and is fetched anew: {e.Message}");
            }
        }
    }
}
