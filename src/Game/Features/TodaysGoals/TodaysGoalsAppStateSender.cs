using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Tells today's goals what the player does, and plays the secret level behind them.</summary>
public sealed class TodaysGoalsAppStateSender : ITodaysGoalsAppStateSender
{
    private const string Difficulty = "default", MusicMuteReason = "todaysgoals.ad";

    private readonly GameModeController _modes;
    private readonly TodaysGoalsProgressManager _progress;
    private readonly EventsCounter _counter;
    private readonly GameplaySettingsProvider _gameplay;
    private readonly AdvertiseManager _ads;
    private readonly PreloadController _preload;
    private readonly LevelProgressProvider _levelProgress;
    private readonly TwinsightAnalytics _analytics;
    private bool _isHintUsed;

    public TodaysGoalsAppStateSender(
        GameModeController modes, TodaysGoalsProgressManager progress, TodaysGoalsGameModeStrategy strategy, EventsCounter counter, GameplaySettingsProvider gameplay,
        AdvertiseManager ads, PreloadController preload, LevelProgressProvider levelProgress, TwinsightAnalytics analytics, GameEventSystem bus, QuorvaneUtils utils)
    {
        (_modes, _progress, _counter, _gameplay, _ads) = (modes, progress, counter, gameplay, ads);
        (_preload, _levelProgress, _analytics) = (preload, levelProgress, analytics);
        strategy.LevelStartEvent += level => LevelStarted?.Invoke(level.Id, Difficulty);
        strategy.LevelCompleteEvent += OnSecretLevelComplete;
        bus.FailedLevelEvent += _ => TellProgress();
        utils.AppController.LumenFocusChanged += hasFocus =>
        {
            if (!hasFocus && modes.IsPlayingLevel) TellProgress();
        };
        bus.StartLevelEvent += _ => _isHintUsed = false;
        bus.UseHintEvent += () =>
        {
            _isHintUsed = true;
            Count(TodaysGoalsEvents.tg_use_hints);
        };
        bus.WinGameEvent += OnWin;
    }

    public event Action<string, float>? LevelProgressChanged;

    public event Action<string, int, string>? LevelCompleted;

    public event Action<string, string>? LevelStarted;

    public event Action<string, int>? EventHandled;

    public event Action<int>? ActivityChanged;

    public int LevelsComplete => _counter.GetCompletedLevelsCountWithoutTutorial();

    public int SecretLevelsPerDayCount => _gameplay.TodaysGoalSecretLevelsPerDayCount;

    public int CompletedSecretLevelsCountForToday => _progress.GetLevelCompleteCount(DateHelper.Now);

    public void RequestLevelStart(string levelId)
    {
        if (!ApplicationUtils.IsInternetConnection && !_preload.ExistZip(levelId))
        {
            Refuse(TodaysGoalsPopupData.NoInternet());
            return;
        }
        // One press is enough.
        QuorUi.WindowsManager?.GetTop()?.Unsubscribe();
        _progress.SetData(levelId);
        bool isBegun = _levelProgress.Service.LevelProgress(_progress.Actual) > 0;
        _ads.ShowInterstitial(isBegun ? AdsPlacements.game_continue : AdsPlacements.game_start, GameModeType.TodaysGoals, MusicMuteReason,
            () => _modes.PlayRequest(GameModeType.TodaysGoals, GameStartSource.TodaysGoals, DifficultySelectorState.None));
    }

    public void RequestLevelStartError(TodaysGoalsPopupData popupData)
    {
        if (QuorUi.WindowsManager is not { } windows) return;
        var second = popupData.Button2Data;
        var alert = new AlertPopupSettings
        {
            AlertMessageType = popupData.Reason == TodaysGoalsPopupData.PopupReason.no_internet ? AlertMessageType.TodaysGoalsNoInternet : AlertMessageType.TodaysGoalsNoContent,
            ScreenId = QuorUi.TopControllerScreenId,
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
        };
        windows.Open<BlurBackController, BlurBackSettings>(
            new BlurBackSettings { OnOpen = () => windows.Open<AlertPopupController, AlertPopupSettings>(alert, isPopup: true) }, isPopup: true);
    }

    /// <summary>Says why a secret level did not come that had been begun.</summary>
    /// <param name="onClosePopup">Leads back.</param>
    public void LevelLoadError(WebRequestErrorType type, Action onClosePopup)
    {
        bool isOffline = type is WebRequestErrorType.CannotResolveDestinationHost or WebRequestErrorType.TimeoutError or WebRequestErrorType.NoInternet;
        Refuse(isOffline ? TodaysGoalsPopupData.NoInternet(onClosePopup) : TodaysGoalsPopupData.SomethingWrong(onClosePopup, () =>
        {
            onClosePopup();
            ProjectContext.Require<QuorZendeskTws>().ShowUserTickets();
        }));
    }

    /// <summary>Says how far the player is in a secret level, who may go on with it later. To be called with each find: the program can end at any moment.</summary>
    public void TellProgress()
    {
        if (_modes.Mode == GameModeType.TodaysGoals && _modes.Actual is { } level) LevelProgressChanged?.Invoke(level.Id, _levelProgress.Service.LevelProgress(level));
    }

    /// <summary>Whoever wants to play sees the goals, so they are not silent.</summary>
    private void Refuse(TodaysGoalsPopupData popup)
    {
        _analytics.TdgNoContentEvent(popup.Reason.ToString(), isSilent: false);
        RequestLevelStartError(popup);
    }

    private void OnSecretLevelComplete(Level level)
    {
        int seconds = _counter.Get(Counters.TimeInS, level, GameModeType.TodaysGoals);
        LevelProgressChanged?.Invoke(level.Id, _levelProgress.Service.LevelProgress(level));
        LevelCompleted?.Invoke(level.Id, seconds, Difficulty);
    }

    private void OnWin(Level level, GameModeType mode)
    {
        switch (mode)
        {
            case GameModeType.Default or GameModeType.Random: Count(TodaysGoalsEvents.tg_regular_lvls); break;
            case GameModeType.Daily: Count(TodaysGoalsEvents.tg_dc_lvls); break;
            case GameModeType.LiveOps: Count(TodaysGoalsEvents.tg_liveops_lvls); break;
            case GameModeType.Premium: break;
            default: return;
        }
        ActivityChanged?.Invoke(1);
        Count(TodaysGoalsEvents.tg_any_lvls);
        if (!_isHintUsed) Count(TodaysGoalsEvents.tg_lvls_nohints);
    }

    private void Count(TodaysGoalsEvents what) => EventHandled?.Invoke(what.ToString(), 1);
}

/// <summary>What the goals of a day can be about, by the names that their server has for it.</summary>
public enum TodaysGoalsEvents
{
    /// <summary>Levels of the ladder, premium levels, those of a day and of an event.</summary>
    tg_any_lvls,
    /// <summary>Levels of the ladder only.</summary>
    tg_regular_lvls,
    tg_dc_lvls,
    tg_liveops_lvls,
    tg_use_hints,
    tg_lvls_nohints,
}
