/*
 * Plays the part of another device by holding synchronized progress as JSON texts in a dictionary.
 * It passes itself to the live events controller as both the data provider and the progress
 * collection, while the goals go under a key of their own. CopyAndPlay takes the game's progress
 * and advances the copy; MergeAndCheck brings the copy back twice, looking for losses after the
 * first merge and for differences after the second. The copy stays between calls, so a merge can
 * bring old progress, or none before the first copy.
 */
using Twinsight.Game;
using Twinsight.LiveOps;
using Twinsight.TodaysGoals;

namespace Twinsight.Bench.Soak;

/// <summary>A second device of the same player, whose progress is synchronized with this game.</summary>
/// <remarks>A sync must never lose anything that was reached in this game, and repeating it must change nothing.</remarks>
internal sealed class SecondDevice(Random random) : IDataProvider, ILiveOpsProgressCollection
{
    private static readonly LiveOpsEventState[] Ends = [LiveOpsEventState.Lost, LiveOpsEventState.Missed];

    /// <summary>
    /// Reading a value back creates a new object, so changes to it neither touch the game nor count
    /// here until they are set again.
    /// </summary>
    private readonly RuntimeJsonProvider _json = new();
    private readonly Dictionary<string, string> _values = [];

    /// <summary>
    /// Null while events are missing or disabled; the calls through it are then skipped.
    /// </summary>
    private static LiveOpsController? Events => ProjectContext.GetInstance<LiveOpsController>() is { IsEnabled: true } liveOps ? liveOps : null;

    private static TodaysGoalsSync? Goals => (ProjectContext.GetInstance<IMenuGoals>() as TodaysGoalsWrapper)?.Controller?.Sync;

    /// <summary>Copies the game's progress to the second device and plays on there. Returns a description.</summary>
    public string CopyAndPlay()
    {
        Events?.GetSyncData(this, this);
        if (Goals?.GetTodaysGoalsData() is { } goals)
        {
            SetValue("goals", goals);
            if (GetValue("goals", goals) is { LevelsProviderData: var secret, Data: var days } copy && random.Next(2) == 0)
            {
                (secret.IsLevelStarted, secret.IsLevelCompleted, secret.ActualProgress) = (true, true, 1);
                days.ActualSegmentIndex = Math.Min(days.ActualSegmentIndex + 1, 1);
                if (copy.ActualSegmentControllerTasks.Tasks is [{ Id: { } first }, ..]) days.ActualModel.EventsData[first] = 100;
                // Writes the advanced goals back, as the stored text still holds the old ones.
                SetValue("goals", copy with { ActualFirstGoalProgress = 1 });
            }
        }
        int id = GetValue(LiveOpsCommonProgress.Key, new LiveOpsCommonProgress()).CurrentEventId;
        // The goals may have advanced by now even if there is no started event to win levels in.
        if (GetProgress<LiveOpsEventProgress>(id) is not { State: LiveOpsEventState.Started } ev) return "plays on another device";
        int won = random.Next(4);
        // The postcard levels are tried only when the event has no map levels. With 0 wins, the
        // stage is still set to that of the next open level.
        if (!Win<MapProgress>(id, ev, won)) Win<LiveOpsPostcardLevelsProgress>(id, ev, won);
        // On the second device the event may have started earlier, and be over already.
        if (ev.State == LiveOpsEventState.Started && random.Next(4) == 0) ev.State = random.Any(Ends);
        // Stored only now, because Win and the line above change the stage and state of this
        // object.
        SetProgress(id, ev);
        return $"wins {won} levels of event {id} on another device, where it is {ev.State}";
    }

    /// <summary>Merges the second device's progress into this game, and checks the result.</summary>
    /// <exception cref="FaultException">Progress was lost, or a repeated sync has changed something.</exception>
    public string MergeAndCheck()
    {
        // State and levels are copied as plain values, because the merge may change the event
        // object itself.
        var (ev, levels, state) = (Events?.CurrentEvent, LevelsNow(), Events?.CurrentEvent?.State);
        Merge();
        // If the merge has made another event the current one, there is nothing to compare.
        if (ev != null && ev == Events?.CurrentEvent)
        {
            // Accepts an unchanged state, any change from Idle, a later state other than Missed,
            // and any change of a started event whose finish date has passed. "Later" relies on
            // the declared order of LiveOpsEventState.
            bool isKept = ev.State == state || state == LiveOpsEventState.Idle || ev.State > state && ev.State != LiveOpsEventState.Missed
                || state == LiveOpsEventState.Started && ev.FinishDate <= LiveOpsTimeManager.Now;
            if (!isKept) throw new FaultException($"The event was {state}, and is {ev.State} after a sync with another device.");
            // Levels are paired by position, so this relies on GetAllLevels keeping its order.
            foreach (var (before, now) in levels.Zip(LevelsNow()))
                if (now.State < before.State || now.Progress < before.Progress)
                    throw new FaultException($"The event's level {before.Id} was {before.State} at {before.Progress}, and is {now.State} at {now.Progress} after a sync with another device.");
        }
        string once = Everything();
        Merge();
        if (Everything() is var twice && once != twice) throw new FaultException($"Repeating a sync with another device has changed something:\n{once}\n{twice}");
        return "syncs the game with the other device";
    }

    private void Merge()
    {
        Events?.MergeSyncData(this, this);
        if (GetValue<TodaysGoalsSyncData?>("goals", null) is { } goals) Goals?.SyncData(goals, needSyncLevelProgress: true);
    }

    /// <summary>
    /// Joins the event's id, or -1 without one, with the JSON of events, levels and goals, so that
    /// comparing two texts compares all of it.
    /// </summary>
    private string Everything()
    {
        int id = Events?.CurrentEventId ?? -1;
        object?[] all = [Events?.GetFinishedEvents(), Events?.CurrentEvent?.Progress, Events?.GetAllLevels(), Goals?.GetTodaysGoalsData()];
        return id + string.Concat(all.Select(_json.ToJson));
    }

    private static (string Id, LiveOpsLevelState State, float Progress)[] LevelsNow() =>
        [.. (Events?.GetAllLevels() ?? []).Select(static level => (level.LevelId, level.State, level.Progress))];

    /// <summary>Completes the next levels of an event. Returns false if the event has no levels of this type.</summary>
    private bool Win<T>(int id, LiveOpsEventProgress ev, int count) where T : LiveOpsStageBasedProgress
    {
        if (GetProgress<T>(id) is not { Levels.Count: > 0 } progress) return false;
        // Listed before any is completed, so that the index count finds the first level left over.
        // With 5 levels, 2 of them complete, and a count of 2, the third open level sets the
        // stage. With a count of 3 none is left, so the event is won and its stage is one above
        // the highest.
        var left = progress.Levels.FindAll(static level => level.State != LiveOpsLevelState.Complete);
        foreach (var level in left.Take(count)) (level.State, level.Progress) = (LiveOpsLevelState.Complete, 1);
        if (left.ElementAtOrDefault(count) is { } next) ev.EventStage = next.Stage;
        else (ev.EventStage, ev.State) = (progress.Levels.Max(static level => level.Stage) + 1, LiveOpsEventState.Won);
        if (count > 0) ev.SetCustomValue(LiveOpsEventProgress.HasDoneLevels, null);
        SetProgress(id, progress);
        return true;
    }

    /// <summary>
    /// The key joins type name and id, such as "MapProgress7" for id 7, so one event can hold
    /// several kinds of progress.
    /// </summary>
    public T? GetProgress<T>(int id) where T : class => GetValue<T?>(typeof(T).Name + id, null);

    public void SetProgress<T>(int id, T progress) where T : class => SetValue(typeof(T).Name + id, progress);

    public void SetValue<T>(string key, T value) => _values[key] = _json.ToJson(value);

    /// <summary>
    /// A missing key and a stored JSON null both give the default.
    /// </summary>
    public T GetValue<T>(string key, T defaultValue) => _values.TryGetValue(key, out string? text) ? _json.FromJson<T>(text) ?? defaultValue : defaultValue;

    public void Delete<T>(string key) => _values.Remove(key);

    public void DeleteAll() => _values.Clear();

    public bool HasKey<T>(string key) => _values.ContainsKey(key);

    /// <summary>
    /// Nothing is left to do here, because SetValue stores at once.
    /// </summary>
    public void ForceSave() { }
}
