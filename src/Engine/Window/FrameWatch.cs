using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Writes down how long each frame keeps the main thread busy, and with what, for makers who look for the slow ones.</summary>
/// <remarks>On Linux only the thread's own time counts, however busy the computer is with other things.</remarks>
public sealed partial class FrameWatch
{
    private const int OwnTime = 3; // the system's name for it

    private readonly List<FrameCost> _frames = [];
    private readonly long _start = Stopwatch.GetTimestamp();
    private FrameCost _frame;
    private FrameWork _work;
    private double _since, _compiled, _collected;

    /// <summary>The frames since the last time.</summary>
    public FrameCost[] Take()
    {
        FrameCost[] frames = [.. _frames];
        _frames.Clear();
        return frames;
    }

    /// <summary>Tells with what the frame goes on.</summary>
    /// <returns>With what it was busy until now.</returns>
    internal FrameWork GoOn(FrameWork work)
    {
        var before = _work;
        double now = Now, spent = now - _since;
        _frame = _work switch
        {
            FrameWork.Update => _frame with { Update = _frame.Update + spent },
            FrameWork.Layout => _frame with { Layout = _frame.Layout + spent },
            FrameWork.Painting => _frame with { Painting = _frame.Painting + spent },
            FrameWork.Showing => _frame with { Showing = _frame.Showing + spent },
            _ => new FrameCost { At = Stopwatch.GetElapsedTime(_start).TotalSeconds },
        };
        (_since, _work) = (now, work);
        return before;
    }

    internal void End()
    {
        GoOn(FrameWork.None);
        double compiled = JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;
        double collected = GC.GetTotalPauseDuration().TotalMilliseconds;
        _frames.Add(_frame with { Compiling = compiled - _compiled, Collecting = collected - _collected });
        (_compiled, _collected) = (compiled, collected);
    }

    /// <summary>Milliseconds that the thread has worked.</summary>
    private static double Now => OperatingSystem.IsLinux() && GetTime(OwnTime, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;

    [LibraryImport("libc.so.6", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);

    private readonly record struct Time(nint Seconds, nint Nanoseconds);
}

/// <summary>What a frame does, one after the other.</summary>
internal enum FrameWork { None, Update, Layout, Painting, Showing }

/// <summary>The milliseconds that a frame took of the main thread.</summary>
/// <param name="At">The second in which it began.</param>
/// <param name="Showing">Handing the picture over to the desktop.</param>
/// <param name="Compiling">How much of all that was translating code that ran for the first time.</param>
/// <param name="Collecting">How long everything stood still meanwhile because memory was tidied up.</param>
public readonly record struct FrameCost(double At, double Update, double Layout, double Painting, double Showing, double Compiling, double Collecting)
{
    public double Sum => Update + Layout + Painting + Showing;
}
