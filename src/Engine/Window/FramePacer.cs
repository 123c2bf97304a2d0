namespace Twinsight.Engine;

/// <summary>Says when the next frame of a window begins, and how much time it counts.</summary>
/// <remarks>All times are seconds of any steady clock.</remarks>
internal sealed class FramePacer
{
    private double _last = double.NaN;
    private double _due;
    private double _owed;

    /// <summary>Forgets the time since the last frame, so that a break does not count.</summary>
    public void Restart() => _last = double.NaN;

    /// <summary>Begins a frame; returns the seconds that passed, evened out.</summary>
    /// <remarks>
    /// A screen shows frames at even distances however unevenly the loop gets its turn. Counting whole frames, and paying
    /// back the difference bit by bit, keeps what moves from jittering.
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

    /// <summary>Seconds to wait before the next frame.</summary>
    /// <param name="shown">Whether a picture was shown, which may have waited for the screen already.</param>
    public double Rest(double now, double frame, bool shown)
    {
        double rest = _due - now;
        if (!shown || rest > frame * 0.2) return Math.Max(0, rest);
        _due = now;
        return 0;
    }

    /// <summary>The same while nothing moves: every second frame is left out.</summary>
    public double RestQuietly(double now, double frame) => Math.Max(0, _last + 2 * frame - now);
}
