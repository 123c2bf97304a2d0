namespace Twinsight.Engine;

/// <summary>A picture made of shapes, which is sharp in any size.</summary>
public abstract class VectorPicture(Vector2 size) : Picture
{
    public override Vector2 Size => size;

    public override void Draw(SKCanvas canvas, SKRect from, SKRect to, SKPaint paint)
    {
        float x = to.Width / from.Width, y = to.Height / from.Height;
        canvas.Save();
        if (from.Width < size.X || from.Height < size.Y) canvas.ClipRect(to, antialias: paint.IsAntialias);
        canvas.Concat(SKMatrix.CreateScaleTranslation(x, y, to.Left - from.Left * x, to.Top - from.Top * y));
        Play(canvas, paint);
        canvas.Restore();
    }

    /// <summary>Draws the whole picture in its own units.</summary>
    protected abstract void Play(SKCanvas canvas, SKPaint paint);
}
