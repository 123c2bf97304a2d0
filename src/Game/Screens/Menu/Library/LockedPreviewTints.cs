namespace Twinsight.Game;

/// <summary>Tints the pictures of levels that can't be played yet, each in one colour of the theme.</summary>
/// <remarks>The pictures are grey with a slight tint of their main hue, and get the colour nearest to it.</remarks>
public static class LockedPreviewTints
{
    // The minimum range of brightness; a picture with less has only one tone and can't be stretched further.
    private const float MinRange = 0.1f;

    // The brightness that the median of all pixels gets.
    private const float Middle = 0.58f;

    // Every fifth pixel in both directions is precise enough.
    private const int Step = 5;

    private static readonly Tone[] Inks =
    [
        Tone.PrintRose, Tone.PrintCoral, Tone.PrintHoney, Tone.PrintLeaf, Tone.PrintMint, Tone.PrintSky, Tone.PrintBlue, Tone.PrintViolet, Tone.PrintOrchid,
    ];

    /// <summary>Returns the tinted picture. This takes a while, and may run on any thread.</summary>
    /// <returns>A new picture, which the caller disposes.</returns>
    public static Texture Print(Texture grey, bool isDark)
    {
        Span<int> counts = stackalloc int[256];
        var (pixels, hue) = Count(grey, counts);
        SKColor paper = Tones.Of(Tone.PrintPaper, isDark), ink = Tones.Of(FindInk(hue), isDark);
        // In the dark theme the paper is dark and the ink is bright.
        return (isDark ? new ColorMap(paper, ink) : new ColorMap(ink, paper)).Print(grey, CreateToneCurve(counts, pixels));
    }

    /// <summary>Returns the colour nearest to a hue. It is the same one in both themes.</summary>
    private static Tone FindInk(float hue) => Inks.MinBy(ink =>
    {
        float way = Math.Abs(Tones.Of(ink, isDark: false).Hue - hue);
        return Math.Min(way, 360 - way);
    });

    /// <summary>Returns a function that stretches the greys from ink to paper and makes all pictures equally bright, because some are pale.</summary>
    private static Func<float, float> CreateToneCurve(ReadOnlySpan<int> counts, int pixels)
    {
        int dark = GetBrightnessQuantile(counts, pixels / 200), bright = GetBrightnessQuantile(counts, pixels - pixels / 200);
        float from = dark / 255f, range = Math.Max(MinRange, (bright - dark) / 255f);
        float middle = Math.Clamp((GetBrightnessQuantile(counts, pixels / 2) / 255f - from) / range, 0.2f, 0.8f), curve = MathF.Log(Middle) / MathF.Log(middle);
        return light => MathF.Pow(Math.Clamp((light - from) / range, 0, 1), curve);
    }

    /// <summary>Counts the pixels of each brightness.</summary>
    /// <returns>The number of pixels counted, and their average hue.</returns>
    private static (int Pixels, float Hue) Count(Texture grey, Span<int> counts)
    {
        using var pixels = grey.Image.PeekPixels();
        int all = 0, red = 0, green = 0, blue = 0;
        for (int y = 0; y < grey.Height; y += Step)
        {
            for (int x = 0; x < grey.Width; x += Step, all++)
            {
                var color = pixels.GetPixelColor(x, y);
                counts[(color.Red * 54 + color.Green * 183 + color.Blue * 18) / 255]++;
                (red, green, blue) = (red + color.Red, green + color.Green, blue + color.Blue);
            }
        }
        return (all, new SKColor((byte)(red / all), (byte)(green / all), (byte)(blue / all)).Hue);
    }

    /// <summary>Returns the brightness below which a given number of pixels lie.</summary>
    private static int GetBrightnessQuantile(ReadOnlySpan<int> counts, int pixels)
    {
        int light = 0;
        for (int seen = counts[0]; seen <= pixels && light < counts.Length - 1;) seen += counts[++light];
        return light;
    }
}
