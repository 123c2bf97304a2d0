using Extensions;

namespace Twinsight.Game;

/// <summary>
/// Plans what the player is told while the game is in the background: afresh each time
/// that the player leaves, and nothing once the player is back.
/// </summary>
public sealed class LocalNotificationManager(
    NotificationSettings settings, ILocalNotificationProvider provider, LocalizationHelper localization, IDataService data, QuorvaneUtils utils)
{
    private const string LastTimeKey = "LastNotificationTime.Save";

    // Two notices within such a while would be one too many.
    private static readonly TimeSpan Slot = TimeSpan.FromMinutes(10);

    private readonly SortedDictionary<NotificationSource, IReadOnlyList<FeatureNotification>> _ofFeatures = [];

    /// <summary>Raised before everything is planned. Features answer with <see cref="AddNotifications"/>; what comes later counts the next time.</summary>
    public event Action? NotificationsRequest;

    /// <summary>To be called once, when the player can be asked whether there may be notices.</summary>
    public void ManualInitialize()
    {
        utils.AppController.LumenFocusChanged += OnFocusChanged;
        ScheduleAllNotifications();
    }

    /// <summary>Takes what a feature wants to tell, in place of what it wanted before.</summary>
    public void AddNotifications(NotificationSource source, IReadOnlyList<FeatureNotification> notifications) => _ofFeatures[source] = notifications;

    private void OnFocusChanged(bool focused)
    {
        if (focused) provider.CancelAllLocalNotifications();
        else ScheduleAllNotifications();
    }

    private void ScheduleAllNotifications()
    {
        NotificationsRequest?.Invoke();
        provider.CancelAllLocalNotifications();
        var taken = new HashSet<DateTime>();
        foreach (var (source, notifications) in _ofFeatures)
        {
            foreach (var notification in notifications)
            {
                var time = SelectNotificationTime(notification.TimeToShow);
                // A live event can't wait for another day.
                if (TryScheduleOnThisTime(taken, time) || source == NotificationSource.LiveOps)
                    provider.ScheduleNotification(notification.Title, notification.Text, time, notification.Id, notification.LargeIcon);
            }
        }
        foreach (var notification in settings.Notifications) ScheduleNotificationLogic(notification, taken);
    }

    private void ScheduleNotificationLogic(LocalNotification notification, HashSet<DateTime> taken)
    {
        if (!notification.IsEnabled || notification.Words.Count == 0) return;
        var due = DateHelper.Now.AddHours(notification.ScheduleHours);
        var time = SelectNotificationTime(due);
        if (time != due && !notification.IsDelayed || !TryScheduleOnThisTime(taken, time)) return;
        var words = notification.Words[SelectTextIndex(notification)];
        provider.ScheduleNotification(Say(words.Title), Say(words.Message), time, HashValue.Hash(notification.TextKey));

        string Say(string key) => localization.GetValueByKey(key, fixAr: false, useHinduNumbers: false);
    }

    /// <summary>The time itself, or the evening of that day when it would disturb the night.</summary>
    private DateTime SelectNotificationTime(DateTime time) => time.Hour >= settings.MinHour && time.Hour < settings.MaxHour
        ? time
        : time.AddHours(settings.PreferredHour - time.Hour).AddMinutes(settings.PreferredMinutes - time.Minute);

    private static bool TryScheduleOnThisTime(HashSet<DateTime> taken, DateTime time) => taken.Add(time.Ceiling(Slot));

    /// <summary>Chooses the text, and notes which it was.</summary>
    private int SelectTextIndex(LocalNotification notification)
    {
        string key = notification.TextKey;
        int index = data.GetInt(key, -1);
        if (notification.SortWay == NotificationMessageSortWay.Random) data.SetInt(key, index = App.Current.Random.Next(notification.Words.Count));
        else if (Math.Abs((DateHelper.Now - data.GetDate(LastTimeKey, DateTime.MinValue)).TotalHours) >= notification.ScheduleHours)
        {
            // Not each time that the player looks away: one who comes back soon has seen no notice.
            data.SetInt(key, index = (index + 1) % notification.Words.Count);
            data.SetDate(LastTimeKey, DateHelper.Now);
        }
        return index >= 0 && index < notification.Words.Count ? index : 0;
    }
}

/// <summary>The features that have something to tell, in the order in which they choose their time.</summary>
public enum NotificationSource { LiveOps, TodaysGoals, DailyChallenge }

/// <summary>What a feature wants to tell, and when.</summary>
/// <param name="Id">No two that are planned have the same.</param>
/// <param name="LargeIcon">The name of the icon beside it; null for the game's own.</param>
public sealed record FeatureNotification(uint Id, string Title, string Text, DateTime TimeToShow, string? LargeIcon = null);
