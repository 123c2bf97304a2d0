using System.Globalization;
using Twinsight.Bench;
using Twinsight.Bench.Evening;
using Twinsight.Bench.Frame;
using Twinsight.Bench.Levels;
using Twinsight.Bench.Medals;
using Twinsight.Bench.Menus;
using Twinsight.Bench.Net;
using Twinsight.Bench.Pieces;
using Twinsight.Bench.Soak;
using Twinsight.Bench.Start;
using Twinsight.Bench.Travel;
using Twinsight.Bench.Windows;

// Measure a release build: dotnet run -c Release --project bench frame
// Commands that open a real window need a screen; on a machine without one, put .ci/on-screen before the command.
// To measure a published program instead of the local build, set TWINSIGHT=publish/linux-x64/Twinsight (start, first-menus, idle, memory, evening, power-cuts,
// travel).
switch (args)
{
    case ["frame"]: return FrameBench.Run() ? 0 : 1;
    case ["pan"]: return PanBench.Run() ? 0 : 1;
    case [BareStart.Command]: BareStart.Run(); return 0;
    case ["idle"]: return IdleBench.Run() ? 0 : 1;
    case ["memory"]: return MemoryBench.Run() ? 0 : 1;
    case ["start"]: return StartBench.Run() ? 0 : 1;
    // Checks on a slow disk whether the first menu after a start already shows everything that it shows later.
    case ["first-menus", var folder, var count]: return FirstMenusBench.Run(folder, int.Parse(count, CultureInfo.InvariantCulture)) ? 0 : 1;
    case [FirstMenu.Command, var way, var data, .. var under]: return FirstMenu.Run(WayToStart.Find(way), data, under) ? 0 : 1;
    case ["levels"]: return LevelBench.Run() ? 0 : 1;
    case ["library"]: return MenuBench.RunLibrary() ? 0 : 1;
    case ["art-menu"]: return MenuBench.RunArt() ? 0 : 1;
    // Simulates players to check how often they win gold, silver and bronze. Example: medals art/levels
    case ["medals", var levels]: return MedalBench.Run(levels) ? 0 : 1;
    case ["travel"]: return TravelBench.Run() ? 0 : 1;
    case ["pieces"]: return PiecesBench.Run() ? 0 : 1;
    case ["crc"]: CrcBench.Run(); return 0;
    case ["windows"]: return WindowBench.Run() ? 0 : 1;
    case ["packages"]: PackageBench.Run(); return 0;
    case ["fuzz-packages"]: PackageFuzz.Run(seconds: 60); return 0;
    case ["soak"]: return SoakBench.Day.Run(1, 1000) ? 0 : 1;
    case ["soak", var first, var count]: return SoakBench.Day.Run(int.Parse(first), int.Parse(count)) ? 0 : 1;
    case ["soak-again", var seed, var folder]: return SoakBench.Day.Replay(int.Parse(seed), folder) ? 0 : 1;
    case ["month"]: return SoakBench.Month.Run(1, 1000) ? 0 : 1;
    case ["month", var first, var count]: return SoakBench.Month.Run(int.Parse(first), int.Parse(count)) ? 0 : 1;
    // Saves pictures only from the given step on, because a month has thousands of steps.
    case ["month-again", var seed, var folder, var step]: return SoakBench.Month.Replay(int.Parse(seed), folder, int.Parse(step)) ? 0 : 1;
    case ["long-play"]: return LongPlay.Run() ? 0 : 1;
    case ["soak-here", var first, var end]: SoakBench.Day.PlayInThisProcess(int.Parse(first), int.Parse(end)); return 0;
    case ["month-here", var first, var end]: SoakBench.Month.PlayInThisProcess(int.Parse(first), int.Parse(end)); return 0;
    // Plays in the real window with the mouse and saves screenshots to the folder. With a number of levels, it plays at a person's pace.
    case ["evening", var folder]: return FirstEvening.Run(folder) ? 0 : 1;
    case ["evening", var folder, var levels]: return LongEvening.Run(folder, int.Parse(levels, CultureInfo.InvariantCulture)) ? 0 : 1;
    // Kills the running game at random moments and checks whether any progress is lost.
    case ["power-cuts", var folder, var count]: return PowerCuts.Run(folder, int.Parse(count, CultureInfo.InvariantCulture)) ? 0 : 1;
    default:
        Console.Error.WriteLine("Say what to measure: frame, pan, start, first-menus DIR COUNT, idle, memory, windows, levels, library, art-menu, medals LEVELS, travel, pieces, crc, packages, fuzz-packages, evening DIR [LEVELS], power-cuts DIR COUNT, soak [FIRST COUNT], soak-again SEED FOLDER, month [FIRST COUNT], month-again SEED FOLDER STEP, long-play");
        return 2;
}
