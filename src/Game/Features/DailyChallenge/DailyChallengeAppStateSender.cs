using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Starts the levels of the daily challenge, and reports the player's progress in them.</summary>
public sealed class DailyChallengeAppStateSender : IDailyChallengeAppStateSender
{
    /// <summary>The key of the time at which a daily level was last started.</summary>
    public const string LastStartKey = "DailyChallengeController_calendar_opened_time";

    // Later levels of the ladder have negative priorities, so today's level is downloaded before them, and tomorrow's level last.
    private const int TodaysPriority = 0, TomorrowsPriority = int.MinValue, PreloadTimeOut = 60;

    private const string MusicMuteReason = "dailychallenge.ad", AlertScreen = "dcscreen";

    private readonly FeatureServices _game;
    private readonly DailyProgressManager _days;
    private readonly MainMenuHelper _mainMenu;
    private bool _isStarting;

    public DailyChallengeAppStateSender(FeatureServices game, DailyProgressManager days, MainMenuHelper mainMenu)
    {
        (_game, _days, _mainMenu) = (game, days, mainMenu);
        CurrentProgress = new DailyLevelProgress(1, 0, false);
        game.GameEvents.StartLevelEvent += OnLevelStart;
        game.GameEvents.CompleteLevelEvent += OnLevelComplete;
        game.GameEvents.FailedLevelEvent += OnLevelFailed;
        game.GameEvents.OpenDailyChallengeWinWindowEvent += OpenWinWindow;
        game.Utils.AppController.LumenFocusChanged += OnFocusChanged;
    }

    public event Action<DateTime, float, PlayClickSource>? LevelStarted;

    public event Action<DateTime, float>? LevelProgressChanged;

    public event Action<DateTime, float>? LevelComplete;

    public event Action? CloseDailyUI;

    /// <summary>Raised with the year, the month and the new number of completed days when that number has changed.</summary>
    public event Action<int, int, int>? MonthProgressChanged;

    /// <summary>The day that was played last.</summary>
    public DateTime CurrentDate { get; private set; }

    public DailyLevelProgress CurrentProgress { get; private set; }

    /// <summary>The level that <see cref="Continue"/> would start; null if there is none.</summary>
    public Level? Next => _days.GetLevel(CurrentDate, GetNextProgress(CurrentDate).LevelIndex);

    public PlayClickSource PlayClickSource { get; private set; }

    private bool IsDaily => _game.Modes.Mode == GameModeType.Daily;

    public void RequestLevelStart(DateTime date, PlayClickSource source)
    {
        if (_isStarting) return;
        var day = GetNextProgress(date);
        if (!ApplicationUtils.IsInternetConnection) ShowAlert(AlertMessageType.NoInternet, source);
        else if (_days.GetLevel(date, day.LevelIndex) is not { } level) ShowAlert(AlertMessageType.DailyError404, source);
        else
        {
            _isStarting = true;
            (CurrentDate, CurrentProgress, PlayClickSource) = (date.Date, day, source);
            SaveProgress();
            bool isBegun = _game.LevelProgress.Service.LevelProgress(level) > 0;
            _game.Ads.ShowInterstitial(isBegun ? AdsPlacements.game_continue : AdsPlacements.game_start, GameModeType.Daily, MusicMuteReason,
                () => RequestPlaying(level));
        }
    }

    /// <summary>Downloads today's next level in advance. If it is already on the disk, downloads the first level of tomorrow.</summary>
    public void Preload()
    {
        var today = DateHelper.Now;
        if (!TryPreloadNext(today, TodaysPriority)) TryPreloadNext(today.AddDays(1), TomorrowsPriority);
    }

    /// <summary>Starts the next level of the day that was played last.</summary>
    public void Continue() => RequestLevelStart(CurrentDate, PlayClickSource.win_screen);

    public void OnTabBarClick(TabBarButtonType type)
    {
        if (type is TabBarButtonType.Main or TabBarButtonType.Statistic) OpenMenu();
    }

    public void OnBackEscape() => OpenMenu();

    public void OnMonthProgressChanged(DateTime monthDate, int completedDays) => MonthProgressChanged?.Invoke(monthDate.Year, monthDate.Month, completedDays);

    public void CloseProjectUI() => QuorUi.WindowsManager?.CloseAll();

    /// <summary>Downloads the next level of a day, then calls <see cref="Preload"/> again. Returns false if there is nothing to download.</summary>
    private bool TryPreloadNext(DateTime date, int priority)
    {
        if (_days.GetLevel(date, GetNextProgress(date).LevelIndex) is not { } level || _game.LevelDownloads.Exists(level)) return false;
        if (!_game.LevelDownloads.IsQueuedOrRunning(level))
            _game.LevelDownloads.Download(level, GameModeType.Daily, "preload", 1, priority, PreloadTimeOut, null, null, (_, _) =>
            {
                // If the disk is full, the level is still missing. Don't try again then.
                if (_game.LevelDownloads.Exists(level)) Preload();
            }, null);
        return true;
    }

    /// <summary>Returns the progress of a day. A completed day starts again from its first level.</summary>
    private DailyLevelProgress GetNextProgress(DateTime date)
    {
        var day = _days.GetProgress(date);
        if (day.Actual > DailyLevelProgress.LevelsCountInDays) day.Actual = 1;
        return day;
    }

    private void RequestPlaying(DailyLevel level)
    {
        _isStarting = false;
        // All levels in the list have the same year, so create one with the date that the player chose.
        (_days.Actual, _days.Stage) = (new DailyLevel(level.ContentUrl, level.Place, CurrentDate), CurrentProgress.Actual);
        _game.Data.SetDate(LastStartKey, DateHelper.Now);
        int daysDone = ProjectContext.Require<DailyChallengeController>().Data.GetCompletedDaysForMonth(CurrentDate);
        _game.Analytics.SendDcGameStart(CurrentDate, CurrentProgress.CompleteCount, daysDone, level);
        _game.Analytics.StartSource = "dc";
        _game.Modes.PlayRequest(GameModeType.Daily, GameStartSource.Dc, DifficultySelectorState.None);
        // Close the calendar last, so that it is still visible when it fades into the level.
        CloseDailyUI?.Invoke();
    }

    /// <summary>Shows why the day can't be played. All open windows stay open.</summary>
    private static void ShowAlert(AlertMessageType reason, PlayClickSource source)
    {
        // Without a next level, the player can't continue from the window between two levels, so return to the menu.
        Action? leave = source == PlayClickSource.win_screen && reason == AlertMessageType.DailyError404
            ? static () => SceneLoadHelper.Instance?.LoadScene(Scenes.Menu)
            : null;
        Alert.Show(new AlertPopupSettings { AlertMessageType = reason, ScreenId = AlertScreen, MainButtonAction = leave, BackButtonAction = leave });
    }

    private void OpenMenu()
    {
        Afterimage.Show();
        _mainMenu.GoToMenu();
        CloseDailyUI?.Invoke();
    }

    private void OnLevelStart(Level level)
    {
        if (IsDaily) LevelStarted?.Invoke(CurrentDate, CurrentProgress.Progress, PlayClickSource);
    }

    private void OnLevelComplete(Level level, bool withError)
    {
        if (!IsDaily || withError) return;
        CurrentProgress.Actual++;
        CurrentProgress.CompleteCount++;
        CurrentProgress.ActualLevelProgress = 0;
        CurrentProgress.IsComplete = CurrentProgress.CompleteCount >= DailyLevelProgress.LevelsCountInDays;
        SaveProgress();
        LevelComplete?.Invoke(CurrentDate, CurrentProgress.Progress);
    }

    /// <summary>Called when the level is lost or the player leaves it.</summary>
    private void OnLevelFailed(Level level)
    {
        if (!IsDaily) return;
        UpdateLevelProgress();
        SaveProgress();
        LevelProgressChanged?.Invoke(CurrentDate, CurrentProgress.Progress);
    }

    private void OnFocusChanged(bool focused)
    {
        if (focused || !IsDaily || !_game.Modes.IsPlayingLevel) return;
        UpdateLevelProgress();
        LevelProgressChanged?.Invoke(CurrentDate, CurrentProgress.Progress);
    }

    private void UpdateLevelProgress() =>
        CurrentProgress.ActualLevelProgress = (int)Math.Round(_game.LevelProgress.Service.LevelProgress(_game.Modes.Actual) * 100);

    private void SaveProgress() => _days.SetProgress(CurrentDate, CurrentProgress);

    private void OpenWinWindow(WindowsManager windows)
    {
        if (CurrentProgress.Actual <= DailyLevelProgress.LevelsCountInDays) windows.Open<WinDcStagesWindowController>();
        else windows.Open<TwinsightDailyChallengeWinScreen, DailyChallengeWinScreenSettings>(new DailyChallengeWinScreenSettings(CurrentDate));
    }
}
