namespace Twinsight.Workshop.Levels;

/// <summary>Shows what a colour-blind player sees of a picture, and how much of a difference is left for them.</summary>
public sealed class ColourBlindEyes
{
    /// <summary>The common forms: without the cones for red, for green, or for blue.</summary>
    public static readonly IReadOnlyList<ColourBlindEyes> All =
    [
        // How much light of each channel reaches the eye as red, green and blue (Machado, Oliveira and Fernandes, 2009).
        new("protanopia", [0.152286f, 1.052583f, -0.204868f, 0.114503f, 0.786281f, 0.099216f, -0.003882f, -0.048116f, 1.051998f]),
        new("deuteranopia", [0.367322f, 0.860646f, -0.227968f, 0.280085f, 0.672501f, 0.047413f, -0.011820f, 0.042940f, 0.968881f]),
        new("tritanopia", [1.255528f, -0.076749f, -0.178779f, -0.078411f, 0.930809f, 0.147602f, 0.004733f, 0.691367f, 0.303900f]),
    ];

    private static readonly float[] Light = Enumerable.Range(0, 256).Select(v => ToLight(v / 255f)).ToArray();
    private static readonly byte[] Value = Enumerable.Range(0, 4096).Select(v => (byte)(ToValue(v / 4095f) * 255 + 0.5f)).ToArray();

    // Less than this, on average, and the difference has vanished.
    private const double Faintest = 30;

    private readonly float[] _mix;

    public string Name { get; }

    private ColourBlindEyes(string name, float[] mix)
    {
        Name = name;
        _mix = mix;
    }

    /// <summary>The eyes that lose the difference between two paintings of one area; null when everybody sees it.</summary>
    public static ColourBlindEyes? Losing(SKBitmap with, SKBitmap without) => All.FirstOrDefault(eyes => eyes.Contrast(with, without) < Faintest);

    /// <summary>The contrast between two paintings of one area, on average over the pixels that other players see change.</summary>
    /// <returns>On the scale of <see cref="Sprite.Contrast"/>; 0 when nothing changes.</returns>
    public unsafe double Contrast(SKBitmap with, SKBitmap without)
    {
        double sum = 0;
        int changed = 0;
        for (int y = 0; y < with.Height; y++)
        {
            byte* a = (byte*)with.GetPixels() + y * with.RowBytes, b = (byte*)without.GetPixels() + y * without.RowBytes;
            for (int x = 0; x < with.Width; x++, a += 4, b += 4)
            {
                if (!Sprite.IsVisible(a[0] - b[0], a[1] - b[1], a[2] - b[2])) continue;
                changed++;
                var p = See(new SKColor(a[2], a[1], a[0]));
                var q = See(new SKColor(b[2], b[1], b[0]));
                sum += Sprite.ContrastOf(p.Blue - q.Blue, p.Green - q.Green, p.Red - q.Red);
            }
        }
        return changed == 0 ? 0 : sum / changed;
    }

    public SKColor See(SKColor colour)
    {
        float red = Light[colour.Red], green = Light[colour.Green], blue = Light[colour.Blue];
        byte Channel(int row) => Value[(int)(Math.Clamp(_mix[row] * red + _mix[row + 1] * green + _mix[row + 2] * blue, 0, 1) * 4095 + 0.5f)];
        return new SKColor(Channel(0), Channel(3), Channel(6), colour.Alpha);
    }

    /// <summary>A whole picture as these eyes see it.</summary>
    public SKBitmap See(SKBitmap picture)
    {
        var seen = picture.Copy();
        seen.Pixels = Array.ConvertAll(picture.Pixels, See);
        return seen;
    }

    private static float ToLight(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

    private static float ToValue(float light) => light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;
}
