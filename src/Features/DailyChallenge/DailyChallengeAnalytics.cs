using System.Globalization;

namespace Twinsight.DailyChallenge;

/// <summary>Sends the analytics events of the calendar. All parameters are sent as text.</summary>
public static class DailyChallengeAnalytics
{
    // The game has no player levels, but the reports expect this field.
    private const string UserLevel = "";

    public static void DailyChallengeCalendarShow(ShowCalendarPlacement placement) =>
        QuorvaneAnalytics.Create("dc_calendar_show").AddParam("from", placement.ToString()).Send();

    public static void DailyChallengeCalendarInfoShow() => QuorvaneAnalytics.Create("dc_calendar_info_show").Send();

    public static void DailyChallengeMonthShow(DateTime month, CalendarMoving by) =>
        QuorvaneAnalytics.Create("dc_calendar_month_show").AddParam("month", TextOf(month)).AddParam("by", by.ToString()).Send();

    /// <param name="count">The number of cups that the player has now.</param>
    public static void DailyChallengeCupGot(int count, DateTime month) => QuorvaneAnalytics.Create("dc_calendar_cupGot")
        .AddParam("count", TextOf(count))
        .AddParam("month_diff", TextOf(DailyChallengeTimeManager.MonthDifference(DailyChallengeTimeManager.Today, month)))
        .AddParam("month", TextOf(month))
        .AddParam("user_level", UserLevel)
        .Send();

    /// <param name="progress">The progress of the day, from 0 to 1.</param>
    /// <param name="completedDays">The number of completed days in the same month.</param>
    public static void DailyChallengeCalendarPlay(DateTime date, float progress, int completedDays, PlayClickSource source)
    {
        var today = DailyChallengeTimeManager.Today;
        int months = -DailyChallengeTimeManager.MonthDifference(today, date);
        float days = DateTime.DaysInMonth(date.Year, date.Month);
        bool isComplete = DailyChallengeConstants.IsComplete(progress);
        QuorvaneAnalytics.Create("dc_calendar_play")
            .AddParam("day", date.Date == today ? "current" : "past")
            .AddParam("day_diff", TextOf((date.Date - today).Days))
            .AddParam("month", months == 0 ? "current" : "past")
            .AddParam("month_diff", TextOf(months))
            .AddParam("state", isComplete ? "completed" : progress > 0 ? "inprogress" : "new")
            .AddParam("progress", TextOf(completedDays / days))
            .AddParam("available", TextOf(months == 0 ? today.Day / days : 1))
            .AddParam("user_level", UserLevel)
            .AddParam("source", source.ToString())
            .AddParam("type", isComplete ? "restart" : "start")
            .Send();
    }

    private static string TextOf(DateTime month) => month.ToString("yyyy_MM", CultureInfo.InvariantCulture);

    private static string TextOf(int number) => number.ToString(CultureInfo.InvariantCulture);

    private static string TextOf(float share) => share.ToString("F2", CultureInfo.InvariantCulture);
}

/// <summary>Where the calendar was opened. The names are sent to analytics.</summary>
public enum ShowCalendarPlacement { banner = 0, start_screen = 1, game_screen = 2, win_screen = 3 }

/// <summary>How the player reached a month. The names are sent to analytics.</summary>
public enum CalendarMoving { swipe = 0, arrow_tap = 1, show_calendar = 2 }

/// <summary>Where the level of a day was started. The names are sent to analytics.</summary>
public enum PlayClickSource { action_sheet = 0, banner = 1, calendar = 2, win_screen = 3, lose_screen = 4 }

/// <summary>The sounds of the daily challenge, for <see cref="PlaybackController"/>. The names are the sound ids.</summary>
public enum DailyChallengeSoundType { Click = 0, StarFlyAnimation = 1, CalendarMonthAnimation = 2, CupScreenAnimation = 3 }
