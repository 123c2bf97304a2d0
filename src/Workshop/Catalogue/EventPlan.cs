using Twinsight.Workshop.Events;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>Chooses which pictures the live event of each week shows, so that it is known by them from its first level on.</summary>
/// <remarks>
/// The places that only this event has are spread over all of it. Between them come pictures of its story, and where those
/// don't suffice, others: first those that new players have not met on the ladder yet, and then those that events have not shown
/// for longest. What the daily challenge shows in the same week is left to it.
/// </remarks>
/// <param name="events">By their weeks; null when there are none.</param>
/// <param name="pictures">All that are drawn.</param>
/// <param name="inOrder">Those of them that players meet everywhere, in the order in which they first do.</param>
internal sealed class EventPlan(EventCalendar? events, IReadOnlyList<LevelSource> pictures, List<LevelSource> inOrder)
{
    // As many as the longest event has.
    private const int UsualLevels = 17;

    // Through so much of the ladder a new player climbs within the hours in which an event comes to him. At another hour he knows a place, too.
    private const int Early = 3;

    private readonly Dictionary<string, float> _met = LevelCatalogue.WhenMet(inOrder);
    private readonly DayLevels _days = new(new Lazy<List<LevelSource>>(inOrder));
    private readonly Lock _lock = new();

    // What a week shows depends on all weeks before. After twenty years, when days and events fall on the same weeks again, all begins anew:
    // a clock that is centuries ahead must not let anybody wait.
    private const int Weeks = 1044;
    private readonly List<Shown[]> _weeks = [];
    private readonly Dictionary<string, int> _visits = [], _last = [];

    public static EventPlan Read(string levelsFolder)
    {
        string eventsFolder = Path.Combine(levelsFolder, "..", "events");
        return new EventPlan(
            Directory.Exists(eventsFolder) ? new EventCalendar(LiveEvent.All(eventsFolder)) : null,
            LevelSource.All(levelsFolder), LevelCatalogue.PicturesInOrder(levelsFolder));
    }

    /// <summary>The pictures of an event's levels in their order.</summary>
    /// <param name="week">From 1 on.</param>
    public IReadOnlyList<Shown> PicturesOf(int week)
    {
        lock (_lock)
        {
            int place = (week - 1) % Weeks;
            while (_weeks.Count <= place) _weeks.Add(Choose(_weeks.Count + 1));
            return _weeks[place];
        }
    }

    private Shown[] Choose(int week)
    {
        var ev = events?.EventOf(week);
        int levels = ev?.Levels ?? UsualLevels;
        // First all places at one hour, then all at the other.
        var own = pictures.Where(picture => picture.Event.Length > 0 && picture.Event == ev?.Name).GroupBy(static picture => picture.Place)
            .SelectMany(static place => place.Index()).OrderBy(static hour => hour.Index).Select(static hour => hour.Item).Take(levels).ToList();
        string season = EventCalendar.SeasonOf(week);
        var days = EventCalendar.DaysOf(week).SelectMany(_days.PicturesOn).ToHashSet();
        var ofStory = ev?.Pictures.ToHashSet() ?? [];
        var others = inOrder.Index().Where(other => other.Item.Seasons.Length == 0 || other.Item.Seasons.Contains(season, StringComparison.Ordinal)
                || ofStory.Contains(other.Item.Picture))
            .OrderBy(other => days.Contains(other.Item.Picture)).ThenBy(other => !ofStory.Contains(other.Item.Picture))
            .ThenBy(other => other.Index < inOrder.Count / Early).ThenBy(IsKnown).ThenBy(other => _last.GetValueOrDefault(other.Item.Picture))
            .Take(levels - own.Count).OrderBy(IsKnown).ThenByDescending(static other => other.Index).Select(static other => other.Item);

        // The first level is one of its own, and so is the last.
        var shown = others.ToList();
        for (int i = 0; i < own.Count; i++) shown.Insert(Math.Min(shown.Count, i * (levels - 1) / Math.Max(1, own.Count - 1)), own[i]);
        return [.. shown.Select(picture => Visit(picture, week))];
    }

    private bool IsKnown((int Index, LevelSource Item) picture) =>
        picture.Index < inOrder.Count / Early || _met[picture.Item.Place] < 1f / Early;

    private Shown Visit(LevelSource picture, int week)
    {
        _last[picture.Picture] = week;
        int visit = _visits.GetValueOrDefault(picture.Picture);
        _visits[picture.Picture] = visit + 1;
        return new Shown(picture, visit);
    }

    /// <param name="Visit">How often events have shown it before.</param>
    public readonly record struct Shown(LevelSource Picture, int Visit);
}
