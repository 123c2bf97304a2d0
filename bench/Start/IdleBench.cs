using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Evening;

namespace Twinsight.Bench.Start;

/// <summary>Measures the processor time that the game uses while the player looks at the menu and does nothing.</summary>
internal static class IdleBench
{
    // The game frees the memory of a scene some seconds after the next one has opened, so wait until that is done (SettleSeconds).
    private const double MaxBusySeconds = 900, SettleSeconds = 8, MeasuredSeconds = 20, MaxLoad = 0.02;

    public static bool Run()
    {
        string data = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            StartBench.CreateReturningPlayer(data);
            using var game = new RunningGame(data, []);
            // Wait until the game has generated its levels and sounds.
            var waited = Stopwatch.StartNew();
            for (var screen = game.Look(); screen.IsBusy || !FirstEvening.IsAtLibrary(screen); screen = game.Look())
            {
                if (waited.Elapsed.TotalSeconds > MaxBusySeconds) throw new UnexpectedScreenException($"After {MaxBusySeconds} s the game is still busy in '{screen.Window}'.");
                Player.Pause(1);
            }
            Player.Pause(SettleSeconds);
            using var process = Process.GetProcessById(game.Id);
            var before = process.TotalProcessorTime;
            Player.Pause(MeasuredSeconds);
            process.Refresh();
            double share = (process.TotalProcessorTime - before).TotalSeconds / MeasuredSeconds;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {share:P1} of a core in '{game.Look().Window}'; at most {MaxLoad:P0} wanted"));
            return share <= MaxLoad;
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }
}
