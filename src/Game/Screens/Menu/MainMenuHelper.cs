namespace Twinsight.Game;

/// <summary>Opens the main menu that fits the way to play.</summary>
public sealed class MainMenuHelper(PaintpairHelper paintpair)
{
    public void Open(IWindowsManager windows)
    {
        if (paintpair.IsEnabled) windows.Open<MainMenuPaintpairController>();
        else if (DevicePrefsManager.IsLibraryMode) windows.Open<MainMenuLibraryModeController>();
        else windows.Open<MainMenuController>();
    }

    /// <summary>Whether a level started from this source has a cell in the menu, to which its print can fly back.</summary>
    public bool HasCell(GameStartSource source) =>
        (paintpair.IsEnabled || DevicePrefsManager.IsLibraryMode)
        && source is GameStartSource.Default or GameStartSource.Library or GameStartSource.Settings;

    /// <summary>Opens the menu from a feature's own windows, in the menu's scene or in another one.</summary>
    public void GoToMenu()
    {
        if (App.Current.Scenes.Active.Number == (int)Scenes.Menu && QuorUi.WindowsManager is { } windows) Open(windows);
        else SceneLoadHelper.Instance?.LoadScene(Scenes.Menu);
    }

    /// <summary>Closes all windows over the menu, even if a different menu would fit the way to play by now.</summary>
    public void BackToSelectWindow(IWindowsManager windows, IWindowTransition? transition) => windows.BackToSelectWindow<MainMenuControllerBase>(transition);

    public bool IsOpened(IWindowsManager windows) => windows.IsOpened<MainMenuControllerBase>();
}
