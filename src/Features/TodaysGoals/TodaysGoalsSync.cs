namespace Twinsight.TodaysGoals;

/// <summary>Provides the player's progress for other devices, and takes over progress from them.</summary>
public sealed class TodaysGoalsSync(
    TodaysGoalsDataController dataController,
    TodaysGoalsSegmentController segmentController,
    TodaysGoalsLevelsProvider levelsProvider,
    TodaysGoalsEventHandler eventHandler,
    TodaysGoalsAnalytics analytics)
{
    private Action? _pendingAction;

    private bool IsReady => segmentController.Initialized.HasHappened && levelsProvider.Initialized.HasHappened;

    /// <summary>Returns the current data, not a copy; null until the goals and levels are loaded.</summary>
    public TodaysGoalsSyncData? GetTodaysGoalsData() =>
        IsReady ? new TodaysGoalsSyncData(dataController.Data, levelsProvider.Data, segmentController.ActualGoals, FirstGoalProgress) : null;

    /// <summary>Takes over progress from another device that is further ahead. Waits until the goals and levels are loaded.</summary>
    /// <param name="needSyncLevelProgress">Whether progress within a level counts too, and not only completed levels.</param>
    public void SyncData(TodaysGoalsSyncData data, bool needSyncLevelProgress) => CallWhenReady(() =>
    {
        analytics.SendSync();
        SyncGoals(data);
        if (IsFurther(data.LevelsProviderData, levelsProvider.Data, needSyncLevelProgress)) levelsProvider.SyncData(data.LevelsProviderData);
        eventHandler.OnSyncData();
    });

    /// <summary>Replaces all progress by that of another device.</summary>
    public void SetTodaysGoalsDataForMigration(TodaysGoalsSyncData data) => CallWhenReady(() =>
    {
        CopyPlayerData(data.Data);
        CopyCounters(data.Data);
        segmentController.UpdateSegmentAndGoals();
        segmentController.SyncActualTasks(data.ActualSegmentControllerTasks);
        dataController.SaveData();
        levelsProvider.SyncData(data.LevelsProviderData);
        eventHandler.OnSyncData();
    });

    private float FirstGoalProgress
    {
        get
        {
            if (segmentController.ActualGoals.Tasks is not [var first, ..] || segmentController.TargetOf(first.Id) is not (> 0 and var target)) return 0;
            return dataController.Data.ActualModel.EventsData.GetValueOrDefault(first.Id) / (float)target;
        }
    }

    /// <summary>Returns whether the other device is further ahead in the secret levels.</summary>
    internal static bool IsFurther(TodaysGoalsLevelsProviderData other, TodaysGoalsLevelsProviderData own, bool withProgress)
    {
        if (own.IsLevelCompleted && (own.ActualSequence, own.ActualLevelIndex) == (other.ActualSequence, other.ActualLevelIndex)) return false;
        if (other.WasLooped != own.WasLooped) return other.WasLooped;
        if (other.ActualSequence != own.ActualSequence) return other.ActualSequence > own.ActualSequence;
        if (other.ActualLevelIndex != own.ActualLevelIndex) return other.ActualLevelIndex > own.ActualLevelIndex;
        return other.IsLevelCompleted || other.IsLevelStarted && !own.IsLevelStarted || withProgress && other.ActualProgress > own.ActualProgress;
    }

    private void SyncGoals(TodaysGoalsSyncData other)
    {
        if (dataController.Data.ActualSegmentIndex < other.Data.ActualSegmentIndex)
        {
            CopyPlayerData(other.Data);
            segmentController.UpdateSegmentAndGoals();
        }
        // Compare after the change of segment: its targets may be higher, so that the progress here is no longer enough.
        if (other.ActualSegmentControllerTasks.Date >= segmentController.ActualGoals.Date && FirstGoalProgress < other.ActualFirstGoalProgress)
        {
            CopyCounters(other.Data);
            segmentController.SyncActualTasks(other.ActualSegmentControllerTasks);
        }
        dataController.SaveData();
    }

    private void CopyPlayerData(TodaysGoalsData other)
    {
        var own = dataController.Data;
        (own.ActualSegmentIndex, own.ModuleInstallDate, own.CalculateSegmentDate, own.ActivityDictionary) =
            (other.ActualSegmentIndex, other.ModuleInstallDate, other.CalculateSegmentDate, other.ActivityDictionary);
    }

    private void CopyCounters(TodaysGoalsData other) =>
        (dataController.Data.ActualModel, dataController.Data.ActualDate) = (other.ActualModel, other.ActualDate);

    private void CallWhenReady(Action action)
    {
        bool isFirst = _pendingAction == null;
        // A new call replaces one that is still waiting.
        _pendingAction = action;
        if (isFirst) segmentController.Initialized.Then(() => levelsProvider.Initialized.Then(RunPendingAction));
    }

    private void RunPendingAction()
    {
        var action = _pendingAction;
        _pendingAction = null;
        action?.Invoke();
    }
}

/// <summary>The player's progress in today's goals and the secret levels.</summary>
/// <param name="ActualFirstGoalProgress">How much of the first goal is completed; 1 when it is reached.</param>
public sealed record TodaysGoalsSyncData(
    TodaysGoalsData Data, TodaysGoalsLevelsProviderData LevelsProviderData, TodaysGoalsActualTasks ActualSegmentControllerTasks, float ActualFirstGoalProgress);
