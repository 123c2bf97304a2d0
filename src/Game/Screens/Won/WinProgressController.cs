namespace Twinsight.Game;

/// <summary>Counts the wins towards the next coins, and offers the coins when there are enough wins.</summary>
public sealed class WinProgressController(IDataService dataService, GameplaySettingsProvider gameplaySettings, WonCoins coins)
{
    // The value of CoinsMode for coins that come in a chest.
    private const int ChestMode = 2;

    private const string CountKey = GameplaySettingsProvider.WinsForCoinsKey, CoinsPopUp = "CoinsPopUp";
    private const float SetProgressDuration = 0.8f;

    private WinWindowViewBase? _window;
    private Action? _setProgressComplete;

    /// <param name="setProgressComplete">Called when the player may continue: at once, or after collecting the coins.</param>
    public void Init(WinWindowViewBase window, Action setProgressComplete)
    {
        (_window, _setProgressComplete) = (window, setProgressComplete);
        window.WinProgress.SetReward(RemoteValues.CoinsReward.Value, RemoteValues.CoinsMode.Value == ChestMode);
    }

    /// <summary>Counts a won level.</summary>
    public void CountWin()
    {
        int count = gameplaySettings.NextWinForCoins;
        dataService.SetInt(CountKey, count);
        if (count == RemoteValues.CoinsRewardLevels.Value) coins.Reserve(RemoteValues.CoinsReward.Value);
    }

    /// <summary>Shows how the win counts towards the next coins.</summary>
    public void ShowWin()
    {
        if (_window is not { } window) return;
        int levels = RemoteValues.CoinsRewardLevels.Value, count = Math.Min(dataService.GetInt(CountKey), levels);
        bool isFull = count == levels;
        // Wait for the animations of the other tiles, which the popup would cover.
        window.WinProgress.SetProgress(count, levels, count - 1, SetProgressDuration, isFull ? () => window.CallWhenStill(OnFullProgress) : null);
        // The player doesn't have to wait for the bar.
        if (!isFull) _setProgressComplete?.Invoke();
    }

    private void OnFullProgress()
    {
        var settings = new CollectCoinsPopupSettings(OnCollect);
        PlaybackController.PlaySound(CoinsPopUp);
        QuorUi.WindowsManager?.OpenOverBlur(windows =>
        {
            if (RemoteValues.CoinsMode.Value == ChestMode) windows.Open<CollectCoinsFromBoxPopupController, CollectCoinsPopupSettings>(settings, isPopup: true);
            else windows.Open<CollectCoinsPopupController, CollectCoinsPopupSettings>(settings, isPopup: true);
        });
    }

    private void OnCollect()
    {
        _window?.WinProgress.ResetProgress();
        QuorUi.WindowsManager?.Back();
        _setProgressComplete?.Invoke();
    }
}
