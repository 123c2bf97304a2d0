namespace Twinsight.Game.Pictavo;

/// <summary>Brings a picture of the picture-pieces game onto the disk and reads it.</summary>
public sealed class ArtLevelLoader(LevelFetcher fetcher, UidResolver pathResolver, GameModeController modes)
{
    /// <summary>Gets the picture with all its pieces; null when the file holds none.</summary>
    /// <exception cref="DownloadException">It could not be had, or something keeps its file.</exception>
    /// <exception cref="DamagedLevelException">Its file can't be read.</exception>
    public async Task<Template?> LoadLevel(Level level)
    {
        await fetcher.Fetch(level, modes.Mode, waitsForPreloader: true);
        string file = pathResolver.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData);
        return await LevelFile.Read(file, () => LevelBundle.Read(file));
    }
}
