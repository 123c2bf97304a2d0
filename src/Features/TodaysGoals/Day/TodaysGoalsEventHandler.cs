namespace Twinsight.TodaysGoals;

/// <summary>Counts the player's actions for today's goals.</summary>
public sealed class TodaysGoalsEventHandler(TodaysGoalsDataController dataController)
{
    /// <summary>Raised with a goal's id and its total for today.</summary>
    public event Action<string, int>? EventHandled;

    /// <summary>Raised when progress from another device was taken over.</summary>
    public event Action? SyncData;

    public void RegisterEvent(string id, int value)
    {
        if (value <= 0) return;
        // Count even without subscribers: the goals may still be loading.
        int total = dataController.Count(id, value);
        EDebug.LogD(TodaysGoalsController.LogTag, $"{id}: {total} today");
        EventHandled?.Invoke(id, total);
    }

    public void OnSyncData() => SyncData?.Invoke();
}
