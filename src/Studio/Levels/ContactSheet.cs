/*
 * Paints a wall with side A of each level as a framed print and the level's name underneath. Paint
 * derives the grid from the number of levels and calls PaintWall first, because that covers the
 * whole canvas. It then paints and hangs one level at a time; the caller owns the returned bitmap.
 */
namespace Twinsight.Studio;

/// <summary>All levels on one wall, each a framed print with its name below.</summary>
internal static class ContactSheet
{
    private const int PrintWidth = 520, PrintHeight = 325, Mount = 16, Frame = 7, Gap = 46, Caption = 40, Border = 90;

    public static SKBitmap Paint(IReadOnlyList<LevelSource> levels)
    {
        // A little wider than high.
        int columns = Math.Max(1, (int)Math.Ceiling(Math.Sqrt(levels.Count * 1.1)));
        // With eight levels, the root of 8.8 is rounded up to 3 and then made 4, which gives 2
        // rows.
        if (columns % 2 == 1 && levels.Count > 1) columns++; // the two hours of a picture hang side by side
        int rows = (levels.Count + columns - 1) / columns;
        int cellWidth = PrintWidth + 2 * (Mount + Frame) + Gap, cellHeight = PrintHeight + 2 * (Mount + Frame) + Gap + Caption;
        // The last column and row need no gap behind them, and the border goes on both sides: 4
        // columns of 612 px give 2448 - 46 + 180 = 2582 px.
        var wall = new SKBitmap(columns * cellWidth - Gap + 2 * Border, rows * cellHeight - Gap + 2 * Border);
        using var canvas = new SKCanvas(wall);
        PaintWall(canvas, wall.Width, wall.Height);

        using var face = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-Regular.ttf")) ?? SKTypeface.Default;
        using var font = new SKFont(face, 21);
        using var ink = new SKPaint { Color = new SKColor(0xf3, 0xe4, 0xcb, 0xd0), IsAntialias = true };
        for (int i = 0; i < levels.Count; i++)
        {
            var level = Level.Paint(Scene.Read(levels[i]));
            using var picture = level.Side('A');
            // The place of the picture alone, 113 px in to leave room for border, frame and mount.
            // With 4 columns, i = 5 starts at x 725, y 570.
            var place = SKRect.Create(Border + Frame + Mount + i % columns * cellWidth, Border + Frame + Mount + i / columns * cellHeight, PrintWidth, PrintHeight);
            Hang(canvas, picture, place);
            canvas.DrawText(levels[i].Name.Replace('-', ' '), place.MidX, place.Bottom + Mount + Frame + 36, SKTextAlign.Center, font, ink);
        }
        return wall;
    }

    private static void PaintWall(SKCanvas canvas, int width, int height)
    {
        var lamp = new SKPoint(width * 0.35f, height * 0.2f);
        using var shader = SKShader.CreateRadialGradient(lamp, Math.Max(width, height), [new SKColor(0x4f, 0x6f, 0x72), new SKColor(0x24, 0x33, 0x4a)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(0, 0, width, height, paint);
    }

    private static void Hang(SKCanvas canvas, SKBitmap picture, SKRect place)
    {
        // SKRect is a struct, so inflating these copies leaves place as it is for the picture.
        var mount = place;
        mount.Inflate(Mount, Mount);
        var frame = mount;
        frame.Inflate(Frame, Frame);
        using var shadow = SKImageFilter.CreateDropShadow(8, 14, 12, 12, new SKColor(0x10, 0x12, 0x28, 0xa0));
        using var wood = new SKPaint { Color = new SKColor(0xc9, 0x95, 0x62), ImageFilter = shadow, IsAntialias = true };
        using var paper = new SKPaint { Color = new SKColor(0xff, 0xfa, 0xf0), IsAntialias = true };
        // Painted from the outside in, as each layer covers the middle of the one before. Only the
        // wood paint carries the shadow filter.
        canvas.DrawRoundRect(frame, 3, 3, wood);
        canvas.DrawRect(mount, paper);
        using var image = SKImage.FromBitmap(picture);
        canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
