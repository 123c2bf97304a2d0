namespace Twinsight.Framework.UI.Themes;

/// <summary>A plate of one colour with round corners, made to be drawn in nine parts.</summary>
internal sealed class RoundedPicture : VectorPicture
{
    private readonly SKColor _color;
    private readonly float _corner;

    public RoundedPicture(SKColor color, float corner) : base(new Vector2(corner * 2 + 2))
    {
        (_color, _corner) = (color, corner);
        Border = new Vector4(corner);
    }

    protected override void Play(SKCanvas canvas, SKPaint paint)
    {
        var (color, smooth) = (paint.Color, paint.IsAntialias);
        paint.Color = _color.Times(color);
        paint.IsAntialias = true; // nine parts are cut at whole pixels, but the corners stay smooth
        canvas.DrawRoundRect(new SKRect(0, 0, Size.X, Size.Y), _corner, _corner, paint);
        (paint.Color, paint.IsAntialias) = (color, smooth);
    }
}
