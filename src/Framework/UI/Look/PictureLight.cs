namespace Twinsight.Framework.UI.Look;

/// <summary>The colours of a picture's upper and lower quarter, of which the ground around it takes a little.</summary>
public sealed record PictureLight(SKColor Above, SKColor Below)
{
    private const float Part = 0.15f;
    private const int Rows = 16, Quarter = Rows / 4;

    public static PictureLight Of(Texture picture)
    {
        using var small = new SKBitmap(new SKImageInfo(Rows, Rows, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var pixels = small.PeekPixels();
        // A few places tell enough: smaller copies of the whole picture would take longer than all else here.
        picture.Image.ScalePixels(pixels, new SKSamplingOptions(SKFilterMode.Linear));
        return new PictureLight(Average(small, 0), Average(small, Rows - Quarter));
    }

    /// <summary>A ground in this light: another hue, as bright as before, so that texts on it are read as easily.</summary>
    /// <param name="way">From 0, its own colours, to 1.</param>
    internal GroundColors On(GroundColors ground, float way) =>
        new(Mix(ground.Top, Above, way), Mix(ground.Bottom, Below, way));

    private static SKColor Mix(SKColor ground, SKColor picture, float way)
    {
        var mixed = ground.Towards(picture.WithAlpha(ground.Alpha), Part * way);
        // What one channel has no room for, the others take.
        for (int pass = 0; pass < 3; pass++)
        {
            float lost = Brightness(ground) - Brightness(mixed);
            mixed = new SKColor(Lift(mixed.Red, lost), Lift(mixed.Green, lost), Lift(mixed.Blue, lost), ground.Alpha);
        }
        return mixed;

        static byte Lift(byte channel, float by) => (byte)Math.Clamp(MathF.Round(channel + by), 0, 255);
    }

    private static float Brightness(SKColor color) => 0.299f * color.Red + 0.587f * color.Green + 0.114f * color.Blue;

    /// <summary>What a viewer remembers of a quarter: the more colourful a place is, the more it counts.</summary>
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
