/*
 * Decodes 16 bytes into 16 colours, one per pixel of a 4×4 block. Unpack picks a layout from the
 * first byte, then takes each field in stored order from one shared Bits cursor: grouping,
 * rotation, swap, end colours, colour indices and, in some layouts, separate alpha indices.
 * Because each field starts where the last one ended, a wrong width or a changed order shifts
 * everything after it. Once all is read, each pixel looks up its group, mixes that group's two end
 * colours by its weights, and has its channels put back in place.
 */
using System.Buffers.Binary;

namespace Twinsight.Engine;

/// <summary>Unpacks a block of BC7: up to three groups of pixels, each between two colours. The first bits select one of eight layouts.</summary>
internal static class Bc7Block
{
    /// <summary>
    /// The position in this list is the layout number. For each entry, the number's own bits
    /// (position + 1), the fields and the indices without their anchor bits fill 128 bits exactly;
    /// the first is 1 + 4 + 72 + 6 + 45.
    /// </summary>
    private static readonly Mode[] Modes =
    [
        new(Groups: 3, GroupingBits: 4, ColorBits: 4, ExtraBits: 6, IndexBits: 3),
        new(Groups: 2, GroupingBits: 6, ColorBits: 6, ExtraBits: 2, IndexBits: 3),
        new(Groups: 3, GroupingBits: 6, ColorBits: 5, IndexBits: 2),
        new(Groups: 2, GroupingBits: 6, ColorBits: 7, ExtraBits: 4, IndexBits: 2),
        new(Groups: 1, RotationBits: 2, SwapBits: 1, ColorBits: 5, AlphaBits: 6, IndexBits: 2, AlphaIndexBits: 3),
        new(Groups: 1, RotationBits: 2, ColorBits: 7, AlphaBits: 8, IndexBits: 2, AlphaIndexBits: 2),
        new(Groups: 1, ColorBits: 7, AlphaBits: 7, ExtraBits: 2, IndexBits: 4),
        new(Groups: 2, GroupingBits: 6, ColorBits: 5, AlphaBits: 5, ExtraBits: 4, IndexBits: 2),
    ];

    // The pixels of the second group as bits, starting at the upper left, for blocks with two groups.
    private static readonly ushort[] Pairs =
    [
        0xCCCC, 0x8888, 0xEEEE, 0xECC8, 0xC880, 0xFEEC, 0xFEC8, 0xEC80, 0xC800, 0xFFEC, 0xFE80, 0xE800, 0xFFE8, 0xFF00, 0xFFF0, 0xF000,
        0xF710, 0x008E, 0x7100, 0x08CE, 0x008C, 0x7310, 0x3100, 0x8CCE, 0x088C, 0x3110, 0x6666, 0x366C, 0x17E8, 0x0FF0, 0x718E, 0x399C,
        0xAAAA, 0xF0F0, 0x5A5A, 0x33CC, 0x3C3C, 0x55AA, 0x9696, 0xA55A, 0x73CE, 0x13C8, 0x324C, 0x3BDC, 0x6996, 0xC33C, 0x9966, 0x0660,
        0x0272, 0x04E4, 0x4E40, 0x2720, 0xC936, 0x936C, 0x39C6, 0x639C, 0x9336, 0x9CC6, 0x817E, 0xE718, 0xCCF0, 0x0FCC, 0x7744, 0xEE22,
    ];

    // The group of each pixel in two bits, for blocks with three groups.
    private static readonly uint[] Triples =
    [
        0xAA685050, 0x6A5A5040, 0x5A5A4200, 0x5450A0A8, 0xA5A50000, 0xA0A05050, 0x5555A0A0, 0x5A5A5050,
        0xAA550000, 0xAA555500, 0xAAAA5500, 0x90909090, 0x94949494, 0xA4A4A4A4, 0xA9A59450, 0x2A0A4250,
        0xA5945040, 0x0A425054, 0xA5A5A500, 0x55A0A0A0, 0xA8A85454, 0x6A6A4040, 0xA4A45000, 0x1A1A0500,
        0x0050A4A4, 0xAAA59090, 0x14696914, 0x69691400, 0xA08585A0, 0xAA821414, 0x50A4A450, 0x6A5A0200,
        0xA9A58000, 0x5090A0A8, 0xA8A09050, 0x24242424, 0x00AA5500, 0x24924924, 0x24499224, 0x50A50A50,
        0x500AA550, 0xAAAA4444, 0x66660000, 0xA5A0A5A0, 0x50A050A0, 0x69286928, 0x44AAAA44, 0x66666600,
        0xAA444444, 0x54A854A8, 0x95809580, 0x96969600, 0xA85454A8, 0x80959580, 0xAA141414, 0x96960000,
        0xAAAA1414, 0xA05050A0, 0xA0A5A5A0, 0x96000000, 0x40804080, 0xA9A8A9A8, 0xAAAAAA44, 0x2A4A5254,
    ];

    // One pixel of each group has an index whose highest bit is 0 and isn't stored. In the first group it is the first pixel; the tables give the others.
    private static readonly byte[] PairAnchors =
    [
        15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 2, 8, 2, 2, 8, 8, 15, 2, 8, 2, 2, 8, 8, 2, 2,
        15, 15, 6, 8, 2, 8, 15, 15, 2, 8, 2, 2, 2, 15, 15, 6, 6, 2, 6, 8, 15, 15, 2, 2, 15, 15, 15, 15, 15, 2, 2, 15,
    ];

    /// <summary>
    /// Each anchor must lie in its own group in Triples. In entry 0, pixel 3 has group 1 and pixel
    /// 15 has group 2, hence (3, 15).
    /// </summary>
    private static readonly (byte Second, byte Third)[] TripleAnchors =
    [
        (3, 15), (3, 8), (15, 8), (15, 3), (8, 15), (3, 15), (15, 3), (15, 8), (8, 15), (8, 15), (6, 15), (6, 15), (6, 15), (5, 15), (3, 15), (3, 8),
        (3, 15), (3, 8), (8, 15), (15, 3), (3, 15), (3, 8), (6, 15), (10, 8), (5, 3), (8, 15), (8, 6), (6, 10), (8, 15), (5, 15), (15, 10), (15, 8),
        (8, 15), (15, 3), (3, 15), (5, 10), (6, 10), (10, 8), (8, 9), (15, 10), (15, 6), (3, 15), (15, 8), (5, 15), (15, 3), (15, 6), (15, 6), (15, 8),
        (3, 15), (15, 3), (5, 15), (5, 15), (5, 15), (8, 15), (5, 15), (10, 15), (5, 15), (10, 15), (8, 15), (13, 15), (15, 3), (12, 15), (3, 15), (3, 8),
    ];

    /// <summary>
    /// Chosen by index width minus 2, so the lists serve indices of 2, 3 and 4 bits. Weights are
    /// parts of 64, so the first and last index give the end colours exactly.
    /// </summary>
    private static readonly byte[][] Weights = [[0, 21, 43, 64], [0, 9, 18, 27, 37, 46, 55, 64], [0, 4, 9, 13, 17, 21, 26, 30, 34, 38, 43, 47, 51, 55, 60, 64]];

    /// <summary>
    /// Needs at least 16 bytes of data and room for 16 pixels; shorter spans throw.
    /// </summary>
    public static void Unpack(ReadOnlySpan<byte> data, Span<SKColor> pixels)
    {
        // The layout number is the count of 0 bits below the lowest 1: a first byte of 0b0110_1000
        // gives 3. A byte of 0 gives 32, which the next check catches.
        int number = BitOperations.TrailingZeroCount(data[0]);
        if (number >= Modes.Length)
        {
            pixels.Clear();
            return;
        }
        var mode = Modes[number];
        // Drops the zeros and the 1 that ends them, so the cursor starts at the first real field.
        var bits = new Bits(BinaryPrimitives.ReadUInt128LittleEndian(data) >> (number + 1));
        int grouping = bits.Take(mode.GroupingBits), rotation = bits.Take(mode.RotationBits);
        bool isSwapped = bits.Take(mode.SwapBits) != 0;
        Span<SKColor> ends = stackalloc SKColor[6];
        ReadEnds(ref bits, mode, ends[..(mode.Groups * 2)]);
        Span<int> indices = stackalloc int[16], alphas = stackalloc int[16];
        // Anchors take one bit less, so grouping must be known before this loop. Their missing top
        // bit reads as 0.
        for (int i = 0; i < 16; i++) indices[i] = bits.Take(mode.IndexBits - (IsAnchor(mode.Groups, grouping, i) ? 1 : 0));
        // Layouts with separate alpha indices have a single group, so only pixel 0 is an anchor
        // here. The others reuse the colour index and take no bits.
        for (int i = 0; i < 16; i++) alphas[i] = mode.AlphaIndexBits == 0 ? indices[i] : bits.Take(mode.AlphaIndexBits - (i == 0 ? 1 : 0));
        byte[] weights = Weights[mode.IndexBits - 2], alphaWeights = mode.AlphaIndexBits == 0 ? weights : Weights[mode.AlphaIndexBits - 2];
        for (int i = 0; i < 16; i++)
        {
            int group = GroupOf(mode.Groups, grouping, i), color = weights[indices[i]], alpha = alphaWeights[alphas[i]];
            // The swap exchanges the two weights, so colour then follows the alpha indices.
            // Rotation comes last because it moves channels that are already mixed.
            pixels[i] = RestoreAlpha(Mix(ends[group * 2], ends[group * 2 + 1], isSwapped ? alpha : color, isSwapped ? color : alpha), rotation);
        }
    }

    /// <summary>
    /// Reads the two colours of each group: all reds, then greens, blues and alphas, then an extra lowest bit for each colour or for each
    /// group.
    /// </summary>
    private static void ReadEnds(ref Bits bits, Mode mode, Span<SKColor> ends)
    {
        Span<int> values = stackalloc int[24];
        // Values are stored channel by channel but kept here in fours, one four per end colour.
        // Without alpha bits, Take(0) gives 0 and leaves the cursor alone.
        for (int channel = 0; channel < 4; channel++)
            for (int i = 0; i < ends.Length; i++) values[i * 4 + channel] = bits.Take(channel < 3 ? mode.ColorBits : mode.AlphaBits);
        int extra = mode.ExtraBits > 0 ? 1 : 0, last = 0;
        for (int i = 0; i < ends.Length; i++)
        {
            // With four ends and two extra bits, a new bit is taken at ends 0 and 2, so both ends
            // of a group share it. With as many bits as ends, each gets its own. Testing extra
            // first avoids dividing by 0.
            if (extra != 0 && i % (ends.Length / mode.ExtraBits) == 0) last = bits.Take(1);
            var value = values[(i * 4)..];
            ends[i] = new SKColor(Widen(value[0], mode.ColorBits), Widen(value[1], mode.ColorBits), Widen(value[2], mode.ColorBits),
                mode.AlphaBits == 0 ? (byte)255 : Widen(value[3], mode.AlphaBits));
        }

        byte Widen(int part, int size)
        {
            size += extra;
            // Moves the number to the top of the byte and repeats its highest bits below, so that
            // full stays 255. For example, part 10 of 4 bits with extra bit 1 becomes 21, then 168
            // | 5 = 173.
            int high = (part << extra | last) << (8 - size);
            return (byte)(high | high >> size);
        }
    }

    /// <summary>
    /// Grouping has at most 6 bits, so it can't pass the end of the 64-entry tables.
    /// </summary>
    private static int GroupOf(int groups, int grouping, int pixel) => groups switch
    {
        1 => 0,
        2 => Pairs[grouping] >> pixel & 1,
        _ => (int)(Triples[grouping] >> (pixel * 2)) & 3,
    };

    private static bool IsAnchor(int groups, int grouping, int pixel) => pixel == 0
        || groups == 2 && pixel == PairAnchors[grouping]
        || groups == 3 && (pixel == TripleAnchors[grouping].Second || pixel == TripleAnchors[grouping].Third);

    private static SKColor Mix(SKColor a, SKColor b, int color, int alpha)
    {
        // Adding 32 rounds to the nearest: from 0 to 255 with weight 21 gives 5387 >> 6 = 84.
        static byte Between(byte from, byte to, int weight) => (byte)((from * (64 - weight) + to * weight + 32) >> 6);
        return new SKColor(Between(a.Red, b.Red, color), Between(a.Green, b.Green, color), Between(a.Blue, b.Blue, color), Between(a.Alpha, b.Alpha, alpha));
    }

    /// <summary>Swaps the alpha back with the channel that was stored in its place.</summary>
    private static SKColor RestoreAlpha(SKColor color, int rotation) => rotation switch
    {
        0 => color,
        1 => new SKColor(color.Alpha, color.Green, color.Blue, color.Red),
        2 => new SKColor(color.Red, color.Alpha, color.Blue, color.Green),
        _ => new SKColor(color.Red, color.Green, color.Alpha, color.Blue),
    };

    /// <summary>The number of bits for each part of a block.</summary>
    private readonly record struct Mode(
        int Groups, int ColorBits, int IndexBits, int GroupingBits = 0, int RotationBits = 0, int SwapBits = 0, int AlphaBits = 0, int ExtraBits = 0,
        int AlphaIndexBits = 0);

    /// <summary>Reads the bits of a block, lowest first.</summary>
    private struct Bits(UInt128 rest)
    {
        private UInt128 _rest = rest;

        /// <summary>
        /// Moves the cursor, so the struct must be passed by ref; a copy would make the caller read
        /// the same bits again. A count of 0 returns 0.
        /// </summary>
        public int Take(int count)
        {
            int taken = (int)(uint)_rest & ((1 << count) - 1);
            _rest >>= count;
            return taken;
        }
    }
}
