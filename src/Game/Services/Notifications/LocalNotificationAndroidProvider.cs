namespace Twinsight.Game;

/// <summary>Hands notices to whoever shows them.</summary>
public interface ILocalNotificationProvider
{
    void CancelAllLocalNotifications();

    /// <param name="id">There is one notice for each.</param>
    /// <param name="largeIcon">The name of the icon beside it; null for the game's own.</param>
    void ScheduleNotification(string title, string body, DateTime time, uint id, string? largeIcon = null);

    void Initialize();
}

/// <summary>Lets the device show notices, if the player allows it.</summary>
public sealed class LocalNotificationAndroidProvider(QuorvaneUtils utils) : ILocalNotificationProvider
{
    private static readonly NotificationChannel Channel = new("twinsight.local.notifications", "Default Channel", "Generic notifications");

    private bool _isAllowed;

    /// <summary>Waits for the player's answer; the splash asks the question.</summary>
    public void Initialize() => utils.Utils.RequestForNotificationsResult += OnAnswer;

    public void CancelAllLocalNotifications()
    {
        if (_isAllowed) LocalNotifications.CancelAll();
    }

    public void ScheduleNotification(string title, string body, DateTime time, uint id, string? largeIcon = null)
    {
        // What was moved into the past would be shown at once, just as the player leaves.
        if (_isAllowed && time > DateHelper.Now) LocalNotifications.Send(new SystemNotification(id, Channel.Id, title, body, time, largeIcon));
    }

    private void OnAnswer(bool isAllowed)
    {
        utils.Utils.RequestForNotificationsResult -= OnAnswer;
        _isAllowed = isAllowed;
        if (isAllowed) LocalNotifications.Register(Channel);
    }
}
