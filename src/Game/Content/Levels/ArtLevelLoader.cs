namespace Twinsight.Game;

/// <summary>Brings a picture of the picture-pieces game onto the disk and reads it.</summary>
public sealed class ArtLevelLoader(
    DownloadLevelController downloadLevelController,
    UidResolver pathResolver,
    PreloadController preloadController,
    GameEventSystem eventSystem,
    GameModeController gameModeController)
{
    private readonly LevelFetcher _fetcher = new(downloadLevelController, preloadController, eventSystem, gameModeController);

    /// <summary>Answers once, through one of the two.</summary>
    /// <param name="onComplete">Gets the picture with all its pieces; null when the file holds none.</param>
    public void LoadLevel(Pictavo.LevelModel? levelModel, Action<Template?> onComplete, LevelLoadError onDownloadError)
    {
        if (levelModel == null)
        {
            onDownloadError(new Exception("Level is null"), errorOnLoad: true, errorOnGenerate: false);
            return;
        }
        var level = levelModel.TwsLevelData;
        _fetcher.Fetch(level, waitsForPreloader: true, null, () => Read(level, onComplete, exception =>
        {
            onDownloadError(exception, errorOnLoad: false, errorOnGenerate: true);
            // So that the next try downloads it anew.
            preloadController.DeleteLevelContent(level, true);
        }), exception => onDownloadError(exception, errorOnLoad: true, errorOnGenerate: false));
    }

    private void Read(Level level, Action<Template?> onComplete, Action<Exception> onDamaged)
    {
        string file = pathResolver.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData);
        var app = App.Current;
        app.Workers.Run(() =>
        {
            Template? template = null;
            Exception? failure = null;
            try
            {
                template = Pictavo.LevelBundle.Read(file);
            }
            catch (Exception e)
            {
                // Whatever the reader objects to: the player waits for an answer.
                failure = e;
            }
            app.MainThread.Post(() =>
            {
                try
                {
                    if (failure == null) onComplete(template);
                }
                catch (Exception e)
                {
                    failure = e;
                }
                if (failure == null) return;
                Log.Error($"The picture '{level.ContentUrl}' can't be shown; it is downloaded anew the next time.", failure);
                onDamaged(new DownloadException(WebRequestErrorType.Other, failure.Message));
            });
        });
    }
}
