namespace Twinsight.Workshop.Levels.Maker;

/// <summary>How likely a player is to find a difference at the size of play within a fair look, in percent.</summary>
/// <remarks>
/// Fitted to levels that were played by somebody who had not seen them. How strongly the difference calls counts, how much
/// goes on around it, how far it lies from the middle, where eyes rest, and its kind: what is gone or exchanged is found at
/// once, but what is still there in another way has to be compared.
/// </remarks>
internal static class Ease
{
    private static readonly Dictionary<string, double> OfKind = new() { ["colour"] = -1.1, ["mirrored"] = -1.9, ["bigger"] = -0.8, ["moved"] = -1.5 };

    // What is usual: half of all differences call louder, and half of all places are busier.
    private const double UsualLoudness = 25, UsualBustle = 25;

    /// <param name="loudness">As <see cref="Maker.Loudness.Of"/> measures it.</param>
    /// <param name="bustle">As <see cref="Maker.Bustle.Around"/> measures it.</param>
    /// <param name="place">What changes, on the canvas.</param>
    public static int Of(string kind, double loudness, double bustle, SKRectI place)
    {
        double way = Math.Sqrt(Math.Pow(place.MidX - Painter.Full.MidX, 2) + Math.Pow(place.MidY - Painter.Full.MidY, 2)) / Painter.Full.Width;
        double chance = 3.5 + 0.9 * Math.Log(loudness / UsualLoudness)
            - 1.2 * Math.Log(Math.Max(bustle, 5) / UsualBustle) - way + OfKind.GetValueOrDefault(kind);
        return (int)(100 / (1 + Math.Exp(-chance)));
    }

    /// <summary>The same for a painted level's difference.</summary>
    public static int Of(Level level, Sprite sprite, Bustle bustle)
    {
        using var without = level.Without(sprite);
        using var with = without.Copy();
        using (var canvas = new SKCanvas(with)) canvas.DrawBitmap(sprite.Bitmap, 0, 0, SKSamplingOptions.Default);
        return Of(sprite.Difference.Kind, Maker.Loudness.Of(with, without), bustle.Around(sprite.Box), sprite.Box);
    }
}
