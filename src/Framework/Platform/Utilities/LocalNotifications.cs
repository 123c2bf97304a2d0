namespace Twinsight.Framework.Platform;

/// <summary>Schedules system notifications for players who are not in the game.</summary>
public static class LocalNotifications
{
    internal const string ModuleName = "Notifications";

    private static NativeModule Module => NativeModules.Current.Find(ModuleName);

    public static void Register(NotificationChannel channel) => Module.Call("RegisterChannel", channel);

    public static void Send(SystemNotification notification) => Module.Call("SendNotification", notification);

    public static void CancelAll() => Module.Call("CancelAllNotifications");
}

/// <summary>A category of notifications. Some systems let players switch off each category.</summary>
public sealed record NotificationChannel(string Id, string Name, string Description);

/// <summary>A scheduled notification.</summary>
/// <param name="Id">The id; a new notification replaces an earlier one with the same id.</param>
/// <param name="LargeIcon">The name of the icon to show; null for the program's icon.</param>
public sealed record SystemNotification(uint Id, string ChannelId, string Title, string Text, DateTime FireTime, string? LargeIcon = null);
