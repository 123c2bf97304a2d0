namespace Twinsight.LiveOps;

/// <summary>What is saved about the player and all events together. Times are in the form of <see cref="LiveOpsTimeManager"/>.</summary>
public sealed class LiveOpsCommonProgress
{
    public const string Key = "LiveOps.CommonProgress";

    /// <summary>The earliest that is known.</summary>
    public long InstallDateLong { get; set; }

    /// <summary>Since when the events have had their present version.</summary>
    public long UpdateModuleDateLong { get; set; }

    /// <summary>The program's version at the first start with events.</summary>
    public string AppVersion { get; set; } = "";

    public string ModuleVersion { get; set; } = "";

    /// <summary>The events' version at their first start.</summary>
    public string InstallModuleVersion { get; set; } = "";

    /// <summary>-1 for none.</summary>
    public int CurrentEventId { get; set; } = -1;

    /// <summary>The events that the player is done with.</summary>
    public List<LiveOpsFinishedEvent> FinishedEvents { get; set; } = [];

    /// <summary>The types of events that were explained to the player.</summary>
    public List<LiveOpsEventType> FinishedTutorials { get; set; } = [];

    /// <summary>Whether the player has had the game for long, or has seen an event to its end.</summary>
    public bool IsOldUser { get; set; }

    /// <summary>How the event for new players ended.</summary>
    public LiveOpsEventState StartEventState { get; set; }

    public bool IsEventFinished(int id) => FinishedEvents.Exists(ev => ev.Id == id);
}

/// <summary>An event that the player is done with.</summary>
public sealed class LiveOpsFinishedEvent
{
    public int Id { get; set; }

    public long FinishedTimeLong { get; set; }

    public LiveOpsEventState State { get; set; }
}
