using Twinsight.Workshop.Catalogue;

namespace Twinsight.Workshop.Events;

/// <summary>Which event belongs to which week. Weeks begin on Monday and have numbers, which never come again.</summary>
public sealed class EventCalendar(IReadOnlyList<LiveEvent> events)
{
    private const int Days = 7;

    private static readonly DateTime FirstMonday = new(2024, 1, 1);

    /// <summary>From 1 on; nothing runs before the first week.</summary>
    public static int WeekOf(DateTime day) => (int)Math.Floor((day - FirstMonday).TotalDays / Days) + 1;

    /// <summary>All days of a week.</summary>
    public static IEnumerable<DateTime> DaysOf(int week) => Enumerable.Range((week - 1) * Days, Days).Select(static day => FirstMonday.AddDays(day));

    /// <summary>The week's season counts where most of its days lie.</summary>
    public static string SeasonOf(int week) => DayLevels.SeasonOf(FirstMonday.AddDays((week - 1) * Days + Days / 2));

    /// <summary>The event with a number, in whatever week it ran; null when there is none.</summary>
    public LiveEvent? Find(int number) => events.FirstOrDefault(ev => ev.Number == number);

    /// <summary>As long as each season has as many events as the others, nobody meets the same one twice in a row.</summary>
    public LiveEvent EventOf(int week)
    {
        string season = SeasonOf(week);
        var fitting = events.Where(ev => ev.Seasons.Length == 0 || ev.Seasons.Contains(season, StringComparison.Ordinal)).ToList();
        return fitting[week % fitting.Count];
    }
}
