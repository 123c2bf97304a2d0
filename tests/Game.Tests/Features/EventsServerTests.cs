using System.Text.Json.Nodes;
using Twinsight.Servers;
using Twinsight.Workshop.Events;

namespace Twinsight.Game.Tests;

public sealed class EventsServerTests
{
    private static readonly DateTime Monday = new(2026, 12, 21);

    private readonly ServerHost _host = new();
    private DateTime _now = Monday.AddDays(4);

    public EventsServerTests() => _ = new EventsServer(AppContext.BaseDirectory, () => _now, _host);

    private static int Week => EventCalendar.WeekOf(Monday);

    [Fact]
    public void The_event_of_the_week_is_offered_behind_the_one_that_the_player_has()
    {
        int now = Assert.Single(Offered(""));
        Assert.Equal(Week, now / 100);
        Assert.Equal([now], Offered($"?cached={now}&ab=a&banner_type=library"));
        Assert.Equal([now], Offered("?cached=-1"));
        Assert.Equal([now], Offered($"?cached={now + 300}"));
        _now = Monday.AddDays(7).AddSeconds(-1);
        Assert.Equal([now], Offered(""));
        _now = Monday.AddDays(7);
        int next = Assert.Single(Offered(""));
        Assert.Equal(Week + 1, next / 100);
        Assert.Equal([now, next], Offered($"?cached={now}"));
        _now = new DateTime(2009, 1, 5);
        Assert.Empty(Offered($"?cached={now}"));
    }

    [Fact]
    public void No_event_comes_twice_in_a_row_and_winter_has_its_own()
    {
        var calendar = new EventCalendar(LiveEvent.All(Path.Combine(AppContext.BaseDirectory, "events")));
        var names = Enumerable.Range(Week, 520).Select(week => (Season: EventCalendar.SeasonOf(week), calendar.EventOf(week).Name)).ToArray();
        Assert.All(names.Zip(names.Skip(1)), static pair => Assert.NotEqual(pair.First.Name, pair.Second.Name));
        Assert.All(names, static week => Assert.True(week.Name != "snow" || week.Season == "winter"));
        Assert.Equal(5, names.Take(52).DistinctBy(static week => week.Name).Count());
    }

    /// <summary>Of this version of the program; what another one has painted may not fit to its levels.</summary>
    [Fact]
    public void What_was_painted_ahead_is_given_once_and_kept_until_its_week_has_come()
    {
        string store = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            _now = Monday.AddDays(-1);
            var host = new ServerHost();
            var server = new EventsServer(AppContext.BaseDirectory, () => _now, host, store, "2");
            int next = Week * 100 + new EventCalendar(LiveEvent.All(Path.Combine(AppContext.BaseDirectory, "events"))).EventOf(Week).Number;
            foreach (string name in new[] { $"1-{next}", $"2-{next}", $"2-{next - 100}" }) File.WriteAllText(Path.Combine(store, name + ".levels"), name);
            server.PaintAhead(new CancellationToken(canceled: true));
            Assert.Equal([$"2-{next}.levels"], Directory.GetFiles(store).Select(Path.GetFileName));
            _now = Monday;
            using var pack = new StreamReader(Ask($"packs/levels/{next}", host).Body);
            Assert.Equal($"2-{next}", pack.ReadToEnd());
            Assert.Empty(Directory.GetFiles(store));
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
    public void What_does_not_exist_is_not_found(string path) => Assert.Equal(404, Ask(path).Status);

    private int[] Offered(string query)
    {
        using var reader = new StreamReader(Ask("api/v1/event" + query).Body);
        return [.. JsonNode.Parse(reader.ReadToEnd())!["content"]!.AsArray().Select(static ev => (int)ev!["id"]!)];
    }

    private ServerResponse Ask(string path, ServerHost? host = null)
    {
        string[] parts = path.Split('?');
        return (host ?? _host).Answer(new ServerRequest("GET", "events.example", "liveops/" + parts[0], new Dictionary<string, string>(),
            []) { Query = parts.ElementAtOrDefault(1) ?? "" });
    }
}
