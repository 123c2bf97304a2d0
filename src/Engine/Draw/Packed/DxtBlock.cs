using System.Buffers.Binary;

namespace Twinsight.Engine;

/// <summary>Unpacks a block of DXT or BC4: two colours or values, and for each pixel the mix between them.</summary>
internal static class DxtBlock
{
    /// <param name="cutout">Whether the order of the two colours can mark pixels as transparent.</param>
    public static void UnpackColors(ReadOnlySpan<byte> data, Span<SKColor> pixels, bool cutout)
    {
        ushort first = BinaryPrimitives.ReadUInt16LittleEndian(data), second = BinaryPrimitives.ReadUInt16LittleEndian(data[2..]);
        SKColor a = Widen(first), b = Widen(second);
        bool four = first > second || !cutout;
        Span<SKColor> colors = [a, b, four ? Mix(a, b, 2, 1) : Mix(a, b, 1, 1), four ? Mix(a, b, 1, 2) : SKColor.Empty];
        uint choices = BinaryPrimitives.ReadUInt32LittleEndian(data[4..]);
        for (int i = 0; i < 16; i++) pixels[i] = colors[(int)(choices >> (i * 2)) & 3];
    }

    /// <summary>Unpacks one value for each pixel.</summary>
    /// <param name="put">Returns the pixel's colour with the value set.</param>
    public static void UnpackValues(ReadOnlySpan<byte> data, Span<SKColor> pixels, Func<SKColor, byte, SKColor> put)
    {
        int a = data[0], b = data[1];
        ulong choices = BinaryPrimitives.ReadUInt64LittleEndian(data) >> 16;
        for (int i = 0; i < 16; i++)
        {
            int choice = (int)(choices >> (i * 3)) & 7;
            int value = choice switch
            {
                0 => a,
                1 => b,
                _ when a > b => ((8 - choice) * a + (choice - 1) * b) / 7,
                6 => 0,
                7 => 255,
                _ => ((6 - choice) * a + (choice - 1) * b) / 5,
            };
            pixels[i] = put(pixels[i], (byte)value);
        }
    }

    /// <summary>Converts a colour of 5, 6 and 5 bits to 8 bits for each channel.</summary>
    private static SKColor Widen(ushort color)
    {
        int r = color >> 11, g = (color >> 5) & 63, b = color & 31;
        return new SKColor((byte)(r << 3 | r >> 2), (byte)(g << 2 | g >> 4), (byte)(b << 3 | b >> 2));
    }

    private static SKColor Mix(SKColor a, SKColor b, int partsA, int partsB)
    {
        int all = partsA + partsB;
        return new SKColor((byte)((a.Red * partsA + b.Red * partsB) / all), (byte)((a.Green * partsA + b.Green * partsB) / all),
            (byte)((a.Blue * partsA + b.Blue * partsB) / all));
    }
}
