using System.Numerics;
using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>A part of a texture that holds several pictures.</summary>
/// <param name="texture">Stays its owner's: releasing it leaves nothing to show here.</param>
/// <param name="part">In pixels, y downwards.</param>
public sealed class Cutout(Texture texture, SKRect part) : Picture
{
    public Texture Texture => texture;

    public SKRect Part => part;

    public override Vector2 Size => new(part.Width, part.Height);

    public override void Draw(SKCanvas canvas, SKRect from, SKRect to, SKPaint paint)
    {
        from.Offset(part.Left, part.Top);
        texture.Draw(canvas, from, to, paint);
    }
}
