/*
 * Supplies the event names and parameter values that the sending methods of LiveOpsAnalytics pass
 * on, so renaming a member changes the reported data. SendState cuts the prefix off
 * AnalyticsEventState members, so state_new goes out as "new", and EventStatistics saves and
 * compares their numbers.
 */
namespace Twinsight.LiveOps;

// The names used in analytics. The member names are sent as they are.
public static partial class LiveOpsAnalytics
{
    private enum Events
    {
        liveops_start, liveops_onboarding, liveops_level_start, liveops_level_finish, liveops_level_lose, liveops_popup_open, liveops_popup_close,
        liveops_finish,
        liveops_download_error, liveops_download_success, liveops_package_download_success, liveops_stage_finish, liveops_state, liveops_show_banner,
        liveops_show_loading, liveops_validation_error, liveops_segment_changed,
    }

    public enum PopupType { g_event_win, g_event_time_over, ge_screen, g_event_reward, g_event_no_connection, g_event_smth_wrong, g_event_full_storage }

    public enum OpenPlacement
    {
        /// <summary>The opening is not reported.</summary>
        none,
        g_startscreen, g_event_banner_active, g_event_winscreen, ge_screen, g_event_gamescreen, g_event_losescreen, g_event_deeplink,
    }

    /// <summary>
    /// The @ only lets a C# keyword serve as a member name; its text is "continue".
    /// </summary>
    public enum CloseAction { play, claim, @continue, ok, go_to_the_postcard, back, time_end, contact_us }

    public enum FinishReason { win, timeout }

    /// <summary>
    /// LiveopsValidationError casts the reason to its number, such as 3 for config_error, while
    /// LiveOpsDownloadError passes the member itself, so renumbering alters reports too.
    /// </summary>
    public enum FailReason { server = 1, disk_space = 2, config_error = 3, content = 4, level_pack = 5 }

    /// <summary>The states of an event, in their order.</summary>
    public enum AnalyticsEventState { state_new = 1, state_wait = 10, state_active = 20, state_completed = 30, state_finished = 40, state_disappeared = 50 }
}
