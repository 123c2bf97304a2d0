using System.Diagnostics;

namespace Twinsight.Engine;

/// <summary>The one door to time: frame time, game time with its scale, real time, and the time of day.</summary>
public sealed class Clock
{
    /// <summary>The length of a fixed step in game seconds.</summary>
    public const double FixedStep = 0.02;

    // After a hitch the game goes on slowly instead of jumping.
    private const double LongestGameFrame = 1.0 / 3;

    // The rest of a frame is for moving and painting what is seen.
    private const double ForWork = 0.004;
    private const int Patience = 8;

    private readonly Func<DateTime> _wall;
    private readonly Func<double> _uptime;
    private readonly List<(double Due, bool Real, TaskCompletionSource Done, CancellationToken Stop)> _delays = [];
    private double _unusedFixed, _began;

    internal Clock(Func<DateTime>? wall, Func<double>? uptime)
    {
        _wall = wall ?? (() => DateTime.UtcNow);
        _uptime = uptime ?? (static () => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency);
    }

    /// <summary>Game seconds since the start; they pass at <see cref="Scale"/>.</summary>
    public double Now { get; private set; }

    /// <summary>Real seconds since the start, as long as the program has the focus.</summary>
    public double RealNow { get; private set; }

    /// <summary>Game seconds that the last frame took.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds that the last frame took.</summary>
    public float RealDelta { get; private set; }

    /// <summary>How fast the game runs: 0 stands still, 1 is normal.</summary>
    public float Scale { get; set; } = 1;

    public long Frame { get; private set; }

    /// <summary>The most frames a second that the window draws.</summary>
    public int FrameRateCap { get; set; } = 60;

    /// <summary>Seconds for measuring how long something took, in the background too. Whoever sets the computer's clock does not change them.</summary>
    public double Uptime => _uptime();

    /// <summary>Whether this frame has time for more work that could wait for the next one. On a stepped clock it always has.</summary>
    public bool HasRoom => Uptime - _began < ForWork;

    /// <summary>The same for work that has waited since another frame, and does not wait for ever.</summary>
    internal bool HasRoomFor(long since) => HasRoom || Frame > since + Patience;

    public DateTime UtcNow => _wall();

    public DateTime LocalNow => UtcNow.ToLocalTime();

    /// <summary>Ends after so many seconds and continues on the main thread; cancelling it throws in the awaiting method.</summary>
    public Task Delay(double seconds, bool real = false, CancellationToken stop = default)
    {
        if (stop.IsCancellationRequested) return Task.FromCanceled(stop);
        if (seconds <= 0) return Task.CompletedTask;
        var done = new TaskCompletionSource();
        _delays.Add(((real ? RealNow : Now) + seconds, real, done, stop));
        return done.Task;
    }

    internal void Advance(double seconds)
    {
        Frame++;
        _began = Uptime;
        RealDelta = (float)seconds;
        RealNow += seconds;
        double game = Math.Min(seconds, LongestGameFrame) * Scale;
        Delta = (float)game;
        Now += game;
        _unusedFixed += game;
    }

    internal bool TakeFixedStep()
    {
        // A hair less than a step counts as one, so that rounding never makes a frame skip its step.
        if (_unusedFixed < FixedStep - 1e-9) return false;
        _unusedFixed -= FixedStep;
        return true;
    }

    internal void EndDelays()
    {
        for (int i = 0; i < _delays.Count; i++)
        {
            var (due, real, done, stop) = _delays[i];
            if (!stop.IsCancellationRequested && (real ? RealNow : Now) < due - 1e-9) continue;
            _delays.RemoveAt(i--);
            if (stop.IsCancellationRequested) done.SetCanceled(stop);
            else done.SetResult();
        }
    }
}
