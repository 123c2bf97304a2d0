using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Tells today's goals what the player does, and plays the secret level behind them.</summary>
public sealed class TodaysGoalsAppStateSender : ITodaysGoalsAppStateSender
{
    private const string Difficulty = "default", MusicMuteReason = "todaysgoals.ad";

    private readonly FeatureServices _game;
    private readonly TodaysGoalsProgressManager _progress;
    private readonly GameplaySettingsProvider _gameplay;

    public TodaysGoalsAppStateSender(
        FeatureServices game, TodaysGoalsProgressManager progress, TodaysGoalsGameModeStrategy strategy, GameplaySettingsProvider gameplay)
    {
        (_game, _progress, _gameplay) = (game, progress, gameplay);
        strategy.LevelStartEvent += level => LevelStarted?.Invoke(level.Id, Difficulty);
        strategy.LevelCompleteEvent += OnSecretLevelComplete;
        strategy.LevelErrorEvent += LevelLoadError;
        game.Bus.FailedLevelEvent += _ => TellProgress();
        game.Utils.AppController.LumenFocusChanged += hasFocus =>
        {
            if (!hasFocus && game.Modes.IsPlayingLevel) TellProgress();
        };
        game.Bus.UseHintEvent += () => Count(TodaysGoalsEvents.tg_use_hints);
        game.Bus.WinGameEvent += OnWin;
    }

    public event Action<string, float>? LevelProgressChanged;

    public event Action<string, int, string>? LevelCompleted;

    public event Action<string, string>? LevelStarted;

    public event Action<string, int>? EventHandled;

    public event Action<int>? ActivityChanged;

    public int LevelsComplete => _game.Counter.GetCompletedLevelsCountWithoutTutorial();

    public int SecretLevelsPerDayCount => _gameplay.TodaysGoalSecretLevelsPerDayCount;

    public int CompletedSecretLevelsCountForToday => _progress.GetLevelCompleteCount(DateHelper.Now);

    /// <summary>All that goals can be about, for makers.</summary>
    public static IReadOnlyList<string> GetClientGoalsForDebugMenu() => Enum.GetNames<TodaysGoalsEvents>();

    /// <summary>Something was done that may count for a goal.</summary>
    public void OnEventHandled(string id, int value) => EventHandled?.Invoke(id, value);

    public void RequestLevelStart(string levelId)
    {
        if (!ApplicationUtils.IsInternetConnection && !_game.Preload.ExistZip(levelId))
        {
            Refuse(TodaysGoalsPopupData.GetNoInternetPopupData());
            return;
        }
        // One press is enough.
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

    /// <summary>Says why a secret level did not come that had been begun.</summary>
    /// <param name="onClosePopup">Leads back.</param>
    public void LevelLoadError(WebRequestErrorType type, Action onClosePopup)
    {
        bool isOffline = WebRequestErrorHandler.IsOffline(type);
        Refuse(isOffline ? TodaysGoalsPopupData.GetNoInternetPopupData(onClosePopup) : TodaysGoalsPopupData.GetSmthWrongPopupData(onClosePopup, () =>
        {
            onClosePopup();
            ProjectContext.Require<QuorZendeskTws>().ShowUserTickets();
        }));
    }

    /// <summary>Tells with each find how far the player is: the program can end at any moment. A won level is told as such.</summary>
    public void OnFindObject(int found, int total)
    {
        if (found != total) TellProgress();
    }

    /// <summary>Says how far the player is in a secret level, who may go on with it later.</summary>
    private void TellProgress()
    {
        if (_game.Modes is { Mode: GameModeType.TodaysGoals, Actual: { } level })
            LevelProgressChanged?.Invoke(level.Id, _game.LevelProgress.Service.LevelProgress(level));
    }

    /// <summary>Whoever wants to play sees the goals, so they are not silent.</summary>
    private void Refuse(TodaysGoalsPopupData popup)
    {
        _game.Analytics.TdgNoContentEvent(popup.Reason.ToString(), isSilent: false);
        RequestLevelStartError(popup);
    }

    private void OnSecretLevelComplete(Level level)
    {
        int seconds = _game.Counter.Get(Counters.TimeInS, level, GameModeType.TodaysGoals);
        LevelProgressChanged?.Invoke(level.Id, _game.LevelProgress.Service.LevelProgress(level));
        LevelCompleted?.Invoke(level.Id, seconds, Difficulty);
    }

    private void OnWin(Level level, GameModeType mode)
    {
        if (_game.Modes.Current.Goal is not { } goal) return;
        if (goal != TodaysGoalsEvents.tg_any_lvls) Count(goal);
        ActivityChanged?.Invoke(1);
        Count(TodaysGoalsEvents.tg_any_lvls);
        if (_game.Counter.Get(Counters.HintsCount, level, mode) == 0) Count(TodaysGoalsEvents.tg_lvls_nohints);
    }

    private void Count(TodaysGoalsEvents what) => OnEventHandled(what.ToString(), 1);
}
