using System.Buffers.Binary;

namespace Twinsight.Engine;

/// <summary>Unpacks a block of ASTC: up to four groups of pixels, each between two colours, with a coarse grid of weights stretched over the block.</summary>
/// <remarks>Invalid blocks and rare variants that no encoder writes get the colour <see cref="Error"/>, as on a graphics card.</remarks>
internal static class AstcBlock
{
    private const int MaxWeights = 64, MaxColorValues = 18;

    private static readonly SKColor Error = new(255, 0, 255);

    /// <param name="width">The width of a block, which isn't stored in the data.</param>
    public static void Unpack(ReadOnlySpan<byte> data, Span<SKColor> pixels, int width, int height)
    {
        var block = BinaryPrimitives.ReadUInt128LittleEndian(data);
        pixels.Fill(Error);
        if (Bits(block, 0, 9) == 0b1_1111_1100)
        {
            if (FindPlainColor(block) is { } color) pixels.Fill(color);
            return;
        }
        int groups = Bits(block, 11, 2) + 1;
        if (AstcGrid.Read(Bits(block, 0, 11)) is not { } grid || grid.Width > width || grid.Height > height || grid.HasTwoPlanes && groups == 4) return;
        int count = grid.Width * grid.Height * (grid.HasTwoPlanes ? 2 : 1), weightBits = grid.Range.LengthOf(count);
        if (count > MaxWeights || weightBits is < 24 or > 96) return;

        Span<int> kinds = stackalloc int[groups];
        int end = ReadKinds(block, 128 - weightBits, kinds);
        // With two planes, one of the channels has its own weights.
        int ownChannel = grid.HasTwoPlanes ? Bits(block, end -= 2, 2) : -1;
        Span<(SKColor From, SKColor To)> colors = stackalloc (SKColor, SKColor)[groups];
        if (!ReadColors(block, groups == 1 ? 17 : 29, end, kinds, colors)) return;

        Span<byte> weights = stackalloc byte[count];
        grid.Range.Read(Reverse(block), weights);
        foreach (ref byte weight in weights) weight = grid.Range.WeightOf(weight);
        int seed = Bits(block, 13, 10);
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                int group = groups == 1 ? 0 : FindGroup(seed, x, y, groups, isSmall: width * height < 31);
                int weight = grid.WeightAt(weights, x, y, width, height, plane: 0);
                int own = grid.HasTwoPlanes ? grid.WeightAt(weights, x, y, width, height, plane: 1) : weight;
                var (from, to) = colors[group];
                pixels[y * width + x] = new SKColor(
                    Mix(from.Red, to.Red, ownChannel == 0 ? own : weight), Mix(from.Green, to.Green, ownChannel == 1 ? own : weight),
                    Mix(from.Blue, to.Blue, ownChannel == 2 ? own : weight), Mix(from.Alpha, to.Alpha, ownChannel == 3 ? own : weight));
            }
        }
    }

    private static int Bits(UInt128 block, int at, int count) => (int)(uint)(block >> at) & ((1 << count) - 1);

    /// <summary>Returns the colour of a block with a single colour, or null when the block is invalid.</summary>
    private static SKColor? FindPlainColor(UInt128 block)
    {
        // Blocks with colours brighter than 1 aren't supported, and an empty area is invalid.
        if (Bits(block, 9, 1) != 0) return null;
        int left = Bits(block, 12, 13), right = Bits(block, 25, 13), top = Bits(block, 38, 13), bottom = Bits(block, 51, 13);
        bool hasArea = (left & right & top & bottom) != 0x1FFF;
        if (hasArea && (left >= right || top >= bottom)) return null;
        return new SKColor((byte)(block >> 72), (byte)(block >> 88), (byte)(block >> 104), (byte)(block >> 120));
    }

    /// <summary>Reads how the colours of each group are stored.</summary>
    /// <param name="end">The position where the weights begin. Bits that didn't fit at the start of the block lie before it.</param>
    /// <returns>The position where those bits begin.</returns>
    private static int ReadKinds(UInt128 block, int end, Span<int> kinds)
    {
        if (kinds.Length == 1)
        {
            kinds[0] = Bits(block, 13, 4);
            return end;
        }
        int field = Bits(block, 23, 6), first = field & 3;
        if (first == 0)
        {
            kinds.Fill(field >> 2);
            return end;
        }
        int more = kinds.Length * 3 - 4;
        field |= Bits(block, end -= more, more) << 6;
        for (int i = 0; i < kinds.Length; i++)
            kinds[i] = (first - 1 + (field >> (2 + i) & 1)) << 2 | field >> (2 + kinds.Length + i * 2) & 3;
        return end;
    }

    private static bool ReadColors(UInt128 block, int start, int end, ReadOnlySpan<int> kinds, Span<(SKColor, SKColor)> colors)
    {
        int count = 0;
        foreach (int kind in kinds) count += AstcColors.CountOf(kind);
        if (count > MaxColorValues || AstcRange.FindFinest(count, end - start) is not { } range) return false;
        Span<byte> values = stackalloc byte[count];
        range.Read(block >> start, values);
        foreach (ref byte value in values) value = range.ColorOf(value);
        for (int i = 0; i < kinds.Length; i++)
        {
            colors[i] = AstcColors.Read(kinds[i], values) ?? (Error, Error);
            values = values[AstcColors.CountOf(kinds[i])..];
        }
        return true;
    }

    private static byte Mix(byte from, byte to, int weight) => (byte)((from * 257 * (64 - weight) + to * 257 * weight + 32) >> 14);

    /// <summary>Reverses the bits, because weights are stored from the end of the block backwards.</summary>
    private static UInt128 Reverse(UInt128 block)
    {
        return new UInt128(Turn((ulong)block), Turn((ulong)(block >> 64)));

        static ulong Turn(ulong bits)
        {
            bits = bits >> 1 & 0x5555555555555555 | (bits & 0x5555555555555555) << 1;
            bits = bits >> 2 & 0x3333333333333333 | (bits & 0x3333333333333333) << 2;
            bits = bits >> 4 & 0x0F0F0F0F0F0F0F0F | (bits & 0x0F0F0F0F0F0F0F0F) << 4;
            return BinaryPrimitives.ReverseEndianness(bits);
        }
    }

    /// <summary>Returns the group of a pixel. The pattern is computed from a number, as the format defines it.</summary>
    private static int FindGroup(int seed, int x, int y, int groups, bool isSmall)
    {
        if (isSmall) (x, y) = (x << 1, y << 1);
        seed += (groups - 1) * 1024;
        uint chance = HashSeed((uint)seed);
        int wide = groups == 3 ? 6 : 5, narrow = (seed & 2) != 0 ? 4 : 5;
        var (shiftX, shiftY) = (seed & 1) != 0 ? (narrow, wide) : (wide, narrow);
        int a = Stripe(0, 14), b = Stripe(8, 10), c = groups > 2 ? Stripe(16, 6) : 0, d = groups > 3 ? Stripe(24, 2) : 0;
        if (a >= b && a >= c && a >= d) return 0;
        if (b >= c && b >= d) return 1;
        return c >= d ? 2 : 3;

        int Stripe(int at, int offset) => (Square(at) >> shiftX) * x + (Square(at + 4) >> shiftY) * y + (int)(chance >> offset) & 63;

        int Square(int at) => (int)(chance >> at & 15) is var part ? part * part : 0;
    }

    private static uint HashSeed(uint seed)
    {
        seed ^= seed >> 15;
        seed *= 0xEEDE0891;
        seed ^= seed >> 5;
        seed += seed << 16;
        seed ^= seed >> 7;
        seed ^= seed >> 3;
        seed ^= seed << 6;
        return seed ^ seed >> 17;
    }
}
