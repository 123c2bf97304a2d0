using System.Buffers.Binary;

namespace Twinsight.Engine;

/// <summary>Unpacks a block of ETC1 or ETC2: base colours, and for each pixel how much brighter or darker it is.</summary>
/// <remarks>
/// ETC2 has three more kinds of blocks, marked by base colours that would be out of range in ETC1. Pixels are numbered down the columns. The
/// two bits for each pixel are in different halves of the block's last four bytes.
/// </remarks>
internal static class EtcBlock
{
    private static readonly (int Small, int Large)[] Steps = [(2, 8), (5, 17), (9, 29), (13, 42), (18, 60), (24, 80), (33, 106), (47, 183)];

    private static readonly int[] Distances = [3, 6, 11, 16, 23, 32, 41, 64];

    private static readonly sbyte[][] AlphaSteps =
    [
        [-3, -6, -9, -15, 2, 5, 8, 14], [-3, -7, -10, -13, 2, 6, 9, 12], [-2, -5, -8, -13, 1, 4, 7, 12], [-2, -4, -6, -13, 1, 3, 5, 12],
        [-3, -6, -8, -12, 2, 5, 7, 11], [-3, -7, -9, -11, 2, 6, 8, 10], [-4, -7, -8, -11, 3, 6, 7, 10], [-3, -5, -8, -11, 2, 4, 7, 10],
        [-2, -6, -8, -10, 1, 5, 7, 9], [-2, -5, -8, -10, 1, 4, 7, 9], [-2, -4, -8, -10, 1, 3, 7, 9], [-2, -5, -7, -10, 1, 4, 6, 9],
        [-3, -4, -7, -10, 2, 3, 6, 9], [-1, -2, -3, -10, 0, 1, 2, 9], [-4, -6, -8, -9, 3, 5, 7, 8], [-3, -5, -7, -9, 2, 4, 6, 8],
    ];

    public static void UnpackColors(ReadOnlySpan<byte> data, Span<SKColor> pixels, BlockFormat format)
    {
        bool flag = (data[3] & 2) != 0, cutout = format == BlockFormat.Etc2Cutout;
        // In a cutout block this flag marks a block without transparent pixels, and the second base colour is always stored as a difference.
        bool opaque = !cutout || flag;
        if (!cutout && !flag)
        {
            UnpackHalves(data, pixels, Widen4(data[0] >> 4, data[1] >> 4, data[2] >> 4), Widen4(data[0] & 15, data[1] & 15, data[2] & 15), opaque);
            return;
        }
        int r = data[0] >> 3, g = data[1] >> 3, b = data[2] >> 3;
        int r2 = r + Difference(data[0]), g2 = g + Difference(data[1]), b2 = b + Difference(data[2]);
        if (format != BlockFormat.Etc1 && r2 is < 0 or > 31) UnpackOneAndThree(data, pixels, opaque);
        else if (format != BlockFormat.Etc1 && g2 is < 0 or > 31) UnpackTwoAndTwo(data, pixels, opaque);
        else if (format != BlockFormat.Etc1 && b2 is < 0 or > 31) UnpackPlane(data, pixels);
        else UnpackHalves(data, pixels, Widen5(r, g, b), Widen5(r2, g2, b2), opaque);
    }

    public static void UnpackAlpha(ReadOnlySpan<byte> data, Span<SKColor> pixels)
    {
        int middle = data[0], strength = data[1] >> 4;
        var steps = AlphaSteps[data[1] & 15];
        ulong choices = BinaryPrimitives.ReadUInt64BigEndian(data);
        for (int i = 0; i < 16; i++)
        {
            int alpha = middle + steps[(int)(choices >> (45 - i * 3)) & 7] * strength;
            ref var pixel = ref pixels[i % 4 * 4 + i / 4];
            pixel = pixel.WithAlpha((byte)Math.Clamp(alpha, 0, 255));
        }
    }

    /// <summary>Unpacks two halves, side by side or one above the other, each with its own colour and table of steps.</summary>
    private static void UnpackHalves(ReadOnlySpan<byte> data, Span<SKColor> pixels, SKColor first, SKColor second, bool opaque)
    {
        bool stacked = (data[3] & 1) != 0;
        for (int i = 0; i < 16; i++)
        {
            int x = i / 4, y = i % 4;
            bool inSecond = (stacked ? y : x) >= 2;
            var (small, large) = Steps[inSecond ? (data[3] >> 2) & 7 : data[3] >> 5];
            int choice = Choice(data, i);
            int step = choice switch { 0 => opaque ? small : 0, 1 => large, 2 => -small, _ => -large };
            pixels[y * 4 + x] = !opaque && choice == 2 ? SKColor.Empty : Shift(inSecond ? second : first, step);
        }
    }

    private static void UnpackOneAndThree(ReadOnlySpan<byte> data, Span<SKColor> pixels, bool opaque)
    {
        var one = Widen4((data[0] >> 1 & 12) | (data[0] & 3), data[1] >> 4, data[1] & 15);
        var three = Widen4(data[2] >> 4, data[2] & 15, data[3] >> 4);
        int distance = Distances[(data[3] >> 1 & 6) | (data[3] & 1)];
        Choose(data, pixels, [one, Shift(three, distance), three, Shift(three, -distance)], opaque);
    }

    private static void UnpackTwoAndTwo(ReadOnlySpan<byte> data, Span<SKColor> pixels, bool opaque)
    {
        var first = Widen4(data[0] >> 3 & 15, (data[0] & 7) << 1 | (data[1] >> 4 & 1), (data[1] & 8) | (data[1] & 3) << 1 | data[2] >> 7);
        var second = Widen4(data[2] >> 3 & 15, (data[2] & 7) << 1 | data[3] >> 7, data[3] >> 3 & 15);
        // The lowest bit of the distance is given by the order of the two colours.
        int distance = Distances[(data[3] & 4) | (data[3] & 1) << 1 | ((uint)first >= (uint)second ? 1 : 0)];
        Choose(data, pixels, [Shift(first, distance), Shift(first, -distance), Shift(second, distance), Shift(second, -distance)], opaque);
    }

    /// <summary>Unpacks a smooth gradient between the colours of three corners.</summary>
    private static void UnpackPlane(ReadOnlySpan<byte> data, Span<SKColor> pixels)
    {
        int r = Widen6(data[0] >> 1 & 63), g = Widen7((data[0] & 1) << 6 | (data[1] >> 1 & 63));
        int b = Widen6((data[1] & 1) << 5 | (data[2] & 24) | (data[2] & 3) << 1 | data[3] >> 7);
        int rightR = Widen6((data[3] >> 1 & 62) | (data[3] & 1)), rightG = Widen7(data[4] >> 1), rightB = Widen6((data[4] & 1) << 5 | data[5] >> 3);
        int downR = Widen6((data[5] & 7) << 3 | data[6] >> 5), downG = Widen7((data[6] & 31) << 2 | data[7] >> 6), downB = Widen6(data[7] & 63);
        for (int i = 0; i < 16; i++)
        {
            int x = i % 4, y = i / 4;
            pixels[i] = new SKColor(At(r, rightR, downR, x, y), At(g, rightG, downG, x, y), At(b, rightB, downB, x, y));
        }
    }

    private static void Choose(ReadOnlySpan<byte> data, Span<SKColor> pixels, ReadOnlySpan<SKColor> colors, bool opaque)
    {
        for (int i = 0; i < 16; i++)
        {
            int choice = Choice(data, i);
            pixels[i % 4 * 4 + i / 4] = !opaque && choice == 2 ? SKColor.Empty : colors[choice];
        }
    }

    private static int Choice(ReadOnlySpan<byte> data, int pixel)
    {
        uint choices = BinaryPrimitives.ReadUInt32BigEndian(data[4..]);
        return (int)(choices >> (15 + pixel) & 2 | choices >> pixel & 1);
    }

    private static int Difference(byte data) => (data & 7) - ((data & 4) << 1);

    private static byte At(int corner, int right, int down, int x, int y) =>
        (byte)Math.Clamp((x * (right - corner) + y * (down - corner) + 4 * corner + 2) >> 2, 0, 255);

    private static SKColor Shift(SKColor color, int by) =>
        new((byte)Math.Clamp(color.Red + by, 0, 255), (byte)Math.Clamp(color.Green + by, 0, 255), (byte)Math.Clamp(color.Blue + by, 0, 255));

    /// <summary>Converts a colour of 4 bits for each channel to 8 bits.</summary>
    private static SKColor Widen4(int r, int g, int b) => new((byte)(r * 17), (byte)(g * 17), (byte)(b * 17));

    private static SKColor Widen5(int r, int g, int b) => new((byte)(r << 3 | r >> 2), (byte)(g << 3 | g >> 2), (byte)(b << 3 | b >> 2));

    private static int Widen6(int part) => part << 2 | part >> 4;

    private static int Widen7(int part) => part << 1 | part >> 6;
}
