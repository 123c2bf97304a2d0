/*
 * Draws the lowest layers of the map: the water, the island of a stage with its path, and the
 * waves at the lower end. Random details come from generators with a fixed seed or one taken from
 * the height, so recording again at the same size repeats the same picture. An island is built
 * from the outside in: edge, rim and ground are filled as nested shapes, then the meadow is
 * clipped to the ground and the path goes on top. The static width methods describe the same
 * outline to callers that place things on an island.
 */
namespace Twinsight.LiveOps;

/// <summary>The background of the whole map: water in two colours.</summary>
/// <param name="hasLight">Whether to draw reflections on the water, which scroll with the map.</param>
internal sealed class MapSky(SKColor top, SKColor bottom, bool hasLight) : Drawing
{
    protected override bool IsOpaque => true;

    protected override bool ShouldCachePixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint();
        ScreenBackground.DrawSky(canvas, size, top, bottom, paint);
        if (hasLight) MapWater.Draw(canvas, size);
    }
}

/// <summary>Only the reflections on the water, for a map with a background picture.</summary>
internal sealed class MapWater : Drawing
{
    private const int Seed = 5;

    public static void Draw(SKCanvas canvas, Vector2 size)
    {
        var random = new Random(Seed);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(50) };
        float thickness = Measures.Of(5, phone: 4);
        for (float y = 20; y < size.Y; y += random.Next(24, 60))
        {
            float width = random.Next(38, 100) * Measures.Of(1, phone: 0.6f);
            // The centre of a reflection lies within the map's width, so up to half of it may be
            // cut off at either side.
            canvas.DrawRoundRect((float)random.NextDouble() * size.X - width / 2, y, width, thickness, thickness / 2, thickness / 2, paint);
        }
    }

    protected override void Record(SKCanvas canvas, Vector2 size) => Draw(canvas, size);
}

/// <summary>The island of one stage, with the path on it. The node is taller than the island by <see cref="Edge"/>, the visible edge below it.</summary>
internal sealed class MapIsland(MapStageShape shape, MapVisualSettings look, MapIslandLook island) : Drawing
{
    public const float Edge = 18;

    /// <summary>Returns half the width of an island for a screen width. Narrow screens don't show its sides.</summary>
    public static float GetHalfWidth(float screen) => Math.Min(540, screen / 2 + Measures.Of(20, phone: 80));

    protected override bool ShouldCachePixels => true;

    /// <summary>
    /// An alpha of 0 means that the island has no ground colour of its own. Its own colour is used
    /// untinted.
    /// </summary>
    private SKColor Ground => island.GroundColor.Alpha > 0 ? island.GroundColor : ApplyTint(look.IslandColor);

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        // From here on, the size is that of the island without its visible edge.
        size.Y -= Edge;
        float middle = size.X / 2, half = GetHalfWidth(size.X);
        var shore = new SKRect(middle - half, 0, middle + half, size.Y);
        // Irregular edges, as if the island were cut out of paper.
        using var rough = SKPathEffect.CreateDiscrete(30, 2.6f, (uint)size.Y);
        using var round = SKPathEffect.CreateCorner(30);
        // The second effect is applied first: the outline is broken into rough pieces, then their
        // corners are rounded.
        using var cut = SKPathEffect.CreateCompose(round, rough);
        using var paint = new SKPaint { IsAntialias = true, Color = ApplyTint(look.IslandEdgeColor), PathEffect = cut };
        // This shape starts half an edge lower and is half an edge taller than the shore, so it
        // ends exactly at the node's lower end.
        Fill(canvas, SKRect.Create(shore.Left - Edge, shore.Top + Edge / 2, shore.Width + 2 * Edge, shore.Height + Edge / 2), 0, paint);
        paint.Color = ApplyTint(look.IslandRimColor);
        Fill(canvas, shore, 0, paint);
        paint.Color = Ground;
        float rim = Measures.Of(26, phone: 20);
        // The inset lets the radii be derived from the shore's height and then reduced by the rim,
        // which keeps the two curves parallel at the ends. The returned shape becomes the clip of
        // the meadow.
        using (var ground = Fill(canvas, SKRect.Inflate(shore, -1.4f * rim, -rim), rim, paint)) DrawMeadow(canvas, size, ground);
        using var path = shape.CreatePath(middle);
        DrawPath(canvas, path);
    }

    /// <summary>Returns the width of an island at a given height, relative to its full width.</summary>
    public static float GetRelativeWidth(float island, float y)
    {
        // The ends are half ellipses. At a height of 1000 they take 457 and 400: y = 0 gives 0, y
        // = 228.5 gives about 0.87, and 457 to 600 gives 1. Beyond the island, the maximum keeps
        // the root from becoming NaN, and the result is 0.
        var (above, below) = Rounding(island);
        float toEnd = y < above ? 1 - y / above : y > island - below ? 1 - (island - y) / below : 0;
        return MathF.Sqrt(Math.Max(0, 1 - toEnd * toEnd));
    }

    /// <summary>Returns the heights of the rounded upper and lower part of an island.</summary>
    private static (float Above, float Below) Rounding(float height) => (Math.Min(457, height * 0.58f), Math.Min(400, height * 0.42f));

    private static SKRoundRect Fill(SKCanvas canvas, SKRect rect, float inset, SKPaint paint)
    {
        // The two shares add up to the full height, so the rounded parts can't overlap.
        var (above, below) = Rounding(rect.Height + 2 * inset);
        (above, below) = (above - inset, below - inset);
        float side = rect.Width / 2;
        var body = new SKRoundRect();
        body.SetRectRadii(rect, [new SKPoint(side, above), new SKPoint(side, above), new SKPoint(side, below), new SKPoint(side, below)]);
        using var path = new SKPathBuilder();
        path.AddRoundRect(body);
        using var outline = path.Detach();
        canvas.DrawPath(outline, paint);
        return body;
    }

    /// <summary>
    /// Multiplies each channel: a white tint changes nothing, and 200 with a tint of 128 becomes
    /// 100. Alpha is kept.
    /// </summary>
    private SKColor ApplyTint(SKColor color) =>
        new((byte)(color.Red * island.Tint.Red / 255), (byte)(color.Green * island.Tint.Green / 255), (byte)(color.Blue * island.Tint.Blue / 255), color.Alpha);

    /// <summary>Draws the ground: light from the upper left, soft patches, and many small strokes that look like grass, ripples or snow.</summary>
    private void DrawMeadow(SKCanvas canvas, Vector2 size, SKRoundRect ground)
    {
        var random = new Random((int)size.Y);
        SKColor light = Ground.Mix(SKColors.White, 0.3f), shade = Ground.Mix(look.ShadeColor, 0.34f);
        canvas.Save();
        // Patches and strokes are scattered over the whole size; the clip keeps them off the rim
        // and the water.
        canvas.ClipRoundRect(ground, antialias: true);
        using var falling = SKShader.CreateLinearGradient(new SKPoint(ground.Rect.Left + ground.Width * 0.2f, 0), new SKPoint(ground.Rect.Right, size.Y),
            [light.WithAlpha(150), light.WithAlpha(0), shade.WithAlpha(0), shade.WithAlpha(170)], [0, 0.42f, 0.5f, 1], SKShaderTileMode.Clamp);
        using (var sun = new SKPaint { Shader = falling }) canvas.DrawRect(ground.Rect, sun);
        using var paint = new SKPaint { IsAntialias = true };
        for (float y = 10; y < size.Y; y += random.Next(14, 34))
        {
            float width = random.Next(120, 380), x = (float)random.NextDouble() * size.X;
            paint.Color = (random.Next(2) == 0 ? light : shade).WithAlpha(34);
            canvas.DrawOval(x, y, width / 2, width / 9, paint);
        }
        (paint.Style, paint.StrokeWidth, paint.StrokeCap) = (SKPaintStyle.Stroke, 2.4f, SKStrokeCap.Round);
        // The number of tufts follows the area: 1000 by 1500 gives 1000, with two strokes each.
        for (int i = (int)(size.X * size.Y / 1500); i > 0; i--)
        {
            float x = (float)random.NextDouble() * size.X, y = (float)random.NextDouble() * size.Y, length = random.Next(4, 9);
            paint.Color = (random.Next(3) == 0 ? light : shade).WithAlpha((byte)random.Next(70, 150));
            // The strokes lean apart from feet 3 units from each other. The slope scales only
            // their height, so at 0 they lie flat.
            canvas.DrawLine(x, y, x - length * 0.45f, y - length * look.GroundSlope, paint);
            canvas.DrawLine(x + 3, y, x + 3 + length * 0.4f, y - length * 1.1f * look.GroundSlope, paint);
        }
        canvas.Restore();
    }

    /// <summary>Draws the path, with a lower edge and pebbles.</summary>
    private void DrawPath(SKCanvas canvas, SKPath path)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = Measures.Of(46, phone: 38),
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round
        };
        paint.Color = ApplyTint(look.PathEdgeColor);
        canvas.Save();
        // The copy in the edge colour is 6 lower and drawn first, so only a strip below the path
        // stays visible.
        canvas.Translate(0, 6);
        canvas.DrawPath(path, paint);
        canvas.Restore();
        paint.Color = ApplyTint(look.PathColor);
        canvas.DrawPath(path, paint);
        var random = new Random(7);
        using var way = new SKPathMeasure(path);
        paint.Style = SKPaintStyle.Fill;
        // Pebble centres stay within the path: at a width of 46 they move at most 18.4 from its
        // middle, which is less than the 23 to its side.
        float reach = paint.StrokeWidth * 0.4f;
        for (float at = 0; at < way.Length; at += random.Next(9, 17))
        {
            if (!way.GetPosition(at, out var place)) continue;
            paint.Color = ApplyTint(look.PathEdgeColor).WithAlpha((byte)random.Next(50, 110));
            float width = random.Next(4, 9);
            canvas.DrawOval(place.X + (float)(random.NextDouble() * 2 - 1) * reach, place.Y + (float)(random.NextDouble() * 2 - 1) * reach, width,
                width * 0.55f, paint);
        }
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
        // Drawn second to cover the far wave, and shifted by half a wavelength so that its crests
        // meet the other's troughs.
        DrawWave(canvas, size, size.Y * 0.45f, 0.5f, paint);
    }

    public static void DrawWave(SKCanvas canvas, Vector2 size, float top, float phase, SKPaint paint)
    {
        // A quadratic curve reaches only halfway to its control point. With control points at -6
        // and 18 around a middle of 6, the wave therefore runs from 0 to 12 below the top, exactly
        // its height.
        const float Length = 114, Height = 12;
        using var path = new SKPathBuilder();
        // Starts at or left of the edge for a phase of 0 or more; a negative phase would leave a
        // gap there.
        float x = -phase * Length;
        path.MoveTo(x, top + Height / 2);
        for (int i = 0; x < size.X; i++, x += Length / 2)
            path.QuadTo(x + Length / 4, top + (i % 2 == 0 ? -Height / 2 : Height * 1.5f), x + Length / 2, top + Height / 2);
        path.LineTo(x, size.Y);
        path.LineTo(-phase * Length, size.Y);
        path.Close();
        using var wave = path.Detach();
        canvas.DrawPath(wave, paint);
    }
}
