namespace Twinsight.Game;

/// <summary>Has the next levels ready before the player comes to them, and clears away those that are done.</summary>
public sealed class PreloadController(
    PreloadSettings settings,
    DownloadLevelController downloadLevelController,
    GameEventSystem eventSystem,
    DifficultySelectorProgressManager difficultySelectorProgressManager,
    DefaultProgressManager defaultProgressManager,
    FileSaverManager fileSaver,
    PremiumProgressManager premiumProgressManager,
    PictavoProgressManager pictavoProgressManager,
    PaintpairHelper paintpairHelper,
    LevelProgressProvider levelProgress)
{
    // What the disk refused it may refuse again and again, and each level is painted anew for that.
    private const double _TimeInterval = 10, RefusedInterval = 60;
    private const float _PercentFromCountForPremiumLevels = 0.1f, _PercentFromCountForArtLevels = 0.5f;
    private const int TimeOut = 60, Renewal = 10_000;

    private static readonly string[] LevelFolders = ["lc", "levels", "levels_content", "levels_story", "sm", "paintpairs", "dc", "events"];

    // A folder that nobody may look into is passed by: it belongs to another user, or is just being deleted.
    private static readonly EnumerationOptions AllBelow = new() { RecurseSubdirectories = true, IgnoreInaccessible = true };

    private readonly Dictionary<string, PreloadState> _states = [];

    // Neither the server nor the program has them, so nobody asks again before there is a new catalogue.
    private readonly HashSet<string> _missing = [];

    private LevelsContent? _levelsContent;
    private bool _isRetrying;

    public void Initialize() => eventSystem.CompleteLevelEvent += OnCompleteTwsLevel;

    /// <summary>Takes a new catalogue, and fetches what the player needs next of it.</summary>
    public void OnUpdateJsonContent(LevelsContent levelsContent)
    {
        _levelsContent = levelsContent;
        _states.Clear();
        _missing.Clear();
        KeepWithinLimit(levelsContent);
        PreloadAll();
    }

    /// <summary>How many levels lie on the disk.</summary>
    public int GetDownloadLevelsCount() => StoredLevels().Count;

    public int GetCountLevelsToDownload() => App.Current.Http.Reachability == Reachability.LocalNetwork ? settings.CountFromWifi : settings.CountFromLocal;

    /// <summary>Whether the level's archive lies on the disk.</summary>
    public bool Exist(Level level) => downloadLevelController.Exists(level);

    public bool ExistZip(string levelUrl) => downloadLevelController.Exists(new Uid(levelUrl, levelUrl, DataTypes.LevelZip));

    public PreloadState GetPreloadState(Level level)
    {
        if (_states.TryGetValue(level.ContentUrl, out var state)) return state;
        return _states[level.ContentUrl] = new PreloadState(Exist(level), false);
    }

    /// <summary>How much of the level has come, from 0 to 1.</summary>
    public float GetProgress(Level level) => GetPreloadState(level).Progress;

    public LevelState GetLevelState(Level? level)
    {
        if (level == null || !_states.TryGetValue(level.ContentUrl, out var state)) return LevelState.Null;
        if (state.Exist) return LevelState.Available;
        return state.IsLoading && ApplicationUtils.IsInternetConnection ? LevelState.Download : LevelState.Null;
    }

    public void PreloadLevel(Level level) => DownloadLevel(level, -1);

    /// <summary>Whether the next one takes the level's place when it is begun, since neither the program nor its server has it.</summary>
    public bool IsPassedOver(Level level) => _missing.Contains(level.ContentUrl) && ApplicationUtils.IsInternetConnection;

    /// <summary>How many levels are on their way.</summary>
    public int GetActualTaskCount() => _states.Values.Count(state => state.IsLoading);

    /// <summary>Deletes what was unpacked of a level, and its archive when asked to.</summary>
    public void DeleteLevelContent(Level level, bool needDeleteLevelFile)
    {
        if (needDeleteLevelFile) fileSaver.Delete(DownloadLevelController.UidOf(level));
        fileSaver.DeleteDirectory(new Uid(level.ContentUrl, level.ContentUrl, DataTypes.LevelPath));
    }

    public bool IsCompleted(Level level)
    {
        if (level.IsArt) return pictavoProgressManager.IsCompleted(level.ContentUrl);
        return level.IsPremium ? premiumProgressManager.IsCompleted(level) : LadderProgress.IsComplete(level.ContentUrl, level.Index);
    }

    private ProgressManager LadderProgress => DevicePrefsManager.IsAbDifficultSelector ? difficultySelectorProgressManager : defaultProgressManager;

    /// <summary>The levels below the folders in which they lie.</summary>
    private static List<Level> StoredLevels()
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
    /// Makes room when too many levels lie on the disk: first those that are won go, then those
    /// of other days, and if that is not enough, all that nobody has begun.
    /// </summary>
    private void KeepWithinLimit(LevelsContent content)
    {
        var stored = StoredLevels();
        if (stored.Count <= settings.MaxCount) return;
        // Tomorrow's first level comes a day early.
        (int, int)[] days = [.. from date in (DateTime[])[DateHelper.Now, DateHelper.Now.AddDays(1)] select (date.Day, date.Month)];
        // A repeated level is begun under another name, and lies in the same file.
        var begun = (content.TwsLevels?.levels ?? []).Concat(stored).Where(IsBegun).Select(static level => level.ContentUrl).ToHashSet();
        Func<Level, bool>[] unneeded =
        [
            // By the level's own wins: its place on the ladder can't be told from a file.
            level => difficultySelectorProgressManager.IsComplete(level.ContentUrl, 0) || premiumProgressManager.IsCompleted(level.ContentUrl)
                || pictavoProgressManager.IsCompleted(level.ContentUrl),
            level => level.ContentUrl.StartsWith("/dc/", StringComparison.Ordinal) && DailyLevels.DayOf(level.ContentUrl) is { } day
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
        if (_levelsContent is not { } content) return;
        if (DevicePrefsManager.IsAbDifficultSelector)
        {
            int count = GetCountLevelsToDownload() / 3;
            Preload(count, difficultySelectorProgressManager.FindActualLevel(DifficultySelectorState.Easy), content.EasyLevels);
            Preload(count, difficultySelectorProgressManager.FindActualLevel(DifficultySelectorState.Medium), content.MediumLevels);
            Preload(count, difficultySelectorProgressManager.FindActualLevel(DifficultySelectorState.Hard), content.HardLevels);
        }
        else Preload(GetCountLevelsToDownload(), defaultProgressManager.FindActualLevel(), content.TwsLevels);
        if (DevicePrefsManager.IsPremiumEnabled && content.PremiumLevelsAvailable)
            PreloadPremium(premiumProgressManager.Actual ?? premiumProgressManager.First);
        if (paintpairHelper.IsEnabled && content.ArtLevelsAvailable) PreloadArt();
    }

    private void PreloadPremium(Level? start) => Preload(ShareOfCount(_PercentFromCountForPremiumLevels), start, _levelsContent?.PremiumLevels);

    private void PreloadArt() =>
        Preload(ShareOfCount(_PercentFromCountForArtLevels), pictavoProgressManager.Actual ?? pictavoProgressManager.First, _levelsContent?.ArtLevels);

    private int ShareOfCount(float share) => (int)MathF.Ceiling(GetCountLevelsToDownload() * share);

    /// <summary>Fetches some levels of a list, the nearest first. After the last it goes on with the second, because the first is a tutorial.</summary>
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
        // A newer version waits until all that is missing has come.
        if (Exist(level)) priority -= Renewal;
        if (level.l != 0) downloadLevelController.DownloadFromStreamingAsset(level, OnProgress, OnDownload, OnError);
        else downloadLevelController.Download(level, GameModeType.Default, "preload", GetActualTaskCount(), priority, TimeOut, null, OnProgress,
            OnDownload, OnError);

        void OnProgress(Uid uid, float progress) => state.Progress = progress;

        void OnDownload(Uid uid, HttpAnswer answer) => Finish(level, Exist(level));

        void OnError(Uid uid, Exception exception)
        {
            var reason = WebRequestErrorHandler.GetErrorType(exception);
            bool isMissing = reason == WebRequestErrorType.FileNotFound;
            if (isMissing && level.l != 0)
            {
                // It should have come with the program; perhaps the server has it.
                level.l = 0;
                state.End(Exist(level));
                DownloadLevel(level, priority);
                return;
            }
            if (Exist(level))
            {
                // The older version will do, until there is a new catalogue.
                Finish(level, true);
                return;
            }
            bool isNews = isMissing && _missing.Add(level.ContentUrl);
            Finish(level, false);
            if (!isMissing) RetryLater(reason is WebRequestErrorType.DiskFull or WebRequestErrorType.Held ? RefusedInterval : _TimeInterval);
            else if (isNews) eventSystem.CompleteLevel(level, true);
        }
    }

    /// <summary>Whether the level lies on the disk as the catalogue has it now. One that the player has begun stays as it was.</summary>
    private bool IsExistActualVersion(Level level) => Exist(level) && (downloadLevelController.GetVersion(level) == level.v || IsBegun(level));

    private bool IsBegun(Level level) => level.IsArt
        ? pictavoProgressManager.IsBegun(level)
        : GameMode.All.Any(mode => levelProgress.Service.LevelProgress(level, mode.Mode) > 0);

    /// <summary>Tells whoever waits for the level how its download ended.</summary>
    private void Finish(Level level, bool exists)
    {
        // After a new catalogue there may be another record than when the download began.
        GetPreloadState(level).End(exists);
        eventSystem.ChangeLevelDownloadState(level, exists ? LevelState.Available : LevelState.Null);
    }

    private void RetryLater(double seconds)
    {
        if (_isRetrying) return;
        _isRetrying = true;
        Tween.Call(seconds, () =>
        {
            _isRetrying = false;
            PreloadAll();
        });
    }

    private void OnCompleteTwsLevel(Level level, bool withError)
    {
        var next = level.IsPremium ? premiumProgressManager.GetNextActual(level) : LadderProgress.GetNextActual(level);
        if (next == null) return;
        if (next.IsPremium) PreloadPremium(next);
        else Preload(GetCountLevelsToDownload(), next,
            DevicePrefsManager.IsAbDifficultSelector ? _levelsContent?.GetAllLevelsByDifficult(level) : _levelsContent?.TwsLevels);
        DeleteLevelContent(level, settings.DeleteCompletedLevelZip);
    }

    /// <summary>A picture of the picture-pieces game is done with.</summary>
    public void OnCompleteArtLevel(Level level)
    {
        PreloadArt();
        DeleteLevelContent(level, true);
    }
}

/// <summary>What is known about a level's archive.</summary>
public sealed class PreloadState(bool exist, bool isLoading)
{
    /// <summary>Whether it lies on the disk.</summary>
    public bool Exist { get; private set; } = exist;

    /// <summary>Whether it is on its way, or waits for that.</summary>
    public bool IsLoading { get; private set; } = isLoading;

    /// <summary>Raised with the new <see cref="Progress"/>.</summary>
    public event Action<float>? Progressed;

    /// <summary>How much of it has come, from 0 to 1.</summary>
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
