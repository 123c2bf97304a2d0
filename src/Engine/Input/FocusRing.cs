namespace Twinsight.Engine;

/// <summary>Draws the ring around the focused control: a violet line within a white one, slightly outside the control's edge.</summary>
internal sealed class FocusRing
{
    /// <summary>How far the ring extends beyond the control.</summary>
    public const float Reach = Gap + Width + Rim + 1;

    private const float Gap = 4, Width = 3, Rim = 1.5f;

    private readonly SKPaint _white = new() { Color = SKColors.White, IsAntialias = true, IsStroke = true, StrokeWidth = Width + 2 * Rim };
    private readonly SKPaint _violet = new() { Color = new SKColor(0x6A, 0x48, 0xD0), IsAntialias = true, IsStroke = true, StrokeWidth = Width };

    public void Draw(SKCanvas canvas, Vector2 size, float corner)
    {
        float away = Gap + Width / 2;
        float radius = Math.Min(corner, Math.Min(size.X, size.Y) / 2) + away;
        canvas.DrawRoundRect(-away, -away, size.X + 2 * away, size.Y + 2 * away, radius, radius, _white);
        canvas.DrawRoundRect(-away, -away, size.X + 2 * away, size.Y + 2 * away, radius, radius, _violet);
    }
}
