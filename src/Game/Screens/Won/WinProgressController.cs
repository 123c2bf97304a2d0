namespace Twinsight.Game;

/// <summary>Counts the won levels on the way to the next coins, and hands those out when enough are won.</summary>
public sealed class WinProgressController(IDataService data, GameplaySettingsProvider gameplay, MerchantInventory inventory, TwinsightAnalytics analytics)
{
    /// <summary>The kind of coins mode in which they come in a chest.</summary>
    public const int ChestMode = 2;

    private const string CountKey = "winscreen_progress_levels", OwedKey = "winscreen_progress_coins", Reason = "game_process", CoinsPopUp = "CoinsPopUp";
    private const float SetProgressDuration = 0.8f, ShowProgressDuration = 0.4f;

    private WinWindowViewBase? _window;
    private Action? _setProgressComplete;

    private WinProgressView? Card => _window?.WinProgress;

    /// <summary>Whoever won coins and could not collect them before the program ended has them now.</summary>
    public void Initialize()
    {
        if (data.GetInt(OwedKey) is var owed and > 0) GiveCoins(owed, isDoubled: false);
    }

    /// <summary>Hands out the coins of a full bar.</summary>
    public void GiveCoins(int coins, bool isDoubled)
    {
        // Saved together with the coins, so that there is no moment at which they are lost or come twice.
        data.SetInt(OwedKey, 0);
        inventory.Give(ProductsHelper.Coins, coins);
        analytics.SendGotGameCurrencyEvent(coins, isDoubled, Reason);
    }

    /// <param name="setProgressComplete">Called when the bar stands still and its coins are collected.</param>
    public void Init(WinWindowViewBase window, Action? setProgressComplete) => (_window, _setProgressComplete) = (window, setProgressComplete);

    public void SetCoinsMode(bool isCoinsMode) => Card?.Node.Active = isCoinsMode;

    public void SetBoxMode(bool isBoxMode) => Card?.SetBoxMode(isBoxMode);

    public void SetCoinsCount(int coinsReward) => Card?.SetCoinsCount(coinsReward);

    /// <param name="value">1 counts another won level; 0 only shows how many there are.</param>
    public void SetProgress(int value)
    {
        if (_window is not { WinProgress: var card } window) return;
        int levels = gameplay.CoinsRewardLevels, stored = data.GetInt(CountKey);
        if (value == 0)
        {
            int shown = stored < levels ? stored : 0;
            card.SetProgress(shown, levels, shown, ShowProgressDuration, () => _setProgressComplete?.Invoke());
            return;
        }
        // After a full bar, or when fewer levels are asked for now, it begins anew.
        int count = stored + value > levels ? 1 : stored + value;
        data.SetInt(CountKey, count);
        if (count == levels) data.SetInt(OwedKey, gameplay.CoinsReward);
        // What is new on the other cards shall not move behind the chest.
        card.SetProgress(count, levels, count - 1, SetProgressDuration, count == levels ? () => window.WhenStill(OnFullProgress) : () => _setProgressComplete?.Invoke());
    }

    private void OnFullProgress()
    {
        var settings = new CollectCoinsPopupSettings(OnCollect);
        PlaybackController.PlaySound(CoinsPopUp);
        QuorUi.WindowsManager?.Open<BlurBackController, BlurBackSettings>(new BlurBackSettings { OnOpen = OpenPopup }, isPopup: true);

        void OpenPopup()
        {
            if (gameplay.CoinsMode == ChestMode) QuorUi.WindowsManager?.Open<CollectCoinsFromBoxPopupController, CollectCoinsPopupSettings>(settings, isPopup: true);
            else QuorUi.WindowsManager?.Open<CollectCoinsPopupController, CollectCoinsPopupSettings>(settings, isPopup: true);
        }
    }

    private void OnCollect()
    {
        Card?.BeginAnew();
        QuorUi.WindowsManager?.Back();
        _setProgressComplete?.Invoke();
    }
}
