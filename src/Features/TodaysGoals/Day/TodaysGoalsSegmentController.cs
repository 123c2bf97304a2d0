/*
 * Turns the loaded balance package into a player segment and three goals for the current day.
 * Loading checks the content, then selects the segment, then the goals, and only then announces
 * that goals are available; each date change repeats both selections in that order, because
 * targets depend on the segment. The segment index and activity live in the data shared through
 * the data controller, which must be initialized first, while the day's goals are saved here under
 * a separate key. Once goals are saved for today, a valid segment stays fixed until tomorrow.
 */
using System.Globalization;
using System.Text.Json;

namespace Twinsight.TodaysGoals;

/// <summary>Determines the player's segment and the three goals of the day.</summary>
public sealed class TodaysGoalsSegmentController(
    TodaysGoalsDataController dataController,
    TodaysGoalsTimeController timeController,
    IDataProvider dataProvider,
    IJsonProvider jsonProvider,
    ITodaysGoalsChecker checker,
    TodaysGoalsResourcesManager resourcesManager,
    TodaysGoalsAnalytics analytics)
{
    private const string Key = "TodaysGoalsSegmentController.Data", RecalculationCountKey = "TodaysGoalsSegmentController.RecalculationCount";

    // For this number of days a player counts as new, and the segment may change every day.
    private const int Week = 7;

    /// <summary>
    /// Null until a package has passed all checks. Set together with the sequence, so both are
    /// usable or neither is.
    /// </summary>
    private TodaysGoalsBalance? _balance;
    private TodaysGoalsTasks? _sequence;

    /// <summary>Occurs when goals are available.</summary>
    public OneTimeEvent Initialized { get; } = new();

    public TodaysGoalsActualTasks ActualGoals { get; private set; } = new();

    public TodaysGoalsSettingsModel Settings { get; private set; } = new(new Dictionary<string, string>());

    private TodaysGoalsData Data => dataController.Data;

    /// <summary>Whether the goals of the current day have been selected, also if that was before a restart.</summary>
    public bool HasTodaysGoals => SavedGoals.Date == timeController.TodayBinary;

    /// <summary>
    /// The default has date 0, which doesn't match the current day, so a player without saved goals
    /// gets new ones.
    /// </summary>
    private TodaysGoalsActualTasks SavedGoals => dataProvider.GetValue(Key, new TodaysGoalsActualTasks());

    /// <summary>Returns the player's target for a goal.</summary>
    public int TargetOf(string id) => _balance?.Segments[Data.ActualSegmentIndex].Tasks.GetValueOrDefault(id) ?? 0;

    public void Initialize()
    {
        if (resourcesManager.IsBalancePackageExist) LoadData();
        else resourcesManager.BalanceLoaded += LoadData;
    }

    /// <summary>Determines segment and goals again, on a new day or after a change of the saved data.</summary>
    public void UpdateSegmentAndGoals()
    {
        // Goals from another device can arrive before the package is loaded. They are already
        // saved then, and LoadData picks them up.
        if (_balance == null || _sequence == null) return;
        SelectActualSegment(_balance.Segments);
        SelectActualGoals(_sequence.Tasks);
    }

    /// <summary>Takes over the goals of another device.</summary>
    public void SyncActualTasks(TodaysGoalsActualTasks tasks)
    {
        // Saved unchecked at first; SelectActualGoals then replaces them if they aren't complete
        // goals for today.
        SaveGoals(tasks);
        UpdateSegmentAndGoals();
    }

    private void LoadData()
    {
        resourcesManager.BalanceLoaded -= LoadData;
        try
        {
            var balance = Read<TodaysGoalsBalance>(BalancePackageFiles.Balance);
            var sequence = Read<TodaysGoalsTasks>(BalancePackageFiles.Sequence);
            Settings = Read<TodaysGoalsSettingsModel>(BalancePackageFiles.Settings);
            // The code below relies on this check: a default segment exists, targets are positive,
            // 31 days have goals and alternatives are known ids.
            if (sequence.FindFault(balance) is { } fault) throw new InvalidDataException(fault);
            (_balance, _sequence) = (balance, sequence);
        }
        catch (Exception e) when (e is JsonException or InvalidDataException or IOException)
        {
            Log.Warn($"The settings of the goals can't be used, so there are no goals until the next start: {e.Message}");
            analytics.SendContentError("", TodaysGoalsContentType.balance);
            resourcesManager.DeleteBalance();
            return;
        }
        // Subscribed only after success, and after the data controller, whose handler adds today's
        // activity entry before the segment is calculated.
        timeController.DateChanged += UpdateSegmentAndGoals;
        UpdateSegmentAndGoals();
        Initialized.Raise();
    }

    private T Read<T>(BalancePackageFiles file) =>
        jsonProvider.FromJson<T>(resourcesManager.GetBalancePackageFile(file)) ?? throw new InvalidDataException($"'{file}' is empty");

    private void SelectActualSegment(IReadOnlyList<TodaysGoalsSegment> segments)
    {
        int actual = Data.ActualSegmentIndex;
        // The index is -1 for a new player, and can be too high if a newer balance has fewer
        // segments.
        if (actual < 0 || actual >= segments.Count)
        {
            int first = 0;
            while (!segments[first].IsDefault) first++;
            SetSegment(first, "");
        }
        // Today's wins count for the next days. They must not make goals harder that the player has already seen or even reached.
        else if (Data.CalculateSegmentDate != timeController.TodayBinary && !HasTodaysGoals)
        {
            int fitting = GetFittingSegment(segments, actual);
            // The date stays unchanged here, so after the first week an overdue calculation is
            // repeated daily until the segment changes.
            if (fitting == actual) return;
            // Counted before SetSegment, which sends the new count to analytics.
            dataProvider.SetValue(RecalculationCountKey, RecalculationCount + 1);
            // Move up immediately, but down only one segment at a time, so that a quiet day has little effect.
            SetSegment(fitting < actual ? actual - 1 : fitting, Position(actual));
        }
    }

    private int RecalculationCount => dataProvider.GetValue(RecalculationCountKey, 0);

    private void SetSegment(int index, string previous)
    {
        (Data.ActualSegmentIndex, Data.CalculateSegmentDate) = (index, timeController.TodayBinary);
        dataController.SaveData();
        EDebug.LogD(TodaysGoalsController.LogTag, $"the player is in segment {Position(index)}");
        analytics.SendSegmentGet(Position(index), previous, RecalculationCount);
    }

    private static string Position(int index) => (index + 1).ToString(CultureInfo.InvariantCulture);

    private int GetFittingSegment(IReadOnlyList<TodaysGoalsSegment> segments, int actual)
    {
        var today = timeController.Today;
        var activity = Data.ActivityDictionary;
        double average;
        // Today has an entry but isn't over, so it isn't counted as a day: entries of 4, 6 and 0
        // give 10 / 2 = 5. The maximum avoids a division by zero on the first day.
        if ((today - dataController.ModuleInstallDate).Days <= Week) average = activity.Values.Sum() / (double)Math.Max(activity.Count - 1, 1);
        else if ((today - TodaysGoalsTimeController.FromUnixTimestamp(Data.CalculateSegmentDate)).Days < Week) return actual;
        else
        {
            // Covers the seven days before today. Days on which the game didn't run have no entry
            // and don't lower the average; without any entries it is 0.
            uint first = TodaysGoalsTimeController.ToUnixTimestamp(today.AddDays(-Week)), last = timeController.TodayBinary;
            average = activity.Where(day => day.Key >= first && day.Key < last).Select(day => day.Value).DefaultIfEmpty().Average();
        }
        // Searches from the most active segment down. With minimums 0, 5 and 10, an average of 4.2
        // is rounded up to 5 and gives index 1. Index 0 is the fallback, whatever its minimum.
        int fitting = segments.Count - 1;
        while (fitting > 0 && segments[fitting].MinActivity > Math.Ceiling(average)) fitting--;
        return fitting;
    }

    private void SelectActualGoals(IReadOnlyList<TodaysGoalsTask> sequence)
    {
        var saved = SavedGoals;
        // Checking the targets also catches saved goals that the current balance no longer knows.
        // Reachability isn't checked again, so goals don't change during the day.
        if (saved.Date == timeController.TodayBinary && saved.Tasks.Count == TodaysGoalsTasks.PerDay
            && saved.Tasks.All(task => task.Id != null && TargetOf(task.Id) > 0))
        {
            ActualGoals = saved;
            return;
        }
        // Day 1 uses indexes 0 to 2, day 31 uses 90 to 92.
        int first = (timeController.Today.Day - 1) * TodaysGoalsTasks.PerDay;
        SaveGoals(new TodaysGoalsActualTasks
        {
            Date = timeController.TodayBinary,
            Tasks = [.. Enumerable.Range(first, TodaysGoalsTasks.PerDay).Select(i => GetReachableGoal(sequence[i], sequence))],
        });
        EDebug.LogD(TodaysGoalsController.LogTag, $"goals: {string.Join(", ", ActualGoals.Tasks.Select(task => $"{task.Id} {TargetOf(task.Id)}"))}");
    }

    private void SaveGoals(TodaysGoalsActualTasks tasks)
    {
        ActualGoals = tasks;
        dataProvider.SetValue(Key, tasks);
    }

    /// <summary>Returns the goal, or a replacement if the player can't reach it today.</summary>
    private TodaysGoalsTask GetReachableGoal(TodaysGoalsTask task, IReadOnlyList<TodaysGoalsTask> sequence)
    {
        if (!task.HasAlt || IsReachable(task.Id)) return task;
        // Shuffling works in place, so a copy keeps the loaded sequence unchanged.
        var others = task.Alt.ToArray();
        App.Current.Random.Shuffle(others);
        // If no alternative is reachable either, the original goal stays, so the day still has
        // three goals.
        return others.FirstOrDefault(IsReachable) is { } other ? sequence.First(t => t.Id == other) with { IsAlt = true } : task;

        bool IsReachable(string id) => checker.IsGoalAvailable(id, TargetOf(id));
    }
}

/// <summary>The saved goals of a day.</summary>
public sealed record TodaysGoalsActualTasks
{
    public long Date { get; init; }

    public IReadOnlyList<TodaysGoalsTask> Tasks { get; init; } = [];
}
