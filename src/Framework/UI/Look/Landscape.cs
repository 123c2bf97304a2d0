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

    private static readonly PerApp<LandParts> Parts = new();

    // Those of one size and theme: for pages with other watchers, other colours, the curtain.
    private static readonly PerApp<Dictionary<LandKind, SKImage>> Known = new();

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
        // A window may be a single pixel wide or high for a moment.
        if (kind.Size is not { Width: > 0, Height: > 0 }) return;
        var land = Find(kind);
        using var paint = new SKPaint { ColorFilter = light };
        // Pixel on pixel, which is sharp and quick.
        float end = MathF.Ceiling(bottom * pixels - hair);
        canvas.DrawImage(land, new SKRect(0, (end - kind.Size.Height) / pixels, kind.Size.Width / pixels, end / pixels), Soft, paint);
    }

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
        var parts = PartsOf(kind.IsNight);
        SKImage? far = parts.Get("far"), right = parts.Get(atRight), left = parts.Get(atLeft);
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

    private static SKImage Find(LandKind kind)
    {
        var all = Known.Value ??= [];
        if (all.TryGetValue(kind, out var known)) return known;
        foreach (var (other, picture) in all)
        {
            if (other with { Watchers = kind.Watchers } == kind) continue;
            // Whatever was drawn with it still holds it.
            picture.Dispose();
            all.Remove(other);
        }
        var land = all[kind] = PutTogether(kind);
        // The next page with it doesn't put it together again, nor unpack what it is made of.
        MakeAhead(kind);
        // The way from a level leads to a page with the same two at rest, and back.
        var next = kind with { Watchers = kind.Watchers == Watchers.Searching ? Watchers.Reading : Watchers.Searching };
        if (kind.Watchers != Watchers.Nobody && !all.ContainsKey(next)) MakeAhead(next);
        return land;
    }

    private static void MakeAhead(LandKind kind)
    {
        var app = App.Current;
        var all = Known.Value!; // one was made just now
        var land = PutTogether(kind);
        app.Workers.Run(() =>
        {
            var painted = land.ToRasterImage(ensurePixelData: true);
            app.MainThread.Post(() =>
            {
                land.Dispose();
                // The window may have another size by now.
                if (!all.Keys.Any(other => other with { Watchers = kind.Watchers } == kind))
                {
                    painted.Dispose();
                    return;
                }
                all.GetValueOrDefault(kind)?.Dispose();
                all[kind] = painted;
            });
        });
    }

    private static LandParts PartsOf(bool isNight)
    {
        if (Parts.Value is { } known && known.IsNight == isNight) return known;
        Parts.Value?.Dispose();
        var parts = Parts.Value = new LandParts(isNight);
        parts.Unpack();
        return parts;
    }

    private sealed record LandKind(SKSizeI Size, Watchers Watchers, bool IsNight);
}
