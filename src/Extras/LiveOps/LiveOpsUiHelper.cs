namespace Twinsight.LiveOps;

/// <summary>Says what keeps an event from going on in the house's own alert, for a game that has none.</summary>
public static class LiveOpsUiHelper
{
    /// <param name="wm">The manager that opens the alert, and is to close it.</param>
    /// <param name="zendesk">Where players can write what went wrong.</param>
    public static QuorPopupData GetAlertPopupData(LiveOpsAlertPopupType alertPopupType, IWindowsManager wm, QuorZendesk zendesk)
    {
        var ok = new QuorPopupButtonData(CommonTexts.Ok, () => wm.Back());
        return alertPopupType switch
        {
            LiveOpsAlertPopupType.NoInternet => new QuorPopupData(CommonTexts.NoInternetTitle, CommonTexts.NoInternetText, "no_internet_popup", ok),
            LiveOpsAlertPopupType.NoDiskSpace =>
                new QuorPopupData("alert_no_disk_space_title", "alert_no_disk_space_text", "storage_full_popup", ok) { Medallion = new Medallion("download") },
            LiveOpsAlertPopupType.SomethingWrong => new QuorPopupData(CommonTexts.WentWrongTitle, CommonTexts.WentWrongText, "smth_wrong_popup", ok,
                new QuorPopupButtonData(CommonTexts.WentWrongHelp, () =>
                {
                    zendesk.ShowUserTickets();
                    wm.Back();
                })),
            _ => throw new ArgumentOutOfRangeException(nameof(alertPopupType), alertPopupType, "There is no such alert."),
        };
    }
}
