using System.Numerics;

namespace Twinsight.Workshop.Levels;

/// <summary>Finds the hue by which a picture is remembered.</summary>
internal static class MainHue
{
    private const int Hues = 36, Beside = 2;

    // Every so many pixels tell enough of a picture.
    private const int Step = 7;

    // What has less colour than this is grey.
    private const float Grey = 0.03f;

    // Wood, fur and lamplight are in nearly every picture. They count for less than half, or nearly all would be orange.
    private const float Usual = 0.6f, UsualHue = 0.87f;

    /// <returns>In degrees, as <see cref="SKColor.Hue"/> has it.</returns>
    public static float Of(ReadOnlySpan<SKColor> pixels)
    {
        var weights = new float[Hues];
        var colours = new Vector3[Hues];
        for (int i = 0; i < pixels.Length; i += Step)
        {
            var seen = Sensation.Of(pixels[i]);
            float colour = new Vector2(seen.Y, seen.Z).Length(), hue = MathF.Atan2(seen.Z, seen.Y);
            if (colour < Grey) continue;
            // A wide pale sky says as much as a small bright ball.
            float weight = MathF.Sqrt(colour) * (1 - Usual * Math.Max(0, MathF.Cos(hue - UsualHue)));
            int place = (int)((hue / MathF.Tau + 1) * Hues) % Hues;
            weights[place] += weight;
            colours[place] += weight * new Vector3(pixels[i].Red, pixels[i].Green, pixels[i].Blue);
        }
        int main = Enumerable.Range(0, Hues).MaxBy(hue => Around(weights, hue));
        var mean = colours[main] / Math.Max(weights[main], float.Epsilon);
        return new SKColor((byte)mean.X, (byte)mean.Y, (byte)mean.Z).Hue;
    }

    /// <summary>How much there is of a hue and, for less, of those beside it.</summary>
    private static float Around(float[] weights, int hue)
    {
        float sum = 0;
        for (int way = -Beside; way <= Beside; way++) sum += weights[(hue + way + Hues) % Hues] * (Beside + 1 - Math.Abs(way));
        return sum;
    }
}
