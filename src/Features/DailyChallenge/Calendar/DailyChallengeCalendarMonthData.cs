namespace Twinsight.DailyChallenge;

/// <summary>The content of a calendar page: one month.</summary>
/// <param name="Month">The first day of the month.</param>
/// <param name="Days">The cells in rows of seven, with blank cells before the first day.</param>
/// <param name="IsAwardReceived">Whether the player has received the cup.</param>
/// <param name="IsCompletedAllAvailableDays">Whether all days up to today are completed.</param>
public sealed record DailyChallengeCalendarMonthData(
    DateTime Month, IReadOnlyList<DailyChallengeCalendarDayData> Days, bool IsAwardReceived, bool IsCompletedMonth, bool IsCompletedAllAvailableDays)
{
    public int CompletedDays => Days.Count(static day => day.IsComplete);

    public int DayCount => Days.Count(static day => day.State == DailyChallengeDayState.Day);

    public bool IsSameMonth(DateTime date) => (Month.Year, Month.Month) == (date.Year, date.Month);
}

/// <summary>The content of a calendar cell.</summary>
/// <param name="Progress">The progress of the day, from 0 to 1.</param>
public sealed record DailyChallengeCalendarDayData(DateTime Date, float Progress, DailyChallengeDayState State)
{
    /// <summary>A blank cell before the first day of a month.</summary>
    public static DailyChallengeCalendarDayData Blank { get; } = new(DateTime.MinValue, 0, DailyChallengeDayState.Empty);

    public bool IsComplete => DailyChallengeConstants.IsComplete(Progress);

    /// <summary>Whether the day is in the future.</summary>
    public bool IsLocked { get; init; } = Date > DailyChallengeTimeManager.Today;
}

public enum DailyChallengeDayState { Empty = 0, Day = 1 }
