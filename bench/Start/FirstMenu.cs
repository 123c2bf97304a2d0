using System.Text.RegularExpressions;
using Twinsight.Bench.Evening;
using Twinsight.Desktop;

namespace Twinsight.Bench.Start;

/// <summary>One start of somebody who has played before: what the first menu shows otherwise than the same menu a little later.</summary>
internal sealed partial class FirstMenu : IDisposable
{
    public const string Command = "first-menu";

    // By then all is there that a slow start had still to do.
    private const double Later = 20;

    private const string Menu = "MainScreenLibrary";

    private readonly Player _player;

    private FirstMenu(string data, IReadOnlyList<string> under) => _player = new Player(data, data) { Under = under };

    /// <summary>Starts the program, and names what differs, if anything.</summary>
    /// <param name="under">What starts it.</param>
    /// <returns>Whether nothing does.</returns>
    public static bool Run(WayToStart way, string data, IReadOnlyList<string> under)
    {
        using var start = new FirstMenu(data, under);
        try
        {
            var differences = start.Look(way);
            foreach (string difference in differences) Console.WriteLine("  " + difference);
            foreach (string complaint in start._player.Complaints) Console.WriteLine("  " + complaint);
            return differences.Count == 0;
        }
        catch (EveningException e)
        {
            Console.WriteLine("  FAILED: " + e.Message);
            start._player.TellWhatIsSeen();
            return false;
        }
    }

    public void Dispose() => _player.Dispose();

    private List<string> Look(WayToStart way)
    {
        _player.Start(way.Link.Length > 0 ? ["--language", "en", way.Link] : ["--language", "en"]);
        if (way.Clicks) _player.ClickUntil(static now => now.Window == Menu);
        if (way.Link.Length > 0)
        {
            if (_player.Until(static now => now.Controls.Count > 0 && now.Window != "SplashScreen").Window == Menu) return ["the link led nowhere"];
            _player.Press("back", static now => now.Window == Menu);
        }
        var first = Describe(_player.Until(static now => now.Window == Menu && now.Controls.Any(IsCell)));
        _player.Shoot("first");
        Player.Pause(Later);
        // After a level the menu is built anew.
        _player.GoOn(static now => now.Level != null);
        _player.Press("back", static now => now.Window == Menu && now.Controls.Any(IsCell));
        // The small pictures fade in.
        Player.Pause(1);
        var later = Describe(_player.Look());
        _player.Shoot("later");
        return [.. Compare(first, later)];
    }

    private static IEnumerable<string> Compare(IReadOnlyList<string> first, IReadOnlyList<string> later)
    {
        var counts = later.CountBy(static thing => thing).ToDictionary();
        foreach (var (thing, count) in first.CountBy(static thing => thing))
        {
            int missing = count - counts.GetValueOrDefault(thing);
            if (missing > 0) yield return $"only at first: {thing}";
            counts[thing] = -missing;
        }
        foreach (var (thing, count) in counts)
            if (count > 0) yield return $"only later: {thing}";
        if (first.Count == later.Count && counts.Values.All(static count => count == 0) && !first.SequenceEqual(later)) yield return "in another order";
    }

    private static bool IsCell(SeenControl control) => control.Name == "Cell";

    private static List<string> Describe(Sight sight) => [.. sight.Things.Select(static thing => Time().Replace(thing.ReplaceLineEndings(" "), "…"))];

    /// <summary>Time that is left goes on.</summary>
    [GeneratedRegex(@"\d+[dhm] \d+[hms]|\d+:\d+")]
    private static partial Regex Time();
}

/// <summary>How the program is started.</summary>
/// <param name="DaysAway">How long the player has stayed away.</param>
/// <param name="Clicks">Whether he is impatient, and clicks on the splash.</param>
internal sealed record WayToStart(string Name, int DaysAway = 0, string Link = "", bool Clicks = false)
{
    public static IReadOnlyList<WayToStart> All { get; } =
    [
        new("again"), new("click", Clicks: true), new("link", Link: "twinsight://liveops"),
        // After a week a popup says that the event is over. Some days later nobody speaks of it any more, and there is another one.
        new("day", DaysAway: 1), new("week", DaysAway: 10), new("month", DaysAway: 31),
    ];

    public static WayToStart Find(string name) => All.First(way => way.Name == name);
}
