using Twinsight.Workshop.Events;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>Selects the pictures of each week's live event, so that players recognize the event from its first level on.</summary>
/// <remarks>
/// The places that are reserved for the event are spread over all its levels. Between them come pictures that fit its story. If those aren't enough, others
/// follow: first those that new players haven't reached on the ladder, then those that events haven't shown for longest. Pictures of the daily challenge in the
/// same week are avoided.
/// </remarks>
/// <param name="events">The calendar of events; null if there are no events.</param>
/// <param name="pictures">All drawn pictures.</param>
/// <param name="inOrder">The pictures that aren't reserved for an event, in the order in which players first see them.</param>
internal sealed class EventPlan(EventCalendar? events, IReadOnlyList<LevelSource> pictures, List<LevelSource> inOrder)
{
    // The number of levels if there is no event: as many as the longest event has.
    private const int UsualLevels = 17;

    // New players complete a third of the ladder in the time until an event starts for them, and also recognize its places at another hour.
    private const int Early = 3;

    private readonly Dictionary<string, float> _firstSeen = LevelCatalogue.GetFirstAppearances(inOrder);
    private readonly DayLevels _days = new(new Lazy<List<LevelSource>>(inOrder));
    private readonly Lock _lock = new();

    // Each week's pictures depend on all weeks before it. After twenty years, when days and events fall on the same weeks again, everything repeats: otherwise,
    // a clock that is centuries ahead would make players wait.
    private const int Weeks = 1044;
    private readonly List<PlannedPicture[]> _weeks = [];
    private readonly Dictionary<string, int> _visits = [], _lastWeeks = [];

    public static EventPlan Read(string levelsFolder)
    {
        string eventsFolder = Path.Combine(levelsFolder, "..", "events");
        return new EventPlan(
            Directory.Exists(eventsFolder) ? new EventCalendar(LiveEvent.All(eventsFolder)) : null,
            LevelSource.All(levelsFolder), LevelCatalogue.PicturesInOrder(levelsFolder));
    }

    /// <summary>Returns the pictures of an event's levels, in order.</summary>
    /// <param name="week">The week's number, from 1.</param>
    public IReadOnlyList<PlannedPicture> PicturesOf(int week)
    {
        lock (_lock)
        {
            int place = (week - 1) % Weeks;
            while (_weeks.Count <= place) _weeks.Add(ChoosePictures(_weeks.Count + 1));
            return _weeks[place];
        }
    }

    private PlannedPicture[] ChoosePictures(int week)
    {
        var ev = events?.EventOf(week);
        int levels = ev?.Levels ?? UsualLevels;
        // First all places at their first hour, then all at their second.
        var own = pictures.Where(picture => picture.Event.Length > 0 && picture.Event == ev?.Name).GroupBy(static picture => picture.Place)
            .SelectMany(static place => place.Index()).OrderBy(static hour => hour.Index).Select(static hour => hour.Item).Take(levels).ToList();
        string season = EventCalendar.SeasonOf(week);
        var days = EventCalendar.DaysOf(week).SelectMany(_days.PicturesOn).ToHashSet();
        var ofStory = ev?.Pictures.ToHashSet() ?? [];
        var others = inOrder.Index().Where(other => other.Item.Seasons.Length == 0 || other.Item.Seasons.Contains(season, StringComparison.Ordinal)
                || ofStory.Contains(other.Item.Picture))
            .OrderBy(other => days.Contains(other.Item.Picture)).ThenBy(other => !ofStory.Contains(other.Item.Picture))
            .ThenBy(other => other.Index < inOrder.Count / Early).ThenBy(IsKnown).ThenBy(other => _lastWeeks.GetValueOrDefault(other.Item.Picture))
            .Take(levels - own.Count).OrderBy(IsKnown).ThenByDescending(static other => other.Index).Select(static other => other.Item);

        // The event's own places are spread evenly, from the first level to the last.
        var shown = others.ToList();
        for (int i = 0; i < own.Count; i++) shown.Insert(Math.Min(shown.Count, i * (levels - 1) / Math.Max(1, own.Count - 1)), own[i]);
        return [.. shown.Select(picture => CountVisit(picture, week))];
    }

    private bool IsKnown((int Index, LevelSource Item) picture) =>
        picture.Index < inOrder.Count / Early || _firstSeen[picture.Item.Place] < 1f / Early;

    private PlannedPicture CountVisit(LevelSource picture, int week)
    {
        _lastWeeks[picture.Picture] = week;
        int visit = _visits.GetValueOrDefault(picture.Picture);
        _visits[picture.Picture] = visit + 1;
        return new PlannedPicture(picture, visit);
    }

    /// <param name="Visit">The number of times that events have shown the picture before.</param>
    public readonly record struct PlannedPicture(LevelSource Picture, int Visit);
}
