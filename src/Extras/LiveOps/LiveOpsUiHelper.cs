namespace Twinsight.LiveOps;

/// <summary>Builds the shared alert popup that tells the player why an event can't continue, for games without an alert of their own.</summary>
public static class LiveOpsUiHelper
{
    /// <param name="wm">The window manager that opens the alert; its buttons close the alert through it.</param>
    /// <param name="zendesk">The support module, which the alert's help button opens.</param>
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
            _ => throw new ArgumentOutOfRangeException(nameof(alertPopupType), alertPopupType, "There is no alert of this type."),
        };
    }
}
