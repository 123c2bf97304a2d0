namespace Twinsight.LiveOps;

/// <summary>The positions of the levels in a stage. Their path winds up over the island to the bridge.</summary>
/// <remarks>All positions are measured from the centre to the right, and from the island's upper edge down.</remarks>
internal sealed class MapStageShape
{
    // The horizontal position of the path at each level from the top, relative to its widest bend.
    private static readonly float[] Bends = [-0.27f, -1, 0.39f, 0.89f];

    private readonly Vector2[] _pathPoints;

    /// <param name="isMirrored">Whether to mirror the path. True for every second stage, so that neighbouring stages differ.</param>
    public MapStageShape(int levels, bool isMirrored)
    {
        float above = Measures.Of(128, phone: 112), below = Measures.Of(150, phone: 124);
        float step = Measures.Of(102, phone: 84), swing = Measures.Of(235, phone: 123) * (isMirrored ? -1 : 1);
        Height = above + (levels - 1) * step + below;
        _pathPoints = new Vector2[levels + 2];
        _pathPoints[0] = new Vector2(0, Height - Measures.Of(30, phone: 22));
        _pathPoints[^1] = new Vector2(0, Measures.Of(46, phone: 36));
        for (int i = 0; i < levels; i++)
        {
            int fromTop = levels - 1 - i;
            _pathPoints[i + 1] = new Vector2(Bends[fromTop % Bends.Length] * swing, above + fromTop * step);
        }
    }

    public float Height { get; }

    /// <summary>Converts a position on a tablet's island to this device, on the same side of the path.</summary>
    public static Vector2 ToDevicePosition(Vector2 onTablet) =>
        Measures.Of(onTablet, phone: new Vector2(onTablet.X * 123 / 235, 112 + (onTablet.Y - 128) * 84 / 102));

    /// <summary>The positions of the levels, starting with the first, which is the lowest.</summary>
    public ReadOnlySpan<Vector2> Levels => _pathPoints.AsSpan(1, _pathPoints.Length - 2);

    /// <summary>Returns the centre line of the path, shifted right by <paramref name="middle"/>.</summary>
    public SKPath CreatePath(float middle)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(middle + _pathPoints[0].X, _pathPoints[0].Y);
        for (int i = 1; i < _pathPoints.Length; i++)
        {
            // At each level, the curve runs in the direction between its neighbours; at both ends it is vertical.
            Vector2 from = _pathPoints[i - 1], to = _pathPoints[i];
            var leaving = from + (i > 1 ? (to - _pathPoints[i - 2]) / 6 : (to - from) with { X = 0 } / 3);
            var coming = to - (i < _pathPoints.Length - 1 ? (_pathPoints[i + 1] - from) / 6 : (to - from) with { X = 0 } / 3);
            path.CubicTo(middle + leaving.X, leaving.Y, middle + coming.X, coming.Y, middle + to.X, to.Y);
        }
        return path.Detach();
    }

    /// <summary>Returns how far the path extends to one side between two heights.</summary>
    /// <param name="side">1 for the right side, -1 for the left.</param>
    public float GetPathExtent(int side, float from, float to)
    {
        float most = float.MinValue;
        for (int i = 1; i < _pathPoints.Length; i++)
        {
            Vector2 lower = _pathPoints[i - 1], upper = _pathPoints[i];
            if (upper.Y > to || lower.Y < from) continue;
            foreach (float y in (ReadOnlySpan<float>)[Math.Max(from, upper.Y), Math.Min(to, lower.Y)])
                most = Math.Max(most, side * float.Lerp(lower.X, upper.X, (lower.Y - y) / (lower.Y - upper.Y)));
        }
        return most;
    }
}
