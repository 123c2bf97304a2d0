using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;
using Twinsight.Bench.Soak.Month;

namespace Twinsight.Bench.Soak;

/// <summary>Lets many players by chance play, in some processes side by side, and tells what went wrong and for whom.</summary>
/// <remarks>The game runs without a window and with small levels; only its clock is stepped, so a day takes a second or two.</remarks>
/// <param name="command">What this program is called with to play.</param>
/// <param name="mostForOne">Whoever takes longer hangs, also where the computer is busy with other things.</param>
internal sealed class SoakBench(string command, TimeSpan mostForOne, Func<int, Album?, SoakPlayer> make)
{
    public static readonly SoakBench Day = new("soak", TimeSpan.FromMinutes(10), static (seed, album) => new RandomPlayer(seed, album));
    public static readonly SoakBench Month = new("month", TimeSpan.FromMinutes(30), static (seed, album) => new MonthPlayer(seed, album));

    // A process is slow at first, so several play in each.
    private const int MostAtOnce = 20;

    // Others may want to use the computer too.
    private static int Processes => int.TryParse(Environment.GetEnvironmentVariable("SOAK_PROCESSES"), out int count) ? count : 3;

    /// <summary>Lets players of the seeds from <paramref name="first"/> on play.</summary>
    public bool Run(int first, int count)
    {
        var clock = Stopwatch.StartNew();
        var results = new List<Result>();
        int next = first, end = first + count, atOnce = Math.Clamp(count / Processes, 1, MostAtOnce);
        using var stop = new CancellationTokenSource();
        // Whoever has waited long enough still wants to know what was found.
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var termination = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        var threads = Enumerable.Range(0, Processes).Select(_ => new Thread(() =>
        {
            while (!stop.IsCancellationRequested && Interlocked.Add(ref next, atOnce) - atOnce is var from && from < end)
                for (int seed = from; seed < Math.Min(from + atOnce, end) && !stop.IsCancellationRequested;)
                    foreach (var result in PlayApart(seed, Math.Min(from + atOnce, end), stop.Token))
                    {
                        seed = result.Seed + 1;
                        lock (results) results.Add(result);
                        if (result.Fault != null) Console.WriteLine($"  {result.Seed}: {FirstLine(result.Fault)}");
                    }
        })).ToArray();
        foreach (var thread in threads) thread.Start();
        foreach (var thread in threads) thread.Join();
        Tell(results, clock.Elapsed);
        return results.TrueForAll(static result => result.Fault == null);

        void Stop(PosixSignalContext signal)
        {
            signal.Cancel = true;
            stop.Cancel();
        }
    }

    /// <summary>Says what went wrong, where nothing could be pressed for longest, and what all of them have reached.</summary>
    private static void Tell(List<Result> results, TimeSpan elapsed)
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
        Weigh("after the half", growth.ConvertAll(static one => one.Half));
        Weigh("at the end", growth.ConvertAll(static one => one.Last));
        var totals = results.SelectMany(static result => result.Totals)
            .GroupBy(static total => total.Key, static total => total.Value).Select(static total => $"{total.Sum()} {total.Key}").ToList();
        if (totals.Count > 0) Console.WriteLine($"  {string.Join(", ", totals)}");
        Console.WriteLine($"{results.Count} players won {results.Sum(static result => result.Wins)} levels in {results.Sum(static result => result.Played) / 3600:0.0} hours of play, which took {elapsed.TotalMinutes:0.0} minutes; for {results.Count(static result => result.Fault != null)} of them something went wrong");
    }

    private static void Weigh(string when, IReadOnlyCollection<Weight> weights)
    {
        if (weights.Count == 0) return;
        Console.WriteLine(
            $"  {when}: {weights.Average(static weight => weight.Nodes):0} nodes, {weights.Average(static weight => weight.Heap):0.0} MB of heap, "
            + $"{weights.Average(static weight => weight.Disk):0} KB in {weights.Average(static weight => weight.Files):0} files, at most {weights.Max(static weight => weight.Disk):0} KB");
    }

    /// <summary>Plays one seed again, with a picture of each step from one on.</summary>
    public bool Replay(int seed, string folder, int first = 0)
    {
        Directory.CreateDirectory(folder);
        // Of the last time.
        foreach (string old in (ReadOnlySpan<string>)["steps.txt", "files.zip"]) File.Delete(Path.Combine(folder, old));
        var result = Play(seed, new Album(folder, first));
        Console.WriteLine($"{seed}: {result.Fault ?? "nothing went wrong"}; the steps and their pictures are in {folder}");
        return result.Fault == null;
    }

    /// <summary>Plays some seeds in this process and writes a line about each.</summary>
    public void PlayHere(int first, int end)
    {
        // It is for the process that waits for the results to end this one.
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

    private Result Play(int seed, Album? album)
    {
        string? fault = null;
        SoakPlayer? player = null;
        try
        {
            player = make(seed, album);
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

    /// <summary>Plays in a process of its own, since there is one app in each; one that hangs is ended.</summary>
    private IEnumerable<Result> PlayApart(int first, int end, CancellationToken stop)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath ?? "dotnet") { RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet") start.ArgumentList.Add(typeof(SoakBench).Assembly.Location);
        foreach (string argument in (ReadOnlySpan<string>)[command + "-here", $"{first}", $"{end}"]) start.ArgumentList.Add(argument);
        // It is not the disk that is tried.
        if (Directory.Exists("/dev/shm")) start.Environment["TMPDIR"] = "/dev/shm";
        // A process that lives for minutes is soon as fast as it gets, and has memory enough.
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
