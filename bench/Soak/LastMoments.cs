using Twinsight.DailyChallenge;
using Twinsight.Game;
using Twinsight.LiveOps;
using Twinsight.Slots;

namespace Twinsight.Bench.Soak;

/// <summary>Knows when something ends that a player looks at: few wait for that, but it happens to somebody each time.</summary>
internal static class LastMoments
{
    /// <summary>Seconds until then; null when nothing on the screen has an end.</summary>
    /// <param name="withBanner">Whether the event's banner in the menu counts too, which is seen all the time.</param>
    public static double? Find(bool withBanner) => Count(withBanner) is { } left and > 0 ? left : null;

    private static double? Count(bool withBanner)
    {
        var ev = ProjectContext.GetInstance<LiveOpsController>()?.CurrentEvent;
        bool isRunning = ev is { State: LiveOpsEventState.Started };
        // Its screen stays for a while after its end.
        if (Ways.EventScreen != null) return ev == null ? null : Until(isRunning ? ev.FinishDate : LiveOpsController.GetUiFinishTime(ev.FinishDate));
        if (QuorUi.TopControllerScreenId == "slots")
            return SlotsController.Instance.EventController is { CurrentEvent: { State: SlotEventState.Active } tournament } events
                ? tournament.FinishDate - events.TimeNow
                : null;
        if (App.Current.Find<CalendarView>() != null) return Until(App.Current.Clock.LocalNow.Date.AddDays(1));
        return withBanner && isRunning && App.Current.Find<LiveOpsBannerView>() != null ? Until(ev!.FinishDate) : null;

        static double Until(DateTime time) => (time - LiveOpsTimeManager.Now).TotalSeconds;
    }
}
