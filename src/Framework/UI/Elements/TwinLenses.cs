namespace Twinsight.Framework.UI.Elements;

/// <summary>The two overlapping discs of the game's mark, faint, at the right of a banner.</summary>
internal sealed class TwinLenses : Drawing
{
    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        float radius = size.Y / 2;
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(33) };
        canvas.DrawCircle(size.X - 0.76f * radius, radius, radius, paint);
        canvas.DrawCircle(size.X - 1.76f * radius, radius, radius, paint);
    }
}
