using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Evening;
using Twinsight.Desktop;

namespace Twinsight.Bench.Travel;

/// <summary>Opens all usual screens of the game twice, and prints the longest frames of each change of screens.</summary>
/// <remarks>
/// For each frame, prints how many milliseconds the main thread was busy (update + layout + painting + showing). Measures the thread's processor time, because
/// other programs hardly affect it. Opens the game in a real window. To measure what players get, set TWINSIGHT to a published program, which is compiled ahead
/// of time.
/// </remarks>
internal sealed class TravelBench : IDisposable
{
    // The milliseconds of a frame at 60 frames per second.
    private const double Most = 1000 / 60.0;
    private const int Shown = 3;
    private const double Travel = 3, Feast = 6;

    // The progress of a player who has won enough levels to unlock all features.
    private const string Experienced =
        """{"i:device.consent":1,"i:IsTutorComplete":1,"i:SessionCount":1,"i:MainProgress":63,"i:LevelCompleteCount":64,"i:merchant.coins":200}""";

    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
    private Player? _player;
    private int _late;

    private Player Player => _player ?? throw new InvalidOperationException("Start the program first.");

    /// <returns>Whether no frame took longer than the limit.</returns>
    public static bool Run()
    {
        using var bench = new TravelBench();
        try
        {
            bench.PlayFirstMinute();
            bench.TravelTwice();
            bench.PlayPieces();
        }
        catch (EveningException e)
        {
            Console.WriteLine("FAILED: " + e.Message);
            bench._player?.TellWhatIsSeen();
            return false;
        }
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{bench._late} frames took longer than {Most:0.0} ms"));
        return bench._late == 0;
    }

    public void Dispose()
    {
        _player?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private void PlayFirstMinute()
    {
        Start("new", "{}");
        Player.Until(static now => now.Controls.Count > 0);
        Go("the first level", "Accept", Feast);
        Win();
        Go("the next one", IsMain, Feast);
        Win();
        _player!.Close();
    }

    private void TravelTwice()
    {
        Start("old", Experienced);
        WaitUntilQuiet();
        for (int i = 0; i < 2; i++)
        {
            Go("library to level", IsMain);
            if (i == 0) Rest();
            Win();
            Go("home to the library", "Menu");

            Go("calendar", "DailyChallenge");
            Dismiss();
            Go("calendar to level", static control => control.Words == "Play");
            Win();
            Go("home to the calendar", "Menu");
            Go("calendar to library", "Main");

            GoByBanner("event map", static control => control.Path.Contains("/Event/", StringComparison.Ordinal));
            Dismiss();
            Go("event map to level", IsMain);
            Win();
            Go("home to the event map", static control => control.Words == "Continue", Feast);
            Dismiss();
            Go("event map to library", "back");

            GoByBanner("tournament", static control => control.Path.Contains("/Slots/", StringComparison.Ordinal));
            Dismiss();
            Back("tournament to library");
            Go("cabinet", "trophy");
            Back("cabinet to library");
            Go("settings", "gear");
            Back("settings to library");
        }
        Player.Close();
    }

    private void PlayPieces()
    {
        Start("art", Experienced, "--menu", "art");
        WaitUntilQuiet();
        for (int i = 0; i < 2; i++)
        {
            Go("menu to pieces", IsMain);
            Back("pieces to menu");
        }
        Player.Close();
    }

    private void Start(string name, string preferences, params string[] options)
    {
        string data = Path.Combine(_folder, name);
        Directory.CreateDirectory(data);
        File.WriteAllText(Path.Combine(data, "preferences.json"), preferences);
        _player?.Dispose();
        _player = new Player(data, _folder);
        _player.Start(["--language", "en", "--size", "1600x1000", .. options]);
    }

    /// <summary>Waits until the game has painted all levels and small pictures, which it does in the background on the first day.</summary>
    private void WaitUntilQuiet()
    {
        Player.Until(IsAnywhere);
        double last = 0;
        while (Player.ProcessorTime is var now && now - last > 0.5)
        {
            last = now;
            Player.Pause(2);
        }
    }

    /// <summary>Measures the frames of a level without any input.</summary>
    private void Rest()
    {
        Player.TakeFrames();
        Player.Pause(2);
        Tell("the level at rest", Player.TakeFrames());
    }

    private void Win()
    {
        var sight = Player.Until(static now => now.Level != null);
        Player.TakeFrames();
        while (sight.Level is { } level && level.Found < level.Wanted - 1)
            sight = Player.Find(level, level.Differences.First(static difference => !difference.IsFound), picture: 0);
        Tell("finds", Player.TakeFrames());
        Player.ClickOn(sight.Level!, sight.Level!.Differences.First(static difference => !difference.IsFound));
        Player.Pause(Feast);
        Tell("last find and win", Player.TakeFrames());
    }

    /// <summary>Closes popups, such as a screen's introduction or the reward for a finished part of the event map.</summary>
    private void Dismiss()
    {
        while (Player.Look().Controls.Any(IsDismissing)) Go("end of a popup", IsDismissing);
    }

    private void Go(string way, string name, double seconds = Travel) => Go(way, control => control.Name == name || control.Icons.Contains(name), seconds);

    private void Go(string way, Func<SeenControl, bool> isMeant, double seconds = Travel)
    {
        Player.ClickOnce(way, isMeant);
        Player.Pause(seconds);
        Tell(way, Player.TakeFrames());
    }

    /// <summary>Scrolls to a banner and presses it. The row of banners is wider than the screen, and scrolls to new ones by itself.</summary>
    private void GoByBanner(string way, Func<SeenControl, bool> isMeant)
    {
        while (!Player.Look().Controls.Any(isMeant))
        {
            Player.ClickOnce("further banners", static control => control.Name == "chevron-right");
            Player.Pause(1);
        }
        Go(way, isMeant);
    }

    private void Back(string way)
    {
        Player.TakeFrames();
        Player.Type("Escape", static _ => true);
        Player.Pause(Travel);
        Tell(way, Player.TakeFrames());
    }

    private void Tell(string way, IReadOnlyList<FrameCost> frames)
    {
        int late = frames.Count(static frame => frame.Sum > Most);
        _late += late;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{way,-24} {late,3} late  ")
            + string.Join("   ", frames.OrderByDescending(static frame => frame.Sum).Take(Shown).Select(Describe)));
    }

    private static string Describe(FrameCost frame) => string.Create(CultureInfo.InvariantCulture,
        $"{frame.Sum,5:0.0} ({frame.Update:0}+{frame.Layout:0}+{frame.Painting:0}+{frame.Showing:0}, {frame.Compiling:0} new, {frame.Collecting:0} gc)");

    private static bool IsDismissing(SeenControl control) => control.Words is "Next" or "Let’s play" or "Collect";

    private static bool IsMain(SeenControl control) => control.IsMain;

    private static bool IsAnywhere(Sight sight) => sight.Controls.Any(IsMain);
}
