namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Finds the preview square of a generated level: the part of the picture that is most typical of this level.</summary>
internal static class PreviewSquare
{
    private const int Smallest = 440, Step = 40;

    // The weight of a difference if picture A, which menus show, has the new version, and if it has the usual one. Overlap with the drawn level's square counts
    // against a new square.
    private const int NewLookWeight = 5, UsualLookWeight = 2, OverlapWeight = 12;

    // Faces make a preview more lively than a wall or an awning, but only up to a maximum number.
    private const int FaceWeight = 3, MaxFaces = 4;

    // The height of most figures' faces above their feet.
    private const int HeadHeight = 70;

    /// <summary>Returns the positions of the faces that a picture always shows.</summary>
    public static IReadOnlyList<SKPointI> FacesOf(Scene scene)
    {
        var figures = scene.Puts.Select(put => put.File).Distinct()
            .Where(file => File.ReadAllText(file).Contains(GazeDetector.Eyes, StringComparison.Ordinal)).ToHashSet();
        return [.. scene.Puts.Where(put => !put.IsGuest && figures.Contains(put.File))
            .Select(put => new SKPointI((int)put.Matrix.TransX, (int)put.Matrix.TransY - HeadHeight))];
    }

    /// <param name="drawn">The preview square of the drawn level.</param>
    /// <param name="faces">The result of <see cref="FacesOf"/>.</param>
    /// <param name="changes">The level's changes, and whether picture A, which menus show, has the new version of each.</param>
    public static SKRectI Choose(SKRectI drawn, IReadOnlyList<SKPointI> faces, IReadOnlyList<(Change Change, bool IsShown)> changes)
    {
        int size = Math.Max(Smallest, drawn.Width * 3 / 4), most = int.MinValue;
        var best = drawn;
        for (int top = 0; top + size <= 900; top += Step)
            for (int left = 0; left + size <= 1600; left += Step)
            {
                var square = SKRectI.Create(left, top, size, size);
                int own = changes.Sum(c => !square.Contains(c.Change.Box) ? 0 : c.IsShown ? NewLookWeight : c.Change.Kind == "missing" ? 0 : UsualLookWeight)
                    - OverlapWeight * GetOverlap(square, drawn) / 100 + FaceWeight * Math.Min(MaxFaces, faces.Count(at => square.Contains(at.X, at.Y)));
                if (own > most) (best, most) = (square, own);
            }
        return best;
    }

    /// <summary>Returns how much of a square another one covers, in percent.</summary>
    public static int GetOverlap(SKRectI square, SKRectI other)
    {
        var both = SKRectI.Intersect(square, other);
        return 100 * both.Width * both.Height / (square.Width * square.Height);
    }
}
