/*
 * Maps each kind of alert to its text keys, icon and analytics names. The table in
 * AlertContentSettings holds one AlertContentObject per kind, and Find picks the row by its type.
 * The rows contain keys from AlertTexts or CommonTexts, not the texts themselves. A new kind needs
 * an enum member, a row and, unless it reuses existing keys, constants in AlertTexts.
 */
namespace Twinsight.Game;

/// <summary>The texts and icon of each kind of alert.</summary>
public sealed record AlertContentSettings
{
    /// <summary>
    /// The constructor arguments are the type, analytics name, title key, text key and icon, in
    /// that order. Braces after a row run after the constructor and set what it leaves empty: the
    /// help button for SomethingWrong, and the screen name for the event and goals alerts. The two
    /// goals alerts without internet and without content share the screen "TodaysGoalsAlert", so
    /// only their analytics names tell them apart there.
    /// </summary>
    public IReadOnlyList<AlertContentObject> AlertContentObjects { get; init; } =
    [
        new(AlertMessageType.NoInternet, "no_internet", CommonTexts.NoInternetTitle, CommonTexts.NoInternetText, "no-wifi"),
        new(AlertMessageType.CheckInternet, "check_internet", AlertTexts.CheckInternetTitle, AlertTexts.CheckInternetText, "no-wifi"),
        new(AlertMessageType.NoVideo, "no_video", AlertTexts.NoVideoTitle, AlertTexts.NoVideoText, "video"),
        new(AlertMessageType.WeWorkingOnNewLevel, "new_levels", AlertTexts.NewLevelsTitle, AlertTexts.NewLevelsText, "star"),
        new(AlertMessageType.EndDefaultMode, "all_levels", AlertTexts.AllLevelsTitle, AlertTexts.AllLevelsText, "star"),
        new(AlertMessageType.DailyError404, "daily_missing", AlertTexts.DailyMissingTitle, AlertTexts.DailyMissingText, "calendar"),
        new(AlertMessageType.DebugSetProgress, "progress_set", AlertTexts.ProgressSetTitle, AlertTexts.ProgressSetText, "flag"),
        new(AlertMessageType.NoDiskSpace, "no_disk_space", AlertTexts.NoDiskSpaceTitle, AlertTexts.NoDiskSpaceText, "download"),
        new(AlertMessageType.NotSaved, "not_saved", AlertTexts.NotSavedTitle, AlertTexts.NotSavedText, "info"),
        new(AlertMessageType.SomethingWrong, "something_wrong", CommonTexts.WentWrongTitle, CommonTexts.WentWrongText, "info")
        {
            LocalizationAdditionalButtonKey = CommonTexts.WentWrongHelp,
        },
        new(AlertMessageType.LiveOpsNoInternet, "event_no_internet", AlertTexts.EventOfflineTitle, AlertTexts.EventOfflineText,
            "no-wifi") { ScreenId = "LiveOpsAlert" },
        new(AlertMessageType.TodaysGoalsNoInternet, "goals_no_internet", AlertTexts.GoalsOfflineTitle, AlertTexts.GoalsOfflineText,
            "no-wifi") { ScreenId = "TodaysGoalsAlert" },
        new(AlertMessageType.TodaysGoalsNoContent, "goals_missing", AlertTexts.GoalsMissingTitle, AlertTexts.GoalsMissingText,
            "calendar") { ScreenId = "TodaysGoalsAlert" },
    ];

    /// <summary>
    /// Returns the first row with this type, so a second row for the same type would never be
    /// found. The result is null when the table has no such row, which can happen when the list is
    /// replaced at initialization.
    /// </summary>
    public AlertContentObject? Find(AlertMessageType type) => AlertContentObjects.FirstOrDefault(row => row.MessageType == type);
}

/// <summary>The kinds of alerts.</summary>
public enum AlertMessageType
{
    /// <summary>
    /// The members have no explicit numbers, so inserting one shifts the values of those after it.
    /// Their order need not match the table, because Find compares the types: NotSaved is last here
    /// but ninth there.
    /// </summary>
    NoInternet,
    CheckInternet,
    NoVideo,
    WeWorkingOnNewLevel,
    EndDefaultMode,
    DailyError404,
    DebugSetProgress,
    NoDiskSpace,
    SomethingWrong,
    LiveOpsNoInternet,
    TodaysGoalsNoInternet,
    TodaysGoalsNoContent,
    NotSaved,
}

/// <summary>The text keys of an alert. An empty key hides that part of the alert.</summary>
public record AlertContent
{
    public string LocalizationTextKey { get; init; } = "";

    public string LocalizationTitleKey { get; init; } = "";

    /// <summary>
    /// Empty by default, but the constructor of AlertContentObject sets it to the common OK key, so
    /// rows in the table have this button unless an initializer clears it.
    /// </summary>
    public string LocalizationMainButtonKey { get; init; } = "";

    /// <summary>
    /// In the built-in table only SomethingWrong sets this key.
    /// </summary>
    public string LocalizationAdditionalButtonKey { get; init; } = "";

    /// <summary>The screen name in analytics; empty when the alert counts as part of the screen that opened it.</summary>
    public string ScreenId { get; init; } = "";

    /// <summary>The name of the alert in analytics.</summary>
    public string AnalyticsValue { get; init; } = "";
}

/// <summary>The texts and icon of one kind of alert.</summary>
public sealed record AlertContentObject : AlertContent
{
    /// <summary>
    /// Takes what differs from row to row and gives each alert the same OK button. MessageType and
    /// Icon have no init accessor, so they are fixed here, while the inherited keys can still be
    /// changed by an initializer or a with expression.
    /// </summary>
    public AlertContentObject(AlertMessageType type, string analyticsValue, string title, string text, string icon)
    {
        (MessageType, Icon) = (type, icon);
        (AnalyticsValue, LocalizationTitleKey, LocalizationTextKey, LocalizationMainButtonKey) = (analyticsValue, title, text, CommonTexts.Ok);
    }

    public AlertMessageType MessageType { get; }

    /// <summary>The icon above the title.</summary>
    public string Icon { get; }
}

/// <summary>
/// Title and text keys for the alerts in the table above. NoInternet and SomethingWrong have none
/// here because their rows use CommonTexts.
/// </summary>
[TextKeys]
internal static class AlertTexts
{
    public const string CheckInternetTitle = "alert_check_internet_title";
    public const string CheckInternetText = "alert_check_internet_text";
    public const string NoVideoTitle = "alert_no_video_title";
    public const string NoVideoText = "alert_no_video_text";
    /// <summary>
    /// Used by WeWorkingOnNewLevel; the next pair, AllLevels, belongs to EndDefaultMode.
    /// </summary>
    public const string NewLevelsTitle = "alert_new_levels_title";
    public const string NewLevelsText = "alert_new_levels_text";
    public const string AllLevelsTitle = "alert_all_levels_title";
    public const string AllLevelsText = "alert_all_levels_text";
    /// <summary>
    /// Used by DailyError404, when the table is asked for that type.
    /// </summary>
    public const string DailyMissingTitle = "alert_daily_missing_title";
    public const string DailyMissingText = "alert_daily_missing_text";
    public const string ProgressSetTitle = "alert_progress_set_title";
    public const string ProgressSetText = "alert_progress_set_text";
    public const string NoDiskSpaceTitle = "alert_no_disk_space_title";
    public const string NoDiskSpaceText = "alert_no_disk_space_text";
    public const string NotSavedTitle = "alert_not_saved_title";
    public const string NotSavedText = "alert_not_saved_text";
    /// <summary>
    /// Used by LiveOpsNoInternet, whose analytics name also says "event".
    /// </summary>
    public const string EventOfflineTitle = "alert_event_offline_title";
    public const string EventOfflineText = "alert_event_offline_text";
    public const string GoalsOfflineTitle = "alert_goals_offline_title";
    public const string GoalsOfflineText = "alert_goals_offline_text";
    public const string GoalsMissingTitle = "alert_goals_missing_title";
    public const string GoalsMissingText = "alert_goals_missing_text";
}
