using System.Diagnostics;

namespace Twinsight.Engine;

/// <summary>The source of all times: frame time, game time (which can be slowed down), real time and the time of day.</summary>
public sealed class Clock
{
    /// <summary>The length of a fixed update step in game seconds.</summary>
    public const double FixedStep = 0.02;

    // The limit for one frame in game seconds. After a longer interruption the game continues instead of jumping ahead.
    private const double LongestGameFrame = 1.0 / 3;

    // In seconds from the start of a frame. After this time, tasks that can wait are left to the next frame, so that updating and drawing have enough.
    private const double WorkSeconds = 0.004;
    private const int MaxWaitFrames = 8;

    private readonly Func<DateTime> _utcNow;
    private readonly Func<double> _uptime;
    private readonly List<(double Due, bool Real, TaskCompletionSource Done, CancellationToken Stop)> _delays = [];
    private double _unusedFixed, _began;

    internal Clock(Func<DateTime>? utcNow, Func<double>? uptime)
    {
        _utcNow = utcNow ?? (() => DateTime.UtcNow);
        _uptime = uptime ?? (static () => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency);
    }

    /// <summary>The game time in seconds since the start; it runs at the speed of <see cref="Scale"/>.</summary>
    public double Now { get; private set; }

    /// <summary>The real time in seconds since the start; it stops while the program is in the background.</summary>
    public double RealNow { get; private set; }

    /// <summary>The length of the last frame in game seconds.</summary>
    public float Delta { get; private set; }

    /// <summary>The length of the last frame in real seconds.</summary>
    public float RealDelta { get; private set; }

    /// <summary>The speed of the game time: 0 is paused, 1 is normal.</summary>
    public float Scale { get; set; } = 1;

    public long Frame { get; private set; }

    /// <summary>The highest frame rate of the window, in frames per second.</summary>
    public int FrameRateCap { get; set; } = 60;

    /// <summary>
    /// A steady time in seconds for measuring durations. It also runs in the background and isn't affected by changes of the computer's clock.
    /// </summary>
    public double Uptime => _uptime();

    /// <summary>Whether this frame has time left for tasks that could also wait for the next one. Always true with a stepped clock.</summary>
    public bool HasTimeLeft => Uptime - _began < WorkSeconds;

    /// <summary>Does the same as <see cref="HasTimeLeft"/>, but also returns true for a task that has waited for several frames.</summary>
    internal bool HasTimeLeftFor(long since) => HasTimeLeft || Frame > since + MaxWaitFrames;

    public DateTime UtcNow => _utcNow();

    public DateTime LocalNow => UtcNow.ToLocalTime();

    /// <summary>Waits a number of seconds, then continues on the main thread. Cancelling throws in the awaiting method.</summary>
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
        // The tolerance prevents rounding errors from skipping a step.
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
