namespace Twinsight.Game;

/// <summary>The notifications for players who have not played for a while, and the hours at which they may appear.</summary>
public sealed record NotificationSettings
{
    /// <summary>The first hour of the day at which notifications may appear.</summary>
    public int MinHour { get; init; } = 10;

    /// <summary>The hour of the day from which notifications no longer appear.</summary>
    public int MaxHour { get; init; } = 22;

    /// <summary>The hour to which a notification is moved when it would appear at night.</summary>
    public int PreferredHour { get; init; } = 18;

    public int PreferredMinutes { get; init; } = 58;

    // For a week, the daily challenge sends its own invitations at the hour at which the player left. Another notification at that hour would go unseen.
    public IReadOnlyList<LocalNotification> Notifications { get; init; } =
    [
        new(1, NotificationType.EveryDay, 14, NotificationMessageSortWay.Seriatim)
        {
            Words =
            [
                new(NotificationTexts.DifferentTitle, NotificationTexts.DifferentText),
                new(NotificationTexts.GlassTitle, NotificationTexts.GlassText),
                new(NotificationTexts.MovedTitle, NotificationTexts.MovedText),
            ],
        },
        new(2, NotificationType.Last, 8 * 24, NotificationMessageSortWay.Random) { Words = [new(NotificationTexts.WeekTitle, NotificationTexts.WeekText)] },
    ];
}

/// <summary>One notification, with texts that alternate.</summary>
/// <param name="ScheduleHours">How many hours after the player left the notification appears.</param>
public sealed record LocalNotification(int Id, NotificationType Type, int ScheduleHours, NotificationMessageSortWay SortWay)
{
    public IReadOnlyList<NotificationWords> Words { get; init; } = [];

    public bool IsEnabled { get; init; } = true;

    /// <summary>Whether to move the notification to the preferred time when it would appear at night; if false, it is dropped.</summary>
    public bool CanBeDelayed { get; init; } = true;

    /// <summary>The key under which the index of the last text is saved.</summary>
    public string TextKey => $"{Type}{Id}_{ScheduleHours}";
}

/// <summary>The text keys of a notification's title and message.</summary>
public sealed record NotificationWords(string Title, string Message);

/// <summary>The types of notifications. Their names are part of saved keys.</summary>
public enum NotificationType { Session, EveryDay, Daily, Last, Hint }

/// <summary>How a notification chooses its next text.</summary>
public enum NotificationMessageSortWay { Random, Seriatim }

[TextKeys]
internal static class NotificationTexts
{
    public const string DifferentTitle = "notice_different_title";
    public const string DifferentText = "notice_different_text";
    public const string GlassTitle = "notice_glass_title";
    public const string GlassText = "notice_glass_text";
    public const string MovedTitle = "notice_moved_title";
    public const string MovedText = "notice_moved_text";
    public const string WeekTitle = "notice_week_title";
    public const string WeekText = "notice_week_text";
}
