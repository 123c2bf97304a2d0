namespace Twinsight.Framework.UI.Look;

/// <summary>The average colours of the top and bottom quarter of a picture. The background around the picture takes on a little of them.</summary>
public sealed record PictureEdgeColors(SKColor Above, SKColor Below)
{
    private const float Part = 0.15f;
    private const int Rows = 16, Quarter = Rows / 4;

    public static PictureEdgeColors Of(Texture picture)
    {
        using var small = new SKBitmap(new SKImageInfo(Rows, Rows, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var pixels = small.PeekPixels();
        // Sampling a few points is enough. Scaling the whole picture down properly would take longer than everything else here.
        picture.Image.ScalePixels(pixels, new SKSamplingOptions(SKFilterMode.Linear));
        return new PictureEdgeColors(Average(small, 0), Average(small, Rows - Quarter));
    }

    /// <summary>Returns the background colours with a different hue but the same brightness, so that text on them stays readable.</summary>
    /// <param name="way">The strength of the change, from 0 to 1.</param>
    internal BackgroundColors On(BackgroundColors background, float way) =>
        new(Mix(background.Top, Above, way), Mix(background.Bottom, Below, way));

    private static SKColor Mix(SKColor ground, SKColor picture, float way)
    {
        var mixed = ground.Mix(picture.WithAlpha(ground.Alpha), Part * way);
        // If one channel is at its limit, the others are brightened more.
        for (int pass = 0; pass < 3; pass++)
        {
            float lost = Brightness(ground) - Brightness(mixed);
            mixed = new SKColor(Lift(mixed.Red, lost), Lift(mixed.Green, lost), Lift(mixed.Blue, lost), ground.Alpha);
        }
        return mixed;

        static byte Lift(byte channel, float by) => (byte)Math.Clamp(MathF.Round(channel + by), 0, 255);
    }

    private static float Brightness(SKColor color) => 0.299f * color.Red + 0.587f * color.Green + 0.114f * color.Blue;

    /// <summary>Returns the average colour of a quarter. Vivid pixels count more, because they dominate the impression.</summary>
    private static SKColor Average(SKBitmap small, int from)
    {
        float red = 0, green = 0, blue = 0, all = 0;
        for (int i = 0; i < Quarter * Rows; i++)
        {
            var color = small.GetPixel(i % Rows, from + i / Rows);
            int most = Math.Max(color.Red, Math.Max(color.Green, color.Blue)), least = Math.Min(color.Red, Math.Min(color.Green, color.Blue));
            float weight = 1 + (most - least) * (most - least);
            (red, green, blue, all) = (red + color.Red * weight, green + color.Green * weight, blue + color.Blue * weight, all + weight);
        }
        return new SKColor((byte)(red / all), (byte)(green / all), (byte)(blue / all));
    }
}
