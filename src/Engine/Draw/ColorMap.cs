namespace Twinsight.Engine;

/// <summary>Replaces a picture's colours by brightness: the first colour for black, the last for white, and an even mix in between.</summary>
/// <remarks>
/// A <see cref="Material"/> changes colours in every frame and can be animated. A colour map paints a picture once, on any thread, and the
/// result is a normal texture.
/// </remarks>
public sealed class ColorMap(params IReadOnlyList<SKColor> colors)
{
    // How much each channel adds to the brightness that the eye sees.
    private const float Red = 0.2126f, Green = 0.7152f, Blue = 0.0722f;
    private static readonly float[] Light = [Red, Green, Blue, 0, 0, Red, Green, Blue, 0, 0, Red, Green, Blue, 0, 0, 0, 0, 0, 1, 0];

    /// <summary>Returns the colour for a brightness from 0 to 1.</summary>
    public SKColor At(float light)
    {
        float place = Math.Clamp(light, 0, 1) * (colors.Count - 1);
        int lower = (int)place;
        return lower == place ? colors[lower] : colors[lower].Mix(colors[lower + 1], place - lower);
    }

    /// <summary>Returns a copy of a picture in the colours of this map. Transparent parts stay transparent.</summary>
    /// <param name="tone">Changes the brightness (0 to 1) before the colour is chosen; null leaves it as it is.</param>
    /// <returns>A new texture, which the caller disposes.</returns>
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
