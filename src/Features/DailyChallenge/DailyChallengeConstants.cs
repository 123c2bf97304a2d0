namespace Twinsight.DailyChallenge;

/// <summary>Constants of the daily challenge.</summary>
public static class DailyChallengeConstants
{
    /// <summary>The largest difference at which two progress values count as equal.</summary>
    public const float Epsilon = 1e-6f;

    /// <summary>The first valid year. Earlier dates come from damaged saved data or a wrong system clock.</summary>
    public const int EarliestValidYear = 2015;

    /// <summary>The month in which .NET 10 was released. An earlier system date is wrong.</summary>
    public static readonly DateTime EarliestValidDate = new(2025, 11, 1);

    /// <summary>Whether a day with this progress is completed.</summary>
    public static bool IsComplete(float progress) => Math.Abs(progress - 1) <= Epsilon;
}

/// <summary>The current date and the first day of the week, for the calendar.</summary>
public static class DailyChallengeTimeManager
{
    // Country codes, and language codes for players whose country is unknown. All others start the week on Monday.
    private const string SundayFirst = " AG AS BD BR BS BT BW BZ CA CO DM DO ET GT GU HK HN ID IL IN JM JP KE KH KR LA MH MM MO MT MX MZ NI NP PA PE PH PK PR PT PY SA SG SV TH TT TW UM US VE VI WS YE ZA ZW en he hi ja ko pt th zh ";
    private const string SaturdayFirst = " AE AF BH DJ DZ EG IQ IR JO KW LY OM QA SD SY ar fa ";

    /// <summary>The first day of the week in the player's country, or in the countries of the chosen language if the player's country is unknown.</summary>
    public static DayOfWeek FirstDayOfWeek
    {
        get
        {
            var languages = new LanguageDetector(App.Current.Device).GetLocalizationCodes();
            // The system's list of languages may contain the chosen language with a country.
            string language = languages.FirstOrDefault(code => code.StartsWith(languages[0] + "-", StringComparison.Ordinal)) ?? languages[0];
            string place = $" {language.Split('-')[^1]} ";
            return SundayFirst.Contains(place) ? DayOfWeek.Sunday : SaturdayFirst.Contains(place) ? DayOfWeek.Saturday : DayOfWeek.Monday;
        }
    }

    public static DateTime Now => ETime.Now;

    public static DateTime Today => ETime.Now.Date;

    /// <summary>Returns by how many months <paramref name="date1"/> is later than <paramref name="date2"/>.</summary>
    public static int MonthDifference(DateTime date1, DateTime date2) => (date1.Year - date2.Year) * 12 + date1.Month - date2.Month;
}

/// <summary>Determines the first month of the calendar.</summary>
public sealed record DailyChallengeSettings
{
    /// <summary>How many months before the install date the calendar starts.</summary>
    public int MonthBeforeInstallDate { get; init; } = 3;

    /// <summary>The first month for all players; null uses <see cref="MonthBeforeInstallDate"/>.</summary>
    public DateTime? FirstMonth { get; init; }

    /// <summary>Returns the first month for a player with this install date; never a future month.</summary>
    public DateTime FirstMonthFor(DateTime installDate)
    {
        var today = DailyChallengeTimeManager.Today;
        var first = FirstMonth ?? (installDate.Year < DailyChallengeConstants.EarliestValidYear ? installDate : installDate.AddMonths(-MonthBeforeInstallDate));
        if (first > today) first = today;
        return new DateTime(first.Year, first.Month, 1);
    }
}
