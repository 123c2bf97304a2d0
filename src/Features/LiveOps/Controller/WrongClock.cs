namespace Twinsight.LiveOps;

/// <summary>Gives players back the events that were over for them, or not to be had, only because the computer's clock was wrong.</summary>
internal sealed class WrongClock(EventsRecord record)
{
    // No journey to another time zone sets a clock back further.
    private const int LongestJourney = 26 * 60 * 60;

    /// <summary>Lets events go on that were over too soon. Of all that had to wait and have begun by now, the player has the first to end.</summary>
    /// <returns>Whether there were any.</returns>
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

    /// <summary>Lets the player wait again for events with a date that were given up before they began, if by that date there is time left.</summary>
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

    /// <summary>Whether the player has begun an event at a time that is still to come: by this clock it would last for months or years.</summary>
    public static bool IsBegunLater(LiveOpsEventProgress progress) => progress.State == LiveOpsEventState.Started && IsStillToCome(progress.StartTimeLong);

    /// <summary>Whether a saved time can only be that of a clock that was ahead, or is behind now.</summary>
    public static bool IsStillToCome(long time) => IsStillToCome(LiveOpsTimeManager.FromLiveopsLong(time));

    /// <summary>Another event comes, though the player has begun one: by this clock that is still to come, or long over, so nobody offers it.</summary>
    public void PutAside()
    {
        int id = record.CurrentEventId;
        if (record.GetProgress(id) is { } begun && (IsBegunLater(begun) || begun.State is LiveOpsEventState.Lost or LiveOpsEventState.Missed)
            && !record.IsEventFinished(id))
            record.PutAside(id, begun);
    }

    /// <summary>An event that had to wait is the player's one now: there is to be time enough for it, and an end.</summary>
    public void GiveBack(LiveOpsEvent ev)
    {
        if (ev.State != LiveOpsEventState.Started) return;
        double left = (ev.FinishDate - LiveOpsTimeManager.Now).TotalSeconds / ev.Config.duration;
        if (left is < 1 or > 2) ev.BeginTime();
        record.TakeUpAgain(ev.Id, ev.Progress);
    }

    private static bool IsOverTooSoon(LiveOpsEventProgress? progress) =>
        progress is { State: LiveOpsEventState.Lost or LiveOpsEventState.Missed } && IsStillToCome(progress.FinishTimeLong);

    /// <summary>Whether the player's event ends before that, or he still has to hear of its end.</summary>
    private bool HasEventUntil(long time) =>
        record.GetProgress(record.CurrentEventId) is { State: >= LiveOpsEventState.Started } current && !record.IsPutAside(record.CurrentEventId)
        && current.FinishTimeLong <= time && !IsStillToCome(current.StartTimeLong)
        && !LiveOpsController.IsUiTimeFinished(LiveOpsTimeManager.FromLiveopsLong(current.FinishTimeLong));

    private static bool IsStillToCome(DateTime time) => time > LiveOpsTimeManager.Now.AddSeconds(LongestJourney);
}
