using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Evening;

namespace Twinsight.Bench.Start;

/// <summary>Measures what the program takes while the player looks at the menu and does nothing.</summary>
internal static class IdleBench
{
    private const double Settle = 40, Watch = 20;

    public static bool Run()
    {
        string data = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            StartBench.PlayedBefore(data);
            using var game = new RunningGame(data, []);
            // Levels and sounds are made first.
            Player.Pause(Settle);
            using var process = Process.GetProcessById(game.Id);
            var before = process.TotalProcessorTime;
            Player.Pause(Watch);
            process.Refresh();
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"  {(process.TotalProcessorTime - before).TotalSeconds / Watch:P0} of a core in '{game.Look().Window}', {process.WorkingSet64 >> 20} MB"));
            return true;
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }
}
