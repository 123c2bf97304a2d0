namespace Twinsight.DailyChallenge;

/// <summary>What all of the daily challenge counts by.</summary>
public static class DailyChallengeConstants
{
    /// <summary>Two states of a day that are no further apart are the same.</summary>
    public const float Epsilon = 1e-6f;

    /// <summary>Nobody began before this year: an earlier date comes from a damaged record, or from a clock that was wrong.</summary>
    public const int FirstYear = 2015;

    /// <summary>What this program stands on came out in that month: a clock that shows an earlier day is wrong.</summary>
    public static readonly DateTime FirstDay = new(2025, 11, 1);

    /// <summary>Whether a day is done.</summary>
    public static bool IsComplete(float progress) => Math.Abs(progress - 1) <= Epsilon;
}

/// <summary>The player's calendar.</summary>
public static class DailyChallengeTimeManager
{
    // Countries, and languages where no country is known. Everywhere else a week begins on Monday.
    private const string SundayFirst = " AG AS BD BR BS BT BW BZ CA CO DM DO ET GT GU HK HN ID IL IN JM JP KE KH KR LA MH MM MO MT MX MZ NI NP PA PE PH PK PR PT PY SA SG SV TH TT TW UM US VE VI WS YE ZA ZW en he hi ja ko pt th zh ";
    private const string SaturdayFirst = " AE AF BH DJ DZ EG IQ IR JO KW LY OM QA SD SY ar fa ";

    /// <summary>With which day a week begins where the player lives, or where the language is spoken that he has chosen.</summary>
    public static DayOfWeek FirstDayOfWeek
    {
        get
        {
            var languages = new LanguageDetector(App.Current.Device).GetLocalizationCodes();
            // The computer may know in which country the chosen language is spoken.
            string language = languages.FirstOrDefault(code => code.StartsWith(languages[0] + "-", StringComparison.Ordinal)) ?? languages[0];
            string place = $" {language.Split('-')[^1]} ";
            return SundayFirst.Contains(place) ? DayOfWeek.Sunday : SaturdayFirst.Contains(place) ? DayOfWeek.Saturday : DayOfWeek.Monday;
        }
    }

    public static DateTime Now => ETime.Now;

    public static DateTime Today => ETime.Now.Date;

    /// <summary>How many months the first date is later than the second.</summary>
    public static int MonthDifference(DateTime date1, DateTime date2) => (date1.Year - date2.Year) * 12 + date1.Month - date2.Month;
}

/// <summary>Where the calendar begins.</summary>
public sealed record DailyChallengeSettings
{
    /// <summary>How many months a new player finds before the present one.</summary>
    public int MonthBeforeInstallDate { get; init; } = 3;

    /// <summary>The same first month for everybody, in place of that.</summary>
    public DateTime? FirstMonth { get; init; }

    /// <summary>The first month for a player who began on this day; never one that is still to come.</summary>
    public DateTime FirstMonthFor(DateTime installDate)
    {
        var today = DailyChallengeTimeManager.Today;
        var first = FirstMonth ?? (installDate.Year < DailyChallengeConstants.FirstYear ? installDate : installDate.AddMonths(-MonthBeforeInstallDate));
        if (first > today) first = today;
        return new DateTime(first.Year, first.Month, 1);
    }
}
