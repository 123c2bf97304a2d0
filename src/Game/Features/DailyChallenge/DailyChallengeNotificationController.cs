using System.Globalization;

namespace Twinsight.Game;

/// <summary>Schedules a notification about the daily challenge for each of the next seven days.</summary>
public sealed class DailyChallengeNotificationController
{
    private const int NotificationsCount = 7;
    private const string NotificationTitle = "dc_notification_title";

    private readonly LocalNotificationManager _notifications;
    private readonly LocalizationHelper _texts;

    public DailyChallengeNotificationController(LocalNotificationManager notifications, LocalizationHelper texts)
    {
        (_notifications, _texts) = (notifications, texts);
        notifications.NotificationsRequest += OnNotificationRequest;
    }

    // The notifications have the time of day at which the player left. The notification manager moves those at night.
    private void OnNotificationRequest()
    {
        string title = GetText(NotificationTitle), body = GetText("dc_notification_body");
        _notifications.AddNotifications(
            NotificationSource.DailyChallenge,
            [.. Enumerable.Range(0, NotificationsCount).Select(i => new FeatureNotification(
                HashValue.Hash(string.Create(CultureInfo.InvariantCulture, $"{NotificationTitle}{i}")), title, body, DateHelper.Now.AddDays(i + 1),
                GetCupIcon(DateHelper.Now.AddDays(i + 1))))]);
    }

    /// <summary>Returns the icon of the cup that can be won in that month.</summary>
    private static string GetCupIcon(DateTime time) => string.Create(CultureInfo.InvariantCulture, $"cup-{time.Month:00}");

    private string GetText(string key) => _texts.GetValueByKey(key, fixAr: false, useHinduNumbers: false);
}
