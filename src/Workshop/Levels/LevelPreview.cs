using Twinsight.Engine;

namespace Twinsight.Workshop.Levels;

/// <summary>Creates the small square previews of levels for menus: in colour for playable levels, in grey for locked ones.</summary>
public static class LevelPreview
{
    /// <summary>The width and height in pixels, as large as a menu's cell on a large screen.</summary>
    public const int Size = 400;

    private const int Quality = 90;

    // The lightness of the greys, from the darkest tone to the paper, and their saturation in the picture's main hue.
    private static readonly float[] Greys = [48, 66, 82, 95];
    private const float GreySaturation = 35;

    /// <summary>Paints the preview of a scene, as in picture A.</summary>
    /// <param name="drawings">Drawings that are already loaded, if several levels of the same picture are painted.</param>
    public static byte[] Paint(Scene scene, ParallelOptions? work = null, PictureDrawings? drawings = null)
    {
        using var painter = new Painter(scene, work, shared: drawings);
        using var small = painter.PaintSmall(scene.Preview, Size, d => scene.Differences[d].Side == 'A');
        return Encode(small);
    }

    /// <summary>Converts a preview to greys with a touch of its main hue, as if printed with one ink. Day and night pictures become equally light.</summary>
    public static byte[] ConvertToGrey(byte[] preview)
    {
        using var colour = SKBitmap.Decode(preview, new SKImageInfo(Size, Size, SKColorType.Bgra8888, SKAlphaType.Opaque));
        var pixels = colour.Pixels;
        float hue = MainHue.Of(pixels);
        var inks = new ColorMap(Array.ConvertAll(Greys, grey => SKColor.FromHsl(hue, GreySaturation, grey)));
        var light = new float[pixels.Length];
        // Red is weighted more and blue less than usual, because both would otherwise become the same grey.
        for (int i = 0; i < light.Length; i++) light[i] = (0.42f * pixels[i].Red + 0.48f * pixels[i].Green + 0.10f * pixels[i].Blue) / 255;
        IncreaseContrast(light);

        float[] sorted = [.. light];
        Array.Sort(sorted);
        float dark = sorted[sorted.Length / 200], range = Math.Max(0.1f, sorted[^(sorted.Length / 200)] - dark);
        float middle = Math.Clamp((sorted[sorted.Length / 2] - dark) / range, 0.1f, 0.9f);
        float gamma = Math.Clamp(MathF.Log(0.55f) / MathF.Log(middle), 0.6f, 1.6f);
        for (int i = 0; i < light.Length; i++) pixels[i] = inks.At(MathF.Pow(Math.Clamp((light[i] - dark) / range, 0, 1), gamma));
        colour.Pixels = pixels;
        return Encode(colour);
    }

    // Increases the contrast to the surroundings, so that shapes are visible without their colours.
    private static void IncreaseContrast(float[] light)
    {
        const int cells = 20, cell = Size / cells;
        var around = new float[cells * cells];
        for (int i = 0; i < light.Length; i++) around[i / Size / cell * cells + i % Size / cell] += light[i] / (cell * cell);
        for (int i = 0; i < light.Length; i++)
        {
            float x = Math.Clamp((i % Size + 0.5f) / cell - 0.5f, 0, cells - 1.001f), y = Math.Clamp((i / Size + 0.5f) / cell - 0.5f, 0, cells - 1.001f);
            int at = (int)y * cells + (int)x;
            float tx = x % 1, ty = y % 1;
            float here = (around[at] * (1 - tx) + around[at + 1] * tx) * (1 - ty) + (around[at + cells] * (1 - tx) + around[at + cells + 1] * tx) * ty;
            light[i] += 0.45f * (light[i] - here);
        }
    }

    private static byte[] Encode(SKBitmap picture)
    {
        using var data = picture.Encode(SKEncodedImageFormat.Jpeg, Quality);
        return data.ToArray();
    }
}
