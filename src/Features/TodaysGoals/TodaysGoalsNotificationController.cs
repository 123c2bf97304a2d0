/*
 * Answers requests from the notification adapter with at most one reminder, once the goals and the
 * secret level have loaded. The player's state is read only then, so text and time fit the moment
 * of sending, not of the request.
 */
namespace Twinsight.TodaysGoals;

/// <summary>Schedules a reminder of today's goals or of the unlocked secret level.</summary>
public sealed class TodaysGoalsNotificationController(
    ITodaysGoalsNotificationAdapter notificationAdapter,
    TodaysGoalsUiDataProvider uiDataProvider,
    TodaysGoalsTimeController timeController,
    ILocalizationController localizationController,
    TodaysGoalsLevelsProvider levelsProvider)
{
    // There is only one notification at a time.
    private const uint Id = 1;
    private const int FirstHour = 10, MorningHour = 11, LastHour = 20;

    private bool _isWaiting;

    public void Initialize() => notificationAdapter.NotificationsRequest += () =>
    {
        // Requests that arrive during the wait share one answer; otherwise each would add the
        // reminder again.
        if (_isWaiting) return;
        _isWaiting = true;
        uiDataProvider.Initialized.Then(SendNotifications);
    };

    private void SendNotifications()
    {
        _isWaiting = false;
        notificationAdapter.AddNotifications(GetNotifications());
    }

    private IReadOnlyList<TodaysGoalsNotification> GetNotifications()
    {
        var now = timeController.Now;
        if (uiDataProvider.IsSilentMode || levelsProvider.IsActualLevelCompleted || now.Hour > LastHour || !uiDataProvider.IsWidgetAvailable) return [];
        // A level that is already won has returned above, so completed goals here mean that it is
        // still to be played.
        var (title, body) = uiDataProvider.Data.IsCompletedGoals
            ? (GoalsTexts.LevelTitle, GoalsTexts.LevelBody)
            : (GoalsTexts.GoalsTitle, GoalsTexts.GoalsBody);
        // At 9:30 this gives 11:00 today, at 10:15 it gives 11:15, and at 20:59, the last minute
        // allowed above, 21:59.
        var time = now.Hour >= FirstHour ? now.AddHours(1) : now.Date.AddHours(MorningHour);
        return [new TodaysGoalsNotification(Id, localizationController.GetValueByKey(title), localizationController.GetValueByKey(body), time)];
    }
}

[TextKeys]
internal static class GoalsTexts
{
    public const string LevelTitle = "um_tg_push_level_title";
    public const string LevelBody = "um_tg_push_level_body";
    public const string GoalsTitle = "um_tg_push_goals_title";
    public const string GoalsBody = "um_tg_push_goals_body";
}
