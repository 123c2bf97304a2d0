namespace Twinsight.Engine;

/// <summary>Decides when the next frame starts and how much time it represents.</summary>
/// <remarks>All times are in seconds of any steady clock.</remarks>
internal sealed class FramePacer
{
    private double _last = double.NaN;
    private double _due;
    private double _owed;

    /// <summary>Ignores the time since the last frame, for example after a pause.</summary>
    public void Restart() => _last = double.NaN;

    /// <summary>Starts a frame and returns the time since the last one, smoothed.</summary>
    /// <remarks>
    /// The screen shows frames at regular intervals, even if the loop runs irregularly. To avoid jitter, time is counted in whole frames, and
    /// the difference is corrected gradually.
    /// </remarks>
    public double Begin(double now, double frame)
    {
        bool first = double.IsNaN(_last);
        double passed = first ? frame : now - _last + _owed;
        _last = now;
        _due = first ? now + frame : Math.Max(_due + frame, now);
        double whole = Math.Max(1, Math.Round(passed / frame)) * frame;
        double rest = passed - whole;
        if (whole > frame * 4 || Math.Abs(rest) > frame * 0.4)
        {
            _owed = 0;
            return Math.Max(0, passed);
        }
        _owed = rest * 0.9;
        return whole + rest * 0.1;
    }

    /// <summary>Returns the seconds to wait before the next frame.</summary>
    /// <param name="shown">Whether a picture was shown, which may already have waited for the screen.</param>
    public double GetSecondsToWait(double now, double frame, bool shown)
    {
        double rest = _due - now;
        if (!shown || rest > frame * 0.2) return Math.Max(0, rest);
        _due = now;
        return 0;
    }

    /// <summary>Returns the seconds to wait while nothing moves, when every second frame is skipped.</summary>
    public double GetSecondsToWaitWhenIdle(double now, double frame) => Math.Max(0, _last + 2 * frame - now);
}
