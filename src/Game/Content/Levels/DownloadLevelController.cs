using System.Globalization;

namespace Twinsight.Game;

/// <summary>Downloads single levels, and stores the versions of the downloaded files.</summary>
public sealed class DownloadLevelController(
    IDataService dataService, PriorityLoadManager downloadQueue, FileSaverManager fileSaver, TwinsightAnalytics analytics)
{
    private const string VersionKey = "LevelVersionData.";

    // For copying files on this computer.
    private const int CopyTimeOut = 10;

    private readonly HashSet<string> _queuedOrRunning = [];

    private IDataService Data => dataService;

    private TwinsightAnalytics Analytics => analytics;

    /// <summary>Adds the level's archive to the download queue.</summary>
    /// <param name="placement">The part of the game that needs the level, for analytics.</param>
    /// <param name="tasks">The number of levels being downloaded, for analytics.</param>
    /// <param name="timeOut">The timeout in seconds.</param>
    public void Download(Level level, GameModeType mode, string placement, int tasks, int priority, int timeOut,
        Action<Uid>? onStartDownload, Action<Uid, float>? onProgress, Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError)
    {
        var notes = StartReport(level, mode, placement, tasks);
        downloadQueue.Add(UidOf(level), priority, true,
            notes.Start + onStartDownload, onProgress, notes.Complete + onDownload, notes.Fail + onError, DownloadSource.WebData, timeOut);
    }

    /// <summary>Starts the download of the level's archive immediately.</summary>
    public void DownloadForce(Level level, GameModeType mode, string placement, int tasks, int timeOut,
        Action<Uid>? onStartDownload, Action<Uid, float>? onProgress, Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError)
    {
        var notes = StartReport(level, mode, placement, tasks);
        downloadQueue.AddForce(UidOf(level), true,
            notes.Start + onStartDownload, onProgress, notes.Complete + onDownload, notes.Fail + onError, DownloadSource.WebData, timeOut);
    }

    /// <summary>Copies a level shipped with the program into the data folder.</summary>
    public void DownloadFromStreamingAsset(Level level, Action<Uid, float>? onProgress, Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError)
    {
        downloadQueue.AddForce(UidOf(level), true, null, onProgress, KeepVersion + onDownload, onError, DownloadSource.StreamingAssetData, CopyTimeOut);

        void KeepVersion(Uid uid, HttpAnswer answer) => SetVersion(level);
    }

    public bool Exists(Uid uid) => fileSaver.Exists(uid);

    public bool Exists(Level level) => Exists(UidOf(level));

    /// <summary>Whether the level's download is queued but not started.</summary>
    public bool IsQueued(Level level) => downloadQueue.IsTaskExist(UidOf(level));

    /// <summary>Whether the level's download is queued or running.</summary>
    public bool IsQueuedOrRunning(Level level) => _queuedOrRunning.Contains(level.ContentUrl);

    /// <summary>Returns the version of the level's archive on the disk.</summary>
    public int GetVersion(Level level) => dataService.GetInt(VersionKey + level.ContentUrl, level.v);

    /// <summary>Returns the id of the level's archive.</summary>
    public static Uid UidOf(Level level) => new(level.ContentUrl, level.ContentUrl, level.IsArt ? DataTypes.LevelBundle : DataTypes.LevelZip);

    /// <summary>Rounds up to the next half second.</summary>
    internal static float GetLoadingTime(double seconds)
    {
        double whole = Math.Floor(seconds);
        return (float)(whole + (seconds - whole < 0.5 ? 0.5 : 1));
    }

    private DownloadReport StartReport(Level level, GameModeType mode, string placement, int tasks)
    {
        _queuedOrRunning.Add(level.ContentUrl);
        return new DownloadReport(this, level, mode, placement, tasks);
    }

    private void SetVersion(Level level) => dataService.SetInt(VersionKey + level.ContentUrl, level.v);

    /// <summary>Reports one download to analytics, and saves the version when it is complete.</summary>
    private sealed class DownloadReport(DownloadLevelController levelDownloads, Level level, GameModeType mode, string placement, int tasks)
    {
        private double? _start;

        private string Type => level.IsArt ? "pictavo" : "default";

        private string Version => level.v.ToString(CultureInfo.InvariantCulture);

        public void Start(Uid uid)
        {
            _start = App.Current.Clock.RealNow;
            levelDownloads.Analytics.SendLevelDownloadStarted(level.ContentUrl, placement, Type);
        }

        public void Complete(Uid uid, HttpAnswer answer)
        {
            levelDownloads._queuedOrRunning.Remove(level.ContentUrl);
            levelDownloads.SetVersion(level);
            levelDownloads.Data.SetString("last_downloaded_level", uid.Url);
            levelDownloads.Data.SetString("last_downloaded_level_mode", StringHelper.GetModeString(mode));
            levelDownloads.Analytics.SendLevelDownloadCompleted(level.ContentUrl, Version,
                _start is { } start ? GetLoadingTime(App.Current.Clock.RealNow - start) : -1, Type);
        }

        public void Fail(Uid uid, Exception exception)
        {
            levelDownloads._queuedOrRunning.Remove(level.ContentUrl);
            levelDownloads.Analytics.SendLevelDownloadFailed(level.ContentUrl, Version, tasks, Type);
        }
    }
}
