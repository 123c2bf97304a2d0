namespace Twinsight.Game;

/// <summary>Brings a picture of the picture-pieces game onto the disk and reads it.</summary>
public sealed class ArtLevelLoader(
    DownloadLevelController downloadLevelController,
    UidResolver pathResolver,
    PreloadController preloadController,
    GameEventSystem eventSystem,
    GameModeController gameModeController)
{
    /// <summary>Answers once, through one of the two.</summary>
    /// <param name="onComplete">Gets the picture with all its pieces; null when the file holds none.</param>
    public void LoadLevel(Pictavo.LevelModel? levelModel, Action<Template?> onComplete, LevelLoadError onDownloadError) => throw new NotImplementedException();
}
