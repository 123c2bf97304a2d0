namespace Twinsight.LiveOps;

/// <summary>Where the levels of one stage lie: the path winds upwards over an island, from its lower end to the bridge.</summary>
/// <remarks>All places count from the middle to the right, and from the island's upper edge down.</remarks>
internal sealed class MapStageShape
{
    // Where the path is at each level, from the uppermost down, in parts of its widest way to the side.
    private static readonly float[] Bends = [-0.27f, -1, 0.39f, 0.89f];

    private readonly Vector2[] _way;

    /// <param name="isMirrored">On for every other stage, so that no two neighbours are the same.</param>
    public MapStageShape(int levels, bool isMirrored)
    {
        float above = Measures.Of(128, phone: 112), below = Measures.Of(150, phone: 124);
        float step = Measures.Of(102, phone: 84), swing = Measures.Of(235, phone: 123) * (isMirrored ? -1 : 1);
        Height = above + (levels - 1) * step + below;
        _way = new Vector2[levels + 2];
        _way[0] = new Vector2(0, Height - Measures.Of(30, phone: 22));
        _way[^1] = new Vector2(0, Measures.Of(46, phone: 36));
        for (int i = 0; i < levels; i++)
        {
            int fromTop = levels - 1 - i;
            _way[i + 1] = new Vector2(Bends[fromTop % Bends.Length] * swing, above + fromTop * step);
        }
    }

    public float Height { get; }

    /// <summary>Where a place on a tablet's island lies on this device: it keeps its side of the path.</summary>
    public static Vector2 Place(Vector2 onTablet) => Measures.Of(onTablet, phone: new Vector2(onTablet.X * 123 / 235, 112 + (onTablet.Y - 128) * 84 / 102));

    /// <summary>The places of the levels, from the first one, which is the lowest.</summary>
    public ReadOnlySpan<Vector2> Levels => _way.AsSpan(1, _way.Length - 2);

    /// <summary>The path's middle line, for a canvas whose left edge is so far from the middle.</summary>
    public SKPath Draw(float middle)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(middle + _way[0].X, _way[0].Y);
        for (int i = 1; i < _way.Length; i++)
        {
            // Each bend leads on in the direction between its neighbours; at both ends the path goes straight up.
            Vector2 from = _way[i - 1], to = _way[i];
            var leaving = from + (i > 1 ? (to - _way[i - 2]) / 6 : (to - from) with { X = 0 } / 3);
            var coming = to - (i < _way.Length - 1 ? (_way[i + 1] - from) / 6 : (to - from) with { X = 0 } / 3);
            path.CubicTo(middle + leaving.X, leaving.Y, middle + coming.X, coming.Y, middle + to.X, to.Y);
        }
        return path.Detach();
    }

    /// <summary>How far the path comes to one side between two heights.</summary>
    /// <param name="side">1 for the right side, -1 for the left.</param>
    public float Reach(int side, float from, float to)
    {
        float most = float.MinValue;
        for (int i = 1; i < _way.Length; i++)
        {
            Vector2 lower = _way[i - 1], upper = _way[i];
            if (upper.Y > to || lower.Y < from) continue;
            foreach (float y in (ReadOnlySpan<float>)[Math.Max(from, upper.Y), Math.Min(to, lower.Y)])
                most = Math.Max(most, side * float.Lerp(lower.X, upper.X, (lower.Y - y) / (lower.Y - upper.Y)));
        }
        return most;
    }
}
