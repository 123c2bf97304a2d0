namespace Twinsight.Engine;

/// <summary>A picture of pixels. Large textures should be disposed as soon as they aren't needed any more.</summary>
/// <remarks>A disposed texture draws nothing.</remarks>
public sealed class Texture : Picture, IDisposable
{
    // 8000 × 8000, far more than any screen shows. A small damaged file can claim to hold billions of pixels, which would use up all memory.
    private const long MaxPixels = 64_000_000;

    private readonly int _width, _height;
    private SKImage? _image;

    // Creates the pixels when they are first needed; null from then on.
    private Func<SKImage>? _packed;

    public Texture(SKImage image) => (_image, _width, _height) = (image, image.Width, image.Height);

    private Texture(Func<SKImage> packed, int width, int height) => (_packed, _width, _height) = (packed, width, height);

    public SKImage Image
    {
        get
        {
            if (_image == null) Unpack();
            return _image!; // set by Unpack
        }
    }

    /// <summary>Whether the pixels still have to be created.</summary>
    internal bool IsPacked => _image == null && _packed != null;

    public int Width => _width;

    public int Height => _height;

    public override Vector2 Size => new(_width, _height);

    public bool IsReleased { get; private set; }

    /// <summary>Decodes a PNG, JPEG or WebP file. Throws when the data is damaged or incomplete.</summary>
    /// <param name="pixelsPerUnit">The number of pixels for each unit of the world.</param>
    /// <param name="width">The width in pixels at which the texture will be shown. A larger JPEG is decoded in the next size above it, which is faster.</param>
    public static Texture Decode(ReadOnlySpan<byte> bytes, float pixelsPerUnit = 100, int width = int.MaxValue) =>
        new(Read(bytes, width)) { PixelsPerUnit = pixelsPerUnit };

    /// <summary>Decodes a file only when the texture is first drawn, for large sets of pictures of which the player may see few.</summary>
    /// <remarks>Damage after the file's header is found only at that time; the texture then draws nothing.</remarks>
    public static Texture DecodeWhenDrawn(byte[] bytes, float pixelsPerUnit = 100)
    {
        using var data = SKData.CreateCopy(bytes);
        using var reader = Open(data);
        return new Texture(() => Read(bytes), reader.Info.Width, reader.Info.Height) { PixelsPerUnit = pixelsPerUnit };
    }

    /// <summary>Creates a texture whose pixels are made when it is first drawn, on any thread.</summary>
    /// <param name="make">Creates the pixels. If it throws an <see cref="InvalidDataException"/>, the texture draws nothing.</param>
    public static Texture CreateWhenDrawn(int width, int height, Func<SKImage> make, float pixelsPerUnit = 100) =>
        new(make, width, height) { PixelsPerUnit = pixelsPerUnit };

    /// <summary>Takes over the pixels of another texture of the same size and disposes that texture.</summary>
    public void Take(Texture other)
    {
        ObjectDisposedException.ThrowIf(IsReleased, this);
        if (other.Size != Size)
            throw new ArgumentException($"A picture of {other.Width} × {other.Height} does not fit a texture of {Width} × {Height}; the texture keeps its old picture.");
        (_image, other._image) = (other._image, _image);
        (_packed, other._packed) = (other._packed, _packed);
        other.Dispose();
        App.Current.Redraw();
    }

    public override void Draw(SKCanvas canvas, SKRect from, SKRect to, SKPaint paint)
    {
        if (!IsReleased) canvas.DrawImage(Image, from, to, Sampling.For(canvas, from, to), paint);
    }

    public void Dispose()
    {
        IsReleased = true;
        _image?.Dispose();
        _packed = null;
    }

    private static SKCodec Open(SKData data)
    {
        var reader = SKCodec.Create(data) ?? throw new InvalidDataException($"These {data.Size} bytes aren't a picture in a known format.");
        var info = reader.Info;
        if ((long)info.Width * info.Height <= MaxPixels) return reader;
        reader.Dispose();
        throw new InvalidDataException($"A picture of {info.Width} × {info.Height} is too large to be shown.");
    }

    private static SKImage Read(ReadOnlySpan<byte> bytes, int width = int.MaxValue)
    {
        using var data = SKData.CreateCopy(bytes);
        using var reader = Open(data);
        var info = reader.Info.WithColorType(SKImageInfo.PlatformColorType).WithAlphaType(reader.Info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);
        // The JPEG format supports eight sizes.
        var size = reader.GetScaledDimensions(Math.Clamp(MathF.Ceiling((float)width / info.Width * 8), 1, 8) / 8);
        info = info.WithSize(size.Width, size.Height);
        using var bitmap = new SKBitmap();
        if (!bitmap.TryAllocPixels(info)) throw new InvalidDataException($"There isn't enough memory for a picture of {info.Width} × {info.Height}.");
        var result = reader.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success)
            throw new InvalidDataException($"The picture of {bitmap.Width} × {bitmap.Height} in these {bytes.Length} bytes is damaged ({result}).");
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>
    /// Creates the pixels and the smaller copies for drawing them scaled down. Can run on any thread. Without this call, the first frame has to
    /// do it.
    /// </summary>
    public void CreateMipmaps()
    {
        var image = Image;
        // A graphics card creates its own smaller copies.
        if (Sampling.HasGraphicsCard) return;
        // Skia stores the smaller copies with the image when one of them is first used.
        using var dot = new SKBitmap(1, 1);
        using var canvas = new SKCanvas(dot);
        canvas.DrawImage(image, new SKRect(0, 0, 1, 1), Sampling.Quick);
    }

    /// <summary>Creates the pixels, on any thread.</summary>
    internal void Unpack()
    {
        var packed = _packed ?? Nothing;
        // Two threads may need the pixels at the same time.
        lock (packed) _image ??= Unpack(packed);
        _packed = null;
    }

    private static SKImage Unpack(Func<SKImage> packed)
    {
        try
        {
            return packed();
        }
        catch (InvalidDataException e)
        {
            Log.Error("A picture can't be shown.", e);
            return Nothing();
        }
    }

    private static SKImage Nothing()
    {
        using var nothing = new SKBitmap(1, 1);
        nothing.Erase(SKColor.Empty);
        return SKImage.FromBitmap(nothing);
    }
}
