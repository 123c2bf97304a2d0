namespace Twinsight.TodaysGoals;

/// <summary>Counts what the player does for the goals of the day.</summary>
public sealed class TodaysGoalsEventHandler(TodaysGoalsDataController dataController)
{
    /// <summary>Raised with a goal's id and how much was done for it today.</summary>
    public event Action<string, int>? EventHandled;

    /// <summary>Raised when another device's state was taken over, in parts or as a whole.</summary>
    public event Action? SyncData;

    public void RegisterEvent(string id, int value)
    {
        if (value <= 0) return;
        // Counted also while nobody listens: the goals themselves may still be on their way.
        int total = dataController.Count(id, value);
        EDebug.LogD(TodaysGoalsController.LogTag, $"{id}: {total} today");
        EventHandled?.Invoke(id, total);
    }

    public void OnSyncData() => SyncData?.Invoke();
}
