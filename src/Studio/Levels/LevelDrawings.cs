/*
 * Draws sheets for judging levels by eye: both sides next to each other, the same pair under
 * simulated colour-blindness, and single SVG drawings at two sizes. DrawForColourBlind builds on
 * DrawPair, while DrawDrawings needs only files and no level. The drawing methods return a bitmap
 * that the caller must dispose; Save writes one as PNG and leaves it open.
 */
namespace Twinsight.Studio;

/// <summary>Draws levels and single drawings for developers to look at.</summary>
internal static class LevelDrawings
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Draws both pictures of a level side by side, 1600 px wide, optionally with rings around the differences.</summary>
    public static SKBitmap DrawPair(PaintedLevel level, bool rings)
    {
        // Two pictures of 798 px leave 4 px of white between them. A point at x 800 lands at 399
        // on the left and at 802 + 399 = 1201 on the right.
        const float zoom = 798f / 1600;
        var pair = new SKBitmap(1600, 500);
        using var canvas = new SKCanvas(pair);
        canvas.Clear(SKColors.White);
        for (int side = 0; side < 2; side++)
        {
            float left = side * 802;
            using var picture = level.CreatePicture("AB"[side]);
            using var image = SKImage.FromBitmap(picture);
            canvas.DrawImage(image, new SKRect(left, 0, left + 798, 500), Smooth);
            if (!rings) continue;
            using var white = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 6, Color = SKColors.White, IsAntialias = true };
            using var red = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 3, Color = new SKColor(0xe0, 0x30, 0x30), IsAntialias = true };
            foreach (var sprite in level.Sprites)
            {
                // The radius is at least 26 px, so that rings around small differences stay
                // visible: a 40 px box would give only 15, while a 100 px box gives 30.
                float radius = Math.Max(26, Math.Max(sprite.Box.Width, sprite.Box.Height) * zoom / 2 + 5);
                var centre = new SKPoint(left + sprite.Box.MidX * zoom, (sprite.Box.MidY - Painter.FullArea.Top) * zoom);
                // The wider white ring goes first and leaves a light edge on both sides of the red
                // one, which then stands out on red surfaces too.
                canvas.DrawCircle(centre, radius, white);
                canvas.DrawCircle(centre, radius, red);
            }
        }
        return pair;
    }

    /// <summary>Draws both pictures as players with the common forms of colour-blindness see them, one pair below the other.</summary>
    public static SKBitmap DrawForColourBlind(PaintedLevel level)
    {
        using var pair = DrawPair(level, false);
        var sheet = new SKBitmap(pair.Width, pair.Height * ColourBlindness.All.Count);
        using var canvas = new SKCanvas(sheet);
        for (int i = 0; i < ColourBlindness.All.Count; i++)
        {
            using var seen = ColourBlindness.All[i].Simulate(pair);
            canvas.DrawBitmap(seen, 0, i * pair.Height, SKSamplingOptions.Default);
        }
        return sheet;
    }

    /// <summary>Draws single drawings in rows, each large and at 60 px, where it must still be recognizable.</summary>
    public static SKBitmap DrawDrawings(IReadOnlyList<string> files)
    {
        const int cell = 300;
        // Needs at least one file, as the row count divides by the columns. Seven files give 5
        // columns and 2 rows.
        int columns = Math.Min(5, files.Count), rows = (files.Count + columns - 1) / columns;
        var sheet = new SKBitmap(columns * cell, rows * cell);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(new SKColor(0xd9, 0xcf, 0xbd));
        var light = new SceneLight(SKColors.White, SKColors.Black, SKColors.White, SKColors.White, 0, 0, 0);
        for (int i = 0; i < files.Count; i++)
        {
            string svg = Colours.Apply(File.ReadAllText(files[i]), new Dictionary<string, string>(), light, 0, 0);
            var drawing = new Drawing(svg);
            // Centre and size within the cell: the large one spans 10 to 290, the small one 238 to
            // 298, painted later and so on top.
            foreach (var (x, y, size) in new[] { (150, 150, 280), (268, 268, 60) })
            {
                // Transforms reach the drawing in reverse order: its centre moves to the origin,
                // then it is scaled, then put in place. Without Save and Restore they would add up
                // from one drawing to the next.
                canvas.Save();
                canvas.Translate(i % columns * cell + x, i / columns * cell + y);
                canvas.Scale(size / Math.Max(drawing.Box.Width, drawing.Box.Height));
                canvas.Translate(-drawing.Box.MidX, -drawing.Box.MidY);
                drawing.Paint(canvas);
                canvas.Restore();
            }
        }
        return sheet;
    }

    public static void Save(SKBitmap picture, string file)
    {
        // The full path gives even a bare file name a folder; only a root has none.
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
