namespace Twinsight.Engine;

/// <summary>Moves the separate parts of a letter, such as its dots, apart, so that a thick outline doesn't join them.</summary>
internal static class LetterParts
{
    /// <param name="letter">The outline of the letter, standing on y = 0 with y downwards.</param>
    /// <param name="gap">The distance to add between two parts. The lowest part that reaches above the baseline stays in place.</param>
    public static SKPath Spread(SKPath letter, float gap)
    {
        using var spread = new SKPathBuilder();
        var floors = Group(Contours(letter), static bounds => (-bounds.Bottom, -bounds.Top));
        int standing = Math.Max(0, floors.FindIndex(static floor => floor.Exists(static part => part.Bounds.Top < 0)));
        for (int floor = 0; floor < floors.Count; floor++)
        {
            var parts = Group(floors[floor], static bounds => (bounds.Left, bounds.Right));
            for (int i = 0; i < parts.Count; i++)
            {
                var way = SKMatrix.CreateTranslation(gap * (i - (parts.Count - 1) / 2f), gap * (standing - floor));
                foreach (var contour in parts[i])
                {
                    contour.Transform(way);
                    spread.AddPath(contour);
                    contour.Dispose();
                }
            }
        }
        return spread.Detach();
    }

    /// <summary>Groups outlines that overlap in one direction, and sorts the groups.</summary>
    private static List<List<SKPath>> Group(List<SKPath> contours, Func<SKRect, (float From, float To)> extent)
    {
        contours.Sort((a, b) => extent(a.Bounds).From.CompareTo(extent(b.Bounds).From));
        var groups = new List<List<SKPath>>();
        float end = float.NegativeInfinity;
        foreach (var contour in contours)
        {
            var (from, to) = extent(contour.Bounds);
            if (from >= end) groups.Add([]);
            groups[^1].Add(contour);
            end = Math.Max(end, to);
        }
        return groups;
    }

    public static List<SKPath> Contours(SKPath letter)
    {
        var contours = new List<SKPath>();
        var points = new SKPoint[4];
        using var steps = letter.CreateIterator(forceClose: true);
        using var contour = new SKPathBuilder();
        for (var step = steps.Next(points); step != SKPathVerb.Done; step = steps.Next(points))
        {
            switch (step)
            {
                case SKPathVerb.Move: contour.MoveTo(points[0]); break;
                case SKPathVerb.Line: contour.LineTo(points[1]); break;
                case SKPathVerb.Quad: contour.QuadTo(points[1], points[2]); break;
                case SKPathVerb.Conic: contour.ConicTo(points[1], points[2], steps.ConicWeight()); break;
                case SKPathVerb.Cubic: contour.CubicTo(points[1], points[2], points[3]); break;
                case SKPathVerb.Close:
                    contour.Close();
                    contours.Add(contour.Detach());
                    break;
            }
        }
        return contours;
    }
}
