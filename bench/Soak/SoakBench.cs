using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;
using Twinsight.Bench.Soak.Month;

namespace Twinsight.Bench.Soak;

/// <summary>Runs many random players in parallel processes, and reports what went wrong for which player.</summary>
/// <remarks>The game runs without a window, with small levels and a simulated clock, so a day takes a second or two.</remarks>
/// <param name="command">The name of the command that runs these players.</param>
/// <param name="mostForOne">The time limit for a single player, after which the game counts as hanging. Must be long enough for a busy computer.</param>
internal sealed class SoakBench(string command, TimeSpan mostForOne, Func<int, StepPictures?, SoakPlayer> make)
{
    public static readonly SoakBench Day = new("soak", TimeSpan.FromMinutes(10), static (seed, pictures) => new RandomPlayer(seed, pictures));
    public static readonly SoakBench Month = new("month", TimeSpan.FromMinutes(30), static (seed, pictures) => new MonthPlayer(seed, pictures));

    // A new process is slow at first, so each one runs several players.
    private const int MaxAtOnce = 20;

    // The default is low, to leave processor time for other programs.
    private static int Processes => int.TryParse(Environment.GetEnvironmentVariable("SOAK_PROCESSES"), out int count) ? count : 3;

    /// <summary>Runs players with the seeds from <paramref name="first"/> on. Returns whether all went well.</summary>
    public bool Run(int first, int count)
    {
        var clock = Stopwatch.StartNew();
        var results = new List<Result>();
        int next = first, end = first + count, atOnce = Math.Clamp(count / Processes, 1, MaxAtOnce);
        using var stop = new CancellationTokenSource();
        // When the user interrupts the run, stop the players but still print the results.
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var termination = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        var threads = Enumerable.Range(0, Processes).Select(_ => new Thread(() =>
        {
            while (!stop.IsCancellationRequested && Interlocked.Add(ref next, atOnce) - atOnce is var from && from < end)
                for (int seed = from; seed < Math.Min(from + atOnce, end) && !stop.IsCancellationRequested;)
                    foreach (var result in PlayInNewProcess(seed, Math.Min(from + atOnce, end), stop.Token))
                    {
                        seed = result.Seed + 1;
                        lock (results) results.Add(result);
                        if (result.Fault != null) Console.WriteLine($"  {result.Seed}: {FirstLine(result.Fault)}");
                    }
        })).ToArray();
        foreach (var thread in threads) thread.Start();
        foreach (var thread in threads) thread.Join();
        PrintResults(results, clock.Elapsed);
        return results.TrueForAll(static result => result.Fault == null);

        void Stop(PosixSignalContext signal)
        {
            signal.Cancel = true;
            stop.Cancel();
        }
    }

    /// <summary>Prints the failures, the longest times without anything to press, and the totals of all players.</summary>
    private static void PrintResults(List<Result> results, TimeSpan elapsed)
    {
        var faults = results.Where(static result => result.Fault != null).OrderBy(static result => result.Seed)
            .GroupBy(static result => FirstLine(result.Fault ?? "")).ToList();
        foreach (var fault in faults.OrderByDescending(static fault => fault.Count()))
        {
            Console.WriteLine($"\n{fault.Count()} players, such as {fault.First().Seed}: {fault.First().Fault}");
            foreach (string step in fault.First().LastSteps) Console.WriteLine($"  {step}");
        }
        foreach (var screen in results.Where(static result => result.LongestWait.Seconds > 0).OrderByDescending(static result => result.LongestWait.Seconds)
            .GroupBy(static result => result.LongestWait.Screen))
        {
            var (seed, wait) = (screen.First().Seed, screen.First().LongestWait);
            Console.WriteLine($"  {wait.Seconds,4:0.0} s with nothing to press on '{wait.Screen}', player {seed} up to step {wait.Step}");
        }
        var growth = results.Select(static result => result.Growth).OfType<Growth>().ToList();
        PrintResourceUse("after the half", growth.ConvertAll(static one => one.Half));
        PrintResourceUse("at the end", growth.ConvertAll(static one => one.Last));
        var totals = results.SelectMany(static result => result.Totals)
            .GroupBy(static total => total.Key, static total => total.Value).Select(static total => $"{total.Sum()} {total.Key}").ToList();
        if (totals.Count > 0) Console.WriteLine($"  {string.Join(", ", totals)}");
        Console.WriteLine($"{results.Count} players won {results.Sum(static result => result.Wins)} levels in {results.Sum(static result => result.Played) / 3600:0.0} hours of play, which took {elapsed.TotalMinutes:0.0} minutes; for {results.Count(static result => result.Fault != null)} of them something went wrong");
    }

    private static void PrintResourceUse(string when, IReadOnlyCollection<ResourceUse> uses)
    {
        if (uses.Count == 0) return;
        Console.WriteLine(
            $"  {when}: {uses.Average(static use => use.Nodes):0} nodes, {uses.Average(static use => use.Heap):0.0} MB of heap, "
            + $"{uses.Average(static use => use.Disk):0} KB in {uses.Average(static use => use.Files):0} files, at most {uses.Max(static use => use.Disk):0} KB");
    }

    /// <summary>Runs the player of one seed again, and saves a picture of each step from <paramref name="first"/> on.</summary>
    public bool Replay(int seed, string folder, int first = 0)
    {
        Directory.CreateDirectory(folder);
        // Delete the files of the last replay.
        foreach (string old in (ReadOnlySpan<string>)["steps.txt", "files.zip"]) File.Delete(Path.Combine(folder, old));
        var result = Play(seed, new StepPictures(folder, first));
        Console.WriteLine($"{seed}: {result.Fault ?? "nothing went wrong"}; the steps and their pictures are in {folder}");
        return result.Fault == null;
    }

    /// <summary>Runs players in this process, and prints the result of each one as a line of JSON.</summary>
    public void PlayInThisProcess(int first, int end)
    {
        // Ignore Ctrl+C, because the parent process ends this one.
        Console.CancelKeyPress += static (_, key) => key.Cancel = true;
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        for (int seed = first; seed < end; seed++)
        {
            output.WriteLine(JsonSerializer.Serialize(Play(seed, null)));
            output.Flush();
        }
    }

    private Result Play(int seed, StepPictures? pictures)
    {
        string? fault = null;
        SoakPlayer? player = null;
        try
        {
            player = make(seed, pictures);
            player.Play();
        }
        catch (FaultException e)
        {
            fault = e.Message;
        }
        catch (Exception e)
        {
            fault = e.ToString();
        }
        finally
        {
            player?.Dispose();
        }
        return player == null ? new Result(seed, fault) : new Result(seed, fault)
        {
            LastSteps = player.Steps, Played = player.Played, Wins = player.Wins, LongestWait = player.LongestWait, Growth = player.Growth,
            Totals = player.Totals,
        };
    }

    /// <summary>Runs players in a separate process, because a process can only have one app. Kills the process if it hangs.</summary>
    private IEnumerable<Result> PlayInNewProcess(int first, int end, CancellationToken stop)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath ?? "dotnet") { RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet") start.ArgumentList.Add(typeof(SoakBench).Assembly.Location);
        foreach (string argument in (ReadOnlySpan<string>)[command + "-here", $"{first}", $"{end}"]) start.ArgumentList.Add(argument);
        // Keep temporary files in memory, because the disk is not part of the test.
        if (Directory.Exists("/dev/shm")) start.Environment["TMPDIR"] = "/dev/shm";
        // In a process that runs for minutes, these features of the runtime cost more time than they save.
        foreach (var (name, value) in (ReadOnlySpan<(string, string)>)[("DOTNET_TieredPGO", "0"),
            ("DOTNET_gcConcurrent", "0")]) start.Environment[name] = value;
        using var process = Process.Start(start) ?? throw new InvalidOperationException("No process can be started to play in.");
        int seed = first;
        for (; seed < end; seed++)
        {
            var line = process.StandardOutput.ReadLineAsync(CancellationToken.None).AsTask();
            WaitHandle.WaitAny([((IAsyncResult)line).AsyncWaitHandle, stop.WaitHandle], mostForOne);
            if (stop.IsCancellationRequested)
            {
                process.Kill();
                yield break;
            }
            string? fault = !line.IsCompleted ? $"The game hangs: a player takes more than {mostForOne.TotalMinutes} minutes."
                : line.Result == null ? "The game ends its whole process."
                : null;
            if (fault != null)
            {
                process.Kill();
                yield return new Result(seed, fault);
                yield break;
            }
            yield return JsonSerializer.Deserialize<Result>(line.Result ?? "") ?? throw new InvalidDataException("A player's report is empty.");
        }
        process.WaitForExit();
    }

    private static string FirstLine(string text) => text.Split('\n', 2)[0].TrimEnd();

    /// <param name="Fault">What went wrong; null when nothing did.</param>
    internal sealed record Result(int Seed, string? Fault)
    {
        public IReadOnlyCollection<string> LastSteps { get; init; } = [];

        /// <inheritdoc cref="SoakPlayer.Played"/>
        public double Played { get; init; }

        public int Wins { get; init; }

        public Standstill LongestWait { get; init; } = Standstill.None;

        public Growth? Growth { get; init; }

        public IReadOnlyDictionary<string, int> Totals { get; init; } = new Dictionary<string, int>();
    }
}
