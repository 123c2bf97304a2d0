namespace Twinsight.Engine;

/// <summary>Pixels ready for drawing; whoever loaded a large one disposes it when it is done with.</summary>
/// <remarks>After that it shows as nothing.</remarks>
public sealed class Texture(SKImage image) : Picture, IDisposable
{
    // 8000 × 8000, far more than any screen shows. A small file can claim to hold thousands of millions, which would take all memory.
    private const long MostPixels = 64_000_000;

    private readonly int _width = image.Width, _height = image.Height;
    private SKImage _image = image;

    public SKImage Image => _image;

    public int Width => _width;

    public int Height => _height;

    public override Vector2 Size => new(_width, _height);

    public bool IsReleased { get; private set; }

    /// <summary>Reads a PNG or JPEG; bytes that are neither, or only the beginning of one, are an error.</summary>
    /// <param name="pixelsPerUnit">How many of its pixels make one unit of the world.</param>
    public static Texture Decode(ReadOnlySpan<byte> bytes, float pixelsPerUnit = 100)
    {
        using var data = SKData.CreateCopy(bytes);
        using var reader = SKCodec.Create(data) ?? throw new InvalidDataException($"These {bytes.Length} bytes are no picture that can be read.");
        if ((long)reader.Info.Width * reader.Info.Height > MostPixels)
            throw new InvalidDataException($"A picture of {reader.Info.Width} × {reader.Info.Height} is too large to be shown.");
        var info = reader.Info.WithColorType(SKImageInfo.PlatformColorType).WithAlphaType(reader.Info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);
        using var bitmap = new SKBitmap();
        if (!bitmap.TryAllocPixels(info)) throw new InvalidDataException($"There is no memory for a picture of {info.Width} × {info.Height}.");
        var result = reader.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success)
            throw new InvalidDataException($"The picture of {bitmap.Width} × {bitmap.Height} in these {bytes.Length} bytes is damaged ({result}).");
        bitmap.SetImmutable();
        return new Texture(SKImage.FromBitmap(bitmap)) { PixelsPerUnit = pixelsPerUnit };
    }

    /// <summary>Takes over the pixels of another texture of the same size, which is released.</summary>
    public void Take(Texture other)
    {
        ObjectDisposedException.ThrowIf(IsReleased, this);
        if (other.Size != Size)
            throw new ArgumentException($"A picture of {other.Width} × {other.Height} does not fit a texture of {Width} × {Height}, which keeps its own.");
        (_image, other._image) = (other._image, _image);
        other.Dispose();
        App.Current.Redraw();
    }

    public override void Draw(SKCanvas canvas, SKRect from, SKRect to, SKPaint paint)
    {
        if (!IsReleased) canvas.DrawImage(_image, from, to, Sampling.For(canvas, from, to), paint);
    }

    public void Dispose()
    {
        IsReleased = true;
        _image.Dispose();
    }
}
