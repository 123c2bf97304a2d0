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
    private const double LongestFrame = 1000 / 60.0;
    private const int FramesToPrint = 3;
    private const double UsualSeconds = 3, CelebrationSeconds = 6;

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
            bench.VisitScreensTwice();
            bench.PlayPieces();
        }
        catch (UnexpectedScreenException e)
        {
            Console.WriteLine("FAILED: " + e.Message);
            bench._player?.PrintScreen();
            return false;
        }
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{bench._late} frames took longer than {LongestFrame:0.0} ms"));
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
        Player.WaitUntil(static now => now.Controls.Count > 0);
        MeasureClick("the first level", "Accept", CelebrationSeconds);
        Win();
        MeasureClick("the next one", IsMain, CelebrationSeconds);
        Win();
        _player!.Close();
    }

    private void VisitScreensTwice()
    {
        Start("old", Experienced);
        WaitUntilQuiet();
        for (int i = 0; i < 2; i++)
        {
            MeasureClick("library to level", IsMain);
            if (i == 0) MeasureAtRest();
            Win();
            MeasureClick("home to the library", "Menu");

            MeasureClick("calendar", "DailyChallenge");
            ClosePopups();
            MeasureClick("calendar to level", static control => control.Words == "Play");
            Win();
            MeasureClick("home to the calendar", "Menu");
            MeasureClick("calendar to library", "Main");

            MeasureBanner("event map", static control => control.Path.Contains("/Event/", StringComparison.Ordinal));
            ClosePopups();
            MeasureClick("event map to level", IsMain);
            Win();
            MeasureClick("home to the event map", static control => control.Words == "Continue", CelebrationSeconds);
            ClosePopups();
            MeasureClick("event map to library", "back");

            MeasureBanner("tournament", static control => control.Path.Contains("/Slots/", StringComparison.Ordinal));
            ClosePopups();
            Back("tournament to library");
            MeasureClick("cabinet", "trophy");
            Back("cabinet to library");
            MeasureClick("settings", "gear");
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
            MeasureClick("menu to pieces", IsMain);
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
        Player.WaitUntil(HasMainButton);
        double last = 0;
        while (Player.ProcessorTime is var now && now - last > 0.5)
        {
            last = now;
            Player.Pause(2);
        }
    }

    /// <summary>Measures the frames of a level without any input.</summary>
    private void MeasureAtRest()
    {
        Player.TakeFrames();
        Player.Pause(2);
        ReportFrames("the level at rest", Player.TakeFrames());
    }

    private void Win()
    {
        var screen = Player.WaitUntil(static now => now.Level != null);
        Player.TakeFrames();
        while (screen.Level is { } level && level.Found < level.Wanted - 1)
            screen = Player.Find(level, level.Differences.First(static difference => !difference.IsFound), picture: 0);
        ReportFrames("finds", Player.TakeFrames());
        Player.ClickOn(screen.Level!, screen.Level!.Differences.First(static difference => !difference.IsFound));
        Player.Pause(CelebrationSeconds);
        ReportFrames("last find and win", Player.TakeFrames());
    }

    /// <summary>Closes popups, such as a screen's introduction or the reward for a finished part of the event map.</summary>
    private void ClosePopups()
    {
        while (Player.Look().Controls.Any(IsPopupButton)) MeasureClick("end of a popup", IsPopupButton);
    }

    private void MeasureClick(string way, string name, double seconds = UsualSeconds) =>
        MeasureClick(way, control => control.Name == name || control.Icons.Contains(name), seconds);

    private void MeasureClick(string way, Func<SeenControl, bool> isMeant, double seconds = UsualSeconds)
    {
        Player.ClickOnce(way, isMeant);
        Player.Pause(seconds);
        ReportFrames(way, Player.TakeFrames());
    }

    /// <summary>Scrolls to a banner and presses it. The row of banners is wider than the screen, and scrolls to new ones by itself.</summary>
    private void MeasureBanner(string way, Func<SeenControl, bool> isMeant)
    {
        while (!Player.Look().Controls.Any(isMeant))
        {
            Player.ClickOnce("further banners", static control => control.Name == "chevron-right");
            Player.Pause(1);
        }
        MeasureClick(way, isMeant);
    }

    private void Back(string way)
    {
        Player.TakeFrames();
        Player.Type("Escape", static _ => true);
        Player.Pause(UsualSeconds);
        ReportFrames(way, Player.TakeFrames());
    }

    private void ReportFrames(string way, IReadOnlyList<FrameCost> frames)
    {
        int late = frames.Count(static frame => frame.Sum > LongestFrame);
        _late += late;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{way,-24} {late,3} late  ")
            + string.Join("   ", frames.OrderByDescending(static frame => frame.Sum).Take(FramesToPrint).Select(Describe)));
    }

    private static string Describe(FrameCost frame) => string.Create(CultureInfo.InvariantCulture,
        $"{frame.Sum,5:0.0} ({frame.Update:0}+{frame.Layout:0}+{frame.Painting:0}+{frame.Showing:0}, {frame.Compiling:0} new, {frame.Collecting:0} gc)");

    private static bool IsPopupButton(SeenControl control) => control.Words is "Next" or "Let’s play" or "Collect";

    private static bool IsMain(SeenControl control) => control.IsMain;

    private static bool HasMainButton(ScreenState screen) => screen.Controls.Any(IsMain);
}
