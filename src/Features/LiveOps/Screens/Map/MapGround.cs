namespace Twinsight.LiveOps;

/// <summary>What lies behind the whole map: sky and water in two colours, or a picture.</summary>
internal sealed class MapSky(SKColor top, SKColor bottom) : Drawing
{
    protected override bool IsOpaque => true;

    protected override bool KeepsPixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var sky = SKShader.CreateLinearGradient(default, new SKPoint(0, size.Y), [top, bottom], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = sky };
        canvas.DrawRect(0, 0, size.X, size.Y, paint);
    }
}

/// <summary>The light on the water, which moves along with the map.</summary>
internal sealed class MapWater : Drawing
{
    private const int Seed = 5;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        var random = new Random(Seed);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(50) };
        float thickness = Measures.Of(5, phone: 4);
        for (float y = 20; y < size.Y; y += random.Next(24, 60))
        {
            float width = random.Next(38, 100) * Measures.Of(1, phone: 0.6f);
            canvas.DrawRoundRect((float)random.NextDouble() * size.X - width / 2, y, width, thickness, thickness / 2, thickness / 2, paint);
        }
    }
}

/// <summary>The island of one stage, with the path on it. Its node is higher by what is seen of the island's edge below it.</summary>
internal sealed class MapIsland(MapStageShape shape, MapVisualSettings look) : Drawing
{
    public const float Edge = 18;

    /// <summary>How wide an island is from its middle on a screen of some width; narrow screens don't show its sides.</summary>
    public static float Half(float screen) => Math.Min(540, screen / 2 + Measures.Of(20, phone: 80));

    protected override bool KeepsPixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        size.Y -= Edge;
        float middle = size.X / 2, half = Half(size.X);
        var shore = new SKRect(middle - half, 0, middle + half, size.Y);
        using var paint = new SKPaint { IsAntialias = true, Color = look.IslandEdgeColor };
        Fill(canvas, SKRect.Create(shore.Left - Edge, shore.Top + Edge / 2, shore.Width + 2 * Edge, shore.Height + Edge / 2), 0, paint);
        paint.Color = look.IslandRimColor;
        Fill(canvas, shore, 0, paint);
        paint.Color = look.IslandColor;
        float rim = Measures.Of(26, phone: 20);
        using (var ground = Fill(canvas, SKRect.Inflate(shore, -1.4f * rim, -rim), rim, paint)) DrawMeadow(canvas, size, ground);
        using var path = shape.Draw(middle);
        (paint.Style, paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin) = (SKPaintStyle.Stroke, Measures.Of(46, phone: 38), SKStrokeCap.Round, SKStrokeJoin.Round);
        paint.Color = look.PathEdgeColor;
        canvas.Save();
        canvas.Translate(0, 6);
        canvas.DrawPath(path, paint);
        canvas.Restore();
        paint.Color = look.PathColor;
        canvas.DrawPath(path, paint);
    }

    /// <summary>How much of its full width an island has at a height.</summary>
    public static float Part(float island, float y)
    {
        var (above, below) = Rounding(island);
        float toEnd = y < above ? 1 - y / above : y > island - below ? 1 - (island - y) / below : 0;
        return MathF.Sqrt(Math.Max(0, 1 - toEnd * toEnd));
    }

    /// <summary>Round like a hill seen from far away, whatever the island's height.</summary>
    private static (float Above, float Below) Rounding(float height) => (Math.Min(457, height * 0.58f), Math.Min(400, height * 0.42f));

    private static SKRoundRect Fill(SKCanvas canvas, SKRect rect, float inset, SKPaint paint)
    {
        var (above, below) = Rounding(rect.Height + 2 * inset);
        (above, below) = (above - inset, below - inset);
        float side = rect.Width / 2;
        var body = new SKRoundRect();
        body.SetRectRadii(rect, [new SKPoint(side, above), new SKPoint(side, above), new SKPoint(side, below), new SKPoint(side, below)]);
        canvas.DrawRoundRect(body, paint);
        return body;
    }

    /// <summary>Soft patches, so that the ground is not one flat colour.</summary>
    private void DrawMeadow(SKCanvas canvas, Vector2 size, SKRoundRect ground)
    {
        var random = new Random((int)size.Y);
        using var paint = new SKPaint { IsAntialias = true, Color = look.IslandEdgeColor.WithAlpha(22) };
        canvas.Save();
        canvas.ClipRoundRect(ground, antialias: true);
        for (float y = 60; y < size.Y; y += random.Next(70, 130))
        {
            float width = random.Next(90, 260), x = (float)random.NextDouble() * size.X;
            canvas.DrawOval(x, y, width / 2, width / 12, paint);
        }
        canvas.Restore();
    }
}

/// <summary>Two waves at the lower end of the map.</summary>
internal sealed class MapShore(SKColor far, SKColor near) : Drawing
{
    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = far };
        DrawWave(canvas, size, 0, 0, paint);
        paint.Color = near;
        DrawWave(canvas, size, size.Y * 0.45f, 0.5f, paint);
    }

    public static void DrawWave(SKCanvas canvas, Vector2 size, float top, float phase, SKPaint paint)
    {
        const float Length = 114, Height = 12;
        using var path = new SKPathBuilder();
        float x = -phase * Length;
        path.MoveTo(x, top + Height / 2);
        for (int i = 0; x < size.X; i++, x += Length / 2) path.QuadTo(x + Length / 4, top + (i % 2 == 0 ? -Height / 2 : Height * 1.5f), x + Length / 2, top + Height / 2);
        path.LineTo(x, size.Y);
        path.LineTo(-phase * Length, size.Y);
        path.Close();
        using var wave = path.Detach();
        canvas.DrawPath(wave, paint);
    }
}
