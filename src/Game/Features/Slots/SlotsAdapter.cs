using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>Gives the tournament the scene's windows, and shows how one ended only in a main menu.</summary>
public sealed class SlotsAdapter : ISlotsAdapter
{
    private bool _isPending;

    private static MainMenuControllerBase? Menu => QuorUi.WindowsManager?.GetTop() as MainMenuControllerBase;

    public IWindowsManager? GetWindowsManager() => QuorUi.WindowsManager;

    // A menu that takes no input any more gives way to a level.
    public void RequestShowFinishPopUp() => ShowOrWait(Menu is { IsSubscribed: true });

    public void CancelRequestShowFinishPopup() => _isPending = false;

    /// <summary>Shows what had to wait, now that a main menu is there. It waits on while something else lies over that.</summary>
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
