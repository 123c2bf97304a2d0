namespace Twinsight.Framework.Platform;

/// <summary>The device's service that shows notices to a player who does something else.</summary>
public static class LocalNotifications
{
    internal const string ModuleName = "Notifications";

    private static NativeModule Module => NativeSide.Current.Find(ModuleName);

    public static void Register(NotificationChannel channel) => Module.Call("RegisterChannel", channel);

    public static void Send(SystemNotification notification) => Module.Call("SendNotification", notification);

    public static void CancelAll() => Module.Call("CancelAllNotifications");
}

/// <summary>A kind of notices, which players can switch off where the system knows such kinds.</summary>
public sealed record NotificationChannel(string Id, string Name, string Description);

/// <summary>A notice with the moment at which it is to be shown.</summary>
public sealed record SystemNotification(string ChannelId, string Title, string Text, DateTime FireTime);
