namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Estimates how likely players are to find a difference within a reasonable time, in percent, at the size in which they see the picture.</summary>
/// <remarks>
/// Fitted to levels played by a tester who hadn't seen them. The result depends on the difference's noticeability, on how busy its surroundings are, on its
/// distance from the centre, where players look most, and on its kind: missing or replaced things are found at once, while changed ones have to be compared.
/// </remarks>
internal static class EaseEstimator
{
    private static readonly Dictionary<string, double> OfKind = new() { ["colour"] = -1.1, ["mirrored"] = -1.9, ["bigger"] = -0.8, ["moved"] = -1.5 };

    // The typical values: half of all differences are more noticeable, and half of all places are busier.
    private const double UsualNoticeability = 25, UsualClutter = 25;

    /// <param name="noticeability">The result of <see cref="Maker.Noticeability.Of"/>.</param>
    /// <param name="clutter">The result of <see cref="Maker.VisualClutter.MeasureAround"/>.</param>
    /// <param name="place">The changed area on the canvas.</param>
    public static int Estimate(string kind, double noticeability, double clutter, SKRectI place)
    {
        double way = Math.Sqrt(Math.Pow(place.MidX - Painter.FullArea.MidX, 2) + Math.Pow(place.MidY - Painter.FullArea.MidY, 2)) / Painter.FullArea.Width;
        double chance = 3.5 + 0.9 * Math.Log(noticeability / UsualNoticeability)
            - 1.2 * Math.Log(Math.Max(clutter, 5) / UsualClutter) - way + OfKind.GetValueOrDefault(kind);
        return (int)(100 / (1 + Math.Exp(-chance)));
    }

    /// <summary>Estimates how likely players are to find a difference of a painted level, in percent.</summary>
    public static int Estimate(PaintedLevel level, DifferenceSprite sprite, VisualClutter clutter)
    {
        using var without = level.CopyWithout(sprite);
        using var with = without.Copy();
        using (var canvas = new SKCanvas(with)) canvas.DrawBitmap(sprite.Bitmap, 0, 0, SKSamplingOptions.Default);
        return Estimate(sprite.Difference.Kind, Maker.Noticeability.Of(with, without), clutter.MeasureAround(sprite.Box), sprite.Box);
    }
}
