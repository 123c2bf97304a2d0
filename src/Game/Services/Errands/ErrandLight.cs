namespace Twinsight.Game;

/// <summary>The rays of light behind the reward, which fill the scene.</summary>
/// <remarks>The rays don't rotate. Without a graphics card, that would take longer than drawing the rest of the scene.</remarks>
internal sealed class ErrandLight : Drawing
{
    // The opacity of the rays. They are easier to see in the dark theme.
    private const byte Day = 150, Evening = 84;

    private const float Reach = 400, GlowRadius = 150;

    private static readonly SKColor Ray = new(0xFF, 0xF6, 0xC8), Glow = new(0xFF, 0xFB, 0xE0, 230);

    private Vector2 _middle;

    /// <summary>The centre of the rays, relative to the centre of the scene. The y axis points up.</summary>
    public Vector2 Middle
    {
        get => _middle;
        set => Set(ref _middle, value);
    }

    protected override bool ShouldCachePixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        canvas.ClipRect(new SKRect(0, 0, size.X, size.Y));
        canvas.Translate(size.X / 2 + _middle.X, size.Y / 2 - _middle.Y);
        using var rays = Rays.Outline(Reach);
        // The rays are strong near the reward and fade out before the edge of the scene.
        var near = Ray.WithAlpha(Tones.IsDark ? Evening : Day);
        using var fading = SKShader.CreateRadialGradient(default, Reach, [near, Ray.WithAlpha(0)], [0.2f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = fading };
        canvas.DrawPath(rays, paint);
        using var glow = SKShader.CreateRadialGradient(default, GlowRadius, [Glow, Glow.WithAlpha(0)], null, SKShaderTileMode.Clamp);
        paint.Shader = glow;
        canvas.DrawCircle(0, 0, GlowRadius, paint);
    }
}
