namespace Twinsight.Game;

/// <summary>Downloads the next levels in advance, and deletes files of levels that are no longer needed.</summary>
public sealed class PreloadController(
    PreloadSettings settings,
    DownloadLevelController levelDownloads,
    GameEventSystem gameEvents,
    Ladders ladders,
    FileSaverManager fileSaver,
    PremiumProgressManager premiumProgress,
    PictavoProgressManager pictavoProgressManager,
    PaintpairHelper paintpair,
    LevelProgressProvider levelProgress)
{
    // If the disk was the problem, retry less often: it may fail again, and the server has to paint each level again for every attempt.
    private const double _TimeInterval = 10, DiskRetryInterval = 60;
    private const float _PercentFromCountForPremiumLevels = 0.1f, _PercentFromCountForArtLevels = 0.5f;
    private const int TimeOut = 60, UpdatePriorityOffset = 10_000;

    private static readonly string[] LevelFolders = ["lc", "levels", "levels_content", "levels_story", "sm", "paintpairs", "dc", "events"];

    // Folders without access belong to another user or are just being deleted, so skip them.
    private static readonly EnumerationOptions AllBelow = new() { RecurseSubdirectories = true, IgnoreInaccessible = true };

    private readonly Dictionary<string, PreloadState> _states = [];

    // Levels that neither the server nor the program has. They are not requested again until there is a new catalogue.
    private readonly HashSet<string> _missing = [];

    private LevelsContent? _levelsContent;
    private double _retryAt = double.PositiveInfinity;

    public void Initialize() => gameEvents.CompleteLevelEvent += OnCompleteTwsLevel;

    /// <summary>Uses a new catalogue, and downloads the levels that the player needs next.</summary>
    public void OnUpdateJsonContent(LevelsContent levelsContent)
    {
        _levelsContent = levelsContent;
        _states.Clear();
        _missing.Clear();
        DeleteExcessLevels(levelsContent);
        PreloadAll();
    }

    /// <summary>Returns the number of levels on the disk.</summary>
    public int GetDownloadLevelsCount() => FindStoredLevels().Count;

    public int GetCountLevelsToDownload() => App.Current.Http.Reachability == Reachability.LocalNetwork ? settings.CountFromWifi : settings.CountFromLocal;

    /// <summary>Whether the level's archive is on the disk.</summary>
    public bool Exist(Level level) => levelDownloads.Exists(level);

    public bool ExistZip(string levelUrl) => levelDownloads.Exists(new Uid(levelUrl, levelUrl, DataTypes.LevelZip));

    public PreloadState GetPreloadState(Level level)
    {
        if (_states.TryGetValue(level.ContentUrl, out var state)) return state;
        return _states[level.ContentUrl] = new PreloadState(Exist(level), false);
    }

    /// <summary>Returns the download progress of a level, from 0 to 1.</summary>
    public float GetProgress(Level level) => GetPreloadState(level).Progress;

    public LevelState GetLevelState(Level? level)
    {
        if (level == null || !_states.TryGetValue(level.ContentUrl, out var state)) return LevelState.Null;
        if (state.Exist) return LevelState.Available;
        return state.IsLoading && ApplicationUtils.IsInternetConnection ? LevelState.Download : LevelState.Null;
    }

    public void PreloadLevel(Level level) => DownloadLevel(level, -1);

    /// <summary>Whether starting this level leads to the next one instead, because neither the program nor the server has its file.</summary>
    public bool ShouldSkip(Level level) => _missing.Contains(level.ContentUrl) && ApplicationUtils.IsInternetConnection;

    /// <summary>Returns the number of levels that are queued or being downloaded.</summary>
    public int GetActualTaskCount() => _states.Values.Count(state => state.IsLoading);

    /// <summary>Deletes the unpacked files of a level, and optionally its archive.</summary>
    public void DeleteLevelContent(Level level, bool needDeleteLevelFile)
    {
        if (needDeleteLevelFile) fileSaver.Delete(DownloadLevelController.UidOf(level));
        fileSaver.DeleteDirectory(new Uid(level.ContentUrl, level.ContentUrl, DataTypes.LevelPath));
    }

    public bool IsCompleted(Level level)
    {
        if (level.IsArt) return pictavoProgressManager.IsCompleted(level.ContentUrl);
        return level.IsPremium ? premiumProgress.IsCompleted(level) : ladders.Current.IsComplete(level.ContentUrl, level.Index);
    }

    /// <summary>Returns all levels found in the data folder.</summary>
    private static List<Level> FindStoredLevels()
    {
        string root = App.Current.Files.DataFolder;
        return
        [
            .. from folder in LevelFolders
               let place = Path.Combine(root, folder)
               where Directory.Exists(place)
               from file in Directory.EnumerateFiles(place, "*", AllBelow)
               let kind = Path.GetExtension(file)
               where kind is ".zip" or ".bundle"
               select new Level('/' + Path.ChangeExtension(Path.GetRelativePath(root, file), null).Replace('\\', '/'), false, 0) { IsArt = kind == ".bundle" },
        ];
    }

    /// <summary>
    /// Deletes levels if there are too many on the disk: first levels that are won, then daily levels of other days, then all others.
    /// Levels in progress are kept.
    /// </summary>
    private void DeleteExcessLevels(LevelsContent levelsContent)
    {
        var stored = FindStoredLevels();
        if (stored.Count <= settings.MaxCount) return;
        // The first level of the next day is downloaded a day early.
        (int, int)[] days = [.. from date in (DateTime[])[DateHelper.Now, DateHelper.Now.AddDays(1)] select (date.Day, date.Month)];
        // Repetitions of a level have ids of their own but share its file, so compare the paths.
        var begun = (levelsContent.TwsLevels?.levels ?? []).Concat(stored).Where(IsStarted).Select(static level => level.ContentUrl).ToHashSet();
        Func<Level, bool>[] unneeded =
        [
            // The index on the ladder is unknown for a file, so check the wins saved for the level itself.
            level => ladders.ByDifficulty.IsComplete(level.ContentUrl, 0) || premiumProgress.IsCompleted(level.ContentUrl)
                || pictavoProgressManager.IsCompleted(level.ContentUrl),
            level => level.ContentUrl.StartsWith("/dc/", StringComparison.Ordinal) && DailyLevels.ParseDate(level.ContentUrl) is { } day
                && !days.Contains((day.Day, day.Month)),
            static _ => true,
        ];
        foreach (var isUnneeded in unneeded)
        {
            if (stored.Count <= settings.MaxCount) return;
            foreach (var level in stored.FindAll(level => isUnneeded(level) && !begun.Contains(level.ContentUrl)))
            {
                DeleteLevelContent(level, true);
                stored.Remove(level);
            }
        }
    }

    private void PreloadAll()
    {
        if (_levelsContent is not { } levelsContent) return;
        if (DevicePrefsManager.IsAbDifficultSelector)
        {
            int count = GetCountLevelsToDownload() / 3;
            Preload(count, ladders.ByDifficulty.FindActualLevel(DifficultySelectorState.Easy), levelsContent.EasyLevels);
            Preload(count, ladders.ByDifficulty.FindActualLevel(DifficultySelectorState.Medium), levelsContent.MediumLevels);
            Preload(count, ladders.ByDifficulty.FindActualLevel(DifficultySelectorState.Hard), levelsContent.HardLevels);
        }
        else Preload(GetCountLevelsToDownload(), ladders.Main.FindActualLevel(), levelsContent.TwsLevels);
        if (RemoteValues.PremiumLevelsEnabled.IsOn && levelsContent.PremiumLevelsAvailable)
            PreloadPremium(premiumProgress.Actual ?? premiumProgress.First);
        if (paintpair.IsEnabled && levelsContent.ArtLevelsAvailable) PreloadArt();
    }

    private void PreloadPremium(Level? start) => Preload(GetShareOfCount(_PercentFromCountForPremiumLevels), start, _levelsContent?.PremiumLevels);

    private void PreloadArt() =>
        Preload(GetShareOfCount(_PercentFromCountForArtLevels), pictavoProgressManager.Actual ?? pictavoProgressManager.First, _levelsContent?.ArtLevels);

    private int GetShareOfCount(float share) => (int)MathF.Ceiling(GetCountLevelsToDownload() * share);

    /// <summary>Downloads levels of a list, beginning with the start level. The first level is a tutorial, so the second follows the last one.</summary>
    private void Preload(int count, Level? start, Levels? list)
    {
        if (start == null || list?.levels is not { } levels || levels.IndexOf(start) is var first && first < 0) return;
        for (int i = first; i < first + count; i++)
        {
            if (i < levels.Count) DownloadLevel(levels[i], -i);
            else if (levels.Count > 1) DownloadLevel(levels[(i - 1) % (levels.Count - 1) + 1], -i);
        }
    }

    private void DownloadLevel(Level level, int priority)
    {
        if (_missing.Contains(level.ContentUrl)) return;
        var state = GetPreloadState(level);
        if (IsExistActualVersion(level))
        {
            state.End(true);
            return;
        }
        if (state.IsLoading || (!settings.PreloadCompletedLevel && IsCompleted(level))) return;
        state.Begin();
        // Updates of existing levels have to wait until all missing levels are downloaded.
        if (Exist(level)) priority -= UpdatePriorityOffset;
        if (level.l != 0) levelDownloads.DownloadFromStreamingAsset(level, OnProgress, OnDownload, OnError);
        else levelDownloads.Download(level, GameModeType.Default, "preload", GetActualTaskCount(), priority, TimeOut, null, OnProgress,
            OnDownload, OnError);

        void OnProgress(Uid uid, float progress) => state.Progress = progress;

        void OnDownload(Uid uid, HttpAnswer answer) => Finish(level, Exist(level));

        void OnError(Uid uid, Exception exception)
        {
            var reason = WebRequestErrorHandler.GetErrorType(exception);
            bool isMissing = reason == WebRequestErrorType.FileNotFound;
            if (isMissing && level.l != 0)
            {
                // The level should have been shipped with the program; try the server instead.
                level.l = 0;
                state.End(Exist(level));
                DownloadLevel(level, priority);
                return;
            }
            if (Exist(level))
            {
                // The older version on the disk is good enough until there is a new catalogue.
                Finish(level, true);
                return;
            }
            bool isNews = isMissing && _missing.Add(level.ContentUrl);
            Finish(level, false);
            if (!isMissing) RetryLater(reason is WebRequestErrorType.DiskFull or WebRequestErrorType.Held ? DiskRetryInterval : _TimeInterval);
            else if (isNews) gameEvents.CompleteLevel(level, true);
        }
    }

    /// <summary>Whether the level is on the disk in its current version. A level in progress is not updated.</summary>
    private bool IsExistActualVersion(Level level) => Exist(level) && (levelDownloads.GetVersion(level) == level.v || IsStarted(level));

    private bool IsStarted(Level level) => level.IsArt
        ? pictavoProgressManager.IsStarted(level)
        : GameMode.All.Any(mode => levelProgress.Service.LevelProgress(level, mode.Mode) > 0);

    /// <summary>Updates the state of a level after its download and raises the event for it.</summary>
    private void Finish(Level level, bool exists)
    {
        // A new catalogue may have replaced the state object during the download.
        GetPreloadState(level).End(exists);
        gameEvents.ChangeLevelDownloadState(level, exists ? LevelState.Available : LevelState.Null);
    }

    private void RetryLater(double seconds)
    {
        double at = App.Current.Clock.Now + seconds;
        if (at >= _retryAt) return;
        _retryAt = at;
        Tween.Call(seconds, () =>
        {
            // An earlier retry has replaced this one.
            if (_retryAt != at) return;
            _retryAt = double.PositiveInfinity;
            PreloadAll();
        });
    }

    private void OnCompleteTwsLevel(Level level, bool withError)
    {
        var next = level.IsPremium ? premiumProgress.GetNextActual(level) : ladders.Current.GetNextActual(level);
        if (next == null) return;
        if (next.IsPremium) PreloadPremium(next);
        else Preload(GetCountLevelsToDownload(), next,
            DevicePrefsManager.IsAbDifficultSelector ? _levelsContent?.GetAllLevelsByDifficult(level) : _levelsContent?.TwsLevels);
        DeleteLevelContent(level, settings.DeleteCompletedLevelZip);
    }

    /// <summary>Called when a picture of the picture-pieces game is finished: deletes its files and downloads the next ones.</summary>
    public void OnCompleteArtLevel(Level level)
    {
        PreloadArt();
        DeleteLevelContent(level, true);
    }
}

/// <summary>The download state of a level's archive.</summary>
public sealed class PreloadState(bool exist, bool isLoading)
{
    /// <summary>Whether the archive is on the disk.</summary>
    public bool Exist { get; private set; } = exist;

    /// <summary>Whether the archive is queued or being downloaded.</summary>
    public bool IsLoading { get; private set; } = isLoading;

    /// <summary>Raised with the new <see cref="Progress"/>.</summary>
    public event Action<float>? Progressed;

    /// <summary>The download progress from 0 to 1.</summary>
    public float Progress
    {
        get;
        set
        {
            field = value;
            Progressed?.Invoke(value);
        }
    } = exist ? 1 : 0;

    internal void Begin() => IsLoading = true;

    internal void End(bool exists) => (Exist, IsLoading, Progress) = (exists, false, exists ? 1 : 0);
}
