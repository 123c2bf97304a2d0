using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>Provides the windows of the current scene to the tournament, and delays its result popup until a main menu is open.</summary>
public sealed class SlotsAdapter : ISlotsAdapter
{
    private bool _isPending;

    private static MainMenuControllerBase? Menu => QuorUi.WindowsManager?.GetTop() as MainMenuControllerBase;

    public IWindowsManager? GetWindowsManager() => QuorUi.WindowsManager;

    // A menu that no longer accepts input is about to start a level.
    public void RequestShowFinishPopUp() => ShowOrWait(Menu is { IsSubscribed: true });

    public void CancelRequestShowFinishPopup() => _isPending = false;

    /// <summary>Shows a delayed popup when a main menu is open. If another window is on top of the menu, the popup stays delayed.</summary>
    public void ShowPendingPopUp()
    {
        if (_isPending) ShowOrWait(Menu is { IsShown: true });
    }

    private void ShowOrWait(bool isMenuThere)
    {
        _isPending = !isMenuThere;
        if (isMenuThere) SlotsController.Instance.UiController.TryShowFinishPopUp();
    }
}
