using Twinsight.Workshop.Catalogue;

namespace Twinsight.Workshop.Events;

/// <summary>Assigns an event to each week. Weeks begin on Monday, and their numbers never repeat.</summary>
public sealed class EventCalendar(IReadOnlyList<LiveEvent> events)
{
    private const int Days = 7;

    private static readonly DateTime FirstMonday = new(2024, 1, 1);

    /// <summary>Returns the number of a day's week, from 1. No event runs before the first week.</summary>
    public static int WeekOf(DateTime day) => (int)Math.Floor((day - FirstMonday).TotalDays / Days) + 1;

    /// <summary>Returns all days of a week.</summary>
    public static IEnumerable<DateTime> DaysOf(int week) => Enumerable.Range((week - 1) * Days, Days).Select(static day => FirstMonday.AddDays(day));

    /// <summary>Returns the season of a week, which is that of its middle day.</summary>
    public static string SeasonOf(int week) => DayLevels.SeasonOf(FirstMonday.AddDays((week - 1) * Days + Days / 2));

    /// <summary>Returns the event with a number; null if there is none.</summary>
    public LiveEvent? Find(int number) => events.FirstOrDefault(ev => ev.Number == number);

    /// <summary>Returns the event of a week. If all seasons have the same number of events, no event runs in two consecutive weeks.</summary>
    public LiveEvent EventOf(int week)
    {
        string season = SeasonOf(week);
        var fitting = events.Where(ev => ev.Seasons.Length == 0 || ev.Seasons.Contains(season, StringComparison.Ordinal)).ToList();
        return fitting[week % fitting.Count];
    }
}
