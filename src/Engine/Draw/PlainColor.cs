/*
 * Draws straight to the canvas, reusing one paint that lives until the graphic is destroyed.
 */
namespace Twinsight.Engine;

/// <summary>Fills its rectangle with one colour.</summary>
public sealed class PlainColor : Graphic
{
    private readonly SKPaint _paint = new() { IsAntialias = true };

    protected internal override float Overhang => 0;

    /// <summary>
    /// At 254 the graphics behind must still be drawn; Renderer.FindCover tests the groups' alpha
    /// separately.
    /// </summary>
    protected internal override bool IsOpaque => GetShownColor().Alpha == 255;

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        _paint.Color = GetShownColor(alpha);
        canvas.DrawRect(0, 0, size.X, size.Y, _paint);
    }

    protected override void OnDestroy() => _paint.Dispose();
}
