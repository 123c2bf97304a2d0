using System.Diagnostics;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Plays for two hours of the game's time, and checks that memory, disk use and frame times don't keep growing.</summary>
internal static class LongPlay
{
    private const int Parts = 12;
    private const double PartSeconds = 600, MaxGrowth = 1.15;

    public static bool Run()
    {
        using var stage = new GameStage { OtherPanels = new PlayerPanels() };
        SmallLevels.Serve(stage.Server, ladder: 500);
        stage.Open();
        var parts = new List<Part>();
        Console.WriteLine("  minutes  levels  nodes  heap MB  process MB  disk KB  files  ms a frame");
        for (int part = 1; part <= Parts; part++)
        {
            long before = stage.Game.App.Clock.Frame;
            // Measure processor time, because other programs may slow down the real time.
            var busy = Environment.CpuUsage.TotalTime;
            while (stage.Game.App.Clock.RealNow < part * PartSeconds) Play(stage);
            double frame = (Environment.CpuUsage.TotalTime - busy).TotalMilliseconds / (stage.Game.App.Clock.Frame - before);
            // Measure in the menu, where nothing of a level is in use any more.
            GoToMenu(stage);
            var now = Measure(stage, frame);
            parts.Add(now);
            Console.WriteLine($"  {part * PartSeconds / 60,7:0}  {now.Levels,6}  {now.ResourceUse.Nodes,5}  {now.ResourceUse.Heap,7:0.0}  {now.Process,10:0}  {now.ResourceUse.Disk,7:0}  {now.ResourceUse.Files,5}  {now.Frame,10:0.000}");
        }
        // All caches are filled after the first half. From then on, only the saved counts of each won level may grow.
        Part half = parts[Parts / 2 - 1], last = parts[^1];
        return StopsGrowing("nodes", half.ResourceUse.Nodes, last.ResourceUse.Nodes) & StopsGrowing("heap", half.ResourceUse.Heap, last.ResourceUse.Heap)
            & StopsGrowing("disk for each level", half.ResourceUse.Disk / half.Levels, last.ResourceUse.Disk / last.Levels) & StopsGrowing("frame time", half.Frame, last.Frame);
    }

    private static bool StopsGrowing(string what, double half, double last)
    {
        if (last <= half * MaxGrowth) return true;
        Console.WriteLine($"  {what} keeps growing: {half:0.00} after the first half, {last:0.00} after the second");
        return false;
    }

    private static void Play(GameStage stage)
    {
        var app = stage.Game.App;
        if (ClickTargets.CountDifferences() > 0) stage.TapDifference();
        else if (ClickTargets.IsInMenu && app.HasFocus)
            stage.Get<GameModeController>().PlayRequest(GameModeType.Default, GameStartSource.Library, DifficultySelectorState.None);
        else Press(stage);
        stage.Game.StepSeconds(1);
    }

    private static void Press(GameStage stage)
    {
        stage.Game.App.SetFocus(true);
        // On a screen without a main button, the last button closes it.
        if ((ClickTargets.FindMain() ?? ClickTargets.Find().LastOrDefault()) is { } target) stage.Game.TapAt(target.Point);
    }

    private static void GoToMenu(GameStage stage)
    {
        stage.Get<SceneLoadHelper>().LoadScene(Game.Scenes.Menu);
        stage.Game.StepSeconds(5);
    }

    private static Part Measure(GameStage stage, double frame)
    {
        var use = ResourceUse.Of(stage);
        using var process = Process.GetCurrentProcess();
        return new Part(stage.Get<EventsCounter>().GetSingle(Counters.LevelCompleteCount), use, process.WorkingSet64 / 1e6, frame);
    }

    private readonly record struct Part(int Levels, ResourceUse ResourceUse, double Process, double Frame);
}
