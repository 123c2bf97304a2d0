namespace Twinsight.LiveOps;

/// <summary>Everything that the game hands to its events.</summary>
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

    /// <summary>Shows the events' windows, over all scenes.</summary>
    public required WindowsManager WindowsManager { get; init; }

    /// <summary>The game's own windows that can be opened over an event's, such as alerts.</summary>
    public UiSceneSettings? GameWindows { get; init; }

    /// <summary>Called once, when the events are known that the last run knew.</summary>
    public Action? InitializedCallback { get; init; }

    /// <summary>Forgets those events, so that the server is asked for all of them.</summary>
    public bool UpdateSavedConfig { get; init; }

    /// <summary>The program's number at the server; that of the settings when it is 0.</summary>
    public int AppId { get; init; }
}

/// <summary>Knows how many bytes can still be written.</summary>
public interface IStorageInfoProvider
{
    ulong GetAvailableSpace();
}

/// <summary>Plans the notices of the events.</summary>
public interface ILiveOpsNotificationAdapter
{
    /// <summary>Raised whenever notices are planned afresh.</summary>
    event Action? NotificationsRequest;

    /// <summary>Takes the notices of now in place of all earlier ones.</summary>
    void AddNotification(IReadOnlyList<NotificationData> notifications);
}

/// <summary>A notice for a player who is elsewhere.</summary>
/// <param name="Priority">Of two for the same time, the higher one counts.</param>
/// <param name="Condition">Off: it only keeps a lower one from its time.</param>
public sealed record NotificationData(uint Id, string Title, string Text, DateTime TimeToShow, int Priority, bool Condition);
