using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Measures how long each frame occupies the main thread and with what, to find slow frames during development.</summary>
/// <remarks>On Linux only the thread's own processor time counts, so other programs don't affect the result.</remarks>
public sealed partial class FrameWatch
{
    private const int OwnTime = 3; // the system's constant for the thread's processor time

    private readonly List<FrameCost> _frames = [];
    private readonly long _start = Stopwatch.GetTimestamp();
    private FrameCost _frame;
    private FrameWork _work;
    private double _since, _compiled, _collected;

    /// <summary>Returns the frames since the last call.</summary>
    public FrameCost[] Take()
    {
        FrameCost[] frames = [.. _frames];
        _frames.Clear();
        return frames;
    }

    /// <summary>Marks the start of the next kind of work in the frame.</summary>
    /// <returns>The kind of work that was measured until now.</returns>
    internal FrameWork SwitchTo(FrameWork work)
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
        SwitchTo(FrameWork.None);
        double compiled = JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;
        double collected = GC.GetTotalPauseDuration().TotalMilliseconds;
        _frames.Add(_frame with { Compiling = compiled - _compiled, Collecting = collected - _collected });
        (_compiled, _collected) = (compiled, collected);
    }

    /// <summary>The thread's working time in milliseconds.</summary>
    private static double Now => OperatingSystem.IsLinux() && GetTime(OwnTime, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;

    [LibraryImport("libc.so.6", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);

    private readonly record struct Time(nint Seconds, nint Nanoseconds);
}

/// <summary>The kinds of work in a frame, in their order.</summary>
internal enum FrameWork { None, Update, Layout, Painting, Showing }

/// <summary>The time that a frame took on the main thread, in milliseconds.</summary>
/// <param name="At">The start of the frame in seconds, counted from the creation of the <see cref="FrameWatch"/>.</param>
/// <param name="Showing">The time for passing the picture to the desktop.</param>
/// <param name="Compiling">The part of the total that was spent on compiling code used for the first time.</param>
/// <param name="Collecting">The time for which garbage collection stopped the program.</param>
public readonly record struct FrameCost(double At, double Update, double Layout, double Painting, double Showing, double Compiling, double Collecting)
{
    public double Sum => Update + Layout + Painting + Showing;
}
