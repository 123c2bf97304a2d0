/*
 * Initialize starts the music and lets a stored link take over; otherwise it opens the menu and
 * passes the id of the top window to CheckAndShowAlerts. Notices come from flags in Trash, which
 * other code sets before the menu is shown. A popup opens through the blurred background's OnOpen
 * callback.
 */
namespace Twinsight.Game;

/// <summary>Starts the menu scene: its music, the menu that fits the way to play, and what the player has to hear first.</summary>
public sealed class MainMenuUIResolver(Trash trash, WindowsManager windows, DeepLinkManager links, MainMenuHelper mainMenu)
{
    public void Initialize()
    {
        PlaybackController.PlayPlaylist(nameof(EMusicType.MenuMusic));
        // If the link opens something, the menu isn't opened here and the flags in Trash stay set.
        if (links.TryOpen(links.DeepLink)) return;
        mainMenu.Open(windows);
        CheckAndShowAlerts(windows.GetTop()?.ScreenId ?? "");
    }

    /// <summary>Shows the first notice that another scene left, over the screen of that id.</summary>
    public void CheckAndShowAlerts(string screenId)
    {
        // The order of the branches is the priority, and one call shows at most one notice. With
        // both IsTimeoutErrorOnLoadZip and IsDiskFull set, the first call shows NoInternet and
        // clears only that flag; the next call shows NoDiskSpace.
        if (trash.IsTimeoutErrorOnLoadZip)
        {
            trash.IsTimeoutErrorOnLoadZip = false;
            ShowAlert(AlertMessageType.NoInternet, screenId);
        }
        else if (trash.Is404ErrorOnDaily)
        {
            trash.Is404ErrorOnDaily = false;
            ShowAlert(AlertMessageType.DailyError404, screenId);
        }
        else if (trash.IsDiskFull)
        {
            trash.IsDiskFull = false;
            ShowAlert(AlertMessageType.NoDiskSpace, screenId);
        }
        else if (trash.IsSomethingWrong)
        {
            trash.IsSomethingWrong = false;
            ShowAlert(AlertMessageType.SomethingWrong, screenId);
        }
        else if (trash.IsAddRewardedForNotification)
        {
            trash.IsAddRewardedForNotification = false;
            ShowOverBlur(static windows => windows.Open<GetHintsPopupController>(isPopup: true));
        }
    }

    public void ShowAlert(AlertMessageType type, string screenId) =>
        ShowOverBlur(windows => windows.Open<AlertPopupController, AlertPopupSettings>(new AlertPopupSettings { AlertMessageType = type, ScreenId = screenId }, isPopup: true));

    private void ShowOverBlur(Action<WindowsManager> open) =>
        windows.Open<BlurBackController, BlurBackSettings>(new BlurBackSettings { OnOpen = () => open(windows) }, isPopup: true);
}
