using System.Collections.Concurrent;
using System.Globalization;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Events;

namespace Twinsight.Servers;

/// <summary>Offers the live event of the week, and makes its packs when somebody asks for them.</summary>
/// <remarks>
/// An event begins for each player when it comes to him, and lasts a week from then on. Its id is made of the week
/// and its own number, so that a new program, which may have more events, still knows it.
/// Each answer is whole: whoever asks finds out by himself whether something in it is new.
/// </remarks>
public sealed class EventsServer
{
    public const string Path = "liveops";

    private const int Duration = 7 * 24 * 60 * 60;

    // An award's id tells its event and the week, so that nobody's second gold takes the place of the first.
    private const int Numbers = 100, Awards = 10;

    // Packs are not made before they are wanted; none needs more room than this.
    private const int Room = 8_000_000;

    private readonly Lazy<EventCalendar> _calendar;
    private readonly EventPictures _pictures;
    private readonly EventPacks _packs;
    private readonly Func<DateTime> _now;
    private readonly RuntimeJsonProvider _json = new();
    private readonly string? _store;
    private readonly string _version;

    // In hours. To the west it may lead back into last week, with an event that has begun this week.
    private const int LongestJourney = 26;

    // Whoever stays away for a month finds that week's event ready, and later on at least its look, which takes longest.
    private const int WeeksAhead = 5, WeeksOfLooks = 52;

    private const string Look = "look";

    // What takes seconds is painted before the player is told of the event.
    private static readonly string[] Painting = [Look, "levels"];

    private readonly ConcurrentDictionary<(string Kind, string Event), Lazy<byte[]>> _painted = new();

    /// <param name="artFolder">Has the events in "events" and what they borrow in "levels".</param>
    /// <param name="now">The player's own time.</param>
    /// <param name="store">Keeps what is painted ahead; anything in it may be deleted at any time.</param>
    /// <param name="version">The program's. A new one may have other events and levels.</param>
    public EventsServer(string artFolder, Func<DateTime> now, ServerHost host, string? store = null, string version = "")
    {
        (_store, _version) = (store, version);
        _calendar = new(() => new EventCalendar(LiveEvent.All(System.IO.Path.Combine(artFolder, "events"))));
        (_pictures, _now) = (new EventPictures(artFolder), now);
        _packs = new EventPacks(_pictures, new EventLevels(System.IO.Path.Combine(artFolder, "levels")));
        host.Add(Path, Answer);
    }

    /// <summary>Something to be won in an event, by its number; null when there is none.</summary>
    public AwardPicture? FindAward(int id)
    {
        var (eventId, place) = Math.DivRem(id, Awards);
        return Find(eventId) is var (_, ev) && place < ev.Awards.Length
            ? new AwardPicture(ev.Changed, size => _pictures.Paint(ev, ev.Awards[place], size))
            : null;
    }

    /// <summary>Paints the next weeks' events while nobody waits for them, so that each is in the menu from the first moment.</summary>
    public void PaintAhead(CancellationToken stop)
    {
        if (_store == null || ThisWeek < 1) return;
        try
        {
            Directory.CreateDirectory(_store);
            int next = ThisWeek + 1;
            var wanted = Enumerable.Range(next, WeeksOfLooks).Select(week => (Week: week, Event: _calendar.Value.EventOf(week)))
                .SelectMany(static _ => Painting, (offer, kind) => (offer.Week, offer.Event, Kind: kind, File: FileOf(kind, offer.Event, offer.Week)))
                .Where(pack => pack.Kind == Look || pack.Week < next + WeeksAhead)
                .DistinctBy(static pack => pack.File)
                .ToList();
            foreach (string old in Directory.GetFiles(_store).Except(wanted.Select(static pack => pack.File))) Files.TryDelete(old);
            foreach (var (week, ev, kind, file) in wanted)
            {
                if (stop.IsCancellationRequested) return;
                if (!File.Exists(file)) Files.Replace(file, Quietly(() => Paint(kind, ev, week)));
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The next events can't be kept in '{_store}', and are painted when they begin: {e.Message}");
        }
    }

    private int ThisWeek => EventCalendar.WeekOf(_now());

    private ServerResponse Answer(ServerRequest request) => request.Path switch
    {
        "api/coord" => Say(new { api = new[] { $"http://{request.Host}/{Path}" } }),
        "api/v1/event" => Say(Offered(request.Parameter("cached")).Select(Describe)),
        _ => HandOver(request.Path),
    };

    /// <summary>The event of this week, and before it the one in which the player takes part.</summary>
    /// <param name="current">The id of that one, which the question calls "cached"; empty for none.</param>
    private IEnumerable<(int Week, LiveEvent Event)> Offered(string current)
    {
        // The clock of a computer without a battery begins anew, long before the first event.
        if (ThisWeek < 1) yield break;
        var now = (Week: ThisWeek, Event: _calendar.Value.EventOf(ThisWeek));
        if (Find(current) is { } known && known != now) yield return known;
        yield return now;
    }

    private static object Describe((int Week, LiveEvent Event) offer)
    {
        var ev = offer.Event;
        int id = offer.Week * Numbers + ev.Number;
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
                id, updated_at = changed, url = $"packs/awards/{id}", size = Room, in_pack_type = 0,
                awards = ev.StageEnds.Select((end, stage) => new { level_condition = end, id = id * Awards + stage, name = $"award_{id * Awards + stage}" }),
            },
            level_pack = PackOf("levels"),
            resource_pack = PackOf("look"),
            localization = PackOf("texts"),
            banner_pack = PackOf("banner"),
        };

        object PackOf(string kind) => new { id, updated_at = changed, url = $"packs/{kind}/{id}", size = Room };
    }

    /// <summary>Gives a pack away, and with it what was kept of its painting. The banner waits until all else is painted that takes long.</summary>
    private ServerResponse HandOver(string path)
    {
        if (path.Split('/') is not ["packs", var kind, var id] || Find(id) is not var (week, ev)) return ServerResponse.NotFound;
        switch (kind)
        {
            // Whoever sees the banner can open the event at once.
            case "banner":
                foreach (string other in Painting) _ = Painted(other, ev, week).Value;
                return Give(_packs.Banner(ev));
            case Look or "levels":
                var painted = Painted(kind, ev, week);
                // It is fetched once; should it get lost, it is painted again.
                _painted.TryRemove((kind, id), out _);
                byte[] content = painted.Value;
                if (_store != null) Files.TryDelete(FileOf(kind, ev, week));
                return Give(content);
            case "texts":
                return Give(_packs.Texts(ev));
            default:
                return ServerResponse.NotFound;
        }

        static ServerResponse Give(byte[] pack) => new(200, new MemoryStream(pack));

        Lazy<byte[]> Painted(string kind, LiveEvent ev, int week) =>
            _painted.GetOrAdd((kind, id),
                _ => new Lazy<byte[]>(() => Kept(kind, ev, week) ?? Quietly(() => Paint(kind, ev, week)), LazyThreadSafetyMode.PublicationOnly));
    }

    private byte[] Paint(string kind, LiveEvent ev, int week) => kind == Look ? _packs.Look(ev) : _packs.Levels(ev, week);

    /// <summary>An event has other levels each time, but always the same look.</summary>
    private string FileOf(string kind, LiveEvent ev, int week) =>
        System.IO.Path.Combine(_store ?? "", $"{_version}-{(kind == Look ? 0 : week * Numbers) + ev.Number}.{kind}");

    /// <summary>What was painted ahead, if it is there.</summary>
    private byte[]? Kept(string kind, LiveEvent ev, int week)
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

    /// <summary>Leaves the processor to the game, which runs beside it.</summary>
    private static byte[] Quietly(Func<byte[]> paint)
    {
        var (thread, before) = (Thread.CurrentThread, Thread.CurrentThread.Priority);
        thread.Priority = ThreadPriority.Lowest;
        try
        {
            return paint();
        }
        finally
        {
            Memory.GiveBackPixels();
            thread.Priority = before;
        }
    }

    /// <summary>The event with an id that comes from outside; null when there is none, or none yet.</summary>
    private (int Week, LiveEvent Event)? Find(string id) => int.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out int number)
        ? Find(number)
        : null;

    private (int Week, LiveEvent Event)? Find(int id)
    {
        var (week, number) = Math.DivRem(id, Numbers);
        return week >= 1 && week <= EventCalendar.WeekOf(_now().AddHours(LongestJourney)) && _calendar.Value.Find(number) is { } ev ? (week, ev) : null;
    }

    private ServerResponse Say(object content)
    {
        var answer = ServerResponse.Json(_json.ToJson(new { success = true, content, errors = Array.Empty<string>() }));
        answer.Headers["etag"] = "events";
        return answer;
    }
}
