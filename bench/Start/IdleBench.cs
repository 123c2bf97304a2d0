using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Evening;

namespace Twinsight.Bench.Start;

/// <summary>Measures the processor time that the game uses while the player looks at the menu and does nothing.</summary>
internal static class IdleBench
{
    // The game frees the memory of a scene some seconds after the next one has opened, so wait until that is done (Settle).
    private const double Patience = 900, Settle = 8, Watch = 20, MostLoad = 0.02;

    public static bool Run()
    {
        string data = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            StartBench.CreateReturningPlayer(data);
            using var game = new RunningGame(data, []);
            // Wait until the game has generated its levels and sounds.
            var waited = Stopwatch.StartNew();
            for (var sight = game.Look(); sight.IsBusy || !FirstEvening.IsAtLibrary(sight); sight = game.Look())
            {
                if (waited.Elapsed.TotalSeconds > Patience) throw new EveningException($"After {Patience} s the game is still busy in '{sight.Window}'.");
                Player.Pause(1);
            }
            Player.Pause(Settle);
            using var process = Process.GetProcessById(game.Id);
            var before = process.TotalProcessorTime;
            Player.Pause(Watch);
            process.Refresh();
            double share = (process.TotalProcessorTime - before).TotalSeconds / Watch;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {share:P1} of a core in '{game.Look().Window}'; at most {MostLoad:P0} wanted"));
            return share <= MostLoad;
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }
}
