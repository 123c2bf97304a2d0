using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Evening;

namespace Twinsight.Bench.Start;

/// <summary>
/// Starts the game many times with a slow disk and a busy processor core, and prints what each first menu shows differently from a later one.
/// </summary>
/// <remarks>
/// Several starts run in parallel, each on its own virtual screen. Needs the tools of <see cref="DesktopInput"/>, faketime to create progress that is some days old,
/// and strace to delay each file that the game opens. The screenshots stay in the folder.
/// </remarks>
internal static class FirstMenusBench
{
    // The delay for each opened file.
    private const int Milliseconds = 25;

    // Enough frames to load the events, today's goals and the first levels.
    private const int FramesBefore = 6000;

    // The progress of a player who has won enough levels to unlock all features.
    private const string Experienced =
        """{"i:device.consent":1,"i:IsTutorComplete":1,"i:SessionCount":1,"i:MainProgress":63,"i:LevelCompleteCount":64,"i:merchant.coins":200}""";

    /// <returns>Whether each first menu was the same as the later one.</returns>
    public static bool Run(string folder, int count)
    {
        Directory.CreateDirectory(folder);
        var beside = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
        Parallel.ForEach(WayToStart.All.Select(static way => way.DaysAway).Distinct(), beside, days => Play(DataOf(days), days));
        int different = 0;
        Parallel.For(0, count, beside, i =>
        {
            var way = WayToStart.All[i % WayToStart.All.Count];
            string data = Path.Combine(folder, $"{i + 1:00} {way.Name}");
            RunProgram("cp", "-r", DataOf(way.DaysAway), data);
            string core = $"{i % Environment.ProcessorCount}";
            using var other = Process.Start("taskset", ["-c", core, "sh", "-c", "while :; do :; done"]);
            try
            {
                var (isSame, said) = RunProgram(".ci/on-screen", Environment.ProcessPath!, FirstMenu.Command, way.Name, data,
                    "taskset", "-c", core, "strace", "-D", "-f", "--seccomp-bpf", "-qq", "-o", "/dev/null", "-e", "trace=openat",
                    "-e", string.Create(CultureInfo.InvariantCulture, $"inject=openat:delay_exit={Milliseconds * 1000}"));
                if (!isSame) Interlocked.Increment(ref different);
                lock (beside) Console.Write($"{i + 1,3} {way.Name}: {(isSame ? "the same" : "different")}\n{said}");
            }
            finally
            {
                other.Kill();
            }
        });
        Console.WriteLine($"{count} starts, {different} of them with another menu at first");
        return different == 0;

        string DataOf(int days) => Path.Combine(folder, $"played {days} days ago");
    }

    /// <summary>Creates the data folder of a player whose last visit was the given number of days ago.</summary>
    private static void Play(string data, int days)
    {
        if (Directory.Exists(data)) return;
        Directory.CreateDirectory(data);
        File.WriteAllText(Path.Combine(data, "preferences.json"), Experienced);
        RunProgram(".ci/on-screen", "faketime", "-f", $"-{days}d", RunningGame.Program, "--data", data, "--awake", "--frames", $"{FramesBefore}");
    }

    private static (bool IsGood, string Said) RunProgram(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })
            ?? throw new UnexpectedScreenException($"'{program}' can't be started.");
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginErrorReadLine();
        string said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode == 0, said);
    }
}
