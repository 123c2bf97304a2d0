using System.Buffers.Binary;

namespace Twinsight.Framework.Core;

/// <summary>Unpacks the blocks of ETC1 and ETC2 pictures: four by four texels each, as red, green, blue and alpha.</summary>
internal static class EtcDecoder
{
    private static readonly byte[] Steps = [2, 8, 5, 17, 9, 29, 13, 42, 18, 60, 24, 80, 33, 106, 47, 183];
    private static readonly byte[] Distances = [3, 6, 11, 16, 23, 32, 41, 64];

    private static readonly sbyte[] AlphaSteps =
    [
        -3, -6, -9, -15, 2, 5, 8, 14,   -3, -7, -10, -13, 2, 6, 9, 12,
        -2, -5, -8, -13, 1, 4, 7, 12,   -2, -4, -6, -13, 1, 3, 5, 12,
        -3, -6, -8, -12, 2, 5, 7, 11,   -3, -7, -9, -11, 2, 6, 8, 10,
        -4, -7, -8, -11, 3, 6, 7, 10,   -3, -5, -8, -11, 2, 4, 7, 10,
        -2, -6, -8, -10, 1, 5, 7, 9,    -2, -5, -8, -10, 1, 4, 7, 9,
        -2, -4, -8, -10, 1, 3, 7, 9,    -2, -5, -7, -10, 1, 4, 6, 9,
        -3, -4, -7, -10, 2, 3, 6, 9,    -1, -2, -3, -10, 0, 1, 2, 9,
        -4, -6, -8, -9, 3, 5, 7, 8,     -3, -5, -7, -9, 2, 4, 6, 8,
    ];

    /// <summary>Unpacks the colours of a block of 8 bytes.</summary>
    /// <param name="withHoles">The format can make single texels transparent; its blocks then have no mode of two separate colours.</param>
    public static void Colors(ReadOnlySpan<byte> block, Span<byte> texels, bool withHoles)
    {
        bool flag = (block[3] & 2) != 0;
        bool hasHoles = withHoles && !flag;
        if (!withHoles && !flag)
        {
            var first = new Rgb((block[0] >> 4) * 17, (block[1] >> 4) * 17, (block[2] >> 4) * 17);
            var second = new Rgb((block[0] & 15) * 17, (block[1] & 15) * 17, (block[2] & 15) * 17);
            TwoHalves(block, texels, first, second, hasHoles);
            return;
        }

        // The second colour is the first one with a change; a sum outside the range means another kind of block.
        int red = block[0] >> 3, green = block[1] >> 3, blue = block[2] >> 3;
        int red2 = red + Signed3(block[0]), green2 = green + Signed3(block[1]), blue2 = blue + Signed3(block[2]);
        if (red2 is < 0 or > 31) LonelyAndLine(block, texels, hasHoles);
        else if (green2 is < 0 or > 31) TwoLines(block, texels, hasHoles);
        else if (blue2 is < 0 or > 31) Slope(block, texels);
        else TwoHalves(block, texels, new Rgb(From5(red), From5(green), From5(blue)), new Rgb(From5(red2), From5(green2), From5(blue2)), hasHoles);
    }

    /// <summary>Unpacks the alpha of a block of 8 bytes into texels that have their colours.</summary>
    public static void Alpha(ReadOnlySpan<byte> block, Span<byte> texels)
    {
        ulong bits = BinaryPrimitives.ReadUInt64BigEndian(block);
        int start = block[0], factor = block[1] >> 4, table = (block[1] & 15) * 8;
        for (int i = 0; i < 16; i++)
        {
            int step = AlphaSteps[table + (int)(bits >> (45 - i * 3) & 7)];
            texels[Place(i) + 3] = Clamp(start + step * factor);
        }
    }

    /// <summary>Each half has one colour in four shades.</summary>
    private static void TwoHalves(ReadOnlySpan<byte> block, Span<byte> texels, Rgb first, Rgb second, bool hasHoles)
    {
        bool above = (block[3] & 1) != 0;
        int firstSteps = block[3] >> 5, secondSteps = block[3] >> 2 & 7;
        uint choices = ChoicesOf(block);
        for (int i = 0; i < 16; i++)
        {
            bool isSecond = (above ? i & 3 : i >> 2) >= 2;
            int steps = (isSecond ? secondSteps : firstSteps) * 2;
            int choice = Choice(choices, i);
            int step = choice switch
            {
                0 => hasHoles ? 0 : Steps[steps],
                1 => Steps[steps + 1],
                2 => -Steps[steps],
                _ => -Steps[steps + 1],
            };
            Put(texels, i, (isSecond ? second : first).Plus(step), hasHoles && choice == 2);
        }
    }

    /// <summary>One colour alone, and another in three shades.</summary>
    private static void LonelyAndLine(ReadOnlySpan<byte> block, Span<byte> texels, bool hasHoles)
    {
        var lonely = new Rgb((block[0] >> 1 & 12 | block[0] & 3) * 17, (block[1] >> 4) * 17, (block[1] & 15) * 17);
        var line = new Rgb((block[2] >> 4) * 17, (block[2] & 15) * 17, (block[3] >> 4) * 17);
        int distance = Distances[block[3] >> 1 & 6 | block[3] & 1];
        Paint(block, texels, [lonely, line.Plus(distance), line, line.Plus(-distance)], hasHoles);
    }

    /// <summary>Two colours in two shades each.</summary>
    private static void TwoLines(ReadOnlySpan<byte> block, Span<byte> texels, bool hasHoles)
    {
        int red = block[0] >> 3 & 15, green = (block[0] & 7) << 1 | block[1] >> 4 & 1, blue = block[1] & 8 | (block[1] & 3) << 1 | block[2] >> 7;
        int red2 = block[2] >> 3 & 15, green2 = (block[2] & 7) << 1 | block[3] >> 7, blue2 = block[3] >> 3 & 15;
        // The last bit of the distance is told by the order of the colours.
        int order = (red << 8 | green << 4 | blue) >= (red2 << 8 | green2 << 4 | blue2) ? 1 : 0;
        int distance = Distances[block[3] & 4 | (block[3] & 1) << 1 | order];
        var first = new Rgb(red * 17, green * 17, blue * 17);
        var second = new Rgb(red2 * 17, green2 * 17, blue2 * 17);
        Paint(block, texels, [first.Plus(distance), first.Plus(-distance), second.Plus(distance), second.Plus(-distance)], hasHoles);
    }

    /// <summary>A gradient between the colours of three corners.</summary>
    private static void Slope(ReadOnlySpan<byte> block, Span<byte> texels)
    {
        var corner = new Rgb(
            From6(block[0] >> 1 & 63), From7((block[0] & 1) << 6 | block[1] >> 1 & 63),
            From6((block[1] & 1) << 5 | block[2] & 24 | (block[2] & 3) << 1 | block[3] >> 7));
        var right = new Rgb(From6(block[3] >> 1 & 62 | block[3] & 1), From7(block[4] >> 1), From6((block[4] & 1) << 5 | block[5] >> 3));
        var below = new Rgb(From6((block[5] & 7) << 3 | block[6] >> 5), From7((block[6] & 31) << 2 | block[7] >> 6), From6(block[7] & 63));
        for (int i = 0; i < 16; i++)
        {
            int x = i >> 2, y = i & 3;
            int At(int start, int end, int bottom) => x * (end - start) + y * (bottom - start) + 4 * start + 2 >> 2;
            var color = new Rgb(At(corner.R, right.R, below.R), At(corner.G, right.G, below.G), At(corner.B, right.B, below.B));
            Put(texels, i, color, isHole: false);
        }
    }

    private static void Paint(ReadOnlySpan<byte> block, Span<byte> texels, ReadOnlySpan<Rgb> colors, bool hasHoles)
    {
        uint choices = ChoicesOf(block);
        for (int i = 0; i < 16; i++)
        {
            int choice = Choice(choices, i);
            Put(texels, i, colors[choice], hasHoles && choice == 2);
        }
    }

    private static void Put(Span<byte> texels, int i, Rgb color, bool isHole)
    {
        var texel = texels.Slice(Place(i), 4);
        if (isHole) texel.Clear();
        else (texel[0], texel[1], texel[2], texel[3]) = (Clamp(color.R), Clamp(color.G), Clamp(color.B), 255);
    }

    /// <summary>Which of four colours a texel has: the block ends with the high bits of all, then the low ones.</summary>
    private static int Choice(uint choices, int i) => (int)(choices >> (i + 15) & 2 | choices >> i & 1);

    private static uint ChoicesOf(ReadOnlySpan<byte> block) => BinaryPrimitives.ReadUInt32BigEndian(block[4..]);

    // Blocks count their texels down the columns, pictures along the rows.
    private static int Place(int i) => ((i & 3) * 4 + (i >> 2)) * 4;

    private static int Signed3(int value) => (value & 7) - (value & 4) * 2;

    private static int From5(int value) => value << 3 | value >> 2;

    private static int From6(int value) => value << 2 | value >> 4;

    private static int From7(int value) => value << 1 | value >> 6;

    private static byte Clamp(int value) => (byte)Math.Clamp(value, 0, 255);

    private readonly record struct Rgb(int R, int G, int B)
    {
        public Rgb Plus(int light) => new(R + light, G + light, B + light);
    }
}
