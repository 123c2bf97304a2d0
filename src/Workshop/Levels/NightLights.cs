namespace Twinsight.Workshop.Levels;

/// <summary>Paints the glowing parts of things for darkness: lamps as a whole, and only the windows of houses.</summary>
internal sealed class NightLights(Painter painter)
{
    // Things with at least this much light glow as a whole. Of others, only parts in the colour of lamplight glow.
    private const float Whole = 0.5f;

    // The blur radius of two halos: a wide one that lights up the surroundings, and a narrow one around the lights.
    private static readonly float[] Halos = [18, 7];

    private static readonly SKColor Lamplight = new(0xFF, 0xE0, 0x8A);

    public static bool Shines(Put put) => put.Look.Lit > 0;

    /// <summary>Paints the lights with a soft halo. Things in front of a light hide it.</summary>
    /// <param name="area">The area in pixels.</param>
    public SKBitmap Paint(SKRectI area, IEnumerable<Put> puts)
    {
        var info = new SKImageInfo(area.Width, area.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var lights = new SKBitmap(info);
        using (var canvas = new SKCanvas(lights))
        {
            canvas.Clear();
            canvas.Translate(-area.Left, -area.Top);
            canvas.Scale(painter.Fineness);
            using var hide = new SKPaint { BlendMode = SKBlendMode.DstOut };
            foreach (var put in puts)
            {
                painter.DrawPlain(canvas, put, put.Look.Lit < Whole ? hide : null);
                if (put.Look.Lit is > 0 and < Whole) DrawWindows(canvas, put);
            }
        }
        var picture = new SKBitmap(info);
        using var all = new SKCanvas(picture);
        all.Clear();
        foreach (float reach in Halos)
        {
            using var blur = SKImageFilter.CreateBlur(reach * painter.Fineness, reach * painter.Fineness);
            using var halo = new SKPaint { ImageFilter = blur };
            all.DrawBitmap(lights, 0, 0, SKSamplingOptions.Default, halo);
        }
        all.DrawBitmap(lights, 0, 0, SKSamplingOptions.Default);
        return picture;
    }

    private void DrawWindows(SKCanvas canvas, Put put)
    {
        // Windows are blue in daylight, so they get the colour of lamplight here.
        var lit = put with { Colours = $"{put.Colours};pane:{Colours.Text(Lamplight)}", Look = put.Look with { Lit = 1, Haze = 0 } };
        using var drawing = new Drawing(Colours.CreateMask(painter.Text(lit), IsLamplight));
        using var bright = SKColorFilter.CreateLumaColor();
        using var yellow = SKColorFilter.CreateBlendMode(Lamplight, SKBlendMode.SrcIn);
        using var filter = SKColorFilter.CreateCompose(yellow, bright);
        using var paint = new SKPaint { ColorFilter = filter };
        Painter.DrawAt(canvas, drawing, put.Matrix, paint);
    }

    private static bool IsLamplight(SKColor color) => color is { Red: >= 0xF6, Green: >= 0xC8 and <= 0xF2, Blue: >= 0x58 and <= 0xC0 };
}
