namespace Twinsight.Game;

/// <summary>The light around the thing that was brought: it fills the picture.</summary>
/// <remarks>It stands still. Without a graphics card, rays that turn would take longer than all the rest.</remarks>
internal sealed class ErrandLight : Drawing
{
    private const float Reach = 700, GlowRadius = 120;

    private static readonly SKColor Ray = new(0xFF, 0xF6, 0xC8, 87), Glow = new(0xFF, 0xFB, 0xE0, 230);

    private Vector2 _middle;

    /// <summary>Counted from the picture's middle, y upwards.</summary>
    public Vector2 Middle
    {
        get => _middle;
        set => Set(ref _middle, value);
    }

    protected override bool KeepsPixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        canvas.ClipRect(new SKRect(0, 0, size.X, size.Y));
        canvas.Translate(size.X / 2 + _middle.X, size.Y / 2 - _middle.Y);
        using var rays = Rays.Outline(Reach);
        using var paint = new SKPaint { IsAntialias = true, Color = Ray };
        canvas.DrawPath(rays, paint);
        using var glow = SKShader.CreateRadialGradient(default, GlowRadius, [Glow, Glow.WithAlpha(0)], null, SKShaderTileMode.Clamp);
        (paint.Shader, paint.Color) = (glow, SKColors.White);
        canvas.DrawCircle(0, 0, GlowRadius, paint);
    }
}
