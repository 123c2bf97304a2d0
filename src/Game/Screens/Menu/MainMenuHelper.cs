namespace Twinsight.Game;

/// <summary>Knows which of the three main menus suits the way in which the game is played.</summary>
public sealed class MainMenuHelper(PaintpairHelper paintpairHelper)
{
    public void Open(IWindowsManager windows)
    {
        if (paintpairHelper.IsEnabled) windows.Open<MainMenuPaintpairController>();
        else if (DevicePrefsManager.IsLibraryMode) windows.Open<MainMenuLibraryModeController>();
        else windows.Open<MainMenuController>();
    }

    /// <summary>Whether a level that was begun there has a cell in the menu, into which its print can fly home.</summary>
    public bool HasCell(GameStartSource source) =>
        (paintpairHelper.IsEnabled || DevicePrefsManager.IsLibraryMode)
        && source is GameStartSource.Default or GameStartSource.Library or GameStartSource.Settings;

    /// <summary>Leads to the menu from a feature's own windows, which lie over the menu's scene or over another one.</summary>
    public void GoTo()
    {
        if (App.Current.Scenes.Active.Number == (int)Scenes.Menu && QuorUi.WindowsManager is { } windows) Open(windows);
        else SceneLoadHelper.Instance?.LoadScene(Scenes.Menu);
    }

    /// <summary>Closes everything that lies over the menu, though another one may suit the game by now.</summary>
    public void BackToSelectWindow(IWindowsManager windows, IWindowTransition? transition) => windows.BackToSelectWindow<MainMenuControllerBase>(transition);

    public bool IsOpened(IWindowsManager windows) => windows.IsOpened<MainMenuControllerBase>();
}
