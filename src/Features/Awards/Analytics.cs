/*
 * Builds the cabinet's analytics events and sends them. Each public method creates one event with
 * its parameters and passes it to the last Send overload, which adds the module version, so new
 * events should take that path too.
 */
namespace Twinsight.Awards;

/// <summary>Sends the analytics events of the cabinet.</summary>
internal static class Analytics
{
    /// <summary>
    /// The member names are sent as text, so renaming one changes the reported data.
    /// </summary>
    public enum AwardsActions { dc, events, back, dc_calendar }

    public enum ToastType { offline, error }

    private enum AwardsAnalyticsEvents { g_awards_open, g_awards_action, awards_download_success, awards_download_error, awards_toast_show }

    private enum AwardsLoadFailReason { config_error, content }

    public static void Open() => Send(QuorvaneAnalytics.Create(AwardsAnalyticsEvents.g_awards_open));

    public static void Action(AwardsActions action) =>
        Send(QuorvaneAnalytics.Create(AwardsAnalyticsEvents.g_awards_action).AddParam("action", action.ToString()));

    public static void ToastShow(ToastType type) => Send(QuorvaneAnalytics.Create(AwardsAnalyticsEvents.awards_toast_show).AddParam("type", type.ToString()));

    /// <summary>Reports a package that was downloaded by a retry.</summary>
    public static void DownloadSuccess(int package, int seconds, long freeBytes) =>
        Send(QuorvaneAnalytics.Create(AwardsAnalyticsEvents.awards_download_success).AddParam("uid", package).AddParam("time_1s", seconds)
            .AddParam("disk_space", freeBytes / 1_048_576));

    public static void DownloadError(IFallbackData failure)
    {
        // Failures of any other kind are ignored without a report. Configuration failures belong
        // to no package and send -1 as uid; an unreadable configuration also sends -1 as its time,
        // and an empty message if there is no exception.
        switch (failure)
        {
            case AwardsPackageFallbackData package:
                Send(package.Id, AwardsLoadFailReason.content, package.Time1s, package.Message);
                break;
            case AwardsConfigFallbackData config:
                Send(-1, AwardsLoadFailReason.config_error, config.Time1s, config.Message);
                break;
            case AwardsParseConfigFallback unread:
                Send(-1, AwardsLoadFailReason.config_error, -1, unread.Exception?.Message ?? "");
                break;
        }
    }

    /// <summary>
    /// All three kinds of failure share this event and its parameters, so they differ only in their
    /// values.
    /// </summary>
    private static void Send(int package, AwardsLoadFailReason reason, int seconds, string message) =>
        Send(QuorvaneAnalytics.Create(AwardsAnalyticsEvents.awards_download_error).AddParam("uid", package).AddParam("reason", reason.ToString())
            .AddParam("time_1s", seconds).AddParam("message", message));

    private static void Send(QuorvaneAnalytics report) => report.AddParam("module_ver", AwardsManager.VersionStr).Send();
}
