namespace Twinsight.TodaysGoals;

/// <summary>Implemented by the game: reports the player's actions to today's goals, and starts secret levels.</summary>
public interface ITodaysGoalsAppStateSender
{
    /// <summary>Raised with the id of a secret level and the player's progress in it, from 0 to 1.</summary>
    event Action<string, float>? LevelProgressChanged;

    /// <summary>Raised when a secret level has been won, with its id, the time in seconds and its difficulty.</summary>
    event Action<string, int, string>? LevelCompleted;

    /// <summary>Raised when a secret level has started, with its id and difficulty.</summary>
    event Action<string, string>? LevelStarted;

    /// <summary>Raised when an action may count for a goal, with the goal's id and the amount.</summary>
    event Action<string, int>? EventHandled;

    /// <summary>Raised when the player has won levels, with their number.</summary>
    event Action<int>? ActivityChanged;

    /// <summary>The number of all levels that the player has ever won, without the tutorial.</summary>
    int LevelsComplete { get; }

    /// <summary>The number of secret levels per day.</summary>
    int SecretLevelsPerDayCount { get; }

    /// <summary>The number of secret levels that the player has won today.</summary>
    int CompletedSecretLevelsCountForToday { get; }

    void RequestLevelStart(string levelId);

    /// <summary>Shows the player why there is no secret level now.</summary>
    void RequestLevelStartError(TodaysGoalsPopupData popupData);
}

/// <summary>Determines whether the player can still reach a goal today.</summary>
public interface ITodaysGoalsChecker
{
    bool IsGoalAvailable(string id, int value);
}

/// <summary>Schedules notifications for players who are not in the game.</summary>
public interface ITodaysGoalsNotificationAdapter
{
    /// <summary>Raised when notifications are being scheduled. The answer is a call of <see cref="AddNotifications"/>.</summary>
    event Action? NotificationsRequest;

    void AddNotifications(IReadOnlyList<TodaysGoalsNotification> data);
}

/// <summary>A notification, and the local time at which it is shown.</summary>
public sealed record TodaysGoalsNotification(uint Id, string Title, string Body, DateTime TimeToShow);

/// <summary>An alert that explains why there is no secret level.</summary>
public sealed class TodaysGoalsPopupData : QuorPopupData
{
    private TodaysGoalsPopupData(
        PopupReason reason, string titleKey, string textKey, string screenId, QuorPopupButtonData button1Data, QuorPopupButtonData? button2Data = null)
        : base(titleKey, textKey, screenId, button1Data, button2Data) => Reason = reason;

    /// <summary>The reasons for the alert. The names are sent to analytics.</summary>
    public enum PopupReason { no_internet, no_content }

    public PopupReason Reason { get; }

    /// <param name="onClose">Called when the player presses OK, which also closes the alert.</param>
    public static TodaysGoalsPopupData GetNoInternetPopupData(Action? onClose = null) =>
        new(PopupReason.no_internet, CommonTexts.NoInternetTitle, CommonTexts.NoInternetText, "tg_no_internet",
            new QuorPopupButtonData(CommonTexts.Ok, onClose));

    /// <inheritdoc cref="GetNoInternetPopupData"/>
    /// <param name="onHelp">Called when the player presses the button for help.</param>
    public static TodaysGoalsPopupData GetSmthWrongPopupData(Action? onClose = null, Action? onHelp = null) =>
        new(PopupReason.no_content, CommonTexts.WentWrongTitle, CommonTexts.WentWrongText, "tg_download_error",
            new QuorPopupButtonData(CommonTexts.Ok, onClose), new QuorPopupButtonData(CommonTexts.WentWrongHelp, onHelp));
}
