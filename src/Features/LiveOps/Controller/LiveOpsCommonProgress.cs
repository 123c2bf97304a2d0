namespace Twinsight.LiveOps;

/// <summary>The saved data about all events together. Times have the format of <see cref="LiveOpsTimeManager"/>.</summary>
public sealed class LiveOpsCommonProgress
{
    public const string Key = "LiveOps.CommonProgress";

    /// <summary>The earliest known install date.</summary>
    public long InstallDateLong { get; set; }

    /// <summary>The time of the last update of the live events to a new version.</summary>
    public long UpdateModuleDateLong { get; set; }

    /// <summary>The version of the program when live events were first started.</summary>
    public string AppVersion { get; set; } = "";

    public string ModuleVersion { get; set; } = "";

    /// <summary>The version of the live events when they were first started.</summary>
    public string InstallModuleVersion { get; set; } = "";

    /// <summary>The id of the current event; -1 for none.</summary>
    public int CurrentEventId { get; set; } = -1;

    /// <summary>The finished events, and those that were put aside.</summary>
    public List<LiveOpsFinishedEvent> FinishedEvents { get; set; } = [];

    /// <summary>The types of events whose tutorial the player has completed.</summary>
    public List<LiveOpsEventType> FinishedTutorials { get; set; } = [];

    /// <summary>Whether the player has had the game for two weeks, or has seen the banner of an event that is finished.</summary>
    public bool IsOldUser { get; set; }

    /// <summary>The state of the event for new players.</summary>
    public LiveOpsEventState StartEventState { get; set; }

    public bool IsEventFinished(int id) => FinishedEvents.Exists(ev => ev.Id == id);
}

/// <summary>An event that is finished or was put aside.</summary>
public sealed class LiveOpsFinishedEvent
{
    public int Id { get; set; }

    public long FinishedTimeLong { get; set; }

    public LiveOpsEventState State { get; set; }
}
