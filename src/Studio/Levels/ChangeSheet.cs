/*
 * Lays out pairs of small cut-outs, the two sides of a difference next to each other, in a grid
 * with a label under each pair. Both Draw methods only prepare labels, boxes and a delegate that
 * supplies one cut-out; Paint does the layout and calls the delegate twice per cell. Paint
 * disposes each cut-out it gets, and the caller of Draw owns the finished sheet.
 */
using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>Draws a table of differences: each as it looks in both pictures, with its surroundings.</summary>
internal static class ChangeSheet
{
    private const int View = 260, Side = 124, Columns = 6, CellWidth = 2 * Side + 10, CellHeight = Side + 18;

    /// <summary>Draws the differences of a level, slightly larger than in the game.</summary>
    public static SKBitmap Draw(PaintedLevel level)
    {
        using SKBitmap a = level.CreatePicture('A'), b = level.CreatePicture('B');
        return Paint([.. level.Sprites.Select(s => ($"{s.Difference.Name} {s.Difference.Kind}", s.Box))], (_, area, side) =>
        {
            // The subset shares its pixels with a or b, so both must live until Paint has
            // returned.
            var part = new SKBitmap();
            // Boxes count from FullArea.Top but bitmap rows from 0. The area is a struct copy, so
            // Paint's own value stays unchanged.
            area.Offset(0, -Painter.FullArea.Top);
            (side == 0 ? a : b).ExtractSubset(part, area);
            return part;
        });
    }

    /// <summary>Draws all changes that generated levels of a picture may use.</summary>
    public static SKBitmap Draw(Scene scene, ChangeEvaluator evaluator, IReadOnlyList<Change> changes) =>
        Paint([.. changes.Select(c => ($"{c.Noticeability} {scene.Puts[c.Thing].Drawing} {c}", c.Box))],
            (i, area, side) => evaluator.Paint(changes[i], area, side == 1));

    private static SKBitmap Paint(IReadOnlyList<(string Label, SKRectI Box)> cells, Func<int, SKRectI, int, SKBitmap> paint)
    {
        int rows = (cells.Count + Columns - 1) / Columns;
        var sheet = new SKBitmap(Columns * CellWidth, Math.Max(1, rows) * CellHeight);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(SKColors.White);
        using var face = ContactSheet.OpenFace();
        using var font = new SKFont(face, 12);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        for (int i = 0; i < cells.Count; i++)
        {
            var (label, box) = cells[i];
            int x = i % Columns * CellWidth, y = i / Columns * CellHeight;
            var full = Painter.FullArea;
            // Centres the 260 px view on the box and pushes it back inside at an edge: with Left 0
            // and MidX 40, -90 becomes 0. Math.Clamp throws if the picture is smaller than the
            // view.
            var area = SKRectI.Create(Math.Clamp(box.MidX - View / 2, full.Left, full.Right - View),
                Math.Clamp(box.MidY - View / 2, full.Top, full.Bottom - View), View, View);
            for (int side = 0; side < 2; side++)
            {
                using var part = paint(i, area, side);
                using var image = SKImage.FromBitmap(part);
                canvas.DrawImage(image, SKRect.Create(x + side * (Side + 1), y, Side, Side), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            }
            canvas.DrawText(label[..Math.Min(42, label.Length)], x, y + Side + 12, SKTextAlign.Left, font, ink);
        }
        return sheet;
    }
}
