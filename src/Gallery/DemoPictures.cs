namespace Twinsight.Gallery;

/// <summary>Small pictures painted on the spot, for pages that need some.</summary>
internal static class DemoPictures
{
    private static readonly uint[] Skies = [0xFF8FD3F4, 0xFFFFC9A0, 0xFFB9A6F0, 0xFFF7B5C6, 0xFF9FE0C8, 0xFFFFE08A, 0xFFC7D8E8];

    /// <summary>The same house at different times, for pages that need many pictures.</summary>
    public static IReadOnlyList<Texture> Landscapes() => Array.ConvertAll(Skies, Landscape);

    /// <summary>A house on a hill, 400 × 400.</summary>
    public static Texture Landscape(uint sky = 0xFF8FD3F4)
    {
        using var surface = SKSurface.Create(new SKImageInfo(400, 400));
        var canvas = surface.Canvas;
        using var paint = new SKPaint { IsAntialias = true };
        void Disc(uint color, float x, float y, float radius)
        {
            paint.Color = new SKColor(color);
            canvas.DrawCircle(x, y, radius, paint);
        }
        void Block(uint color, float x, float y, float width, float height, float radius = 0)
        {
            paint.Color = new SKColor(color);
            canvas.DrawRoundRect(x, y, width, height, radius, radius, paint);
        }
        canvas.Clear(new SKColor(sky));
        Disc(0xFFFFD36B, 320, 80, 42);
        for (int i = 0; i < 3; i++) Disc(0xFFFFFFFF, 60 + i * 34, 90 - i % 2 * 14, 24);
        Disc(0xFF7CC576, 90, 520, 260);
        Disc(0xFF5DAF62, 340, 560, 270);
        Block(0xFFFFF3E4, 130, 210, 130, 110, 6);
        using (var roof = SKPath.ParseSvgPathData("M112 220L195 140L278 220Z"))
        {
            paint.Color = new SKColor(0xFFEE4C2E);
            canvas.DrawPath(roof, paint);
        }
        Block(0xFF0D8F81, 180, 260, 34, 60, 6);
        Block(0xFF5BBCF0, 145, 235, 26, 26, 4);
        Block(0xFF5BBCF0, 222, 235, 26, 26, 4);
        Block(0xFF8A5A3B, 322, 240, 16, 80, 6);
        Disc(0xFF3E9150, 330, 215, 46);
        foreach (var (x, y) in new[] { (315, 205), (345, 195), (338, 230) }) Disc(0xFFDB2F59, x, y, 7);
        return new Texture(surface.Snapshot());
    }

    /// <summary>An icon as a picture that a server would send.</summary>
    public static Texture OfIcon(string name)
    {
        const int size = 400;
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        using var paint = new SKPaint { IsAntialias = true };
        if (Icons.Get(name) is { } icon) icon.Draw(surface.Canvas, new SKRect(0, 0, icon.Size.X, icon.Size.Y), new SKRect(0, 0, size, size), paint);
        return new Texture(surface.Snapshot());
    }

    /// <summary>A wooden frame to be drawn in nine parts.</summary>
    public static Texture Frame()
    {
        using var surface = SKSurface.Create(new SKImageInfo(96, 96));
        var canvas = surface.Canvas;
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (color, inset, radius) in new (uint, float, float)[] { (0xFFC08A58, 0, 24), (0xFFF0C9A0, 4, 20), (0xFFDDA877, 16, 12),
            (0xFFFFF7EE, 20, 8) })
        {
            paint.Color = new SKColor(color);
            canvas.DrawRoundRect(inset, inset, 96 - inset * 2, 96 - inset * 2, radius, radius, paint);
        }
        return new Texture(surface.Snapshot()) { Border = new(30) };
    }
}
