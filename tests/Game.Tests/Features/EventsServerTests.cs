/*
 * Checks the events server by sending it requests through a ServerHost and reading the answers,
 * with no network involved. The constructor registers the server with the shared host, and its
 * clock reads _now, so a test moves time by assigning that field. Ask builds a request and returns
 * the raw response, and Offered turns the event list into ids. An id is the week times 100 plus
 * the number of the event, which is why the tests divide by 100 to get the week back.
 */
using System.Text.Json.Nodes;
using Twinsight.Servers;
using Twinsight.Workshop.Events;

namespace Twinsight.Game.Tests;

public sealed class EventsServerTests
{
    private static readonly DateTime Monday = new(2026, 12, 21);

    private readonly ServerHost _host = new();
    /// <summary>
    /// The lambda given to the server reads this field at each call, so an assignment in the middle
    /// of a test counts from the next request on. It starts on the Friday of the event's week.
    /// </summary>
    private DateTime _now = Monday.AddDays(4);

    public EventsServerTests() => _ = new EventsServer(AppContext.BaseDirectory, () => _now, _host);

    private static int Week => EventCalendar.WeekOf(Monday);

    [Fact]
    public void The_event_of_the_week_is_offered_after_the_one_that_the_player_has_cached()
    {
        int now = Assert.Single(Offered(""));
        Assert.Equal(Week, now / 100);
        Assert.Equal([now], Offered($"?cached={now}&ab=a&banner_type=library"));
        Assert.Equal([now], Offered("?cached=-1"));
        // Adding 300 names an event three weeks ahead. Such a cached id, like -1 above, must not
        // add a second entry to the list.
        Assert.Equal([now], Offered($"?cached={now + 300}"));
        // The week changes exactly at midnight on Monday: one second earlier the old event is
        // still offered.
        _now = Monday.AddDays(7).AddSeconds(-1);
        Assert.Equal([now], Offered(""));
        _now = Monday.AddDays(7);
        int next = Assert.Single(Offered(""));
        Assert.Equal(Week + 1, next / 100);
        Assert.Equal([now, next], Offered($"?cached={now}"));
        // In 2009 nothing is offered, not even the event that the player has cached.
        _now = new DateTime(2009, 1, 5);
        Assert.Empty(Offered($"?cached={now}"));
    }

    [Fact]
    public void No_event_comes_twice_in_a_row_and_the_snow_event_comes_only_in_winter()
    {
        var calendar = new EventCalendar(LiveEvent.All(Path.Combine(AppContext.BaseDirectory, "events")));
        // 520 weeks are about ten years, enough to meet each season many times.
        var names = Enumerable.Range(Week, 520).Select(week => (Season: EventCalendar.SeasonOf(week), calendar.EventOf(week).Name)).ToArray();
        Assert.All(names.Zip(names.Skip(1)), static pair => Assert.NotEqual(pair.First.Name, pair.Second.Name));
        Assert.All(names, static week => Assert.True(week.Name != "snow" || week.Season == "winter"));
        Assert.Equal(5, names.Take(52).DistinctBy(static week => week.Name).Count());
    }

    /// <summary>Packs painted by another version of the game are deleted, because they may not match its levels.</summary>
    [Fact]
    public void A_pack_painted_in_advance_is_kept_until_its_week_and_delivered_once()
    {
        string store = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            _now = Monday.AddDays(-1);
            var host = new ServerHost();
            // The last argument is the version, and it must match the prefix "2-" of the files
            // that are to survive.
            var server = new EventsServer(AppContext.BaseDirectory, () => _now, host, store, "2");
            var calendar = new EventCalendar(LiveEvent.All(Path.Combine(AppContext.BaseDirectory, "events")));
            int number = calendar.EventOf(Week).Number, next = Week * 100 + number;
            string levels = $"2-{next}.levels", look = $"2-{number}.look";
            // Of these four files two must go: the one with prefix "1-" and the levels of the week
            // before, whose id is lower by 100.
            foreach (string name in new[] { $"1-{next}.levels", levels, $"2-{next - 100}.levels", look }) File.WriteAllText(Path.Combine(store, name), name);
            // The token is cancelled beforehand, so old packs are cleared but no new ones are
            // added, and the folder holds just the two files below.
            server.PaintAhead(new CancellationToken(canceled: true));
            Assert.Equal([look, levels], Directory.GetFiles(store).Select(Path.GetFileName).Order(StringComparer.Ordinal));
            _now = Monday;
            Assert.Equal(levels, Read($"packs/levels/{next}"));
            // The levels of an event are new each time, but its look stays the same, even after a long absence.
            int later = Enumerable.Range(Week + 10, 100).First(week => calendar.EventOf(week).Number == number);
            _now = Monday.AddDays(7 * (later - Week));
            Assert.Equal(look, Read($"packs/look/{later * 100 + number}"));
            // Each file is gone once it was read, which shows that a pack is delivered from the
            // store only once.
            Assert.Empty(Directory.GetFiles(store));

            string Read(string path)
            {
                using var pack = new StreamReader(Ask(path, host).Body);
                return pack.ReadToEnd();
            }
        }
        finally
        {
            Directory.Delete(store, recursive: true);
        }
    }

    [Theory]
    [InlineData("packs/levels/9999901")]
    [InlineData("packs/levels/1")]
    [InlineData("packs/levels/../101")]
    [InlineData("packs/secrets/101")]
    [InlineData("")]
    public void A_wrong_address_is_answered_with_status_404(string path) => Assert.Equal(404, Ask(path).Status);

    private int[] Offered(string query)
    {
        using var reader = new StreamReader(Ask("api/v1/event" + query).Body);
        return [.. JsonNode.Parse(reader.ReadToEnd())!["content"]!.AsArray().Select(static ev => (int)ev!["id"]!)];
    }

    private ServerResponse Ask(string path, ServerHost? host = null)
    {
        // A path without a question mark gives a single part, and the query is then empty.
        string[] parts = path.Split('?');
        return (host ?? _host).Answer(new ServerRequest("GET", "events.example", "liveops/" + parts[0], new Dictionary<string, string>(),
            []) { Query = parts.ElementAtOrDefault(1) ?? "" });
    }
}
