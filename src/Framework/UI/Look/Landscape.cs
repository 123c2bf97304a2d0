namespace Twinsight.Framework.UI.Look;

/// <summary>Who watches a page from the land at its lower edge.</summary>
public enum Watchers
{
    Nobody,

    /// <summary>The hedgehog with his glass, and the mouse: they take part in what happens.</summary>
    Searching,

    /// <summary>The same two at rest, each in a corner, where the page leaves room beside its column.</summary>
    Reading,
}

/// <summary>The painted land at the lower edge of a ground.</summary>
/// <remarks>
/// Each corner has a part of its own, which stays there and keeps its form: a narrow window lets them overlap, a wide one shows more of the
/// hills between them. <c>art/ground</c> tells how they are painted.
/// </remarks>
internal static class Landscape
{
    // In units of the painting, which are those of a tablet's screen.
    private const float Height = 200;

    // A narrower screen shows all of it smaller.
    private const float FullWidth = 1000, Smallest = 0.6f;

    // As fine as it was painted.
    private const float MostPixels = 2;

    private static readonly SKSamplingOptions Soft = new(SKFilterMode.Linear);

    // Put together once for all that follows with the same size: other colours, the curtain, the page after a level.
    private static readonly PerApp<Land> Last = new();

    /// <summary>Whether the watchers can be seen beside a column in the middle of a screen.</summary>
    public static bool HasRoom(Watchers watchers, float screen, float column)
    {
        float wide = watchers switch { Watchers.Searching => 236, Watchers.Reading => 110, _ => 0 };
        return screen >= column + 2 * wide * ScaleOn(screen);
    }

    /// <param name="bottom">Where the land ends, from the upper edge.</param>
    /// <param name="pixels">How many of the screen's pixels make a unit.</param>
    /// <param name="light">What changes all its colours, if anything does.</param>
    public static void Draw(SKCanvas canvas, Vector2 size, float bottom, float pixels, Watchers watchers, SKColorFilter? light)
    {
        const float hair = 0.02f;
        pixels = Math.Min(pixels, MostPixels);
        float high = Height * ScaleOn(size.X) * pixels;
        var kind = new LandKind(new SKSizeI((int)MathF.Ceiling(size.X * pixels - hair), (int)high), watchers, Tones.IsDark);
        var land = Last.Value;
        if (land?.Kind != kind)
        {
            // Whatever was drawn with the one before still holds it.
            land?.Picture.Dispose();
            Last.Value = land = new Land(kind, PutTogether(kind));
        }
        using var paint = new SKPaint { ColorFilter = light };
        // Pixel on pixel, which is sharp and quick.
        float end = MathF.Ceiling(bottom * pixels - hair);
        canvas.DrawImage(land.Picture, new SKRect(0, (end - kind.Size.Height) / pixels, kind.Size.Width / pixels, end / pixels), Soft, paint);
    }

    /// <summary>A painted part of the ground; null where that is missing.</summary>
    public static SKImage? Load(string part) => App.Current.Resources.Load<byte[]>($"ground/{part}.webp") is { } file ? SKImage.FromEncodedData(file) : null;

    private static float ScaleOn(float screen) => Math.Clamp(screen / FullWidth, Smallest, 1);

    /// <summary>The pixels are made when they are first seen, beside the game where no graphics card helps.</summary>
    private static SKImage PutTogether(LandKind kind)
    {
        var (width, height) = (kind.Size.Width, kind.Size.Height);
        var (atLeft, atRight) = kind.Watchers switch
        {
            Watchers.Searching => ("left-searching", "right"),
            Watchers.Reading => ("left-reading", "right-reading"),
            _ => ("left", "right"),
        };
        string hour = kind.IsNight ? "-night" : "-day";
        using SKImage? far = Load("far" + hour), right = Load(atRight + hour), left = Load(atLeft + hour);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(0, 0, width, height));
        if (far != null)
        {
            // From the middle to both sides, and beyond its ends as in a mirror.
            float scale = (float)height / far.Height;
            var place = SKMatrix.CreateScaleTranslation(scale, scale, (width - far.Width * scale) / 2, 0);
            using var hills = far.ToShader(SKShaderTileMode.Mirror, SKShaderTileMode.Clamp, Soft, place);
            using var paint = new SKPaint { Shader = hills };
            canvas.DrawPaint(paint);
        }
        if (right != null) canvas.DrawImage(right, new SKRect(width - WidthOf(right), 0, width, height), Soft);
        if (left != null) canvas.DrawImage(left, new SKRect(0, 0, WidthOf(left), height), Soft);
        using var picture = recorder.EndRecording();
        return SKImage.FromPicture(picture, kind.Size);

        float WidthOf(SKImage part) => (float)height * part.Width / part.Height;
    }

    private sealed record LandKind(SKSizeI Size, Watchers Watchers, bool IsNight);

    private sealed record Land(LandKind Kind, SKImage Picture);
}
