using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Twinsight.Workshop.Levels;

/// <summary>Paints a scene or a part of it, with any selection of its differences.</summary>
/// <remarks>The loaded drawings take many megabytes, so code that runs on players' computers must dispose the painter.</remarks>
/// <param name="work">Limits the number of cores and can cancel the work; by default, all cores are used.</param>
/// <param name="fineness">The number of pixels per unit of the canvas. All areas are in pixels.</param>
/// <param name="shared">Drawings for several levels of the same picture, which aren't disposed with the painter.</param>
public sealed class Painter(Scene scene, ParallelOptions? work = null, float fineness = 1, PictureDrawings? shared = null) : IDisposable
{
    /// <summary>The whole picture in units of the canvas: the 1600 x 900 of a level, plus 50 above and below.</summary>
    public static readonly SKRectI FullArea = new(0, -50, 1600, 950);

    // Pictures are painted at double size first, so that edges stay sharp after the final effects have moved them.
    private const int Scale = 2;

    // The height of the bands in which a picture is painted. Bands overlap by some rows, which are painted twice.
    private const int BandHeight = 80;

    private readonly ParallelOptions _work = work ?? new ParallelOptions();
    private readonly SKMatrix _toPixels = SKMatrix.CreateScale(fineness, fineness);
    private readonly PictureDrawings _drawings = shared ?? new PictureDrawings();

    public float Fineness => fineness;

    /// <summary>The whole picture in pixels.</summary>
    public SKRectI Frame { get; } = SKRectI.Round(SKMatrix.CreateScale(fineness, fineness).MapRect(scene.Canvas));

    /// <summary>The visible part of the scene, in its units.</summary>
    internal SKRectI Canvas => scene.Canvas;

    /// <summary>Loads all drawings on all cores.</summary>
    public void Preload() => Preload(scene.Puts);

    private void Preload(IEnumerable<Put> puts)
    {
        // Each drawing is loaded only once, and cores take them one at a time: a core that waits for another's drawing does nothing.
        var drawings = puts.DistinctBy(Key);
        Parallel.ForEach(Partitioner.Create(drawings, EnumerablePartitionerOptions.NoBuffering), _work, put => Load(put));
    }

    /// <summary>Returns the area that a thing covers, including its shadow and reflection, before the picture is mirrored.</summary>
    public SKRect Bounds(Put put)
    {
        var box = BoxOf(put);
        var bounds = put.Matrix.MapRect(box);
        if (put.Look.Cast > 0) bounds.Union(ShadowMatrix(put).MapRect(box));
        if (put.Look.Reflect > 0) bounds.Union(MirrorMatrix(put).MapRect(box));
        return bounds;
    }

    /// <summary>Returns the area that a difference may change.</summary>
    public SKRectI DifferenceArea(int difference)
    {
        var area = SKRect.Empty;
        foreach (var put in scene.Puts)
        {
            if (put.Difference != difference) continue;
            var bounds = Bounds(put);
            if (area.IsEmpty) area = bounds;
            else area.Union(bounds);
        }
        area.Inflate(12, 12);
        var pixels = SKRectI.Ceiling(_toPixels.MapRect(area));
        pixels.Intersect(Frame);
        return scene.IsMirrored ? Mirror(pixels) : pixels;
    }

    /// <summary>Paints an area of the scene with the differences for which <paramref name="on"/> returns true.</summary>
    public SKBitmap Paint(SKRectI area, Func<int, bool> on)
    {
        var shown = scene.Puts.Where(p => p.Difference < 0 || on(p.Difference) == p.New);
        if (!scene.IsMirrored) return Paint(area, shown);
        var picture = Paint(Mirror(area), shown);
        // Mirrored after painting, so that both pictures of a level have the same grain everywhere.
        var rows = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        int stride = picture.RowBytes / sizeof(uint);
        for (int y = 0; y < picture.Height; y++) rows.Slice(y * stride, picture.Width).Reverse();
        return picture;
    }

    /// <summary>Returns the position of an area after the picture is mirrored.</summary>
    internal SKRectI Mirror(SKRectI area) => new(Frame.Right - area.Right, area.Top, Frame.Right - area.Left, area.Bottom);

    /// <summary>Paints an area with only the given things. The result is never mirrored.</summary>
    public SKBitmap Paint(SKRectI area, IEnumerable<Put> puts) => Paint(area, puts, scene.Light.Haze);

    /// <summary>Paints an area with only the given things, on a background of any colour or a transparent one.</summary>
    internal SKBitmap Paint(SKRectI area, IEnumerable<Put> puts, SKColor ground)
    {
        const int margin = FinalEffects.Margin;
        bool isOpaque = ground.Alpha == 255;
        var shown = puts.Select(p => (Put: p, Bounds: Bounds(p))).ToArray();
        var picture = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Bgra8888, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        // Painted in bands, each on its own core, because the whole area at double size would take more memory than anything else in the game.
        int bands = Math.Max(1, area.Height / BandHeight);
        Parallel.For(0, bands, _work, i =>
        {
            var band = area with { Top = area.Top + area.Height * i / bands, Bottom = area.Top + area.Height * (i + 1) / bands };
            var seen = SKRectI.Inflate(band, margin, margin);
            using var raw = new SKBitmap(new SKImageInfo(seen.Width * Scale, seen.Height * Scale, SKColorType.Bgra8888, SKAlphaType.Premul));
            using var canvas = new SKCanvas(raw);
            canvas.Clear(ground);
            canvas.Scale(Scale);
            canvas.Translate(-seen.Left, -seen.Top);
            canvas.Concat(_toPixels);
            var clip = _toPixels.Invert().MapRect(seen);
            foreach (var (put, bounds) in shown)
            {
                _work.CancellationToken.ThrowIfCancellationRequested();
                if (bounds.IntersectsWith(clip)) Draw(canvas, put, clip);
            }
            FinalEffects.Apply(raw, band, Frame, picture, band.Top - area.Top);
        });
        return picture;
    }

    /// <summary>
    /// Paints an area directly in a small size, without brush marks, which would be invisible. The area is that before the picture is mirrored.
    /// </summary>
    /// <remarks>Loading drawings takes the most time, so only those visible in the area are loaded.</remarks>
    public SKBitmap PaintSmall(SKRectI area, int width, Func<int, bool> on)
    {
        SKRect clip = area;
        var shown = scene.Puts.Where(put => (put.Difference < 0 || on(put.Difference) == put.New) && Bounds(put).IntersectsWith(clip)).ToArray();
        Preload(shown);
        var small = new SKBitmap(new SKImageInfo(width, width * area.Height / area.Width, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(small);
        canvas.Clear(scene.Light.Haze);
        if (scene.IsMirrored) canvas.Scale(-1, 1, width / 2f, 0);
        canvas.Scale((float)width / area.Width);
        canvas.Translate(-area.Left, -area.Top);
        foreach (var put in shown)
        {
            _work.CancellationToken.ThrowIfCancellationRequested();
            Draw(canvas, put, clip);
        }
        return small;
    }

    public void Dispose()
    {
        if (shared == null) _drawings.Dispose();
    }

    /// <summary>Returns the text of a placed drawing, with its colours inserted.</summary>
    public string Text(Put put)
    {
        var colours = new Dictionary<string, string>(scene.Palette);
        var own = Colours.ParseList(put.Colours);
        // The palette's light and shade variants belong to its own colour, so they must not be used with another one.
        foreach (string key in own.Keys)
        {
            colours.Remove($"{key}-l");
            colours.Remove($"{key}-d");
        }
        // A value may be the name of a palette colour.
        foreach (var (key, value) in own) colours[key] = scene.Palette.GetValueOrDefault(value, value);
        return Colours.Apply(Source(put), colours, scene.Light, put.Look.Haze, put.Look.Lit);
    }

    /// <summary>Returns every variable of a placed drawing with its current value.</summary>
    internal Dictionary<string, string> Variables(Put put)
    {
        var own = Colours.ParseList(put.Colours);
        var variables = new Dictionary<string, string>();
        foreach (var (name, fallback) in Colours.FindVariables(Source(put)))
        {
            string now = own.GetValueOrDefault(name) ?? scene.Palette.GetValueOrDefault(name) ?? fallback;
            variables.TryAdd(name, scene.Palette.GetValueOrDefault(now, now));
        }
        return variables;
    }

    internal string Source(Put put) => _drawings.Texts.GetOrAdd(put.File, File.ReadAllText);

    private static (string, string?, float, float) Key(Put put) => (put.File, put.Colours, put.Look.Haze, put.Look.Lit);

    private Drawing Load(Put put) =>
        _drawings.Drawings.GetOrAdd(Key(put), _ => new Lazy<Drawing>(() => Read(put, static (painter, put) => new Drawing(painter.Text(put))))).Value;

    /// <summary>Returns the viewBox of a thing's drawing without loading the whole drawing.</summary>
    internal SKRect BoxOf(Put put) => _drawings.Boxes.GetOrAdd(put.File, _ => Read(put, static (painter, put) => Drawing.FindBox(painter.Source(put))));

    private T Read<T>(Put put, Func<Painter, Put, T> read)
    {
        try
        {
            return read(this, put);
        }
        catch (InvalidDataException e)
        {
            throw new InvalidDataException($"{scene.Name}: {Path.GetFileName(put.File)}: {e.Message}", e);
        }
    }

    // Returns the matrix for a reflection in still water: the thing upside down below its anchor.
    private static SKMatrix MirrorMatrix(Put put) => SKMatrix.CreateScale(1, -0.6f, 0, put.Matrix.TransY).PreConcat(put.Matrix);

    // Returns the matrix for a shadow on the ground, where the thing's height becomes a shift in the direction of the sunlight.
    private SKMatrix ShadowMatrix(Put put)
    {
        var flat = SKMatrix.Identity;
        flat.SkewX = -scene.Light.SunX;
        flat.ScaleY = -scene.Light.SunY;
        float x = put.Matrix.TransX, y = put.Matrix.TransY;
        return SKMatrix.CreateTranslation(x, y).PreConcat(flat).PreConcat(SKMatrix.CreateTranslation(-x, -y)).PreConcat(put.Matrix);
    }

    private void Draw(SKCanvas canvas, Put put, SKRect clip)
    {
        var drawing = Load(put);
        var look = put.Look;
        if (look.Cast > 0) DrawShadow(canvas, put);
        if (look.Reflect > 0)
        {
            using var faint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(look.Reflect * 255)) };
            DrawAt(canvas, drawing, MirrorMatrix(put), faint);
        }
        var box = put.Matrix.MapRect(drawing.Box);
        box.Inflate(4, 4);
        bool layer = look.Form > 0 || look.Opacity < 1 || put.Blend != SKBlendMode.SrcOver;
        if (layer)
        {
            var part = box;
            part.Intersect(clip);
            using var over = new SKPaint { BlendMode = put.Blend, Color = SKColors.White.WithAlpha((byte)(look.Opacity * 255)) };
            canvas.SaveLayer(part, over);
        }
        DrawAt(canvas, drawing, put.Matrix, null);
        if (look.Form > 0) DrawLightAndShade(canvas, box, look.Form);
        if (layer) canvas.Restore();
    }

    internal void DrawShadow(SKCanvas canvas, Put put)
    {
        var colour = scene.IsCutOut ? scene.Light.Shade.WithAlpha((byte)(put.Look.Cast * 255)) : Colours.Mix(SKColors.White, scene.Light.Shade, put.Look.Cast);
        using var filter = SKColorFilter.CreateBlendMode(colour, SKBlendMode.SrcIn);
        using var dark = new SKPaint { BlendMode = scene.IsCutOut ? SKBlendMode.SrcOver : SKBlendMode.Multiply, ColorFilter = filter };
        DrawAt(canvas, Load(put), ShadowMatrix(put), dark);
    }

    // Applies the same light to all things: warmer at the upper left, cooler at the lower right.
    private void DrawLightAndShade(SKCanvas canvas, SKRect box, float form)
    {
        var from = new SKPoint(box.Left + 4, box.Top + 4);
        var way = new SKPoint((box.Width - 8) * 0.6f, box.Height - 8);
        // Gradients have only two colours, so that Skia doesn't have to search for the right pair at each pixel.
        using var coolShader = SKShader.CreateLinearGradient(from + ScaleVector(way, 0.4f), from + way,
            [SKColors.White, Colours.Mix(SKColors.White, scene.Light.Shade, 0.45f * form)], null, SKShaderTileMode.Clamp);
        using var cool = new SKPaint { BlendMode = SKBlendMode.Modulate, Shader = coolShader };
        using var warmShader = SKShader.CreateLinearGradient(from, from + ScaleVector(way, 0.45f),
            [scene.Light.Light.WithAlpha((byte)(75 * form)), scene.Light.Light.WithAlpha(0)], null, SKShaderTileMode.Clamp);
        using var warm = new SKPaint { BlendMode = SKBlendMode.SrcATop, Shader = warmShader };
        canvas.DrawRect(box, cool);
        canvas.DrawRect(box, warm);
    }

    private static SKPoint ScaleVector(SKPoint way, float share) => new(way.X * share, way.Y * share);

    /// <summary>Draws a thing without light and shadow.</summary>
    internal void DrawPlain(SKCanvas canvas, Put put, SKPaint? paint = null) => DrawAt(canvas, Load(put), put.Matrix, paint);

    internal static void DrawAt(SKCanvas canvas, Drawing drawing, SKMatrix matrix, SKPaint? paint)
    {
        canvas.Save();
        canvas.Concat(matrix);
        drawing.Paint(canvas, paint);
        canvas.Restore();
    }
}
