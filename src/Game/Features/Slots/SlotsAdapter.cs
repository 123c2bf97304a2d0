using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>Gives the tournament the scene's windows, and shows how one ended only in a main menu.</summary>
public sealed class SlotsAdapter : ISlotsAdapter
{
    private bool _isPending;

    private static bool CanShowPopUpOnMenuScene => QuorUi.WindowsManager?.GetTop() is MainMenuControllerBase { IsShown: true };

    public IWindowsManager GetWindowsManager() => QuorUi.WindowsManager ?? throw new InvalidOperationException("There is no scene in which the tournament could open a window.");

    public void RequestShowFinishPopUp()
    {
        _isPending = !CanShowPopUpOnMenuScene;
        if (!_isPending) SlotsController.Instance.UiController.TryShowFinishPopUp();
    }

    public void CancelRequestShowFinishPopup() => _isPending = false;

    /// <summary>Shows what had to wait, now that a main menu is there.</summary>
    public void ShowPendingPopUp()
    {
        if (!_isPending) return;
        RequestShowFinishPopUp();
        _isPending = false;
    }
}
