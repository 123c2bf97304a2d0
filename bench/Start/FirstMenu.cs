using System.Text.RegularExpressions;
using Twinsight.Bench.Evening;
using Twinsight.Desktop;

namespace Twinsight.Bench.Start;

/// <summary>Starts the game as a returning player, and compares the first menu with the same menu a little later.</summary>
internal sealed partial class FirstMenu : IDisposable
{
    public const string Command = "first-menu";

    // Seconds after which everything has loaded that a slow start delays.
    private const double SettleSeconds = 20;

    private const string Menu = "MainScreenLibrary";

    private readonly Player _player;

    private FirstMenu(string data, IReadOnlyList<string> under) => _player = new Player(data, data) { LaunchCommand = under };

    /// <summary>Starts the game, and prints the differences between the first menu and the later one.</summary>
    /// <param name="under">A command that starts the game and is replaced by it, such as "taskset" with its options.</param>
    /// <returns>Whether both menus showed the same.</returns>
    public static bool Run(WayToStart way, string data, IReadOnlyList<string> under)
    {
        using var start = new FirstMenu(data, under);
        try
        {
            var differences = start.CompareMenus(way);
            foreach (string difference in differences) Console.WriteLine("  " + difference);
            foreach (string complaint in start._player.Complaints) Console.WriteLine("  " + complaint);
            return differences.Count == 0;
        }
        catch (UnexpectedScreenException e)
        {
            Console.WriteLine("  FAILED: " + e.Message);
            start._player.PrintScreen();
            return false;
        }
    }

    public void Dispose() => _player.Dispose();

    private List<string> CompareMenus(WayToStart way)
    {
        _player.Start(way.Link.Length > 0 ? ["--language", "en", way.Link] : ["--language", "en"]);
        if (way.Clicks) _player.ClickUntil(static now => now.Window == Menu);
        if (way.Link.Length > 0)
        {
            if (_player.WaitUntil(static now => now.Controls.Count > 0 && now.Window != "SplashScreen").Window == Menu) return ["the link led nowhere"];
            _player.Press("back", static now => now.Window == Menu);
        }
        var first = Describe(_player.WaitUntil(static now => now.Window == Menu && now.Controls.Any(IsCell)));
        _player.SaveScreenshot("first");
        Player.Pause(SettleSeconds);
        // Open a level and go back, because the menu is rebuilt then.
        _player.PressMainButton(static now => now.Level != null);
        _player.Press("back", static now => now.Window == Menu && now.Controls.Any(IsCell));
        // The small pictures need a moment to fade in.
        Player.Pause(1);
        var later = Describe(_player.Look());
        _player.SaveScreenshot("later");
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

    private static List<string> Describe(ScreenState screen) => [.. screen.Things.Select(static thing => Time().Replace(thing.ReplaceLineEndings(" "), "…"))];

    /// <summary>Matches remaining times, which differ between the two menus.</summary>
    [GeneratedRegex(@"\d+[dhm] \d+[hms]|\d+:\d+")]
    private static partial Regex Time();
}

/// <summary>A way to start the game.</summary>
/// <param name="DaysAway">The number of days since the player's last visit.</param>
/// <param name="Clicks">Whether the player clicks on the splash screen.</param>
internal sealed record WayToStart(string Name, int DaysAway = 0, string Link = "", bool Clicks = false)
{
    public static IReadOnlyList<WayToStart> All { get; } =
    [
        new("again"), new("click", Clicks: true), new("link", Link: "twinsight://liveops"),
        // "week" means 10 days, because after 7 days a popup reports the end of the event. Some days later there is no such popup, and another event runs.
        new("day", DaysAway: 1), new("week", DaysAway: 10), new("month", DaysAway: 31),
    ];

    public static WayToStart Find(string name) => All.First(way => way.Name == name);
}
