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
// Frames are shown in a real window; without a screen, put xvfb-run -a before it.
// TWINSIGHT=publish/linux-x64/Twinsight tries a published program instead of the one built here (start, first-menus, idle, evening, travel).
switch (args)
{
    case ["frame"]: return FrameBench.Run() ? 0 : 1;
    case ["pan"]: return PanBench.Run() ? 0 : 1;
    case [BareStart.Command]: BareStart.Run(); return 0;
    case ["idle"]: return IdleBench.Run() ? 0 : 1;
    case ["memory"]: return MemoryBench.Run() ? 0 : 1;
    case ["start"]: return StartBench.Run() ? 0 : 1;
    // As on slow computers, after a day or a month, with a link: does the first menu show what it shows later?
    case ["first-menus", var folder, var count]: return FirstMenusBench.Run(folder, int.Parse(count, CultureInfo.InvariantCulture)) ? 0 : 1;
    case [FirstMenu.Command, var way, var data, .. var under]: return FirstMenu.Run(WayToStart.Find(way), data, under) ? 0 : 1;
    case ["levels"]: return LevelBench.Run() ? 0 : 1;
    case ["library"]: return MenuBench.RunLibrary() ? 0 : 1;
    case ["art-menu"]: return MenuBench.RunArt() ? 0 : 1;
    // Whether medals are fair, by a model: medals art/levels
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
    // With pictures from that step on: a month has thousands.
    case ["month-again", var seed, var folder, var step]: return SoakBench.Month.Replay(int.Parse(seed), folder, int.Parse(step)) ? 0 : 1;
    case ["long-play"]: return LongPlay.Run() ? 0 : 1;
    case ["soak-here", var first, var end]: SoakBench.Day.PlayHere(int.Parse(first), int.Parse(end)); return 0;
    case ["month-here", var first, var end]: SoakBench.Month.PlayHere(int.Parse(first), int.Parse(end)); return 0;
    // In the real window, by mouse; the pictures of what was seen stay in the folder. With a number of levels it takes a person's time.
    case ["evening", var folder]: return FirstEvening.Run(folder) ? 0 : 1;
    case ["evening", var folder, var levels]: return LongEvening.Run(folder, int.Parse(levels, CultureInfo.InvariantCulture)) ? 0 : 1;
    // The same window, whose program is killed at any moment: is anything gone that was on the screen?
    case ["power-cuts", var folder, var count]: return PowerCuts.Run(folder, int.Parse(count, CultureInfo.InvariantCulture)) ? 0 : 1;
    default:
        Console.Error.WriteLine("Say what to measure: frame, pan, start, first-menus DIR COUNT, idle, memory, windows, levels, library, art-menu, medals LEVELS, travel, pieces, crc, packages, fuzz-packages, evening DIR [LEVELS], power-cuts DIR COUNT, soak [FIRST COUNT], soak-again SEED FOLDER, month [FIRST COUNT], month-again SEED FOLDER STEP, long-play");
        return 2;
}
