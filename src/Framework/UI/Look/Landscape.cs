namespace Twinsight.Framework.UI.Look;

/// <summary>The animals in the landscape at the lower edge of a screen.</summary>
public enum LandscapeAnimals
{
    None,

    /// <summary>The hedgehog with his magnifying glass, and the mouse. They react to what happens on the screen.</summary>
    Searching,

    /// <summary>The hedgehog and the mouse at rest, one in each corner. They are only shown if there is room beside the content.</summary>
    Reading,
}

/// <summary>Draws the painted landscape at the lower edge of the background.</summary>
/// <remarks>
/// Each corner has its own picture with a fixed shape. In narrow windows the two overlap; in wide
/// ones more of the hills between them is visible. For how they are painted, see <c>art/ground</c>.
/// </remarks>
internal static class Landscape
{
    // The height of the landscape on tablets, in canvas units.
    private const float Height = 200;

    // On narrower screens, the landscape is scaled down.
    private const float FullWidth = 1000, Smallest = 0.6f;

    // The resolution of the painted pictures.
    private const float MaxPixelScale = 2;

    private static readonly SKSamplingOptions Soft = new(SKFilterMode.Linear);

    private static readonly PerApp<LandscapeParts> Parts = new();

    // The finished landscapes of the current size and theme, for screens with different animals.
    private static readonly PerApp<Dictionary<LandscapeKind, SKImage>> Cache = new();

    /// <summary>Whether there is enough room for the animals beside the content in the middle of the screen.</summary>
    public static bool HasRoom(LandscapeAnimals animals, float screen, float column)
    {
        float wide = animals switch { LandscapeAnimals.Searching => 236, LandscapeAnimals.Reading => 110, _ => 0 };
        return screen >= column + 2 * wide * ScaleOn(screen);
    }

    /// <param name="bottom">The distance from the upper edge of the screen to the lower edge of the landscape.</param>
    /// <param name="pixels">The number of screen pixels per canvas unit.</param>
    /// <param name="light">A filter for all colours; null for none.</param>
    public static void Draw(SKCanvas canvas, Vector2 size, float bottom, float pixels, LandscapeAnimals animals, SKColorFilter? light)
    {
        const float hair = 0.02f;
        pixels = Math.Min(pixels, MaxPixelScale);
        float high = Height * ScaleOn(size.X) * pixels;
        var kind = new LandscapeKind(new SKSizeI((int)MathF.Ceiling(size.X * pixels - hair), (int)high), animals, Tones.IsDark);
        // While it is being resized, a window can be a single pixel wide or high.
        if (kind.Size is not { Width: > 0, Height: > 0 }) return;
        var land = Find(kind);
        using var paint = new SKPaint { ColorFilter = light };
        // Align the picture with the screen's pixels, which is sharper and faster.
        float end = MathF.Ceiling(bottom * pixels - hair);
        canvas.DrawImage(land, new SKRect(0, (end - kind.Size.Height) / pixels, kind.Size.Width / pixels, end / pixels), Soft, paint);
    }

    private static float ScaleOn(float screen) => Math.Clamp(screen / FullWidth, Smallest, 1);

    /// <summary>Combines the parts into one picture. Its pixels are only computed when it is first drawn, or in advance by <see cref="PaintInBackground"/>.</summary>
    private static SKImage CombineParts(LandscapeKind kind)
    {
        var (width, height) = (kind.Size.Width, kind.Size.Height);
        var (atLeft, atRight) = kind.Animals switch
        {
            LandscapeAnimals.Searching => ("left-searching", "right"),
            LandscapeAnimals.Reading => ("left-reading", "right-reading"),
            _ => ("left", "right"),
        };
        var parts = PartsOf(kind.IsNight);
        SKImage? far = parts.Get("far"), right = parts.Get(atRight), left = parts.Get(atLeft);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(0, 0, width, height));
        if (far != null)
        {
            // Draw the hills centred, and repeat them mirrored if the window is wider.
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

    private static SKImage Find(LandscapeKind kind)
    {
        var all = Cache.Value ??= [];
        if (all.TryGetValue(kind, out var known)) return known;
        foreach (var (other, picture) in all)
        {
            if (other with { Animals = kind.Animals } == kind) continue;
            // Drawings that still use the picture keep their own reference.
            picture.Dispose();
            all.Remove(other);
        }
        var land = all[kind] = CombineParts(kind);
        // Compute the pixels now, so that the next screen with this landscape doesn't have to combine and decode its parts again.
        PaintInBackground(kind);
        // After a level, the next screen usually shows the same animals at rest, and the other way round.
        var next = kind with { Animals = kind.Animals == LandscapeAnimals.Searching ? LandscapeAnimals.Reading : LandscapeAnimals.Searching };
        if (kind.Animals != LandscapeAnimals.None && !all.ContainsKey(next)) PaintInBackground(next);
        return land;
    }

    private static void PaintInBackground(LandscapeKind kind)
    {
        var app = App.Current;
        var all = Cache.Value!; // Find() has created it
        var land = CombineParts(kind);
        app.Workers.Run(() =>
        {
            var painted = land.ToRasterImage(ensurePixelData: true);
            app.MainThread.Post(() =>
            {
                land.Dispose();
                // The window may have been resized in the meantime.
                if (!all.Keys.Any(other => other with { Animals = kind.Animals } == kind))
                {
                    painted.Dispose();
                    return;
                }
                all.GetValueOrDefault(kind)?.Dispose();
                all[kind] = painted;
            });
        });
    }

    private static LandscapeParts PartsOf(bool isNight)
    {
        if (Parts.Value is { } known && known.IsNight == isNight) return known;
        Parts.Value?.Dispose();
        var parts = Parts.Value = new LandscapeParts(isNight);
        parts.Unpack();
        return parts;
    }

    private sealed record LandscapeKind(SKSizeI Size, LandscapeAnimals Animals, bool IsNight);
}
