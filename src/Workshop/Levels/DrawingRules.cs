using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Workshop.Levels;

/// <summary>The rules that a single drawing must keep to fit into any scene.</summary>
internal static class DrawingRules
{
    private const int Border = 24;

    // The lowest opacity, of 255, that counts as painted: a halo may fade out across the edge.
    private const int Faint = 40;

    /// <param name="puts">All uses of one drawing, which may differ in colours and optional parts.</param>
    public static IEnumerable<string> Check(Painter painter, IGrouping<string, Put> puts)
    {
        string name = Path.GetFileName(puts.Key), text = painter.Text(puts.First());
        foreach (string unwanted in new[] { "<text", "<filter", "<image", "style=" })
            if (text.Contains(unwanted, StringComparison.Ordinal)) yield return $"{name} uses {unwanted}, which looks different here than in a browser";

        foreach (var put in puts.DistinctBy(static put => put.Colours))
            if (OptionalParts.FindCrossingParts(painter, put) is var (one, other)) yield return $"{name} shows '{one}' and '{other}' on top of each other: switch one of them off";

        var box = new Drawing(text).Box;
        var needed = box;
        foreach (var put in puts.DistinctBy(p => p.Colours))
            if (FindPaintedArea(painter, put) is { IsEmpty: false } outside) needed.Union(outside);
        if (needed != box) yield return $"{name} reaches outside its viewBox: use viewBox=\"{needed.Left} {needed.Top} {needed.Width} {needed.Height}\"";
    }

    // Returns the area around the viewBox on which the drawing paints, as far as the picture shows it.
    private static SKRect FindPaintedArea(Painter painter, Put put)
    {
        var drawing = new Drawing(painter.Text(put), Border);
        using var around = new SKBitmap(
            new SKImageInfo((int)MathF.Ceiling(drawing.Box.Width), (int)MathF.Ceiling(drawing.Box.Height), SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(around))
        {
            canvas.Translate(-drawing.Box.Left, -drawing.Box.Top);
            drawing.Paint(canvas);
        }
        // Half a pixel of a smooth edge is allowed.
        var inside = SKRectI.Create(Border - 1, Border - 1, around.Width - 2 * Border + 2, around.Height - 2 * Border + 2);
        var painted = SKRect.Empty;
        var pixels = around.GetPixelSpan();
        for (int y = 0; y < around.Height; y++)
            for (int x = 0; x < around.Width; x++)
            {
                if (inside.Contains(x, y))
                {
                    x = inside.Right - 1;
                    continue;
                }
                if (pixels[y * around.RowBytes + x * 4 + 3] < Faint) continue;
                var pixel = SKRect.Create(drawing.Box.Left + x, drawing.Box.Top + y, 1, 1);
                if (!put.Matrix.MapRect(pixel).IntersectsWith(painter.Canvas)) continue;
                if (painted.IsEmpty) painted = pixel;
                else painted.Union(pixel);
            }
        return painted;
    }
}
