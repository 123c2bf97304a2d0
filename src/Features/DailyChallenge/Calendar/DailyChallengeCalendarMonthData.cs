namespace Twinsight.DailyChallenge;

/// <summary>What a page of the calendar shows: one month.</summary>
/// <param name="Month">Its first day.</param>
/// <param name="Days">In rows of seven, with blanks before the first day.</param>
/// <param name="IsAwardReceived">Whether the player has been handed the cup.</param>
/// <param name="IsCompletedAllAvailableDays">Whether no day up to today is left.</param>
public sealed record DailyChallengeCalendarMonthData(
    DateTime Month, IReadOnlyList<DailyChallengeCalendarDayData> Days, bool IsAwardReceived, bool IsCompletedMonth, bool IsCompletedAllAvailableDays)
{
    public int CompletedDays => Days.Count(static day => day.IsComplete);

    public int CountDays => Days.Count(static day => day.State == DailyChallengeDayState.Day);

    public bool IsSameMonth(DateTime date) => (Month.Year, Month.Month) == (date.Year, date.Month);
}

/// <summary>One place on a page of the calendar.</summary>
/// <param name="Progress">From 0 to 1.</param>
public sealed record DailyChallengeCalendarDayData(DateTime Date, float Progress, DailyChallengeDayState State)
{
    /// <summary>The place before the first day of a month.</summary>
    public static DailyChallengeCalendarDayData Blank { get; } = new(DateTime.MinValue, 0, DailyChallengeDayState.Empty);

    public bool IsComplete => DailyChallengeConstants.IsComplete(Progress);

    /// <summary>Whether the day is still to come.</summary>
    public bool IsLocked { get; init; } = Date > DailyChallengeTimeManager.Today;
}

public enum DailyChallengeDayState { Empty = 0, Day = 1 }
