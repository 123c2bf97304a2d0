/*
 * Animates two star effects, an arc around a cup and a soft star over each day node. In both
 * classes OnUpdate only advances a phase with the clock, and Draw computes every star from that
 * phase and its index, so no star has state of its own. The arc draws the "star-on" icon directly
 * with a glow, while the days share one blurred bitmap that is painted once. Each class owns its
 * Skia objects and releases them in OnDestroy.
 */
namespace Twinsight.DailyChallenge;

/// <summary>Draws an arc of stars around a cup, one for each day of its month, with three waves of light that move along it.</summary>
internal sealed class CupWreath : Graphic
{
    private const float WaveCount = 3, WaveSpeed = 0.16f, MinStarSize = 30, ExtraStarSize = 16, MinAlpha = 0.72f, Glow = 1.1f;

    // Angles in degrees: from below the horizontal on the left, over the top, to below the horizontal on the right.
    private const float FirstAngle = 146, LastAngle = 394;

    /// <summary>
    /// The gradient of _glow has radius 1, so one shader fits every star size; Draw scales the
    /// canvas instead.
    /// </summary>
    private readonly SKPaint _paint = new() { IsAntialias = true }, _glow = new() { IsAntialias = true };
    private int _count = 30;
    private float _shown = 1, _wave;

    public CupWreath()
    {
        CatchesInput = false;
        _glow.Shader = SKShader.CreateRadialGradient(default, 1, [new SKColor(0xFF, 0xC8, 0x5A, 170), new SKColor(0xFF, 0xC8, 0x5A, 0)], null,
            SKShaderTileMode.Clamp);
    }

    public int Count
    {
        set => Set(ref _count, value);
    }

    /// <summary>The visible part of the arc, from 0 to 1.</summary>
    public float VisiblePart
    {
        get => _shown;
        set => Set(ref _shown, value);
    }

    /// <summary>
    /// The phase grows by 0.16 per second, so a crest of light needs 1 / 0.16 = 6.25 seconds for
    /// the whole arc.
    /// </summary>
    protected override void OnUpdate() => Set(ref _wave, _wave + App.Current.Clock.Delta * WaveSpeed);

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (Icons.Get("star-on") is not { } star) return;
        // Only the width counts: the star sizes are meant for a radius of 236 and shrink or grow
        // with it.
        float radius = size.X / 2, scale = radius / 236;
        for (int i = 0; i < _count; i++)
        {
            // Stars grow in one after another. With _shown at 0.5, the star at part 0.4 has its
            // full size, the one at 0.5 half of it, and the one at 0.6 none. The factor 1.2 lets
            // the last star reach full size at 1.
            float part = i / (_count - 1f), appeared = Math.Clamp((_shown * 1.2f - part) * 5, 0, 1);
            // Parts rise with the index, so all later stars are hidden too.
            if (appeared <= 0) break;
            float light = 0.5f + 0.5f * MathF.Cos((part * WaveCount - _wave * WaveCount) * MathF.Tau);
            var (sin, cos) = MathF.SinCos((FirstAngle + (LastAngle - FirstAngle) * part) * MathF.PI / 180);
            float half = (MinStarSize + ExtraStarSize * light) * scale * appeared / 2;
            canvas.Save();
            canvas.Translate(radius + cos * radius, radius + sin * radius);
            canvas.Scale(half * (1 + Glow));
            _glow.Color = SKColors.White.WithAlpha((byte)(255 * alpha * light));
            canvas.DrawCircle(0, 0, 1, _glow);
            // Undoes the glow's enlargement, so that the square from -1 to 1 is exactly the star.
            canvas.Scale(1 / (1 + Glow));
            _paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha * (MinAlpha + (1 - MinAlpha) * light)));
            star.Draw(canvas, new SKRect(0, 0, star.Size.X, star.Size.Y), new SKRect(-1, -1, 1, 1), _paint);
            canvas.Restore();
        }
    }

    protected override void OnDestroy()
    {
        // The shader is reached through its paint, so it has to be disposed first.
        _glow.Shader?.Dispose();
        _glow.Dispose();
        _paint.Dispose();
    }
}

/// <summary>Draws a shimmering star for each day of the calendar over the dark background of a popup.</summary>
internal sealed class DayStars : Graphic
{
    private const float Blur = 2.5f, Edge = 8, Pace = 2.6f, Apart = 0.3f, MinAlpha = 0.22f, ExtraAlpha = 0.4f;
    private const int Pixels = 96;

    /// <summary>
    /// Screen blending can only lighten what lies below.
    /// </summary>
    private readonly SKPaint _paint = new() { IsAntialias = true, BlendMode = SKBlendMode.Screen };
    private SKImage? _star;
    private IReadOnlyList<Node> _days = [];
    private float _time;

    public DayStars() => CatchesInput = false;

    public IReadOnlyList<Node> Days
    {
        set => Set(ref _days, value);
    }

    /// <summary>No stars are drawn near this node.</summary>
    public Node? ExcludedNode { get; init; }

    protected override void OnUpdate() => Set(ref _time, _time + App.Current.Clock.Delta * Pace);

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        _star ??= PaintStar();
        var corner = Node.Rect;
        for (int i = 0; i < _days.Count; i++)
        {
            var place = ScreenArea.Of(_days[i]);
            var middle = place.MiddleIn(Node);
            // Skips days within 0.575 of the node's width from its position, slightly more than a
            // circle that fits the width.
            if (ExcludedNode is { } spared && Vector2.Distance(Node.FromWorld(spared.Position), middle) < spared.Width * 0.575f) continue;
            // Each day runs 0.3 radians behind the one before, so the shimmer travels through the
            // list in order.
            float light = 0.5f + 0.5f * MathF.Cos(i * Apart - _time), half = place.SizeIn(Node).X * (0.44f + 0.1f * light);
            // Node coordinates point up and the canvas points down from the top left corner. With
            // left -100 and top 200, the point (0, 50) lands at (100, 150).
            float x = middle.X - corner.Left, y = corner.Top - middle.Y;
            _paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha * (MinAlpha + ExtraAlpha * light)));
            canvas.DrawImage(_star, new SKRect(x - half, y - half, x + half, y + half), new SKSamplingOptions(SKFilterMode.Linear), _paint);
        }
    }

    protected override void OnDestroy()
    {
        _star?.Dispose();
        _paint.Dispose();
    }

    /// <summary>Draws the blurred star image, which is shared by all days.</summary>
    private static SKImage PaintStar()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Pixels, Pixels));
        using var soft = SKImageFilter.CreateBlur(Blur, Blur);
        using var paint = new SKPaint { IsAntialias = true, ImageFilter = soft };
        // The blur applies to the whole layer when Restore closes it, so Restore must come before
        // the snapshot. Edge leaves a margin for the blur to fade out in.
        surface.Canvas.SaveLayer(paint);
        using var plain = new SKPaint { IsAntialias = true, Color = SKColors.White };
        if (Icons.Get("star-on") is { } star)
            star.Draw(surface.Canvas, new SKRect(0, 0, star.Size.X, star.Size.Y), new SKRect(Edge, Edge, Pixels - Edge, Pixels - Edge), plain);
        surface.Canvas.Restore();
        return surface.Snapshot();
    }
}
