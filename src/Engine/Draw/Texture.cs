namespace Twinsight.Engine;

/// <summary>Pixels ready for drawing; whoever loaded a large one disposes it when it is done with.</summary>
/// <remarks>After that it shows as nothing.</remarks>
public sealed class Texture : Picture, IDisposable
{
    // 8000 × 8000, far more than any screen shows. A small file can claim to hold thousands of millions, which would take all memory.
    private const long MostPixels = 64_000_000;

    private readonly int _width, _height;
    private SKImage? _image;

    // What the pixels are made of when somebody first looks; null from then on.
    private Func<SKImage>? _packed;

    public Texture(SKImage image) => (_image, _width, _height) = (image, image.Width, image.Height);

    private Texture(Func<SKImage> packed, int width, int height) => (_packed, _width, _height) = (packed, width, height);

    public SKImage Image
    {
        get
        {
            if (_image == null) Unpack();
            return _image!; // made just now
        }
    }

    /// <summary>Whether its pixels are still to be made.</summary>
    internal bool IsPacked => _image == null && _packed != null;

    public int Width => _width;

    public int Height => _height;

    public override Vector2 Size => new(_width, _height);

    public bool IsReleased { get; private set; }

    /// <summary>Reads a PNG or JPEG; bytes that are neither, or only the beginning of one, are an error.</summary>
    /// <param name="pixelsPerUnit">How many of its pixels make one unit of the world.</param>
    /// <param name="width">How many pixels wide it will be seen. A JPEG that is finer is read in the next size above that, which is quicker too.</param>
    public static Texture Decode(ReadOnlySpan<byte> bytes, float pixelsPerUnit = 100, int width = int.MaxValue) =>
        new(Read(bytes, width)) { PixelsPerUnit = pixelsPerUnit };

    /// <summary>The same for one of many pictures, of which a player may see few: its pixels are made when it is first drawn.</summary>
    /// <remarks>Damage further inside is noticed only then; such a picture shows as nothing.</remarks>
    public static Texture DecodeWhenDrawn(byte[] bytes, float pixelsPerUnit = 100)
    {
        using var data = SKData.CreateCopy(bytes);
        using var reader = Open(data);
        return new Texture(() => Read(bytes), reader.Info.Width, reader.Info.Height) { PixelsPerUnit = pixelsPerUnit };
    }

    /// <summary>A picture whose pixels are made when it is first drawn, on any thread.</summary>
    /// <param name="make">One that fails with an <see cref="InvalidDataException"/> shows as nothing.</param>
    public static Texture MakeWhenDrawn(int width, int height, Func<SKImage> make, float pixelsPerUnit = 100) =>
        new(make, width, height) { PixelsPerUnit = pixelsPerUnit };

    /// <summary>Takes over the pixels of another texture of the same size, which is released.</summary>
    public void Take(Texture other)
    {
        ObjectDisposedException.ThrowIf(IsReleased, this);
        if (other.Size != Size)
            throw new ArgumentException($"A picture of {other.Width} × {other.Height} does not fit a texture of {Width} × {Height}, which keeps its own.");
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
        var reader = SKCodec.Create(data) ?? throw new InvalidDataException($"These {data.Size} bytes are no picture that can be read.");
        var info = reader.Info;
        if ((long)info.Width * info.Height <= MostPixels) return reader;
        reader.Dispose();
        throw new InvalidDataException($"A picture of {info.Width} × {info.Height} is too large to be shown.");
    }

    private static SKImage Read(ReadOnlySpan<byte> bytes, int width = int.MaxValue)
    {
        using var data = SKData.CreateCopy(bytes);
        using var reader = Open(data);
        var info = reader.Info.WithColorType(SKImageInfo.PlatformColorType).WithAlphaType(reader.Info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);
        // The format has eight sizes.
        var size = reader.GetScaledDimensions(Math.Clamp(MathF.Ceiling((float)width / info.Width * 8), 1, 8) / 8);
        info = info.WithSize(size.Width, size.Height);
        using var bitmap = new SKBitmap();
        if (!bitmap.TryAllocPixels(info)) throw new InvalidDataException($"There is no memory for a picture of {info.Width} × {info.Height}.");
        var result = reader.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success)
            throw new InvalidDataException($"The picture of {bitmap.Width} × {bitmap.Height} in these {bytes.Length} bytes is damaged ({result}).");
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>Makes the pixels and their smaller copies, for where the picture is seen smaller, on any thread: else its first frame does.</summary>
    public void PrepareSmaller()
    {
        var image = Image;
        // A graphics card makes its own copies.
        if (Sampling.HasCard) return;
        // They are kept beside the pixels as soon as one of them is used.
        using var dot = new SKBitmap(1, 1);
        using var canvas = new SKCanvas(dot);
        canvas.DrawImage(image, new SKRect(0, 0, 1, 1), Sampling.Quick);
    }

    /// <summary>Makes the pixels, on any thread.</summary>
    internal void Unpack()
    {
        var packed = _packed ?? Nothing;
        // Two may want the same one.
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
