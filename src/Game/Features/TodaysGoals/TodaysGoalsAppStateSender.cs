using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Reports the player's actions to Today's Goals, and starts the secret level that completed goals unlock.</summary>
public sealed class TodaysGoalsAppStateSender : ITodaysGoalsAppStateSender
{
    private const string Difficulty = "default", MusicMuteReason = "todaysgoals.ad";

    private readonly FeatureServices _game;
    private readonly TodaysGoalsProgressManager _progress;
    private bool _isHintUsed;

    public TodaysGoalsAppStateSender(FeatureServices game, TodaysGoalsProgressManager progress, TodaysGoalsGameModeStrategy strategy)
    {
        (_game, _progress) = (game, progress);
        strategy.LevelStartEvent += level => LevelStarted?.Invoke(level.Id, Difficulty);
        strategy.LevelCompleteEvent += OnSecretLevelComplete;
        strategy.LevelErrorEvent += LevelLoadError;
        game.GameEvents.FailedLevelEvent += _ => NotifyProgress();
        game.Utils.AppController.LumenFocusChanged += hasFocus =>
        {
            if (!hasFocus && game.Modes.IsPlayingLevel) NotifyProgress();
        };
        game.GameEvents.StartLevelEvent += _ => _isHintUsed = false;
        game.GameEvents.UseHintEvent += () =>
        {
            Count(TodaysGoalsEvents.tg_use_hints);
            _isHintUsed = true;
        };
        game.GameEvents.WinGameEvent += OnWin;
    }

    public event Action<string, float>? LevelProgressChanged;

    public event Action<string, int, string>? LevelCompleted;

    public event Action<string, string>? LevelStarted;

    public event Action<string, int>? EventHandled;

    public event Action<int>? ActivityChanged;

    public int LevelsComplete => _game.EventsCounter.GetCompletedLevelsCountWithoutTutorial();

    public int SecretLevelsPerDayCount => RemoteValues.TodaysGoalSecretLevelsPerDayCount.Value;

    public int CompletedSecretLevelsCountForToday => _progress.GetLevelCompleteCount(DateHelper.Now);

    /// <summary>Returns the names of all tasks that a goal can have. For developers.</summary>
    public static IReadOnlyList<string> GetClientGoalsForDebugMenu() => Enum.GetNames<TodaysGoalsEvents>();

    /// <summary>Reports an action that may count towards a goal.</summary>
    public void OnEventHandled(string id, int value) => EventHandled?.Invoke(id, value);

    public void RequestLevelStart(string levelId)
    {
        if (!ApplicationUtils.IsInternetConnection && !_game.Preloader.ExistZip(levelId))
        {
            ShowAndReportAlert(TodaysGoalsPopupData.GetNoInternetPopupData());
            return;
        }
        // Ignore further clicks while the level is starting.
        QuorUi.WindowsManager?.GetTop()?.Unsubscribe();
        _progress.SetData(levelId);
        bool isBegun = _game.LevelProgress.Service.LevelProgress(_progress.Actual) > 0;
        _game.Ads.ShowInterstitial(isBegun ? AdsPlacements.game_continue : AdsPlacements.game_start, GameModeType.TodaysGoals, MusicMuteReason,
            () => _game.Modes.PlayRequest(GameModeType.TodaysGoals, GameStartSource.TodaysGoals, DifficultySelectorState.None));
    }

    public void RequestLevelStartError(TodaysGoalsPopupData popupData)
    {
        var second = popupData.Button2Data;
        Alert.Show(new AlertPopupSettings
        {
            AlertMessageType = popupData.Reason == TodaysGoalsPopupData.PopupReason.no_internet
                ? AlertMessageType.TodaysGoalsNoInternet
                : AlertMessageType.TodaysGoalsNoContent,
            MainButtonAction = popupData.Button1Data.ButtonClick,
            AdditionalButtonAction = second?.ButtonClick,
            BackButtonAction = popupData.BackButtonClick,
            CustomContent = new AlertContent
            {
                LocalizationTitleKey = popupData.TitleKey,
                LocalizationTextKey = popupData.TextKey,
                LocalizationMainButtonKey = popupData.Button1Data.ButtonTextKey,
                LocalizationAdditionalButtonKey = second?.ButtonTextKey ?? "",
            },
        });
    }

    /// <summary>Shows why a secret level could not be loaded after it was started.</summary>
    /// <param name="onClosePopup">Returns to the menu.</param>
    public void LevelLoadError(WebRequestErrorType type, Action onClosePopup)
    {
        bool isOffline = WebRequestErrorHandler.IsOffline(type);
        ShowAndReportAlert(isOffline
            ? TodaysGoalsPopupData.GetNoInternetPopupData(onClosePopup)
            : TodaysGoalsPopupData.GetSmthWrongPopupData(onClosePopup, () =>
        {
            onClosePopup();
            ProjectContext.Require<QuorZendeskTws>().ShowUserTickets();
        }));
    }

    /// <summary>Reports the progress with each difference found, because the program can end at any time. A won level is reported separately.</summary>
    public void OnFindObject(int found, int total)
    {
        if (found != total) NotifyProgress();
    }

    /// <summary>Reports the progress in a secret level, which the player may continue later.</summary>
    private void NotifyProgress()
    {
        if (_game.Modes is { Mode: GameModeType.TodaysGoals, Actual: { } level })
            LevelProgressChanged?.Invoke(level.Id, _game.LevelProgress.Service.LevelProgress(level));
    }

    /// <summary>Shows and reports why the level can't be played. The report isn't silent, because the player sees the goals when starting the level.</summary>
    private void ShowAndReportAlert(TodaysGoalsPopupData popup)
    {
        _game.Analytics.TdgNoContentEvent(popup.Reason.ToString(), isSilent: false);
        RequestLevelStartError(popup);
    }

    private void OnSecretLevelComplete(Level level)
    {
        int seconds = _game.EventsCounter.Get(Counters.TimeInS, level, GameModeType.TodaysGoals);
        LevelProgressChanged?.Invoke(level.Id, _game.LevelProgress.Service.LevelProgress(level));
        LevelCompleted?.Invoke(level.Id, seconds, Difficulty);
    }

    private void OnWin(Level level, GameModeType mode)
    {
        if (_game.Modes.Current.Goal is not { } goal) return;
        if (goal != TodaysGoalsEvents.tg_any_lvls) Count(goal);
        ActivityChanged?.Invoke(1);
        Count(TodaysGoalsEvents.tg_any_lvls);
        if (!_isHintUsed) Count(TodaysGoalsEvents.tg_lvls_nohints);
    }

    private void Count(TodaysGoalsEvents what) => OnEventHandled(what.ToString(), 1);
}
