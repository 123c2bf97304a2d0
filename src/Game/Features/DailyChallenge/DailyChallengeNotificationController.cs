namespace Twinsight.Game;

/// <summary>Invites a player who stays away to the levels of the next seven days.</summary>
public sealed class DailyChallengeNotificationController
{
    private const int NotificationsCount = 7;

    private readonly LocalNotificationManager _notifications;
    private readonly LocalizationHelper _texts;

    public DailyChallengeNotificationController(LocalNotificationManager notifications, LocalizationHelper texts)
    {
        (_notifications, _texts) = (notifications, texts);
        notifications.NotificationsRequest += OnNotificationRequest;
    }

    // At the hour at which the player was here; what would disturb the night is moved by whoever plans it.
    private void OnNotificationRequest()
    {
        string title = Say("dc_notification_title"), body = Say("dc_notification_body");
        _notifications.AddNotifications(
            NotificationSource.DailyChallenge,
            [.. Enumerable.Range(1, NotificationsCount).Select(days => new FeatureNotification(title, body, DateHelper.Now.AddDays(days)))]);
    }

    private string Say(string key) => _texts.GetValueByKey(key, fixAr: false, useHinduNumbers: false);
}
