namespace Twinsight.Engine;

/// <summary>A smooth (Catmull-Rom) curve through points, on which objects can move at constant speed.</summary>
public sealed class CurvedPath
{
    private const int PartsPerSegment = 15;

    private readonly Vector2[] _points;
    private readonly float[] _lengths;

    public CurvedPath(params ReadOnlySpan<Vector2> points)
    {
        if (points.Length < 2) throw new ArgumentException($"A path needs at least two points, not {points.Length}.", nameof(points));
        _points = points.ToArray();
        _lengths = new float[(points.Length - 1) * PartsPerSegment + 1];
        var last = points[0];
        for (int i = 1; i < _lengths.Length; i++)
        {
            var next = On((float)i / PartsPerSegment);
            _lengths[i] = _lengths[i - 1] + Vector2.Distance(last, next);
            last = next;
        }
    }

    public float Length => _lengths[^1];

    /// <summary>Returns the point at a part of the length, 0 to 1.</summary>
    public Vector2 At(float part)
    {
        if (part <= 0) return _points[0];
        if (part >= 1) return _points[^1];
        float length = part * Length;
        int index = Array.BinarySearch(_lengths, length);
        if (index < 0) index = ~index;
        index = Math.Max(1, index);
        float step = _lengths[index] - _lengths[index - 1];
        return On((index - 1 + (step > 0 ? (length - _lengths[index - 1]) / step : 0)) / PartsPerSegment);
    }

    /// <summary>Returns the point at a position counted in segments: 1.5 is half-way between the second and the third point.</summary>
    private Vector2 On(float place)
    {
        int i = Math.Min((int)place, _points.Length - 2);
        float t = place - i;
        Vector2 a = _points[i], b = _points[i + 1];
        // Extend the curve in a straight line beyond its ends.
        var before = i > 0 ? _points[i - 1] : a * 2 - b;
        var after = i + 2 < _points.Length ? _points[i + 2] : b * 2 - a;
        return 0.5f * (2 * a + t * (b - before + t * (2 * before - 5 * a + 4 * b - after + t * (3 * (a - b) + after - before))));
    }
}
