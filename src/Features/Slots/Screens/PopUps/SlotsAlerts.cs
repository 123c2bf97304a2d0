/*
 * Builds one of two kinds of alert from the popup type and opens it in the shared popup window.
 * The two connection problems differ only in their description, and any other type falls through
 * to the general error, which adds a second button for help. Every button goes through the local
 * Close, so onClose runs whichever one is pressed.
 */
namespace Twinsight.Slots;

/// <summary>Shows alerts about problems with the tournament.</summary>
internal static class SlotsAlerts
{
    private const string Ok = "um_slots_ok", NoInternetTitle = "um_slots_no_internet_title", NoInternetScreen = "slots_no_internet_pop_up",
        WrongScreen = "slots_issue_waiting_results";

    /// <param name="support">Opens the help page after an error; null when there is none.</param>
    public static void Show(IWindowsManager windows, QuorZendesk? support, SlotsPopupType type, Action? onClose)
    {
        var ok = new QuorPopupButtonData(Ok, Close);
        windows.Open<QuorPopupController, QuorPopupData>(type switch
        {
            SlotsPopupType.NoInternet => Offline("um_slots_no_internet_description"),
            SlotsPopupType.LeaderboardUpdateFail => Offline("um_slots_no_internet_description_leaderboards"),
            _ => new QuorPopupData("um_slots_smth_wrong_popup_title", "um_slots_smth_wrong_popup_text", WrongScreen, ok,
                new QuorPopupButtonData("um_slots_smth_wrong_popup_button", () =>
                {
                    // The alert closes and onClose runs before the help page opens. Without
                    // support, the button only closes the alert.
                    Close();
                    support?.ShowHelpCenter();
                })),
        }, isPopup: true);

        QuorPopupData Offline([TextKeys] string text) => new(NoInternetTitle, text, NoInternetScreen, ok) { Medallion = new Medallion("no-wifi") };

        void Close()
        {
            windows.Close<QuorPopupController>();
            onClose?.Invoke();
        }
    }
}
