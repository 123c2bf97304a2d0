namespace Twinsight.Game;

/// <summary>Sells hints: it says what the next one costs, takes that, and has the hint shown.</summary>
public sealed class HintButtonController(
    AdvertiseManager advertiseManager,
    SettingsManager settingsManager,
    TimerManager timerManager,
    MerchantInventory inventory,
    TwinsightAnalytics analytics,
    GameScreenBackgroundTimeTracker backgroundTimeTracker,
    GameModeController gameModeController,
    TwinsightRewardedManager rewardedManager,
    QuorvaneUtils utils,
    GameplaySettingsProvider gameplaySettingsProvider,
    GameEventSystem eventSystem)
{
    private HintButtonView? _view;
    private HintButtonSettings _settings = new(static () => { }, static () => false);
    private HintButtonState _state;
    // Whether the level is on top. The offer of a video may end below another window.
    private bool _isPlaying;

    private int Price => gameplaySettingsProvider.HintCoinsCost;

    public void Init(HintButtonView hintButtonView, HintButtonSettings hintButtonSettings) => (_view, _settings) = (hintButtonView, hintButtonSettings);

    public void Subscribe()
    {
        _isPlaying = true;
        Listen();
    }

    public void Unsubscribe()
    {
        _isPlaying = false;
        Ignore();
    }

    public void SetActive(bool state, bool isDisableAnimation) => _view?.SetActive(state, isDisableAnimation);

    /// <summary>Looks anew at what the player can pay with.</summary>
    public void SetState()
    {
        int owned = inventory.Count(ProductsHelper.Hint);
        _state = owned > 0 ? HintButtonState.Count
            : DevicePrefsManager.IsCoinsMode && inventory.Count(ProductsHelper.Coins) >= Price ? HintButtonState.Coins
            : HintButtonState.Ads;
        _view?.SetState(_state, _state == HintButtonState.Count ? owned : Price);
    }

    /// <summary>The player wants a hint.</summary>
    public void Hint()
    {
        if (_settings.HasActiveHint()) return;
        var (level, mode, stage) = (gameModeController.Actual, gameModeController.Mode, gameModeController.Stage);
        analytics.SendHintNeededEvent(level, mode, stage);
        if (settingsManager.FreeHints)
        {
            Show();
            return;
        }
        switch (_state)
        {
            case HintButtonState.Count:
                inventory.Take(ProductsHelper.Hint, 1);
                Show();
                SetState();
                analytics.SendHintUseEvent(level, mode, stage);
                break;
            case HintButtonState.Coins:
                int price = Price;
                // It may have risen since the player last saw it.
                if (inventory.Count(ProductsHelper.Coins) < price)
                {
                    SetState();
                    return;
                }
                inventory.Take(ProductsHelper.Coins, price);
                Show();
                SetState();
                analytics.SendHintAddEvent("coins", level, mode, stage);
                analytics.SendHintUseEvent(level, mode, stage);
                analytics.SendSpentGameCurrencyEvent(price, true);
                break;
            default:
                ShowVideo(level, mode, stage);
                break;
        }
    }

    private void Show()
    {
        _settings.ClickHint();
        eventSystem.UseHint();
    }

    private void ShowVideo(Level? level, GameModeType mode, int stage)
    {
        Ignore();
        PauseLevel(true);
        advertiseManager.HideBanner();
        rewardedManager.GetReward(RewardedType.hint, false, SoundsManager.StopAll, onSuccess: () =>
        {
            advertiseManager.ShowBanner();
            analytics.SendHintAddEvent("ad", level, mode, stage);
            analytics.SendHintUseEvent(level, mode, stage);
        }, onCancel: () =>
        {
            advertiseManager.ShowBanner();
            GoOn();
        }, onContinueGame: () =>
        {
            if (GoOn()) Show();
        });

        // False when the level was left meanwhile.
        bool GoOn()
        {
            if (backgroundTimeTracker.GameSceneUnloaded) return false;
            if (!_isPlaying) return true;
            Listen();
            PauseLevel(false);
            return true;
        }

        void PauseLevel(bool pause)
        {
            if (level != null) timerManager.Pause(level.Id, pause);
            timerManager.Pause(GameController.SecondsTimer, pause);
        }
    }

    private void Listen()
    {
        _view?.Button.Subscribe(Hint);
        utils.AppController.LumenFocusChanged += OnFocusChanged;
    }

    private void Ignore()
    {
        _view?.Button.UnsubscribeAll();
        utils.AppController.LumenFocusChanged -= OnFocusChanged;
    }

    // The price may be another one by now.
    private void OnFocusChanged(bool hasFocus)
    {
        if (hasFocus && _state == HintButtonState.Coins) _view?.SetState(_state, Price);
    }
}

/// <summary>How a hint is shown, and whether one is to be seen.</summary>
public sealed record HintButtonSettings(Action ClickHint, Func<bool> HasActiveHint);
