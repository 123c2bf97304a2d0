namespace Twinsight.Game;

/// <summary>What the game tells a player who stays away, and the hours of the day at which it may.</summary>
public sealed record NotificationSettings
{
    /// <summary>Notices come from this hour on.</summary>
    public int MinHour { get; init; } = 10;

    /// <summary>From this hour on there are none.</summary>
    public int MaxHour { get; init; } = 22;

    /// <summary>When a notice comes that would disturb the night.</summary>
    public int PreferredHour { get; init; } = 18;

    public int PreferredMinutes { get; init; } = 58;

    // The daily challenge comes first with its invitations, for a week at the hour at which the player left: another notice at that hour would never be seen.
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

/// <summary>One notice, with several texts that take turns.</summary>
/// <param name="ScheduleHours">How long after the player has left it comes.</param>
public sealed record LocalNotification(int Id, NotificationType Type, int ScheduleHours, NotificationMessageSortWay SortWay)
{
    public IReadOnlyList<NotificationWords> Words { get; init; } = [];

    public bool IsEnabled { get; init; } = true;

    /// <summary>Whether it waits for the preferred time when it would disturb the night; otherwise it is left out.</summary>
    public bool IsDelayed { get; init; } = true;

    /// <summary>The key under which is saved which of its texts came last.</summary>
    public string TextKey => $"{Type}{Id}_{ScheduleHours}";
}

/// <summary>The keys of a notice's title and of its text.</summary>
public sealed record NotificationWords(string Title, string Message);

/// <summary>The occasions of notices. Their names are part of saved keys.</summary>
public enum NotificationType { Session, EveryDay, Daily, Last, Hint }

/// <summary>How a notice chooses among its texts.</summary>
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
