using System.Globalization;
using Twinsight.Workshop.Events;

namespace Twinsight.Servers;

/// <summary>Offers the live event of the week, and makes its packs when somebody asks for them.</summary>
/// <remarks>An event begins for each player when it comes to him, and lasts a week from then on. It has the number of the week for which it was made.</remarks>
public sealed class EventsServer
{
    public const string Path = "liveops";

    private const int Duration = 7 * 24 * 60 * 60;

    // So that an award's number tells its event, and nobody's second gold takes the place of the first.
    private const int AwardsPerWeek = 10;

    // Packs are not made before they are wanted; none needs more room than this.
    private const int Room = 8_000_000;

    private readonly Lazy<EventCalendar> _calendar;
    private readonly EventPictures _pictures;
    private readonly EventPacks _packs;
    private readonly Func<DateTime> _now;
    private readonly RuntimeJsonProvider _json = new();

    /// <param name="artFolder">Has the events in "events" and what they borrow in "levels".</param>
    /// <param name="now">The player's own time.</param>
    public EventsServer(string artFolder, Func<DateTime> now, ServerHost host)
    {
        _calendar = new(() => new EventCalendar(LiveEvent.All(System.IO.Path.Combine(artFolder, "events"))));
        (_pictures, _now) = (new EventPictures(artFolder), now);
        _packs = new EventPacks(_pictures);
        host.Add(Path, Answer);
    }

    /// <summary>Something to be won in an event, by its number; null when there is none.</summary>
    public AwardPicture? FindAward(int id)
    {
        var (week, place) = Math.DivRem(id, AwardsPerWeek);
        if (week < 1 || week > ThisWeek) return null;
        var ev = _calendar.Value.EventOf(week);
        return place < ev.Awards.Length ? new AwardPicture(ev.Changed, size => _pictures.Paint(ev, ev.Awards[place], size)) : null;
    }

    private int ThisWeek => EventCalendar.WeekOf(_now());

    private ServerResponse Answer(ServerRequest request) => request.Path switch
    {
        "api/coord" => Say(new { api = new[] { $"http://{request.Host}/{Path}" } }),
        "api/v1/event" => Say(Offered(request.Parameter("cached")).Select(Describe)),
        _ => Pack(request.Path),
    };

    /// <summary>The event of this week, and before it the one in which the player takes part.</summary>
    private IEnumerable<int> Offered(string current)
    {
        if (TryReadWeek(current, out int week) && week < ThisWeek) yield return week;
        yield return ThisWeek;
    }

    private object Describe(int week)
    {
        var ev = _calendar.Value.EventOf(week);
        string changed = ev.Changed.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);
        return new
        {
            id = week,
            updated_at = changed,
            local_prefix = ev.Name,
            analytics_id = ev.Name,
            start_event = false,
            duration = Duration,
            duration_min = 0,
            is_preview = false,
            is_universal = false,
            conditions = new { after_completing_tutorial = "true" },
            seasonal_type = ev.Map != null ? 0 : 1,
            custom_awards = new
            {
                id = week, updated_at = changed, url = $"packs/awards/{week}", size = Room, in_pack_type = 0,
                awards = ev.StageEnds.Select((end, stage) => new { level_condition = end, id = week * AwardsPerWeek + stage, name = $"award_{week * AwardsPerWeek + stage}" }),
            },
            level_pack = PackOf("levels"),
            resource_pack = PackOf("look"),
            localization = PackOf("texts"),
            banner_pack = PackOf("banner"),
        };

        object PackOf(string kind) => new { id = week, updated_at = changed, url = $"packs/{kind}/{week}", size = Room };
    }

    private ServerResponse Pack(string path)
    {
        if (path.Split('/') is not ["packs", var kind, var number] || !TryReadWeek(number, out int week)) return ServerResponse.NotFound;
        var ev = _calendar.Value.EventOf(week);
        Func<byte[]>? make = kind switch
        {
            "levels" => () => EventPacks.Levels(ev, week),
            "look" => () => _packs.Look(ev),
            "texts" => () => _packs.Texts(ev),
            "banner" => () => _packs.Banner(ev),
            _ => null,
        };
        return make == null ? ServerResponse.NotFound : new ServerResponse(200, new MemoryStream(make()));
    }

    /// <summary>Whether a text from outside is the number of a week that has begun.</summary>
    private bool TryReadWeek(string text, out int week) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out week) && week >= 1 && week <= ThisWeek;

    private ServerResponse Say(object content)
    {
        var answer = ServerResponse.Json(_json.ToJson(new { success = true, content, errors = Array.Empty<string>() }));
        answer.Headers["etag"] = "events";
        return answer;
    }
}
