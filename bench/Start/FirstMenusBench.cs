using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Evening;

namespace Twinsight.Bench.Start;

/// <summary>Starts the program on a slow disk and a busy core, in many ways, and names what each first menu shows otherwise than a later one.</summary>
/// <remarks>
/// Several starts run beside each other, each on a screen of its own. It needs what <see cref="Desk"/> does, and also faketime, which has the player
/// play some days ago, and strace, which holds up each file that the program opens. The pictures stay in the folder.
/// </remarks>
internal static class FirstMenusBench
{
    // For each file that is opened.
    private const int Milliseconds = 25;

    // Until the events, the goals and the first levels are there.
    private const int FramesBefore = 6000;

    // Whoever has won so many levels has everything.
    private const string Experienced =
        """{"i:device.consent":1,"i:IsTutorComplete":1,"i:SessionCount":1,"i:MainProgress":63,"i:LevelCompleteCount":64,"i:merchant.coins":200}""";

    /// <returns>Whether all menus showed the same from the beginning.</returns>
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
            Do("cp", "-r", DataOf(way.DaysAway), data);
            string core = $"{i % Environment.ProcessorCount}";
            using var other = Process.Start("taskset", ["-c", core, "sh", "-c", "while :; do :; done"]);
            try
            {
                var (isSame, said) = Do(".ci/on-screen", Environment.ProcessPath!, FirstMenu.Command, way.Name, data,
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

    /// <summary>Lets somebody play who then stays away for so many days.</summary>
    private static void Play(string data, int days)
    {
        if (Directory.Exists(data)) return;
        Directory.CreateDirectory(data);
        File.WriteAllText(Path.Combine(data, "preferences.json"), Experienced);
        Do(".ci/on-screen", "faketime", "-f", $"-{days}d", RunningGame.Program, "--data", data, "--awake", "--frames", $"{FramesBefore}");
    }

    private static (bool IsGood, string Said) Do(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })
            ?? throw new EveningException($"'{program}' can't be started.");
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginErrorReadLine();
        string said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode == 0, said);
    }
}
