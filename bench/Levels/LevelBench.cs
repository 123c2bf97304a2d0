using System.Diagnostics;
using Twinsight.Game;
using Twinsight.Servers;
using Twinsight.Workshop.Levels;
using Level = Twinsight.Game.Level;

namespace Twinsight.Bench.Levels;

/// <summary>Measures how long a level takes to load, and how long the longest frame blocks the main thread in that time.</summary>
/// <remarks>Runs the game in real time with its own content server, but without a window, so the graphics card's work is not included.</remarks>
internal static class LevelBench
{
    private const int Rounds = 8;
    private const double MaxReady = 200, MaxNew = 1500, LongestFrame = 33;

    public static bool Run()
    {
        string folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            return Run(folder);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static bool Run(string folder)
    {
        var host = new ServerHost();
        _ = new ContentServer(AppContext.BaseDirectory, new LevelBuilder(Path.Combine(folder, "painted"), Math.Max(1, Environment.ProcessorCount - 2)), host);
        UidResolver.ContentLink = $"{Http.BuiltInServerAddress}/{ContentServer.ContentPath}";
        using var app = new App(new AppOptions { DataFolder = folder });
        app.Http.BuiltInServers = host.Send;
        var panels = new TestPanels();
        DesktopModules.Install(PlatformSettings.Load(RemoteValues.All), panels);
        TwinsightContext.Start(new GameSettings());
        RunUntil(app, () => panels.Pages.Count > 0);
        panels.Choose(PanelChoice.Accept);
        RunUntil(app, IsPlaying);

        var preloader = ProjectContext.Require<PreloadController>();
        var ladder = ProjectContext.Require<LevelsContent>().TwsLevels?.levels ?? [];
        RunUntil(app, () => preloader.GetActualTaskCount() == 0);
        // The first level doesn't count, because its code still has to be compiled.
        Open(app, ladder[1]);
        bool good = Measure(app, "on the disk", ladder.Where(preloader.Exist).Take(Rounds), MaxReady);
        return Measure(app, "not painted yet", ladder.Where(level => !preloader.Exist(level)).Take(Rounds), MaxNew) && good;
    }

    private static bool Measure(App app, string kind, IEnumerable<Level> levels, double most)
    {
        var times = levels.ToArray().Select(level => Open(app, level)).ToArray();
        double slowest = times.Max(time => time.Total), frame = times.Max(time => time.Frame);
        Console.WriteLine($"  {kind,-16} {times.Average(time => time.Total),5:0} ms, the slowest of {times.Length} {slowest:0} ms, at most {most} wanted; longest frame {frame:0} ms, at most {LongestFrame} wanted");
        return slowest <= most && frame <= LongestFrame;
    }

    private static (double Total, double Frame) Open(App app, Level level)
    {
        ProjectContext.Require<SceneLoadHelper>().LoadScene(Game.Scenes.Menu);
        double menu = app.Clock.RealNow;
        RunUntil(app, () => app.Clock.RealNow > menu + 1);
        ProjectContext.Require<ReplayProgressManager>().SetCurrentLevel(level);
        var start = Stopwatch.StartNew();
        ProjectContext.Require<GameModeController>().PlayRequest(GameModeType.Replay, GameStartSource.Library, DifficultySelectorState.None);
        double frame = RunUntil(app, IsPlaying);
        return (start.Elapsed.TotalMilliseconds, frame);
    }

    private static bool IsPlaying() => ProjectContext.GetInstance<GameController>() is { ImageStatuses.Count: > 0 };

    /// <summary>Runs the game until a condition is met. Returns the duration of the longest frame in milliseconds.</summary>
    private static double RunUntil(App app, Func<bool> condition)
    {
        double longest = 0;
        long last = Stopwatch.GetTimestamp();
        while (!condition())
        {
            if (app.Clock.RealNow > 300) throw new TimeoutException("The game does not get to where it should.");
            // Run 60 frames per second like a real window, because results of other threads are only handled in the next frame.
            long now = Stopwatch.GetTimestamp();
            if (Stopwatch.GetElapsedTime(last, now).TotalSeconds < 1.0 / 60)
            {
                Thread.Yield();
                continue;
            }
            app.Step(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(now).TotalMilliseconds);
        }
        return longest;
    }
}
