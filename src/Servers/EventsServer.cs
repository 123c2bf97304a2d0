using System.Collections.Concurrent;
using System.Globalization;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Events;

namespace Twinsight.Servers;

/// <summary>Serves the live event of the week. Its packages are created when they are requested.</summary>
/// <remarks>
/// For each player, an event starts when the game receives it and lasts a week. Its id combines the week and the event's number, so that a
/// newer program version with more events still recognizes it. Answers are always complete; the client checks what has changed.
/// </remarks>
public sealed class EventsServer
{
    public const string Path = "liveops";

    private const int Duration = 7 * 24 * 60 * 60;

    // The factors that combine week, event and award to an id, so that medals from different weeks don't replace each other.
    private const int WeekIdFactor = 100, Awards = 10;

    // The package size to report, in bytes. The real size isn't known until a package is created, but is never larger.
    private const int ReportedPackageSize = 8_000_000;

    private readonly Lazy<EventCalendar> _calendar;
    private readonly EventPictures _pictures;
    private readonly EventPacks _packs;
    private readonly Func<DateTime> _now;
    private readonly RuntimeJsonProvider _json = new();
    private readonly string? _store;
    private readonly string _version;

    // In hours: the largest difference between two time zones. After a flight to the west the local date may be in last week again, while an
    // event of this week is already running.
    private const int MaxTimeZoneHours = 26;

    // The number of weeks for which complete events are painted in advance, and for which at least their look is, which takes longest.
    private const int WeeksAhead = 5, WeeksOfLooks = 52;

    private const string Look = "look";

    // The packages that take seconds to paint. They are painted before the player sees the event.
    private static readonly string[] SlowPackages = [Look, "levels"];

    private readonly ConcurrentDictionary<(string Kind, string Event), Lazy<byte[]>> _painted = new();

    /// <param name="artFolder">The folder with the events in "events" and the levels that they use in "levels".</param>
    /// <param name="now">Returns the player's local time.</param>
    /// <param name="store">The folder for packages that are painted in advance; null for none. Its files may be deleted at any time.</param>
    /// <param name="version">The program version. Another version may have other events and levels.</param>
    public EventsServer(string artFolder, Func<DateTime> now, ServerHost host, string? store = null, string version = "")
    {
        (_store, _version) = (store, version);
        _calendar = new(() => new EventCalendar(LiveEvent.All(System.IO.Path.Combine(artFolder, "events"))));
        (_pictures, _now) = (new EventPictures(artFolder), now);
        _packs = new EventPacks(_pictures, new EventLevels(System.IO.Path.Combine(artFolder, "levels")));
        host.Add(Path, Answer);
    }

    /// <summary>Returns an award of an event by its number, or null.</summary>
    public AwardPicture? FindAward(int id)
    {
        var (eventId, place) = Math.DivRem(id, Awards);
        return Find(eventId) is var (_, ev) && place < ev.Awards.Length
            ? new AwardPicture(ev.Changed, size => _pictures.Paint(ev, ev.Awards[place], size))
            : null;
    }

    /// <summary>Paints the events of the next weeks in the background, so that each appears in the menu without a delay.</summary>
    public void PaintAhead(CancellationToken stop)
    {
        if (_store == null || ThisWeek < 1) return;
        try
        {
            Directory.CreateDirectory(_store);
            int next = ThisWeek + 1;
            var wanted = Enumerable.Range(next, WeeksOfLooks).Select(week => (Week: week, Event: _calendar.Value.EventOf(week)))
                .SelectMany(static _ => SlowPackages, (offer, kind) => (offer.Week, offer.Event, Kind: kind, File: FileOf(kind, offer.Event, offer.Week)))
                .Where(pack => pack.Kind == Look || pack.Week < next + WeeksAhead)
                .DistinctBy(static pack => pack.File)
                .ToList();
            foreach (string old in Directory.GetFiles(_store).Except(wanted.Select(static pack => pack.File))) Files.TryDelete(old);
            foreach (var (week, ev, kind, file) in wanted)
            {
                if (stop.IsCancellationRequested) return;
                if (!File.Exists(file)) Files.Replace(file, RunAtLowPriority(() => Paint(kind, ev, week)));
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The next events can't be saved in '{_store}'; they will be drawn when they start: {e.Message}");
        }
    }

    private int ThisWeek => EventCalendar.WeekOf(_now());

    private ServerResponse Answer(ServerRequest request) => request.Path switch
    {
        "api/coord" => CreateAnswer(new { api = new[] { $"http://{request.Host}/{Path}" } }),
        "api/v1/event" => CreateAnswer(FindOffers(request.Parameter("cached")).Select(Describe)),
        _ => SendPackage(request.Path),
    };

    /// <summary>Returns this week's event, and before it the one in which the player is taking part.</summary>
    /// <param name="current">The id of the player's current event (the request's parameter "cached"); empty for none.</param>
    private IEnumerable<(int Week, LiveEvent Event)> FindOffers(string current)
    {
        // A computer without a clock battery may start with a date long before the first event.
        if (ThisWeek < 1) yield break;
        var now = (Week: ThisWeek, Event: _calendar.Value.EventOf(ThisWeek));
        if (Find(current) is { } known && known != now) yield return known;
        yield return now;
    }

    private static object Describe((int Week, LiveEvent Event) offer)
    {
        var ev = offer.Event;
        int id = offer.Week * WeekIdFactor + ev.Number;
        string changed = ev.Changed.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);
        return new
        {
            id,
            updated_at = changed,
            local_prefix = ev.Name,
            analytics_id = ev.Name,
            start_event = false,
            duration = Duration,
            duration_min = 0,
            is_preview = ev.HasPreviews,
            is_universal = false,
            conditions = new { after_completing_tutorial = "true" },
            seasonal_type = ev.Map != null ? 0 : 1,
            custom_awards = new
            {
                id, updated_at = changed, url = $"packs/awards/{id}", size = ReportedPackageSize, in_pack_type = 0,
                awards = ev.StageEnds.Select((end, stage) => new { level_condition = end, id = id * Awards + stage, name = $"award_{id * Awards + stage}" }),
            },
            level_pack = PackOf("levels"),
            resource_pack = PackOf("look"),
            localization = PackOf("texts"),
            banner_pack = PackOf("banner"),
        };

        object PackOf(string kind) => new { id, updated_at = changed, url = $"packs/{kind}/{id}", size = ReportedPackageSize };
    }

    /// <summary>Returns a package and removes its painted copy. The banner is sent only when the slow packages are ready.</summary>
    private ServerResponse SendPackage(string path)
    {
        if (path.Split('/') is not ["packs", var kind, var id] || Find(id) is not var (week, ev)) return ServerResponse.NotFound;
        switch (kind)
        {
            // The event can be opened as soon as its banner is visible.
            case "banner":
                foreach (string other in SlowPackages) _ = Painted(other, ev, week).Value;
                return Give(_packs.Banner(ev));
            case Look or "levels":
                var painted = Painted(kind, ev, week);
                // A client downloads each package once. If it loses the package, it is painted again.
                _painted.TryRemove((kind, id), out _);
                byte[] content = painted.Value;
                if (_store != null) Files.TryDelete(FileOf(kind, ev, week));
                return Give(content);
            case "texts":
                return Give(_packs.CreateTextsPack(ev));
            default:
                return ServerResponse.NotFound;
        }

        static ServerResponse Give(byte[] pack) => new(200, new MemoryStream(pack));

        Lazy<byte[]> Painted(string kind, LiveEvent ev, int week) =>
            _painted.GetOrAdd((kind, id),
                _ => new Lazy<byte[]>(
                    () => ReadPainted(kind, ev, week) ?? RunAtLowPriority(() => Paint(kind, ev, week)), LazyThreadSafetyMode.PublicationOnly));
    }

    private byte[] Paint(string kind, LiveEvent ev, int week) => kind == Look ? _packs.CreateLookPack(ev) : _packs.Levels(ev, week);

    /// <summary>Returns the file of a package that was painted in advance. An event's levels are new each time, but its look stays the same.</summary>
    private string FileOf(string kind, LiveEvent ev, int week) =>
        System.IO.Path.Combine(_store ?? "", $"{_version}-{(kind == Look ? 0 : week * WeekIdFactor) + ev.Number}.{kind}");

    /// <summary>Returns a package that was painted in advance, or null.</summary>
    private byte[]? ReadPainted(string kind, LiveEvent ev, int week)
    {
        try
        {
            return _store != null && FileOf(kind, ev, week) is var file && File.Exists(file) ? File.ReadAllBytes(file) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Paints with low priority, to leave the processor to the game.</summary>
    private static byte[] RunAtLowPriority(Func<byte[]> paint)
    {
        var (thread, before) = (Thread.CurrentThread, Thread.CurrentThread.Priority);
        thread.Priority = ThreadPriority.Lowest;
        try
        {
            return paint();
        }
        finally
        {
            ProcessMemory.ReleasePictures();
            thread.Priority = before;
        }
    }

    /// <summary>Returns the event for an id from a request; null for an invalid one or a future week.</summary>
    private (int Week, LiveEvent Event)? Find(string id) => int.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out int number)
        ? Find(number)
        : null;

    private (int Week, LiveEvent Event)? Find(int id)
    {
        var (week, number) = Math.DivRem(id, WeekIdFactor);
        return week >= 1 && week <= EventCalendar.WeekOf(_now().AddHours(MaxTimeZoneHours)) && _calendar.Value.Find(number) is { } ev ? (week, ev) : null;
    }

    private ServerResponse CreateAnswer(object content)
    {
        var answer = ServerResponse.Json(_json.ToJson(new { success = true, content, errors = Array.Empty<string>() }));
        answer.Headers["etag"] = "events";
        return answer;
    }
}
