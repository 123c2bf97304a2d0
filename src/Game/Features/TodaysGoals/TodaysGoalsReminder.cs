using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Plans the goals' reminder among the game's other notices.</summary>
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
