using System.Buffers.Binary;
using Twinsight.Framework.Core;

namespace Twinsight.Workshop;

/// <summary>Writes pictures in the texture format that the game's features expect from their servers: a PVR container with DXT5 blocks.</summary>
/// <remarks>Each block of 4 × 4 pixels becomes 16 bytes: two alpha values, two colours, and each pixel's position between them.</remarks>
public static class PvrWriter
{
    private const int BlockSize = 16;

    /// <param name="picture">The picture; its sides must be multiples of 4.</param>
    public static byte[] Write(SKBitmap picture)
    {
        if (picture.Width % 4 != 0 || picture.Height % 4 != 0)
            throw new ArgumentException($"A picture of {picture.Width} × {picture.Height} can't be packed: its width and height must be multiples of 4.");
        var pixels = picture.Pixels;
        var file = new byte[PVRImage.MetaDataOffset + pixels.Length];
        uint[] header = [0x03525650, 0, (uint)PixelFormat.DXT5, 0, 0, (uint)ChannelType.UByte_Norm, (uint)picture.Height, (uint)picture.Width, 1, 1, 1, 1, 0];
        for (int i = 0; i < header.Length; i++) BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(i * 4), header[i]);

        var rest = file.AsSpan(PVRImage.MetaDataOffset);
        Span<SKColor> block = stackalloc SKColor[16];
        for (int top = 0; top < picture.Height; top += 4)
        {
            for (int left = 0; left < picture.Width; left += 4)
            {
                for (int i = 0; i < 16; i++) block[i] = pixels[(top + i / 4) * picture.Width + left + i % 4];
                PackAlpha(block, rest);
                PackColors(block, rest[8..]);
                rest = rest[BlockSize..];
            }
        }
        return file;
    }

    private static void PackAlpha(ReadOnlySpan<SKColor> block, Span<byte> to)
    {
        int most = 0, least = 255;
        foreach (var pixel in block) (most, least) = (Math.Max(most, pixel.Alpha), Math.Min(least, pixel.Alpha));
        ulong choices = 0;
        if (most > least)
        {
            for (int i = 0; i < 16; i++)
            {
                // There are seven steps from the highest to the lowest alpha. In the format, the two ends come before the steps between them.
                int step = ((most - block[i].Alpha) * 14 / (most - least) + 1) / 2;
                choices |= (ulong)(step == 0 ? 0 : step == 7 ? 1 : step + 1) << (i * 3);
            }
        }
        BinaryPrimitives.WriteUInt64LittleEndian(to, choices << 16 | (uint)least << 8 | (uint)most);
    }

    private static void PackColors(ReadOnlySpan<SKColor> block, Span<byte> to)
    {
        // Uses the two visible colours that differ most.
        SKColor first = default, second = default;
        int farthest = -1;
        for (int a = 0; a < 16; a++)
        {
            if (block[a].Alpha == 0) continue;
            for (int b = a; b < 16; b++)
                if (block[b].Alpha > 0 && Distance(block[a], block[b]) is var distance && distance > farthest)
                    (farthest, first, second) = (distance, block[a], block[b]);
        }
        ushort start = ToRgb565(first), end = ToRgb565(second);
        uint choices = 0;
        int length = Math.Max(1, Distance(first, second));
        for (int i = 0; i < 16; i++)
        {
            int along = (block[i].Red - first.Red) * (second.Red - first.Red) + (block[i].Green - first.Green) * (second.Green - first.Green)
                + (block[i].Blue - first.Blue) * (second.Blue - first.Blue);
            int third = Math.Clamp((along * 6 / length + 1) / 2, 0, 3);
            choices |= (third switch { 0 => 0u, 3 => 1u, 1 => 2u, _ => 3u }) << (i * 2);
        }
        BinaryPrimitives.WriteUInt16LittleEndian(to, start);
        BinaryPrimitives.WriteUInt16LittleEndian(to[2..], end);
        BinaryPrimitives.WriteUInt32LittleEndian(to[4..], choices);
    }

    private static int Distance(SKColor a, SKColor b)
    {
        int red = a.Red - b.Red, green = a.Green - b.Green, blue = a.Blue - b.Blue;
        return red * red + green * green + blue * blue;
    }

    /// <summary>Reduces a colour's channels from eight bits to five, six and five.</summary>
    private static ushort ToRgb565(SKColor color) =>
        (ushort)((color.Red * 31 + 127) / 255 << 11 | (color.Green * 63 + 127) / 255 << 5 | (color.Blue * 31 + 127) / 255);
}
