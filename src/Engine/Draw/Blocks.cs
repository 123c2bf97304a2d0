using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Unpacks pictures that were packed for a graphics card, since desktop cards differ in what they take.</summary>
public static class Blocks
{
    private const int LargestSide = 16384;

    /// <summary>How many bytes a picture of this size takes.</summary>
    public static long LengthOf(BlockFormat format, int width, int height) =>
        (width + 3L) / 4 * ((height + 3L) / 4) * (format is BlockFormat.Dxt5 or BlockFormat.Etc2Alpha ? 16 : 8);

    /// <summary>Unpacks a picture, from its upper left block on; smaller versions that follow in the data are passed over.</summary>
    public static Texture Unpack(BlockFormat format, int width, int height, ReadOnlySpan<byte> data, bool isPremultiplied = false)
    {
        if (width is < 1 or > LargestSide || height is < 1 or > LargestSide)
            throw new InvalidDataException($"A packed picture can't be {width} × {height} pixels.");
        long needed = LengthOf(format, width, height);
        if (data.Length < needed)
            throw new InvalidDataException($"A {format} picture of {width} × {height} takes {needed} bytes, and there are {data.Length}.");

        var pixels = new SKColor[width * height];
        Span<SKColor> block = stackalloc SKColor[16];
        int size = (int)(needed / ((width + 3) / 4 * ((height + 3) / 4)));
        for (int top = 0; top < height; top += 4)
        {
            for (int left = 0; left < width; left += 4)
            {
                Unpack(format, data[..size], block);
                data = data[size..];
                for (int y = 0; y < 4 && top + y < height; y++)
                    for (int x = 0; x < 4 && left + x < width; x++) pixels[(top + y) * width + left + x] = block[y * 4 + x];
            }
        }
        // An SKColor is blue, green, red, alpha in memory.
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, isPremultiplied ? SKAlphaType.Premul : SKAlphaType.Unpremul);
        return new Texture(SKImage.FromPixelCopy(info, MemoryMarshal.AsBytes<SKColor>(pixels)));
    }

    /// <summary>Unpacks one block into its 16 pixels, row by row.</summary>
    private static void Unpack(BlockFormat format, ReadOnlySpan<byte> data, Span<SKColor> pixels)
    {
        switch (format)
        {
            case BlockFormat.Dxt1:
                DxtBlock.UnpackColors(data, pixels, cutout: true);
                break;
            case BlockFormat.Dxt5:
                DxtBlock.UnpackColors(data[8..], pixels, cutout: false);
                DxtBlock.UnpackAlpha(data, pixels);
                break;
            case BlockFormat.Etc2Alpha:
                EtcBlock.UnpackColors(data[8..], pixels, format);
                EtcBlock.UnpackAlpha(data, pixels);
                break;
            default:
                EtcBlock.UnpackColors(data, pixels, format);
                break;
        }
    }
}
