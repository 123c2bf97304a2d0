namespace Twinsight.Game;

/// <summary>Sells hints: shows the price of the next one, charges it, and has the hint shown.</summary>
public sealed class HintButtonController(
    AdvertiseManager ads,
    SettingsManager settingsManager,
    TimerManager timers,
    MerchantInventory inventory,
    TwinsightAnalytics analytics,
    GameScreenBackgroundTimeTracker backgroundTimeTracker,
    GameModeController modes,
    TwinsightRewardedManager rewardedManager,
    QuorvaneUtils utils,
    GameEventSystem gameEvents)
{
    private HintButtonView? _view;
    private HintButtonSettings _settings = new(static () => { }, static () => false);
    private HintButtonState _state;
    // Whether the level is the top window. The offer of a video may end while another window covers the level.
    private bool _isPlaying;

    private static int Price => RemoteValues.HintCoinsCost.Value;

    public void Init(HintButtonView hintButtonView, HintButtonSettings hintButtonSettings) => (_view, _settings) = (hintButtonView, hintButtonSettings);

    public void Subscribe()
    {
        _isPlaying = true;
        SubscribeToInput();
    }

    public void Unsubscribe()
    {
        _isPlaying = false;
        UnsubscribeFromInput();
    }

    public void SetActive(bool state, bool isDisableAnimation) => _view?.SetActive(state, isDisableAnimation);

    /// <summary>Updates how the player can pay for the next hint.</summary>
    public void SetState()
    {
        int owned = inventory.Count(ProductsHelper.Hint);
        _state = owned > 0 ? HintButtonState.Count
            : DevicePrefsManager.IsCoinsMode && inventory.Count(ProductsHelper.Coins) >= Price ? HintButtonState.Coins
            : HintButtonState.Ads;
        _view?.SetState(_state, _state == HintButtonState.Count ? owned : Price);
    }

    /// <summary>Charges for a hint and shows it.</summary>
    public void Hint()
    {
        if (_settings.HasActiveHint()) return;
        var (level, mode, stage) = (modes.Actual, modes.Mode, modes.Stage);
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
                // The price may have risen since it was shown.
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
        gameEvents.UseHint();
    }

    private void ShowVideo(Level? level, GameModeType mode, int stage)
    {
        UnsubscribeFromInput();
        PauseLevel(true);
        ads.HideBanner();
        rewardedManager.GetReward(RewardedType.hint, false, SoundsManager.StopAll, onSuccess: ads.ShowBanner, onCancel: () =>
        {
            ads.ShowBanner();
            TryResume();
        }, onContinueGame: () =>
        {
            if (!TryResume()) return;
            inventory.Take(ProductsHelper.Hint, 1);
            Show();
            analytics.SendHintUseEvent(level, mode, stage);
        }, onEarned: () =>
        {
            inventory.Give(ProductsHelper.Hint, 1);
            analytics.SendHintAddEvent("ad", level, mode, stage);
        });

        // Returns false if the level was left in the meantime.
        bool TryResume()
        {
            if (backgroundTimeTracker.GameSceneUnloaded) return false;
            if (!_isPlaying) return true;
            SubscribeToInput();
            PauseLevel(false);
            return true;
        }

        void PauseLevel(bool pause)
        {
            if (level != null) timers.Pause(level.Id, pause);
            timers.Pause(GameController.SecondsTimer, pause);
        }
    }

    private void SubscribeToInput()
    {
        _view?.Button.Subscribe(Hint);
        utils.AppController.LumenFocusChanged += OnFocusChanged;
    }

    private void UnsubscribeFromInput()
    {
        _view?.Button.UnsubscribeAll();
        utils.AppController.LumenFocusChanged -= OnFocusChanged;
    }

    // The price may have changed while the game was in the background.
    private void OnFocusChanged(bool hasFocus)
    {
        if (hasFocus && _state == HintButtonState.Coins) _view?.SetState(_state, Price);
    }
}

/// <summary>The callbacks of the hint button: one shows a hint, the other returns whether a hint is already visible.</summary>
public sealed record HintButtonSettings(Action ClickHint, Func<bool> HasActiveHint);
