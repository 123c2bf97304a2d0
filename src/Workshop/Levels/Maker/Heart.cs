namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Finds the square that stands for a made level in menus: the part of the picture that this level has alone.</summary>
internal static class Heart
{
    private const int Smallest = 440, Step = 40;

    // What only this level shows counts more than what it shows in another way, and the story's own heart stands for the drawn level.
    private const int New = 5, Other = 2, DrawnHeart = 12;

    // An awning or a bare wall says little, whatever has changed on it. More faces than this make no square livelier.
    private const int Face = 3, MostFaces = 4;

    // So far above its feet most figures have their face.
    private const int Head = 70;

    /// <summary>Where somebody is whom a picture always shows.</summary>
    public static IReadOnlyList<SKPointI> FacesOf(Scene scene)
    {
        var figures = scene.Puts.Select(put => put.File).Distinct()
            .Where(file => File.ReadAllText(file).Contains(Gaze.Eyes, StringComparison.Ordinal)).ToHashSet();
        return [.. scene.Puts.Where(put => !put.IsGuest && figures.Contains(put.File))
            .Select(put => new SKPointI((int)put.Matrix.TransX, (int)put.Matrix.TransY - Head))];
    }

    /// <param name="drawn">The square of the drawn level.</param>
    /// <param name="faces">From <see cref="FacesOf"/>.</param>
    /// <param name="changes">What differs, and whether picture A, which menus show, has it.</param>
    public static SKRectI Of(SKRectI drawn, IReadOnlyList<SKPointI> faces, IReadOnlyList<(Change Change, bool IsShown)> changes)
    {
        int size = Math.Max(Smallest, drawn.Width * 3 / 4), most = int.MinValue;
        var best = drawn;
        for (int top = 0; top + size <= 900; top += Step)
            for (int left = 0; left + size <= 1600; left += Step)
            {
                var square = SKRectI.Create(left, top, size, size);
                int own = changes.Sum(c => !square.Contains(c.Change.Box) ? 0 : c.IsShown ? New : c.Change.Kind == "missing" ? 0 : Other)
                    - DrawnHeart * Common(square, drawn) / 100 + Face * Math.Min(MostFaces, faces.Count(at => square.Contains(at.X, at.Y)));
                if (own > most) (best, most) = (square, own);
            }
        return best;
    }

    /// <summary>How much of a square another one shows too, in percent.</summary>
    public static int Common(SKRectI square, SKRectI other)
    {
        var both = SKRectI.Intersect(square, other);
        return 100 * both.Width * both.Height / (square.Width * square.Height);
    }
}
