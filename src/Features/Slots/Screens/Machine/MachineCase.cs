namespace Twinsight.Slots;

/// <summary>The case of the slot machine without its moving parts: lacquer and brass, lit from the upper left.</summary>
internal sealed class MachineCase : ThemedDrawing
{
    private static readonly SKColor Brass = new(0xFF, 0xC0, 0x43), Shine = new(0xFF, 0xF4, 0xC6);
    private static readonly SKColor Bronze = new(0xA8, 0x5A, 0x1E), Red = new(0xC9, 0x3C, 0x21);

    // Polished metal has striped reflections.
    private static readonly SKColor[] Metal =
        [new(0xE0, 0x94, 0x2C), new(0xFF, 0xE4, 0x94), Shine, Brass, new(0xE8, 0x98, 0x2E), Bronze, new(0xE8, 0xA4, 0x44)];
    private static readonly float[] Stripes = [0, 0.12f, 0.24f, 0.42f, 0.7f, 0.92f, 1];

    // The roof extends above the machine, and the lever's bearing beyond its side.
    protected override float Overhang => 32;

    protected override bool ShouldCachePixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        SKColor light = SlotsColors.ReplacePink(new(0xFF, 0x7F, 0x92)), face = SlotsColors.ReplacePink(new(0xE0, 0x3F, 0x66));
        SKColor side = SlotsColors.ReplacePink(new(0xA5, 0x2A, 0x4C)), foot = SlotsColors.ReplacePink(new(0x8E, 0x21, 0x40));
        using var paint = new SKPaint { IsAntialias = true };

        // The lever's bearing.
        Box(356, 196, 34, 58, 10, Bronze);
        Polish(356, 34);
        Box(356, 190, 34, 56, 10);
        Line("M361 200H385M361 236H385", 2, Bronze.WithAlpha(150));

        // The foot.
        Pass(new(22, 0), new(344, 0), [light, side, foot]);
        Box(22, 284, 322, 30, 15);
        Line("M40 305H326", 2.5f, light.WithAlpha(90));

        // The body: its edge, its face, the shade on its right and the light on its upper left.
        Box(8, 38, 350, 262, 38, side);
        Pass(new(40, 32), new(250, 300), [light.Mix(SKColors.White, 0.18f), light, face]);
        Box(8, 32, 350, 260, 38);
        Shape("M306 32H320Q358 32 358 70V254Q358 292 320 292H268Q350 250 306 32Z", side.WithAlpha(80));
        Line("M18 118V72Q18 42 50 42H74", 5, SKColors.White.WithAlpha(190));
        Line("M18 144V134", 5, SKColors.White.WithAlpha(150));

        // The roof: a shell of brass with the gem in its middle.
        Shape("M78 42Q84 -2 183 -2T288 42Z", side);
        Polish(78, 210);
        Shape("M78 34Q84 -10 183 -10T288 34Z");
        Pass(new(0, 4), new(0, 34), [new(0xFF, 0xF0, 0xB4), new(0xF4, 0xA8, 0x3C)]);
        Shape("M96 34Q102 4 183 4T270 34Z");
        Line("M183 34L116 16M183 34L138 8M183 34L160 5M183 34L206 5M183 34L228 8M183 34L250 16", 2, Bronze.WithAlpha(90));
        Line("M92 24Q104 -2 160 -5", 3, SKColors.White.WithAlpha(210));
        Pass(new(0, 34), new(0, 46), [side.WithAlpha(150), side.WithAlpha(0)]);
        Shape("M70 34H296V46H70Z");

        // The sockets of the bulbs.
        for (int i = 0; i < 9; i++) Sockets(47 + i * 34, 66, 262);
        for (int i = 0; i < 5; i++)
        {
            Sockets(28, 92 + i * 37, 92 + i * 37);
            Sockets(338, 92 + i * 37, 92 + i * 37);
        }

        // The frame around the reels, which are deeper in the case.
        Box(38, 82, 290, 176, 24, side.WithAlpha(170));
        Polish(40, 286);
        Box(40, 80, 286, 174, 22);
        Line("M62 82.500H304", 3, SKColors.White.WithAlpha(170));
        Line("M62 251.500H304", 3, Bronze.WithAlpha(150));
        Box(48, 89, 270, 156, 17, Bronze);
        // Two arrows point at the row that counts.
        Shape("M42 155l16 12-16 12ZM324 155l-16 12 16 12Z", Red);
        Line("M43.500 158l10 7.500M322.500 158l-10 7.500", 2, new(0xFF, 0xA0, 0x80));

        void Sockets(float x, float upper, float lower)
        {
            paint.Color = side.WithAlpha(150);
            canvas.DrawCircle(x + 1, upper + 1.5f, 9, paint);
            if (lower != upper) canvas.DrawCircle(x + 1, lower + 1.5f, 9, paint);
        }

        // Fills the next shapes with a gradient.
        void Pass(SKPoint from, SKPoint to, SKColor[] colors, float[]? places = null)
        {
            paint.Shader?.Dispose();
            paint.Shader = SKShader.CreateLinearGradient(from, to, colors, places, SKShaderTileMode.Clamp);
        }

        void Polish(float left, float width) => Pass(new(left, 0), new(left + width, 0), Metal, Stripes);

        void Use(SKColor? color)
        {
            paint.Color = color ?? SKColors.White;
            if (color == null) return;
            paint.Shader?.Dispose();
            paint.Shader = null;
        }

        void Box(float x, float y, float width, float height, float radius, SKColor? color = null)
        {
            Use(color);
            canvas.DrawRoundRect(x, y, width, height, radius, radius, paint);
        }

        void Shape(string outline, SKColor? color = null)
        {
            Use(color);
            using var path = SKPath.ParseSvgPathData(outline);
            canvas.DrawPath(path, paint);
        }

        void Line(string outline, float width, SKColor color)
        {
            (paint.Style, paint.StrokeWidth, paint.StrokeCap) = (SKPaintStyle.Stroke, width, SKStrokeCap.Round);
            Shape(outline, color);
            paint.Style = SKPaintStyle.Fill;
        }
    }
}

/// <summary>The glass in front of the reels, with the reflection of a window.</summary>
internal sealed class MachineGlass : Drawing
{
    public MachineGlass() => CatchesInput = false;

    protected override bool ShouldCachePixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true };
        canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, size.X, size.Y), 14), antialias: true);
        paint.Color = SKColors.White.WithAlpha(46);
        foreach (string stripe in (string[])["M20 150L92 0H128L56 150Z", "M70 150L142 0H152L80 150Z"])
        {
            using var path = SKPath.ParseSvgPathData(stripe);
            canvas.DrawPath(path, paint);
        }
        // The shadow of the frame on the reels.
        var dark = new SKColor(0x5A, 0x24, 0x4A);
        using var shade = SKShader.CreateLinearGradient(default, new SKPoint(0, 16), [dark.WithAlpha(110), dark.WithAlpha(0)], SKShaderTileMode.Clamp);
        (paint.Color, paint.Shader) = (SKColors.White, shade);
        canvas.DrawRect(0, 0, size.X, 16, paint);
    }
}
