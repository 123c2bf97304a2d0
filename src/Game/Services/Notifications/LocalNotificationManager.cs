using Extensions;

namespace Twinsight.Game;

/// <summary>Schedules notifications when the player leaves the game, and cancels them when the player returns.</summary>
public sealed class LocalNotificationManager(
    NotificationSettings settings, ILocalNotificationProvider provider, LocalizationHelper localization, IDataService dataService, QuorvaneUtils utils)
{
    private const string LastTimeKey = "LastNotificationTime.Save";

    // At most one notification is scheduled in each period of this length.
    private static readonly TimeSpan Slot = TimeSpan.FromMinutes(10);

    private readonly SortedDictionary<NotificationSource, IReadOnlyList<FeatureNotification>> _featureNotifications = [];

    /// <summary>Raised before notifications are scheduled. Features respond with <see cref="AddNotifications"/>; later changes apply the next time.</summary>
    public event Action? NotificationsRequest;

    /// <summary>Starts scheduling. Call this once, as soon as the player can be asked for permission.</summary>
    public void ManualInitialize()
    {
        utils.AppController.LumenFocusChanged += OnFocusChanged;
        ScheduleAllNotifications();
    }

    /// <summary>Sets the notifications of a feature, replacing its earlier ones.</summary>
    public void AddNotifications(NotificationSource source, IReadOnlyList<FeatureNotification> notifications) => _featureNotifications[source] = notifications;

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
        foreach (var (source, notifications) in _featureNotifications)
        {
            foreach (var notification in notifications)
            {
                var time = SelectNotificationTime(notification.TimeToShow);
                // A live event ends soon, so its notification is scheduled even if there is another one at that time.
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
        if (time != due && !notification.CanBeDelayed || !TryScheduleOnThisTime(taken, time)) return;
        var words = notification.Words[SelectTextIndex(notification)];
        provider.ScheduleNotification(Say(words.Title), Say(words.Message), time, HashValue.Hash(notification.TextKey));

        string Say(string key) => localization.GetValueByKey(key, fixAr: false, useHinduNumbers: false);
    }

    /// <summary>Returns the time unchanged, or the preferred time of the same day if the notification would appear at night.</summary>
    private DateTime SelectNotificationTime(DateTime time) => time.Hour >= settings.MinHour && time.Hour < settings.MaxHour
        ? time
        : time.AddHours(settings.PreferredHour - time.Hour).AddMinutes(settings.PreferredMinutes - time.Minute);

    private static bool TryScheduleOnThisTime(HashSet<DateTime> taken, DateTime time) => taken.Add(time.Ceiling(Slot));

    /// <summary>Returns the index of the text to use, and saves it.</summary>
    private int SelectTextIndex(LocalNotification notification)
    {
        string key = notification.TextKey;
        int index = dataService.GetInt(key, -1);
        if (notification.SortWay == NotificationMessageSortWay.Random) dataService.SetInt(key, index = App.Current.Random.Next(notification.Words.Count));
        else if (Math.Abs((DateHelper.Now - dataService.GetDate(LastTimeKey, DateTime.MinValue)).TotalHours) >= notification.ScheduleHours)
        {
            // Keep the text if the player has only been away briefly, because the last notification was not shown then.
            dataService.SetInt(key, index = (index + 1) % notification.Words.Count);
            dataService.SetDate(LastTimeKey, DateHelper.Now);
        }
        return index >= 0 && index < notification.Words.Count ? index : 0;
    }
}

/// <summary>The features that schedule notifications, in the order of their priority.</summary>
public enum NotificationSource { LiveOps, TodaysGoals, DailyChallenge }

/// <summary>A notification of a feature.</summary>
/// <param name="Id">The id, which must be unique among all scheduled notifications.</param>
/// <param name="LargeIcon">The name of the icon next to the text; null for the game's icon.</param>
public sealed record FeatureNotification(uint Id, string Title, string Text, DateTime TimeToShow, string? LargeIcon = null);
