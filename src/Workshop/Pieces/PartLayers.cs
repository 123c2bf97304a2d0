using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Pieces;

/// <summary>A part painted by itself on a transparent background, including areas that other parts may hide.</summary>
/// <param name="Shadow">The part's shadow on the parts behind it; null for none.</param>
/// <param name="Lines">The line drawing that the player fills; null for parts that aren't pieces.</param>
internal sealed record PartLayers(PicturePart Part, Layer Whole, Layer? Shadow, Layer? Lines)
{
    public static PartLayers Paint(Painter painter, PicturePart part, IReadOnlyList<Put> puts)
    {
        Put[] alone = [.. puts.Select(put => put with { Look = put.Look with { Cast = 0, Reflect = 0 } })];
        var area = AreaOf(painter, alone);
        using var painted = painter.Paint(area, alone, SKColors.Transparent);
        var whole = Layer.Cut(painted, area) ?? throw new InvalidDataException($"{part.Name} is invisible: it is completely outside the picture");
        return new PartLayers(part, whole, PaintShadow(painter, puts), part.Kind == PartKind.Piece ? LineDrawing.Trace(whole) : null);
    }

    private static SKRectI AreaOf(Painter painter, IEnumerable<Put> puts)
    {
        var area = SKRect.Empty;
        foreach (var put in puts)
        {
            if (area.IsEmpty) area = painter.Bounds(put);
            else area.Union(painter.Bounds(put));
        }
        area.Inflate(6, 6);
        var pixels = SKRectI.Ceiling(area);
        // The intersection of rectangles that don't touch would have a negative size.
        return pixels.IntersectsWith(PiecePicture.Canvas) ? SKRectI.Intersect(pixels, PiecePicture.Canvas) : SKRectI.Create(1, 1);
    }

    private static Layer? PaintShadow(Painter painter, IReadOnlyList<Put> puts)
    {
        Put[] casting = [.. puts.Where(put => put.Look.Cast > 0)];
        if (casting.Length == 0) return null;
        var area = AreaOf(painter, casting);
        using var shadow = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(shadow))
        {
            canvas.Clear(SKColors.White);
            canvas.Translate(-area.Left, -area.Top);
            foreach (var put in casting) painter.DrawShadow(canvas, put);
        }
        // The game draws shadows over the picture instead of multiplying the colours. On a ground of medium brightness, both look the same.
        const float ground = 0.7f;
        shadow.Pixels = Array.ConvertAll(shadow.Pixels, c =>
        {
            int least = Math.Min(c.Red, Math.Min(c.Green, c.Blue)), dark = 255 - least;
            byte Channel(byte value) => (byte)(ground * 255 * (value - least) / dark);
            return dark == 0 ? SKColor.Empty : new SKColor(Channel(c.Red), Channel(c.Green), Channel(c.Blue), (byte)dark);
        });
        return Layer.Cut(shadow, area);
    }
}

/// <summary>A picture and its position on the canvas.</summary>
internal sealed record Layer(SKRectI Box, SKBitmap Picture)
{
    /// <summary>Cuts out the visible part of a painted area; null if nothing is visible.</summary>
    public static Layer? Cut(SKBitmap painted, SKRectI area)
    {
        int left = painted.Width, top = painted.Height, right = -1, bottom = -1;
        var pixels = painted.GetPixelSpan();
        for (int y = 0; y < painted.Height; y++)
            for (int x = 0; x < painted.Width; x++)
            {
                if (pixels[y * painted.RowBytes + x * 4 + 3] < 3) continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x);
                top = Math.Min(top, y);
                bottom = y;
            }
        if (right < 0) return null;
        var box = new SKRectI(left, top, right + 1, bottom + 1);
        using var part = new SKBitmap();
        painted.ExtractSubset(part, box);
        var picture = part.Copy();
        box.Offset(area.Left, area.Top);
        return new Layer(box, picture);
    }
}
