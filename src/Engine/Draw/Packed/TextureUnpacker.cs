/*
 * Checks the size and length of packed data, expands it into one array of colours and copies that
 * into an image. PVRTC pictures go to PvrtcPicture as a whole; other formats are cut into blocks,
 * and each is unpacked into a small buffer and then copied to its place. ShapeOf gives the block
 * size on which both the length check and the walk over the blocks rest, so it must agree with
 * what the block unpackers read and write.
 */
using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Unpacks compressed textures in software, because graphics cards support different formats.</summary>
public static class TextureUnpacker
{
    /// <summary>
    /// The largest block is 12 × 12 = 144 pixels. A full picture of 16384 × 16384 has 2^28 pixels,
    /// so its pixel count and its length in bytes (2^30) still fit an int.
    /// </summary>
    private const int LargestSide = 16384, LargestBlock = 144;

    /// <summary>Returns the number of bytes that a picture of this size takes.</summary>
    public static long LengthOf(BlockFormat format, int width, int height)
    {
        var (blockWidth, blockHeight, bytes) = ShapeOf(format);
        // Rounds up, because a partly covered block is stored in full: 10 pixels in blocks of 4
        // take (10 + 3) / 4 = 3 blocks.
        long across = (width + blockWidth - 1L) / blockWidth, down = (height + blockHeight - 1L) / blockHeight;
        // PvrtcPicture reads at least two blocks in each direction, so even a 4 × 4 picture in
        // Pvrtc4 takes 2 × 2 × 8 = 32 bytes.
        return IsBlurred(format) ? Math.Max(2, across) * Math.Max(2, down) * bytes : across * down * bytes;
    }

    /// <summary>Unpacks a picture. Smaller versions that follow in the data are ignored.</summary>
    public static Texture Unpack(BlockFormat format, int width, int height, ReadOnlySpan<byte> data, bool isPremultiplied = false)
    {
        if (width is < 1 or > LargestSide || height is < 1 or > LargestSide)
            throw new InvalidDataException($"A packed picture can't be {width} × {height} pixels.");
        // PvrtcPicture finds a block by interleaving the bits of its column and row. With 3 × 3
        // blocks, the last one would get index 12, although there are only 9.
        if (IsBlurred(format) && !(BitOperations.IsPow2(width) && BitOperations.IsPow2(height)))
            throw new InvalidDataException($"The width and height of a {format} picture must be powers of two, not {width} × {height}.");
        long needed = LengthOf(format, width, height);
        if (data.Length < needed)
            throw new InvalidDataException($"A {format} picture of {width} × {height} needs {needed} bytes, but there are {data.Length}.");

        var pixels = new SKColor[width * height];
        if (IsBlurred(format)) PvrtcPicture.Unpack(data, width, height, ShapeOf(format).Width, pixels);
        else Unpack(format, width, height, data, pixels);
        // SKColor is stored as blue, green, red, alpha.
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, isPremultiplied ? SKAlphaType.Premul : SKAlphaType.Unpremul);
        // The flag for premultiplied alpha only tells Skia how to read the colours; their values
        // are copied unchanged.
        return new Texture(SKImage.FromPixelCopy(info, MemoryMarshal.AsBytes<SKColor>(pixels)));
    }

    /// <summary>Returns the size of a block in pixels and its length in bytes.</summary>
    private static (int Width, int Height, int Bytes) ShapeOf(BlockFormat format) => format switch
    {
        BlockFormat.Dxt1 or BlockFormat.Bc4 or BlockFormat.Etc1 or BlockFormat.Etc2 or BlockFormat.Etc2Cutout or BlockFormat.Pvrtc4 => (4, 4, 8),
        BlockFormat.Pvrtc2 => (8, 4, 8),
        BlockFormat.Yuy2 => (2, 1, 4),
        BlockFormat.Astc5x5 => (5, 5, 16),
        BlockFormat.Astc6x6 => (6, 6, 16),
        BlockFormat.Astc8x8 => (8, 8, 16),
        BlockFormat.Astc10x10 => (10, 10, 16),
        BlockFormat.Astc12x12 => (12, 12, 16),
        _ => (4, 4, 16),
    };

    /// <summary>Whether each block also depends on its neighbours, so that it can't be unpacked alone.</summary>
    private static bool IsBlurred(BlockFormat format) => format is BlockFormat.Pvrtc2 or BlockFormat.Pvrtc4;

    private static void Unpack(BlockFormat format, int width, int height, ReadOnlySpan<byte> data, SKColor[] pixels)
    {
        var (blockWidth, blockHeight, size) = ShapeOf(format);
        // Allocated once outside the loops, because stack memory is only released when the method
        // returns. The buffer still holds the previous block's pixels, so each format has to
        // overwrite all of them.
        Span<SKColor> block = stackalloc SKColor[LargestBlock];
        block = block[..(blockWidth * blockHeight)];
        for (int top = 0; top < height; top += blockHeight)
        {
            for (int left = 0; left < width; left += blockWidth)
            {
                Unpack(format, data[..size], block, blockWidth, blockHeight);
                data = data[size..];
                // Blocks at the right and bottom edges are unpacked in full but copied only as far
                // as the picture reaches. At a width of 10, the block at 8 gives two columns.
                for (int y = 0; y < blockHeight && top + y < height; y++)
                    for (int x = 0; x < blockWidth && left + x < width; x++) pixels[(top + y) * width + left + x] = block[y * blockWidth + x];
            }
        }
    }

    /// <summary>Unpacks one block into its pixels, row by row.</summary>
    private static void Unpack(BlockFormat format, ReadOnlySpan<byte> data, Span<SKColor> pixels, int width, int height)
    {
        switch (format)
        {
            case BlockFormat.Dxt1:
                DxtBlock.UnpackColors(data, pixels, cutout: true);
                break;
            case BlockFormat.Dxt5:
                // The colours are in the last eight bytes and come first, because the alpha step
                // changes pixels that already have their colour.
                DxtBlock.UnpackColors(data[8..], pixels, cutout: false);
                DxtBlock.UnpackValues(data, pixels, static (pixel, alpha) => pixel.WithAlpha(alpha));
                break;
            case BlockFormat.Bc4 or BlockFormat.Bc5:
                // Channels that aren't stored stay 0 with full opacity, and nothing remains of the
                // previous block.
                pixels.Fill(SKColors.Black);
                DxtBlock.UnpackValues(data, pixels, static (pixel, red) => pixel.WithRed(red));
                if (format == BlockFormat.Bc5) DxtBlock.UnpackValues(data[8..], pixels, static (pixel, green) => pixel.WithGreen(green));
                break;
            case BlockFormat.Bc7:
                Bc7Block.Unpack(data, pixels);
                break;
            case BlockFormat.Etc2Alpha:
                // UnpackColors writes opaque pixels, so it would overwrite the alpha if it ran
                // second.
                EtcBlock.UnpackColors(data[8..], pixels, format);
                EtcBlock.UnpackAlpha(data, pixels);
                break;
            case BlockFormat.Etc1 or BlockFormat.Etc2 or BlockFormat.Etc2Cutout:
                EtcBlock.UnpackColors(data, pixels, format);
                break;
            case BlockFormat.Yuy2:
                // Both pixels have their own brightness but share one pair of blue and red.
                pixels[0] = ColorOf(data[0], data[1], data[3]);
                pixels[1] = ColorOf(data[2], data[1], data[3]);
                break;
            default:
                AstcBlock.Unpack(data, pixels, width, height);
                break;
        }
    }

    /// <summary>Converts a video colour to RGB. Brightness ranges from 16 to 235; blue and red are centred at 128.</summary>
    private static SKColor ColorOf(int brightness, int blue, int red)
    {
        // The factors are in 1/256, and 128 rounds to the nearest value. Brightness 235 gives (298
        // × 219 + 128) >> 8 = 255, and 16 gives 0.
        int gray = 298 * (brightness - 16) + 128;
        return new SKColor(Part(409 * (red - 128)), Part(-100 * (blue - 128) - 208 * (red - 128)), Part(516 * (blue - 128)));

        // Strong colours can leave the range, so they are clamped instead of wrapping around in
        // the byte.
        byte Part(int more) => (byte)Math.Clamp((gray + more) >> 8, 0, 255);
    }
}
