using Twinsight.Engine;

namespace Twinsight.Workshop.Levels;

/// <summary>The small square pictures that stand for a level in menus: in colour when it can be played, in grey until then.</summary>
public static class LevelPreview
{
    /// <summary>Width and height in pixels: a menu's cell on a large screen.</summary>
    public const int Size = 400;

    private const int Quality = 90;

    // How light the greys are, from what never gets black to the paper, and how much they have of the picture's hue.
    private static readonly float[] Greys = [48, 66, 82, 95];
    private const float Touch = 35;

    /// <summary>Paints the scene's square as picture A shows it.</summary>
    /// <param name="drawings">Those of the same picture, if there are several levels of it to paint.</param>
    public static byte[] Paint(Scene scene, ParallelOptions? work = null, PictureDrawings? drawings = null)
    {
        using var painter = new Painter(scene, work, shared: drawings);
        using var small = painter.PaintSmall(scene.Preview, Size, d => scene.Differences[d].Side == 'A');
        return Encode(small);
    }

    /// <summary>The same picture in greys with a touch of its main hue, as if printed with one ink. Night and day come out equally light.</summary>
    public static byte[] Grey(byte[] preview)
    {
        using var colour = SKBitmap.Decode(preview, new SKImageInfo(Size, Size, SKColorType.Bgra8888, SKAlphaType.Opaque));
        var pixels = colour.Pixels;
        float hue = MainHue.Of(pixels);
        var inks = new ColorMap(Array.ConvertAll(Greys, grey => SKColor.FromHsl(hue, Touch, grey)));
        var light = new float[pixels.Length];
        // Red things come forward and blue ones step back, or both would end in the same grey.
        for (int i = 0; i < light.Length; i++) light[i] = (0.42f * pixels[i].Red + 0.48f * pixels[i].Green + 0.10f * pixels[i].Blue) / 255;
        Deepen(light);

        float[] sorted = [.. light];
        Array.Sort(sorted);
        float dark = sorted[sorted.Length / 200], range = Math.Max(0.1f, sorted[^(sorted.Length / 200)] - dark);
        float middle = Math.Clamp((sorted[sorted.Length / 2] - dark) / range, 0.1f, 0.9f);
        float gamma = Math.Clamp(MathF.Log(0.55f) / MathF.Log(middle), 0.6f, 1.6f);
        for (int i = 0; i < light.Length; i++) pixels[i] = inks.At(MathF.Pow(Math.Clamp((light[i] - dark) / range, 0, 1), gamma));
        colour.Pixels = pixels;
        return Encode(colour);
    }

    // What is lighter than its surroundings gets lighter still: shapes stand apart without their colours.
    private static void Deepen(float[] light)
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
