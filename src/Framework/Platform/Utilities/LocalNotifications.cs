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
/// <param name="Id">A later notice with the same id takes its place.</param>
/// <param name="LargeIcon">The name of the icon beside it; null for the program's own.</param>
public sealed record SystemNotification(uint Id, string ChannelId, string Title, string Text, DateTime FireTime, string? LargeIcon = null);
