using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;
using Twinsight.Desktop;

namespace Twinsight.Bench.Evening;

/// <summary>Runs the game in a process of its own and reads its output.</summary>
internal sealed partial class RunningGame : IDisposable
{
    // SIGTERM, which the desktop sends when the user logs out.
    private const int SigTerm = 15;

    // With a slow disk and a busy core, the game may need a minute before it answers.
    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(180);

    private readonly Process _process;
    private readonly BlockingCollection<ScreenState> _screens = [];
    private readonly BlockingCollection<FrameCost[]> _frames = [];
    private readonly ConcurrentQueue<string> _complaints = [];

    /// <param name="under">A command that starts the game and is replaced by it, such as "taskset" with its options; null to start the game directly.</param>
    public RunningGame(string dataFolder, IReadOnlyList<string> options, IReadOnlyList<string>? under = null)
    {
        string[] line = [.. under ?? [], Program, "--ask", "--awake", "--data", dataFolder, .. options];
        var start = new ProcessStartInfo(line[0], line[1..])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true,
        };
        // The machine may have no sound device; the game still generates its sounds.
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        _process = Process.Start(start) ?? throw new UnexpectedScreenException("The program can't be started.");
        _process.OutputDataReceived += (_, e) => ReadOutput(e.Data);
        _process.BeginOutputReadLine();
    }

    /// <summary>The path of the game: the local build, or the program that the environment variable TWINSIGHT names.</summary>
    public static string Program { get; } = Environment.GetEnvironmentVariable("TWINSIGHT")
        ?? Path.Combine(AppContext.BaseDirectory.Replace(Path.Combine("bench", "bin"), Path.Combine("src", "Desktop", "bin"), StringComparison.Ordinal), "Twinsight");

    public int Id => _process.Id;

    public bool IsRunning => !_process.HasExited;

    /// <summary>The warnings and errors logged so far.</summary>
    public IReadOnlyCollection<string> Complaints => _complaints;

    /// <summary>The processor time used so far in all threads, in seconds.</summary>
    public double ProcessorTime => Measure(static process => process.TotalProcessorTime.TotalSeconds);

    /// <summary>The current memory use and the highest one since the start, in megabytes.</summary>
    public (double Now, double Most) Memory => Measure(static process => (process.WorkingSet64 / 1e6, process.PeakWorkingSet64 / 1e6));

    public ScreenState Look() => Ask("", _screens);

    /// <summary>Returns the costs of all frames since the last call.</summary>
    public FrameCost[] TakeFrames() => Ask("frames", _frames);

    private T Ask<T>(string question, BlockingCollection<T> answers)
    {
        try
        {
            _process.StandardInput.WriteLine(question);
            if (answers.TryTake(out var answer, AnswerTimeout)) return answer;
        }
        catch (IOException)
        {
            // The game has ended, which is reported below.
        }
        throw new UnexpectedScreenException(answers.IsCompleted || _process.HasExited ? "The program has ended by itself." : $"The program did not answer for {AnswerTimeout.TotalSeconds} s.");
    }

    /// <summary>Asks the game to close, as the desktop does, and waits for its end.</summary>
    public void Close()
    {
        if (Kill(_process.Id, SigTerm) != 0) throw new UnexpectedScreenException("The program can't be asked to end.");
        if (!_process.WaitForExit(AnswerTimeout)) throw new UnexpectedScreenException("The program does not end.");
        if (_process.ExitCode != 0) throw new UnexpectedScreenException($"The program ended with {_process.ExitCode}.");
    }

    /// <summary>Kills the game, as a power cut does.</summary>
    public void Kill()
    {
        _process.Kill();
        _process.WaitForExit();
    }

    public void Dispose()
    {
        if (!_process.HasExited) Kill();
        _process.Dispose();
        _screens.Dispose();
        _frames.Dispose();
    }

    private T? Measure<T>(Func<Process, T> find)
    {
        try
        {
            _process.Refresh();
            return find(_process);
        }
        catch (InvalidOperationException)
        {
            // The process has already ended.
            return default;
        }
    }

    [LibraryImport("libc", EntryPoint = "kill")]
    private static partial int Kill(int process, int signal);

    private void ReadOutput(string? line)
    {
        if (line == null)
        {
            _screens.CompleteAdding();
            _frames.CompleteAdding();
        }
        else if (line.StartsWith("frames: ", StringComparison.Ordinal) && Read<FrameCost[]>(line["frames: ".Length..]) is { } frames) _frames.Add(frames);
        else if (line.StartsWith("log: ", StringComparison.Ordinal)) _complaints.Enqueue(line);
        else if (line.StartsWith("{\"", StringComparison.Ordinal) && Read<ScreenState>(line) is { } screen) _screens.Add(screen);
    }

    private static T? Read<T>(string line)
        where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(line);
        }
        catch (JsonException)
        {
            // The last line of a killed process may be incomplete.
            return null;
        }
    }
}
