namespace Twinsight.Game;

/// <summary>Shows the device's status bar in the game's colours, and reports the open screen to the device.</summary>
public sealed class QuorvaneUtils(IQuorUtils utils, SettingsManager settingsManager)
{
    private bool _isStatusBar;

    public IQuorUtils Utils => utils;

    public QuorAppController AppController => QuorAppControllerTws.Instance;

    public bool IsStatusBar
    {
        get => _isStatusBar;
        set
        {
            if (_isStatusBar == value) return;
            _isStatusBar = value;
            if (value) utils.ShowStatusBar();
            else utils.HideStatusBar();
        }
    }

    public void Initialize() => IsStatusBar = true;

    public void SetStatusBarTheme() => utils.StatusBar = settingsManager.DarkMode ? StatusBarStyle.Light : StatusBarStyle.Dark;

    /// <summary>Reports the open screen to the device's modules.</summary>
    public void SetCurrentScreen(object? screenId)
    {
        if (screenId?.ToString() is { } id) utils.SetActiveScreenToModule(id, true);
    }

    public void ShowPrivacyPreferences() => AppController.ShowPrivacyPreferences();

    public void ShowPrivacyRights() => AppController.ShowPrivacyRights();

    public QuorRegion GetRegion() => AppController.GetRegion();
}
