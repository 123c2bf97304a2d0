namespace Twinsight.Game;

/// <summary>Downloads single levels, and reads what lies unpacked on the disk.</summary>
public sealed class DownloadLevelController(IDataService dataService, PriorityLoadManager priorityLoadManager, FileSaverManager fileSaver, TwinsightAnalytics twinsightAnalytics)
{
    /// <summary>Queues the level's archive.</summary>
    /// <param name="placement">Who wants it, for the statistics.</param>
    /// <param name="tasks">How many levels are on their way, for the statistics.</param>
    /// <param name="timeOut">In seconds.</param>
    public void Download(Level level, GameModeType mode, string placement, int tasks, int priority, int timeOut,
        Action<Uid>? onStartDownload, Action<Uid, float>? onProgress, Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError) => throw new NotImplementedException();

    /// <summary>Begins the download at once.</summary>
    public void DownloadForce(Level level, GameModeType mode, string placement, int tasks, int timeOut,
        Action<Uid>? onStartDownload, Action<Uid, float>? onProgress, Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError) => throw new NotImplementedException();

    /// <summary>Copies a level that came with the program into the data folder.</summary>
    public void DownloadFromStreamingAsset(Level level, Action<Uid, float>? onProgress, Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError) => throw new NotImplementedException();

    /// <summary>Reads the layout of an unpacked level.</summary>
    public void LoadLevelJson(Uid uid, Action<Uid, HttpAnswer> onDownload, Action<Uid, Exception> onError) => throw new NotImplementedException();

    public bool Exists(Uid uid) => throw new NotImplementedException();

    public bool Exists(Level level) => throw new NotImplementedException();
}

/// <summary>Knows what a level's archive is called.</summary>
public static class LevelDataTypeHelper
{
    public static DataTypes Get(Level level) => level.IsArt ? DataTypes.LevelBundle : DataTypes.LevelZip;
}
