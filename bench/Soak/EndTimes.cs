using Twinsight.DailyChallenge;
using Twinsight.Game;
using Twinsight.LiveOps;
using Twinsight.Slots;

namespace Twinsight.Bench.Soak;

/// <summary>Finds out when the event, tournament or day on the screen ends. Players who see that moment are rare, so the simulated ones look for it.</summary>
internal static class EndTimes
{
    /// <summary>Returns the seconds until the end; null if nothing on the screen ends.</summary>
    /// <param name="withBanner">Whether the event's banner in the menu counts too.</param>
    public static double? Find(bool withBanner) => Count(withBanner) is { } left and > 0 ? left : null;

    /// <summary>Whether the event or the tournament ends within the given number of seconds, or is over but still counts as running.</summary>
    public static bool IsNear(double seconds) => CountForEvent() < seconds || CountForTournament() < seconds;

    private static double? Count(bool withBanner)
    {
        // The event's screen stays open for a while after the event has ended.
        if (ClickTargets.EventScreen != null) return CountForEvent() ?? (Event == null ? null : Until(LiveOpsController.GetUiFinishTime(Event.FinishDate)));
        if (QuorUi.TopControllerScreenId == "slots") return CountForTournament();
        if (App.Current.Find<CalendarView>() != null) return Until(App.Current.Clock.LocalNow.Date.AddDays(1));
        return withBanner && App.Current.Find<LiveOpsBannerView>() != null ? CountForEvent() : null;
    }

    private static LiveOpsEvent? Event => ProjectContext.GetInstance<LiveOpsController>()?.CurrentEvent;

    private static double? CountForEvent() => Event is { State: LiveOpsEventState.Started } ev ? Until(ev.FinishDate) : null;

    private static double? CountForTournament() =>
        SlotsController.IsEnabled && SlotsController.Instance.EventController is { CurrentEvent: { State: SlotEventState.Active } tournament } events
            ? tournament.FinishDate - events.TimeNow
            : null;

    private static double Until(DateTime time) => (time - LiveOpsTimeManager.Now).TotalSeconds;
}
