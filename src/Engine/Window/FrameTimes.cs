using System.Globalization;

namespace Twinsight.Engine;

/// <summary>Collects the durations of a number of frames and summarizes them.</summary>
/// <param name="begun">Called after the first frame.</param>
public sealed class FrameTimes(int count, Action? begun = null)
{
    private readonly double[] _seconds = new double[count];
    private int _known;

    public bool IsFull => _known == _seconds.Length;

    public void Add(double seconds)
    {
        if (_known == 0) begun?.Invoke();
        if (!IsFull) _seconds[_known++] = seconds;
    }

    /// <summary>Returns the duration in milliseconds that the given part of the frames (0.5 for half of them) didn't exceed.</summary>
    public double GetPercentile(double part)
    {
        if (_known == 0) return 0;
        var sorted = _seconds.AsSpan(0, _known).ToArray();
        Array.Sort(sorted);
        return sorted[Math.Clamp((int)Math.Ceiling(part * _known) - 1, 0, _known - 1)] * 1000;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{_known} frames: median {GetPercentile(0.5):0.00} ms, 99th percentile {GetPercentile(0.99):0.00} ms");
}
