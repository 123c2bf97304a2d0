/*
 * Works out evening reminders afresh from the current event's state at each request, and keeps no
 * plan between requests. Candidates for the same evening compete by priority first; only then are
 * those with a false condition dropped, and the rest replaces the adapter's schedule in one call.
 */
namespace Twinsight.LiveOps;

/// <summary>Schedules the notifications about the current event when the game requests them.</summary>
internal sealed class EventNotifications(ILiveOpsNotificationAdapter adapter, EventSelection selection)
{
    // Shortly before seven in the evening.
    private static readonly TimeSpan NotificationTime = new(18, 58, 0);

    public void Subscribe() => adapter.NotificationsRequest += OnNotificationsRequest;

    public void Unsubscribe() => adapter.NotificationsRequest -= OnNotificationsRequest;

    private void OnNotificationsRequest()
    {
        if (selection.Current == null)
        {
            // Remove the notifications of the last event.
            adapter.AddNotification([]);
            return;
        }
        // Until the event is initialized the adapter isn't called, so the earlier schedule stays
        // in place.
        if (selection.Current is not { IsInitialized: true } ev) return;
        var planned = new List<NotificationData>();
        // Whole days, rounded down: 604800 seconds give 7, and less than a day gives 0.
        int days = ev.Config.duration / (24 * 60 * 60);
        ScheduleDayXNotification(0, LiveOpsLKeys.liveops_notiffication_start_title, LiveOpsLKeys.liveops_notiffication_start_body, 5,
            ev.State == LiveOpsEventState.Idle || !ev.IsCustomValue(LiveOpsEventProgress.GeScreen));
        if (ev.State == LiveOpsEventState.Started)
        {
            ScheduleDayXNotification(days - 1, LiveOpsLKeys.liveops_notiffication_1dayleft_title, LiveOpsLKeys.liveops_notiffication_1dayleft_body, 4,
                ev.IsCustomValue(LiveOpsEventProgress.HasDoneLevels));
            if (!ev.Config.is_universal)
            {
                ScheduleDayXNotification(1, LiveOpsLKeys.liveops_notiffication_day_2_title, LiveOpsLKeys.liveops_notiffication_day_2_body, 3);
                ScheduleDayXNotification(days - 3, LiveOpsLKeys.liveops_notiffication_3daysleft_title, LiveOpsLKeys.liveops_notiffication_3daysleft_body, 2);
                ScheduleDayXNotification(days - 5, LiveOpsLKeys.liveops_notiffication_5daysleft_title, LiveOpsLKeys.liveops_notiffication_5daysleft_body, 1);
            }
        }
        // Filtering must come last. In a two-day event without completed levels, the suppressed
        // priority 4 notice still displaces the day 2 one, so that evening stays silent.
        adapter.AddNotification(planned.FindAll(static notice => notice.Condition));

        void ScheduleDayXNotification(int day, LiveOpsLKeys title, LiveOpsLKeys text, int priority, bool condition = true)
        {
            // Day 0 is the calendar day of the start. A 7-day event starting on the 10th at 09:00
            // gets its last-day notice (day 6) on the 16th at 18:58.
            var time = ev.StartDate.Date.AddDays(day) + NotificationTime;
            if (time < LiveOpsTimeManager.Now || time > ev.FinishDate) return;
            int same = planned.FindIndex(other => other.TimeToShow == time);
            if (same >= 0 && planned[same].Priority >= priority) return;
            if (same >= 0) planned.RemoveAt(same);
            string id = title.ToString();
            var (head, body) = (LiveOpsLocalization.GetTranslation(title), LiveOpsLocalization.GetTranslation(text));
            // The id is hashed from the key's name, so it doesn't depend on the translated text.
            planned.Add(new NotificationData(HashValue.Hash(id), head, body, time, priority, condition));
        }
    }
}
