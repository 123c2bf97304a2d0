namespace Twinsight.LiveOps;

/// <summary>The services and settings that the game passes to the live events.</summary>
public sealed record LiveOpsInitializationData
{
    public required IQuorAbProvider AbProvider { get; init; }

    public required ILiveOpsAppStateSender AppStateSender { get; init; }

    public required IDataProvider DataProvider { get; init; }

    public required IDeviceTypeProvider DeviceTypeProvider { get; init; }

    public required IJsonProvider JsonProvider { get; init; }

    public required ILocalizationListener LocalizationListener { get; init; }

    public required ILiveOpsNotificationAdapter NotificationAdapter { get; init; }

    public required ILiveOpsProgressCollection ProgressCollection { get; init; }

    public required ILiveOpsUiAdapter UiAdapter { get; init; }

    public required IStorageInfoProvider StorageProvider { get; init; }

    /// <summary>The manager of the events' windows, which appear above all scenes.</summary>
    public required WindowsManager WindowsManager { get; init; }

    /// <summary>The game's own windows that can be opened above an event's windows, such as alerts.</summary>
    public UiSceneSettings? GameWindows { get; init; }

    /// <summary>Called once, when the events that the last run saved have been loaded.</summary>
    public Action? InitializedCallback { get; init; }

    /// <summary>Whether to discard the saved list of events, so that the server sends all of them.</summary>
    public bool UpdateSavedConfig { get; init; }

    /// <summary>The program's id on the server; 0 uses the one in the settings.</summary>
    public int AppId { get; init; }
}

/// <summary>Provides the free disk space in bytes.</summary>
public interface IStorageInfoProvider
{
    ulong GetAvailableSpace();
}

/// <summary>Schedules notifications about the events.</summary>
public interface ILiveOpsNotificationAdapter
{
    /// <summary>Raised when the notifications must be scheduled again.</summary>
    event Action? NotificationsRequest;

    /// <summary>Replaces all scheduled notifications about the events.</summary>
    void AddNotification(IReadOnlyList<NotificationData> notifications);
}

/// <summary>A notification for a player who is not in the game.</summary>
/// <param name="Priority">Of two notifications for the same time, the one with the higher priority is used.</param>
/// <param name="Condition">Whether the notification is shown; false only suppresses those with a lower priority at the same time.</param>
public sealed record NotificationData(uint Id, string Title, string Text, DateTime TimeToShow, int Priority, bool Condition);
