using System.Numerics;

namespace Twinsight.Workshop.Levels;

/// <summary>Finds the most characteristic hue of a picture.</summary>
internal static class MainHue
{
    private const int Hues = 36, Beside = 2;

    // Only every seventh pixel is examined, which is accurate enough.
    private const int Step = 7;

    // Pixels with less colour than this count as grey.
    private const float Grey = 0.03f;

    // The colours of wood, fur and lamplight are in nearly every picture. They count less than half, because nearly all pictures would be orange otherwise.
    private const float UsualHueDamping = 0.6f, UsualHue = 0.87f;

    /// <returns>The hue in degrees, as in <see cref="SKColor.Hue"/>.</returns>
    public static float Of(ReadOnlySpan<SKColor> pixels)
    {
        var weights = new float[Hues];
        var colours = new Vector3[Hues];
        for (int i = 0; i < pixels.Length; i += Step)
        {
            var seen = Oklab.FromColour(pixels[i]);
            float colour = new Vector2(seen.Y, seen.Z).Length(), hue = MathF.Atan2(seen.Z, seen.Y);
            if (colour < Grey) continue;
            // The square root keeps a small bright ball from outweighing a wide pale sky.
            float weight = MathF.Sqrt(colour) * (1 - UsualHueDamping * Math.Max(0, MathF.Cos(hue - UsualHue)));
            int place = (int)((hue / MathF.Tau + 1) * Hues) % Hues;
            weights[place] += weight;
            colours[place] += weight * new Vector3(pixels[i].Red, pixels[i].Green, pixels[i].Blue);
        }
        int main = Enumerable.Range(0, Hues).MaxBy(hue => SmoothWeight(weights, hue));
        var mean = colours[main] / Math.Max(weights[main], float.Epsilon);
        return new SKColor((byte)mean.X, (byte)mean.Y, (byte)mean.Z).Hue;
    }

    /// <summary>Returns the weight of a hue, plus a smaller share of the neighbouring hues.</summary>
    private static float SmoothWeight(float[] weights, int hue)
    {
        float sum = 0;
        for (int way = -Beside; way <= Beside; way++) sum += weights[(hue + way + Hues) % Hues] * (Beside + 1 - Math.Abs(way));
        return sum;
    }
}
