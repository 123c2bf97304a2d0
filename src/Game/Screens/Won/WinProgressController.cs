namespace Twinsight.Game;

/// <summary>Counts the won levels on the way to the next coins, and offers those when enough are won.</summary>
public sealed class WinProgressController(IDataService data, GameplaySettingsProvider gameplay, WonCoins coins)
{
    // The kind of coins mode in which they come in a chest.
    private const int ChestMode = 2;

    private const string CountKey = GameplaySettingsProvider.WinsForCoinsKey, CoinsPopUp = "CoinsPopUp";
    private const float SetProgressDuration = 0.8f;

    private WinWindowViewBase? _window;
    private Action? _setProgressComplete;

    /// <param name="setProgressComplete">Called when the player may go on: at once, or when the coins are collected.</param>
    public void Init(WinWindowViewBase window, Action setProgressComplete)
    {
        (_window, _setProgressComplete) = (window, setProgressComplete);
        window.WinProgress.Prepare(gameplay.CoinsReward, gameplay.CoinsMode == ChestMode);
    }

    /// <summary>Counts another won level.</summary>
    public void CountWin()
    {
        int count = gameplay.NextWinForCoins;
        data.SetInt(CountKey, count);
        if (count == gameplay.CoinsRewardLevels) coins.LayReady(gameplay.CoinsReward);
    }

    /// <summary>Lets the player see how the win has counted.</summary>
    public void ShowWin()
    {
        if (_window is not { } window) return;
        int levels = gameplay.CoinsRewardLevels, count = Math.Min(data.GetInt(CountKey), levels);
        bool isFull = count == levels;
        // What is new on the other tiles shall not move behind a popup.
        window.WinProgress.SetProgress(count, levels, count - 1, SetProgressDuration, isFull ? () => window.WhenStill(OnFullProgress) : null);
        // Nobody has to wait for a bar.
        if (!isFull) _setProgressComplete?.Invoke();
    }

    private void OnFullProgress()
    {
        var settings = new CollectCoinsPopupSettings(OnCollect);
        PlaybackController.PlaySound(CoinsPopUp);
        QuorUi.WindowsManager?.OpenOverBlur(windows =>
        {
            if (gameplay.CoinsMode == ChestMode) windows.Open<CollectCoinsFromBoxPopupController, CollectCoinsPopupSettings>(settings, isPopup: true);
            else windows.Open<CollectCoinsPopupController, CollectCoinsPopupSettings>(settings, isPopup: true);
        });
    }

    private void OnCollect()
    {
        _window?.WinProgress.BeginAnew();
        QuorUi.WindowsManager?.Back();
        _setProgressComplete?.Invoke();
    }
}
