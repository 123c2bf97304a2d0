namespace Twinsight.TodaysGoals;

/// <summary>What today's goals hear from the game, and what they ask it for.</summary>
public interface ITodaysGoalsAppStateSender
{
    /// <summary>With a secret level and how much of it is found, from 0 to 1.</summary>
    event Action<string, float>? LevelProgressChanged;

    /// <summary>With a secret level, the seconds that it took, and its difficulty.</summary>
    event Action<string, int, string>? LevelCompleted;

    /// <summary>With a secret level and its difficulty.</summary>
    event Action<string, string>? LevelStarted;

    /// <summary>Something was done that may count for a goal: the goal's id, and how much.</summary>
    event Action<string, int>? EventHandled;

    /// <summary>So many levels more were won today.</summary>
    event Action<int>? ActivityChanged;

    /// <summary>The levels that the player has ever won, without the lesson.</summary>
    int LevelsComplete { get; }

    /// <summary>How many secret levels a day has.</summary>
    int SecretLevelsPerDayCount { get; }

    /// <summary>How many of them were won today.</summary>
    int CompletedSecretLevelsCountForToday { get; }

    void RequestLevelStart(string levelId);

    /// <summary>Tells the player why there is no secret level now.</summary>
    void RequestLevelStartError(TodaysGoalsPopupData popupData);
}

/// <summary>Knows what the player can still reach today.</summary>
public interface ITodaysGoalsChecker
{
    bool IsGoalAvailable(string id, int value);
}

/// <summary>Plans notices for players who stay away.</summary>
public interface ITodaysGoalsNotificationAdapter
{
    /// <summary>Raised when the notices are planned; the answer is <see cref="AddNotifications"/>.</summary>
    event Action? NotificationsRequest;

    void AddNotifications(IReadOnlyList<TodaysGoalsNotification> data);
}

/// <summary>A notice, and when it is due on the player's clock.</summary>
public sealed record TodaysGoalsNotification(uint Id, string Title, string Body, DateTime TimeToShow);

/// <summary>An alert that says why there is no secret level.</summary>
public sealed class TodaysGoalsPopupData : QuorPopupData
{
    private TodaysGoalsPopupData(
        PopupReason reason, string titleKey, string textKey, string screenId, QuorPopupButtonData button1Data, QuorPopupButtonData? button2Data = null)
        : base(titleKey, textKey, screenId, button1Data, button2Data) => Reason = reason;

    /// <summary>The names are those that reports have.</summary>
    public enum PopupReason { no_internet, no_content }

    public PopupReason Reason { get; }

    /// <param name="onClose">What the buttons do beside closing the alert.</param>
    public static TodaysGoalsPopupData GetNoInternetPopupData(Action? onClose = null) =>
        new(PopupReason.no_internet, CommonTexts.NoInternetTitle, CommonTexts.NoInternetText, "tg_no_internet",
            new QuorPopupButtonData(CommonTexts.Ok, onClose));

    /// <inheritdoc cref="GetNoInternetPopupData"/>
    /// <param name="onHelp">Opens the support.</param>
    public static TodaysGoalsPopupData GetSmthWrongPopupData(Action? onClose = null, Action? onHelp = null) =>
        new(PopupReason.no_content, CommonTexts.WentWrongTitle, CommonTexts.WentWrongText, "tg_download_error",
            new QuorPopupButtonData(CommonTexts.Ok, onClose), new QuorPopupButtonData(CommonTexts.WentWrongHelp, onHelp));
}
