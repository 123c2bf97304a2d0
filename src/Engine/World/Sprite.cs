using System.Numerics;
using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>Shows a picture as a thing of the world, or among the elements of an interface.</summary>
/// <remarks>
/// The picture decides how large its node is and where its pivot lies. What is nearer (<see cref="Node.Z"/>) or has a
/// higher <see cref="Node.Order"/> is drawn later.
/// </remarks>
public sealed class Sprite : Graphic
{
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private Picture? _picture;
    private Mask? _onlyInside;
    private SKColor _tint = SKColors.White;

    public Picture? Picture
    {
        get => _picture;
        set
        {
            if (_picture == value) return;
            _picture = value;
            Fit();
            Changed();
        }
    }

    /// <summary>Shows only what lies inside this mask, which may stand anywhere in the tree.</summary>
    public Mask? OnlyInside
    {
        get => _onlyInside;
        set => Set(ref _onlyInside, value);
    }

    protected override void OnCreate() => Fit();

    protected override void OnDestroy()
    {
        _paint.ColorFilter?.Dispose();
        _paint.Dispose();
    }

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_picture == null) return;
        _paint.Color = Fade(SKColors.White.WithAlpha(Color.Alpha), alpha);
        Tint();
        var whole = _picture.Size;
        _picture.Draw(canvas, new SKRect(0, 0, whole.X, whole.Y), new SKRect(0, 0, size.X, size.Y), _paint);
    }

    private void Fit()
    {
        if (Node == null || _picture == null) return;
        Node.Pivot = _picture.Pivot;
        Node.Size = _picture.Size / _picture.PixelsPerUnit;
    }

    // The filter is kept, since making one in each frame would cost more than the drawing.
    private void Tint()
    {
        var tint = Color.WithAlpha(255);
        if (tint == _tint) return;
        _tint = tint;
        _paint.ColorFilter?.Dispose();
        _paint.ColorFilter = tint == SKColors.White ? null : SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
    }
}
