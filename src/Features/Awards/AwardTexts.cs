using System.Globalization;
using Quorvane.Extensions;

namespace Twinsight.Awards;

/// <summary>The text keys of the cabinet, and its texts for months, progress and dates.</summary>
[TextKeys]
internal static class AwardTexts
{
    public const string Title = "awards_title";
    public const string Challenges = "awards_tab_challenges";
    public const string Events = "awards_tab_events";
    public const string Completed = "um_awards_dc_completed";
    public const string NoneYetTitle = "awards_events_none_title";
    public const string NoneYetText = "awards_events_none_text";

    private const string ProgressKey = "awards_challenges_progress", DateKey = "awards_date", NumbersKey = "awards_date_mask", YearKey = "awards_year";

    // The Hijri calendar of .NET supports no earlier dates.
    private static readonly DateTime FirstHijriDay = new HijriCalendar().MinSupportedDateTime;

    public static string MonthKey(int month) => $"month_full_{month:00}";

    public static Words GetMonthLocalized(AwardChallenge cup) => MonthKey(cup.Month);

    /// <summary>Returns the text for the completed days of a month.</summary>
    public static Words GetProgressTextLocalized(AwardChallenge cup) => Words.Format(ProgressKey, cup.CurrentValue, cup.RequiredValue);

    public static Words GetYearLocalized(int year) => Words.Format(YearKey, year);

    public static DateTime DateOf(long timestamp) => timestamp.FromSecondsPrecision(DateTime.MinValue);

    /// <summary>Returns the date on which an award was received, in the calendar of the current language.</summary>
    public static Words GetCollectedDateTextLocalized(long timestamp)
    {
        var date = DateOf(timestamp);
        Calendar calendar = LocalizationController.Instance is { UseHijriCalendar: true } language && language.IsArabic() && date >= FirstHijriDay
            ? new HijriCalendar { HijriAdjustment = 0 } : new GregorianCalendar();
        // The month names exist only for the Gregorian calendar.
        return calendar is HijriCalendar ? Words.Format(NumbersKey, calendar.GetDayOfMonth(date), calendar.GetMonth(date), calendar.GetYear(date))
            : Words.Format(DateKey, Words.Format($"month_{date.Month:00}_day", date.Day), date.Year);
    }
}
