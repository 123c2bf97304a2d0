namespace Twinsight.Game;

/// <summary>Schedules notifications for display.</summary>
public interface ILocalNotificationProvider
{
    void CancelAllLocalNotifications();

    /// <param name="id">The id of the notification, which replaces an earlier notification with the same id.</param>
    /// <param name="largeIcon">The name of the icon next to the text; null for the game's icon.</param>
    void ScheduleNotification(string title, string body, DateTime time, uint id, string? largeIcon = null);

    void Initialize();
}

/// <summary>Schedules notifications on the device if the player allows them.</summary>
public sealed class LocalNotificationAndroidProvider(QuorvaneUtils utils) : ILocalNotificationProvider
{
    private static readonly NotificationChannel Channel = new("twinsight.local.notifications", "Default Channel", "Generic notifications");

    private bool _isAllowed;

    /// <summary>Waits for the player's permission, which the splash screen requests.</summary>
    public void Initialize() => utils.Utils.RequestForNotificationsResult += OnAnswer;

    public void CancelAllLocalNotifications()
    {
        if (_isAllowed) LocalNotifications.CancelAll();
    }

    public void ScheduleNotification(string title, string body, DateTime time, uint id, string? largeIcon = null)
    {
        // A notification in the past would appear immediately, while the player is leaving.
        if (_isAllowed && time > DateHelper.Now) LocalNotifications.Send(new SystemNotification(id, Channel.Id, title, body, time, largeIcon));
    }

    private void OnAnswer(bool isAllowed)
    {
        utils.Utils.RequestForNotificationsResult -= OnAnswer;
        _isAllowed = isAllowed;
        if (isAllowed) LocalNotifications.Register(Channel);
    }
}
