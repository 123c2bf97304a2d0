namespace Twinsight.LiveOps;

/// <summary>Restores events that ended or became unavailable only because the system clock was wrong.</summary>
internal sealed class WrongClockRecovery(EventsRecord record)
{
    // A change of time zone can't set the clock back any further.
    private const int MaxTimeZoneChange = 26 * 60 * 60;

    /// <summary>
    /// Resumes events that ended too early. Of the events that were put aside and have started by now,
    /// the one that ends first becomes the current event, unless the present one ends even earlier.
    /// </summary>
    /// <returns>Whether there were any such events.</returns>
    public bool RestoreEvents()
    {
        var ended = record.FinishedEvents.Where(static ev => IsInFuture(ev.FinishedTimeLong)).Select(static ev => ev.Id).Append(record.CurrentEventId)
            .Distinct().Select(id => (Id: id, Progress: record.GetProgress(id))).Where(static ev => HasEndedTooSoon(ev.Progress)).ToList();
        foreach (var (id, progress) in ended)
        {
            if (progress == null) continue;
            (progress.State, progress.ActualFinishTimeLong) = (LiveOpsEventState.Started, 0);
            progress.CustomValues.RemoveAll(static value => value.Key == LiveOpsEventProgress.Finished);
            record.SuspendEvent(id, progress);
        }
        var waiting = record.FinishedEvents.Where(ev => IsInFuture(ev.FinishedTimeLong) && record.IsSuspended(ev.Id))
            .OrderBy(static ev => ev.FinishedTimeLong).Select(ev => (ev.Id, Progress: record.GetProgress(ev.Id)));
        var (next, begun) = waiting.FirstOrDefault(static ev => ev.Progress?.StartTimeLong is { } start && !IsInFuture(start));
        if (begun == null || HasEventEndingBefore(begun.FinishTimeLong)) return ended.Count > 0;
        if (record.GetProgress(record.CurrentEventId) is { State: LiveOpsEventState.Started } current && IsInFuture(current.FinishTimeLong))
            record.SuspendEvent(record.CurrentEventId, current);
        record.ResumeEvent(next, begun);
        record.SetCurrentEvent(next);
        return true;
    }

    /// <summary>Makes events with a start date available again if they were missed before they began and there is still enough time for them.</summary>
    public void ReopenMissedEvents(IEnumerable<LiveOpsEventConfig> offered)
    {
        foreach (var config in offered)
        {
            bool isGivenUp = record.FinishedEvents.Any(ev => ev.Id == config.id && ev is { State: LiveOpsEventState.Missed, FinishedTimeLong: 0 });
            if (isGivenUp && !config.start_event && config.GetStartDate(out var start)
                && IsInFuture(start.AddSeconds((long)config.duration - config.duration_min)))
                record.ResumeEvent(config.id, LiveOpsEventProgress.GetStartProgress(config));
        }
    }

    /// <summary>Whether the player has started an event at a time that is in the future by the current clock.</summary>
    public static bool HasFutureStart(LiveOpsEventProgress progress) => progress.State == LiveOpsEventState.Started && IsInFuture(progress.StartTimeLong);

    /// <summary>Whether a saved time is further in the future than a change of time zone can explain.</summary>
    public static bool IsInFuture(long time) => IsInFuture(LiveOpsTimeManager.FromLiveopsLong(time));

    /// <summary>Puts the player's event aside if, by the current clock, it starts in the future or is over. Called before another event is selected.</summary>
    public void SuspendCurrentEvent()
    {
        int id = record.CurrentEventId;
        if (record.GetProgress(id) is { } begun && (HasFutureStart(begun) || begun.State is LiveOpsEventState.Lost or LiveOpsEventState.Missed)
            && !record.IsEventFinished(id))
            record.SuspendEvent(id, begun);
    }

    /// <summary>Resumes an event that was put aside. Restarts its time if less than its full duration or more than twice its duration is left.</summary>
    public void ResumeEvent(LiveOpsEvent ev)
    {
        if (ev.State != LiveOpsEventState.Started) return;
        double left = (ev.FinishDate - LiveOpsTimeManager.Now).TotalSeconds / ev.Config.duration;
        if (left is < 1 or > 2) ev.SetStartAndFinishTime();
        record.ResumeEvent(ev.Id, ev.Progress);
    }

    private static bool HasEndedTooSoon(LiveOpsEventProgress? progress) =>
        progress is { State: LiveOpsEventState.Lost or LiveOpsEventState.Missed } && IsInFuture(progress.FinishTimeLong);

    /// <summary>Whether the player's current event ends before the given time, and its screens can still be opened.</summary>
    private bool HasEventEndingBefore(long time) =>
        record.GetProgress(record.CurrentEventId) is { State: >= LiveOpsEventState.Started } current && !record.IsSuspended(record.CurrentEventId)
        && current.FinishTimeLong <= time && !IsInFuture(current.StartTimeLong)
        && !LiveOpsController.IsUiTimeFinished(LiveOpsTimeManager.FromLiveopsLong(current.FinishTimeLong));

    private static bool IsInFuture(DateTime time) => time > LiveOpsTimeManager.Now.AddSeconds(MaxTimeZoneChange);
}
