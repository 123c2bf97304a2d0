using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Schedules the reminders of Today's Goals with the notification manager.</summary>
public sealed class TodaysGoalsReminder(LocalNotificationManager notices) : ITodaysGoalsNotificationAdapter
{
    public event Action? NotificationsRequest
    {
        add => notices.NotificationsRequest += value;
        remove => notices.NotificationsRequest -= value;
    }

    public void AddNotifications(IReadOnlyList<TodaysGoalsNotification> data) =>
        notices.AddNotifications(NotificationSource.TodaysGoals,
            [.. data.Select(notice => new FeatureNotification(notice.Id, notice.Title, notice.Body, notice.TimeToShow))]);
}
