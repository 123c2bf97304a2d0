namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Estimates how likely players are to find a difference within a reasonable time, in percent, at the size in which they see the picture.</summary>
/// <remarks>
/// Fitted to levels played by a tester who hadn't seen them. The result depends on the difference's loudness, on how busy its surroundings are, on its distance
/// from the centre, where players look most, and on its kind: missing or replaced things are found at once, while changed ones have to be compared.
/// </remarks>
internal static class Ease
{
    private static readonly Dictionary<string, double> OfKind = new() { ["colour"] = -1.1, ["mirrored"] = -1.9, ["bigger"] = -0.8, ["moved"] = -1.5 };

    // The typical values: half of all differences are louder, and half of all places are busier.
    private const double UsualLoudness = 25, UsualBustle = 25;

    /// <param name="loudness">The result of <see cref="Maker.Loudness.Of"/>.</param>
    /// <param name="bustle">The result of <see cref="Maker.Bustle.MeasureAround"/>.</param>
    /// <param name="place">The changed area on the canvas.</param>
    public static int Estimate(string kind, double loudness, double bustle, SKRectI place)
    {
        double way = Math.Sqrt(Math.Pow(place.MidX - Painter.FullArea.MidX, 2) + Math.Pow(place.MidY - Painter.FullArea.MidY, 2)) / Painter.FullArea.Width;
        double chance = 3.5 + 0.9 * Math.Log(loudness / UsualLoudness)
            - 1.2 * Math.Log(Math.Max(bustle, 5) / UsualBustle) - way + OfKind.GetValueOrDefault(kind);
        return (int)(100 / (1 + Math.Exp(-chance)));
    }

    /// <summary>Estimates how likely players are to find a difference of a painted level, in percent.</summary>
    public static int Estimate(Level level, Sprite sprite, Bustle bustle)
    {
        using var without = level.CopyWithout(sprite);
        using var with = without.Copy();
        using (var canvas = new SKCanvas(with)) canvas.DrawBitmap(sprite.Bitmap, 0, 0, SKSamplingOptions.Default);
        return Estimate(sprite.Difference.Kind, Maker.Loudness.Of(with, without), bustle.MeasureAround(sprite.Box), sprite.Box);
    }
}
