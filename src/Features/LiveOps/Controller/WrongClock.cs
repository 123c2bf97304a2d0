namespace Twinsight.LiveOps;

/// <summary>Gives players back the events that were over for them, or not yet offered, only because the computer's clock was wrong.</summary>
internal sealed class WrongClock(EventsRecord record)
{
    // No journey to another time zone sets a clock back further.
    private const int LongestJourney = 26 * 60 * 60;

    /// <summary>Lets events go on that had begun; the earliest is the player's one again.</summary>
    /// <returns>Whether there were any.</returns>
    public bool TakeUpAgain()
    {
        var ended = record.FinishedEvents.Where(static ev => IsStillToCome(ev.FinishedTimeLong)).OrderBy(static ev => ev.FinishedTimeLong)
            .Select(static ev => ev.Id).Append(record.CurrentEventId).Distinct()
            .Select(id => (Id: id, Progress: record.GetProgress(id))).Where(ev => IsOverTooSoon(ev.Id, ev.Progress)).ToList();
        if (ended.Count == 0) return false;
        foreach (var (id, progress) in ended)
        {
            if (progress == null) continue;
            (progress.State, progress.ActualFinishTimeLong) = (LiveOpsEventState.Started, 0);
            progress.CustomValues.RemoveAll(static value => value.Key == LiveOpsEventProgress.Finished);
            record.TakeUpAgain(id, progress);
        }
        record.SetCurrentEvent(ended[0].Id);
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

    /// <summary>Another event comes, though the player has begun one: by this clock that is still to come, so nobody offers it and it waits.</summary>
    public void PutAside()
    {
        int id = record.CurrentEventId;
        if (record.GetProgress(id) is { } begun && IsBegunLater(begun) && !record.IsEventFinished(id)) record.PutAside(id, begun);
    }

    private bool IsOverTooSoon(int id, LiveOpsEventProgress? progress) =>
        progress != null && IsStillToCome(progress.FinishTimeLong)
        && (progress.State is LiveOpsEventState.Lost or LiveOpsEventState.Missed || IsPutAside(id, progress));

    private bool IsPutAside(int id, LiveOpsEventProgress progress) =>
        progress.State == LiveOpsEventState.Started && !progress.IsCustomValue(LiveOpsEventProgress.Finished) && record.IsEventFinished(id)
        && !IsStillToCome(progress.StartTimeLong);

    private static bool IsStillToCome(long time) => IsStillToCome(LiveOpsTimeManager.FromLiveopsLong(time));

    private static bool IsStillToCome(DateTime time) => time > LiveOpsTimeManager.Now.AddSeconds(LongestJourney);
}
