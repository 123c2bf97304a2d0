namespace Twinsight.Game;

/// <summary>Prints the pictures of levels that can't be played yet, which come in grey, in the few warm inks of the theme; premium ones in gold.</summary>
public static class PictureInks
{
    // Below this a picture has one tone, and nothing to tell apart.
    private const float LeastRange = 0.1f;

    // How light the middle of all pixels gets.
    private const float Middle = 0.55f;

    // Every so many pixels tell enough of a picture.
    private const int Step = 5;

    private static readonly ColorMap
        Locked = Of(0xC98F78, 0xE9C0A6, 0xFFE9D6, 0xFFF8EE), LockedDark = Of(0x3A2B5E, 0x5C4A8C, 0x8672B8, 0xB3A2DC),
        Premium = Of(0xD49A3C, 0xF2C978, 0xFFE9B8, 0xFFF9E6), PremiumDark = Of(0x5A4030, 0x8F6A40, 0xC79A58, 0xF0CD8C);

    /// <summary>Takes a while, and may run on any thread.</summary>
    /// <returns>A new picture, which belongs to the caller.</returns>
    public static Texture Print(Texture grey, bool isPremium, bool isDark) =>
        (isPremium ? isDark ? PremiumDark : Premium : isDark ? LockedDark : Locked).Print(grey, FindTone(grey));

    /// <summary>Lets all inks be seen, and every picture come out equally light: greys may be pale.</summary>
    private static Func<float, float> FindTone(Texture grey)
    {
        Span<int> counts = stackalloc int[256];
        int all = Count(grey, counts), dark = FindLight(counts, all / 200), bright = FindLight(counts, all - all / 200);
        float from = dark / 255f, range = Math.Max(LeastRange, (bright - dark) / 255f);
        float middle = Math.Clamp((FindLight(counts, all / 2) / 255f - from) / range, 0.2f, 0.8f), curve = MathF.Log(Middle) / MathF.Log(middle);
        return light => MathF.Pow(Math.Clamp((light - from) / range, 0, 1), curve);
    }

    /// <summary>Counts how many pixels there are of each light, and all of them.</summary>
    private static int Count(Texture grey, Span<int> counts)
    {
        using var pixels = grey.Image.PeekPixels();
        int all = 0;
        for (int y = 0; y < grey.Height; y += Step)
        {
            for (int x = 0; x < grey.Width; x += Step, all++)
            {
                var color = pixels.GetPixelColor(x, y);
                counts[(color.Red * 54 + color.Green * 183 + color.Blue * 18) / 255]++;
            }
        }
        return all;
    }

    /// <summary>The light below which so many pixels are.</summary>
    private static int FindLight(ReadOnlySpan<int> counts, int pixels)
    {
        int light = 0;
        for (int seen = counts[0]; seen <= pixels && light < counts.Length - 1;) seen += counts[++light];
        return light;
    }

    private static ColorMap Of(params ReadOnlySpan<uint> inks)
    {
        var colors = new SKColor[inks.Length];
        for (int i = 0; i < inks.Length; i++) colors[i] = new SKColor(inks[i] | 0xFF000000);
        return new ColorMap(colors);
    }
}
