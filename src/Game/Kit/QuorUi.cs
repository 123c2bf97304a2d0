namespace Twinsight.Game;

/// <summary>Provides the windows manager of the current scene to code that is not part of a scene.</summary>
public static class QuorUi
{
    private static readonly PerApp<WindowsManager> Current = new();

    /// <summary>The windows manager of the current scene; null between two scenes.</summary>
    public static WindowsManager? WindowsManager
    {
        get => Current.Value;
        set => Current.Value = value;
    }

    /// <summary>The id of the top window; empty if there is none.</summary>
    public static string TopControllerScreenId => WindowsManager?.GetTop()?.ScreenId ?? "";
}

/// <summary>Registers the windows manager of a scene in <see cref="QuorUi"/>, and reports each opened window to the device.</summary>
public sealed class QuorUiInitializer : IDisposable
{
    private readonly WindowsManager _windows;
    private readonly IQuorUtils _utils;
    private readonly SettingsManager _settingsManager;

    public QuorUiInitializer(WindowsManager windowsManager, ILocalizationListener localization, IQuorUtils utils, SettingsManager settingsManager)
    {
        (_windows, _utils, _settingsManager) = (windowsManager, utils, settingsManager);
        windowsManager.Initialize(localization);
    }

    public void Initialize()
    {
        _windows.OpenWindow += OnOpenWindow;
        QuorUi.WindowsManager = _windows;
    }

    public void Dispose()
    {
        _windows.OpenWindow -= OnOpenWindow;
        QuorUi.WindowsManager = null;
    }

    private void OnOpenWindow(IWindowController window)
    {
        _utils.SetActiveScreenToModule(window.ScreenId ?? "", toLowerCase: true);
        if (window.IsStatusBar)
        {
            if (_utils.StatusBar != window.StatusBar) _utils.StatusBar = StyleOf(window.StatusBar);
            if (!_utils.IsStatusBarShowLastInvoke) _utils.ShowStatusBar();
        }
        else if (_utils.IsStatusBarShowLastInvoke) _utils.HideStatusBar();
    }

    private StatusBarStyle StyleOf(StatusBarStyle wanted) =>
        wanted != StatusBarStyle.Default ? wanted : _settingsManager.DarkMode ? StatusBarStyle.Light : StatusBarStyle.Dark;
}
