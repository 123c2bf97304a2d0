using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>Gives the tournament the scene's windows, and shows how one ended only in a main menu.</summary>
public sealed class SlotsAdapter : ISlotsAdapter
{
    private bool _isPending;

    private static bool CanShowPopUpOnMenuScene => QuorUi.WindowsManager?.GetTop() is MainMenuControllerBase { IsShown: true };

    public IWindowsManager? GetWindowsManager() => QuorUi.WindowsManager;

    public void RequestShowFinishPopUp()
    {
        _isPending = !CanShowPopUpOnMenuScene;
        if (!_isPending) SlotsController.Instance.UiController.TryShowFinishPopUp();
    }

    public void CancelRequestShowFinishPopup() => _isPending = false;

    /// <summary>Shows what had to wait, now that a main menu is there. It waits on while something else lies over that.</summary>
    public void ShowPendingPopUp()
    {
        if (_isPending) RequestShowFinishPopUp();
    }
}
