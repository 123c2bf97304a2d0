using System.Numerics;
using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>Pixels ready for drawing; whoever loaded a large one disposes it when it is done with.</summary>
public sealed class Texture(SKImage image) : Picture, IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public SKImage Image => image;

    public int Width => image.Width;

    public int Height => image.Height;

    public override Vector2 Size => new(image.Width, image.Height);

    /// <summary>Reads a PNG or JPEG; bytes that are neither are an error.</summary>
    public static Texture Decode(ReadOnlySpan<byte> bytes)
    {
        using var data = SKData.CreateCopy(bytes);
        using var bitmap = SKBitmap.Decode(data) ?? throw new InvalidDataException($"These {bytes.Length} bytes are no picture that can be read.");
        bitmap.SetImmutable();
        return new Texture(SKImage.FromBitmap(bitmap));
    }

    public override void Draw(SKCanvas canvas, SKRect from, SKRect to, SKPaint paint) => canvas.DrawImage(image, from, to, Smooth, paint);

    public void Dispose() => image.Dispose();
}
