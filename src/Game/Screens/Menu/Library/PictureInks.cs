namespace Twinsight.Game;

/// <summary>Prints the pictures of levels that can't be played yet, each in one ink of the theme: a row is as colourful as what waits there.</summary>
/// <remarks>They come in greys with a touch of their main hue, and get the ink that is nearest to it.</remarks>
public static class PictureInks
{
    // Below this a picture has one tone, and nothing to tell apart.
    private const float LeastRange = 0.1f;

    // How light the middle of all pixels gets.
    private const float Middle = 0.58f;

    // Every so many pixels tell enough of a picture.
    private const int Step = 5;

    private static readonly Tone[] Inks =
    [
        Tone.PrintRose, Tone.PrintCoral, Tone.PrintHoney, Tone.PrintLeaf, Tone.PrintMint, Tone.PrintSky, Tone.PrintBlue, Tone.PrintViolet, Tone.PrintOrchid,
    ];

    /// <summary>Takes a while, and may run on any thread.</summary>
    /// <returns>A new picture, which belongs to the caller.</returns>
    public static Texture Print(Texture grey, bool isDark)
    {
        Span<int> counts = stackalloc int[256];
        var (pixels, hue) = Count(grey, counts);
        SKColor paper = Tones.Of(Tone.PrintPaper, isDark), ink = Tones.Of(FindInk(hue), isDark);
        // By night the paper is dark, and the ink shines.
        return (isDark ? new ColorMap(paper, ink) : new ColorMap(ink, paper)).Print(grey, FindTone(counts, pixels));
    }

    /// <summary>The same one in both themes.</summary>
    private static Tone FindInk(float hue) => Inks.MinBy(ink =>
    {
        float way = Math.Abs(Tones.Of(ink, isDark: false).Hue - hue);
        return Math.Min(way, 360 - way);
    });

    /// <summary>Lets the whole way from ink to paper be seen, and every picture come out equally light: greys may be pale.</summary>
    private static Func<float, float> FindTone(ReadOnlySpan<int> counts, int pixels)
    {
        int dark = FindLight(counts, pixels / 200), bright = FindLight(counts, pixels - pixels / 200);
        float from = dark / 255f, range = Math.Max(LeastRange, (bright - dark) / 255f);
        float middle = Math.Clamp((FindLight(counts, pixels / 2) / 255f - from) / range, 0.2f, 0.8f), curve = MathF.Log(Middle) / MathF.Log(middle);
        return light => MathF.Pow(Math.Clamp((light - from) / range, 0, 1), curve);
    }

    /// <summary>Counts how many pixels there are of each light.</summary>
    /// <returns>How many there are at all, and the hue of all together.</returns>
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

    /// <summary>The light below which so many pixels are.</summary>
    private static int FindLight(ReadOnlySpan<int> counts, int pixels)
    {
        int light = 0;
        for (int seen = counts[0]; seen <= pixels && light < counts.Length - 1;) seen += counts[++light];
        return light;
    }
}
