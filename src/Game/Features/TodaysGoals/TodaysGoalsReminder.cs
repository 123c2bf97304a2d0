/*
 * Passes the reminders of Today's Goals on to the notification manager, and keeps no list or
 * handlers of its own.
 */
using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Schedules the reminders of Today's Goals with the notification manager.</summary>
public sealed class TodaysGoalsReminder(LocalNotificationManager notifications) : ITodaysGoalsNotificationAdapter
{
    public event Action? NotificationsRequest
    {
        add => notifications.NotificationsRequest += value;
        remove => notifications.NotificationsRequest -= value;
    }

    /// <summary>
    /// Each call converts the whole list at once; an empty one is still passed on.
    /// </summary>
    public void AddNotifications(IReadOnlyList<TodaysGoalsNotification> data) =>
        notifications.AddNotifications(NotificationSource.TodaysGoals,
            [.. data.Select(notice => new FeatureNotification(notice.Id, notice.Title, notice.Body, notice.TimeToShow))]);
}
