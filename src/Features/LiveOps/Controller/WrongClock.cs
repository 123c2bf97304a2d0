namespace Twinsight.LiveOps;

/// <summary>Restores events that ended or became unavailable only because the system clock was wrong.</summary>
internal sealed class WrongClock(EventsRecord record)
{
    // A change of time zone can't set the clock back any further.
    private const int LongestJourney = 26 * 60 * 60;

    /// <summary>
    /// Resumes events that ended too early. Of the events that were put aside and have started by now,
    /// the one that ends first becomes the current event, unless the present one ends even earlier.
    /// </summary>
    /// <returns>Whether there were any such events.</returns>
    public bool TakeUpAgain()
    {
        var ended = record.FinishedEvents.Where(static ev => IsStillToCome(ev.FinishedTimeLong)).Select(static ev => ev.Id).Append(record.CurrentEventId)
            .Distinct().Select(id => (Id: id, Progress: record.GetProgress(id))).Where(static ev => IsOverTooSoon(ev.Progress)).ToList();
        foreach (var (id, progress) in ended)
        {
            if (progress == null) continue;
            (progress.State, progress.ActualFinishTimeLong) = (LiveOpsEventState.Started, 0);
            progress.CustomValues.RemoveAll(static value => value.Key == LiveOpsEventProgress.Finished);
            record.PutAside(id, progress);
        }
        var waiting = record.FinishedEvents.Where(ev => IsStillToCome(ev.FinishedTimeLong) && record.IsPutAside(ev.Id))
            .OrderBy(static ev => ev.FinishedTimeLong).Select(ev => (ev.Id, Progress: record.GetProgress(ev.Id)));
        var (next, begun) = waiting.FirstOrDefault(static ev => ev.Progress?.StartTimeLong is { } start && !IsStillToCome(start));
        if (begun == null || HasEventUntil(begun.FinishTimeLong)) return ended.Count > 0;
        if (record.GetProgress(record.CurrentEventId) is { State: LiveOpsEventState.Started } current && IsStillToCome(current.FinishTimeLong))
            record.PutAside(record.CurrentEventId, current);
        record.TakeUpAgain(next, begun);
        record.SetCurrentEvent(next);
        return true;
    }

    /// <summary>Makes events with a start date available again if they were missed before they began and there is still enough time for them.</summary>
    public void ExpectAgain(IEnumerable<LiveOpsEventConfig> offered)
    {
        foreach (var config in offered)
        {
            bool isGivenUp = record.FinishedEvents.Any(ev => ev.Id == config.id && ev is { State: LiveOpsEventState.Missed, FinishedTimeLong: 0 });
            if (isGivenUp && !config.start_event && config.GetStartDate(out var start)
                && IsStillToCome(start.AddSeconds((long)config.duration - config.duration_min)))
                record.TakeUpAgain(config.id, LiveOpsEventProgress.GetStartProgress(config));
        }
    }

    /// <summary>Whether the player has started an event at a time that is in the future by the current clock.</summary>
    public static bool IsBegunLater(LiveOpsEventProgress progress) => progress.State == LiveOpsEventState.Started && IsStillToCome(progress.StartTimeLong);

    /// <summary>Whether a saved time is further in the future than a change of time zone can explain.</summary>
    public static bool IsStillToCome(long time) => IsStillToCome(LiveOpsTimeManager.FromLiveopsLong(time));

    /// <summary>Puts the player's event aside if, by the current clock, it starts in the future or is over. Called before another event is selected.</summary>
    public void PutAside()
    {
        int id = record.CurrentEventId;
        if (record.GetProgress(id) is { } begun && (IsBegunLater(begun) || begun.State is LiveOpsEventState.Lost or LiveOpsEventState.Missed)
            && !record.IsEventFinished(id))
            record.PutAside(id, begun);
    }

    /// <summary>Resumes an event that was put aside. Restarts its time if less than its full duration or more than twice its duration is left.</summary>
    public void GiveBack(LiveOpsEvent ev)
    {
        if (ev.State != LiveOpsEventState.Started) return;
        double left = (ev.FinishDate - LiveOpsTimeManager.Now).TotalSeconds / ev.Config.duration;
        if (left is < 1 or > 2) ev.BeginTime();
        record.TakeUpAgain(ev.Id, ev.Progress);
    }

    private static bool IsOverTooSoon(LiveOpsEventProgress? progress) =>
        progress is { State: LiveOpsEventState.Lost or LiveOpsEventState.Missed } && IsStillToCome(progress.FinishTimeLong);

    /// <summary>Whether the player's current event ends before the given time, and its screens can still be opened.</summary>
    private bool HasEventUntil(long time) =>
        record.GetProgress(record.CurrentEventId) is { State: >= LiveOpsEventState.Started } current && !record.IsPutAside(record.CurrentEventId)
        && current.FinishTimeLong <= time && !IsStillToCome(current.StartTimeLong)
        && !LiveOpsController.IsUiTimeFinished(LiveOpsTimeManager.FromLiveopsLong(current.FinishTimeLong));

    private static bool IsStillToCome(DateTime time) => time > LiveOpsTimeManager.Now.AddSeconds(LongestJourney);
}
