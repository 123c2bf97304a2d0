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

    private static double? Count(bool withBanner)
    {
        var ev = ProjectContext.GetInstance<LiveOpsController>()?.CurrentEvent;
        bool isRunning = ev is { State: LiveOpsEventState.Started };
        // The event's screen stays open for a while after the event has ended.
        if (ClickTargets.EventScreen != null) return ev == null ? null : Until(isRunning ? ev.FinishDate : LiveOpsController.GetUiFinishTime(ev.FinishDate));
        if (QuorUi.TopControllerScreenId == "slots")
            return SlotsController.Instance.EventController is { CurrentEvent: { State: SlotEventState.Active } tournament } events
                ? tournament.FinishDate - events.TimeNow
                : null;
        if (App.Current.Find<CalendarView>() != null) return Until(App.Current.Clock.LocalNow.Date.AddDays(1));
        return withBanner && isRunning && App.Current.Find<LiveOpsBannerView>() != null ? Until(ev!.FinishDate) : null;

        static double Until(DateTime time) => (time - LiveOpsTimeManager.Now).TotalSeconds;
    }
}
