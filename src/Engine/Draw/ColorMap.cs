namespace Twinsight.Engine;

/// <summary>
/// Colours in which a picture is printed instead of its own: the first for what is
/// dark, the last for what is light, and mixed evenly in between.
/// </summary>
/// <remarks>
/// A <see cref="Material"/> changes colours in every frame, so that they can move. Through a map a picture is painted once, on
/// any thread, and what comes out is kept and shown like every other one.
/// </remarks>
public sealed class ColorMap(params IReadOnlyList<SKColor> colors)
{
    // How light each colour looks, in every channel.
    private const float Red = 0.2126f, Green = 0.7152f, Blue = 0.0722f;
    private static readonly float[] Light = [Red, Green, Blue, 0, 0, Red, Green, Blue, 0, 0, Red, Green, Blue, 0, 0, 0, 0, 0, 1, 0];

    /// <summary>The colour for a light from 0 to 1.</summary>
    public SKColor At(float light)
    {
        float place = Math.Clamp(light, 0, 1) * (colors.Count - 1);
        int lower = (int)place;
        return lower == place ? colors[lower] : colors[lower].Towards(colors[lower + 1], place - lower);
    }

    /// <summary>Prints a picture, which stays as it is; what is transparent there is so here.</summary>
    /// <param name="tone">Says how light something gets that has a light from 0 to 1; as it is unless given.</param>
    /// <returns>A new one, which belongs to the caller.</returns>
    public Texture Print(Texture picture, Func<float, float>? tone = null)
    {
        byte[] alpha = new byte[256], red = new byte[256], green = new byte[256], blue = new byte[256];
        for (int i = 0; i < 256; i++)
        {
            var color = At(tone?.Invoke(i / 255f) ?? i / 255f);
            (alpha[i], red[i], green[i], blue[i]) = ((byte)i, color.Red, color.Green, color.Blue);
        }
        using var light = SKColorFilter.CreateColorMatrix(Light);
        using var inks = SKColorFilter.CreateTable(alpha, red, green, blue);
        using var both = SKColorFilter.CreateCompose(inks, light);
        using var paint = new SKPaint { ColorFilter = both, BlendMode = SKBlendMode.Src };
        using var surface = SKSurface.Create(new SKImageInfo(picture.Width, picture.Height, SKImageInfo.PlatformColorType, picture.Image.AlphaType));
        surface.Canvas.DrawImage(picture.Image, 0, 0, SKSamplingOptions.Default, paint);
        return new Texture(surface.Snapshot()) { PixelsPerUnit = picture.PixelsPerUnit, Pivot = picture.Pivot, Border = picture.Border };
    }
}
