using System.Buffers.Binary;

namespace Twinsight.Engine;

/// <summary>
/// Unpacks a PVRTC picture: two small blurred pictures, and for each pixel the mix between them. The colours of a block also affect its
/// neighbours.
/// </summary>
internal static class PvrtcPicture
{
    private const int BlockHeight = 4;

    // The share of the second picture in eighths.
    private static readonly int[] Shares = [0, 3, 5, 8];

    /// <param name="blockWidth">The width of a block: 8 for the format with two bits for each pixel, else 4.</param>
    public static void Unpack(ReadOnlySpan<byte> data, int width, int height, int blockWidth, Span<SKColor> pixels)
    {
        int across = Math.Max(2, width / blockWidth), down = Math.Max(2, height / BlockHeight);
        var blocks = new Block[across * down];
        for (int i = 0; i < blocks.Length; i++)
            blocks[i] = new Block(BinaryPrimitives.ReadUInt64LittleEndian(data[(PlaceOf(i % across, i / across, across, down) * 8)..]));
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                // A block's colours apply to its middle. Beyond the edge the picture repeats.
                int left = x + blockWidth / 2, top = y + BlockHeight / 2, fromLeft = left % blockWidth, fromTop = top % BlockHeight;
                int right = left / blockWidth % across, bottom = top / BlockHeight % down;
                int before = (right + across - 1) % across, above = (bottom + down - 1) % down;
                var near = new Corners(blocks[above * across + before], blocks[above * across + right], blocks[bottom * across + before],
                    blocks[bottom * across + right], fromLeft, fromTop, blockWidth);
                int share = ShareAt(blocks, x, y, across, down, blockWidth, out bool isHole);
                pixels[y * width + x] = Mix(near.Blend(0), near.Blend(1), share, isHole);
            }
        }
    }

    /// <summary>Returns a block's index in the data, where blocks are stored along a curve that keeps neighbours close together.</summary>
    private static int PlaceOf(int x, int y, int across, int down)
    {
        int place = 0, bit = 0;
        for (; 1 << bit < Math.Min(across, down); bit++) place |= (y >> bit & 1) << (bit * 2) | (x >> bit & 1) << (bit * 2 + 1);
        return place | Math.Max(x >> bit, y >> bit) << (bit * 2);
    }

    private static SKColor Mix((int R, int G, int B, int A) a, (int R, int G, int B, int A) b, int share, bool isHole)
    {
        byte Part(int first, int second) => (byte)((first * (8 - share) + second * share) / 8);
        return new SKColor(Part(a.R, b.R), Part(a.G, b.G), Part(a.B, b.B), isHole ? (byte)0 : Part(a.A, b.A));
    }

    private static int ShareAt(Block[] blocks, int x, int y, int across, int down, int blockWidth, out bool isHole)
    {
        isHole = false;
        var block = BlockAt(x, y);
        if (blockWidth == 4)
        {
            int choice = (int)(block.Shares >> (y % 4 * 8 + x % 4 * 2)) & 3;
            if (!block.IsOther) return Shares[choice];
            isHole = choice == 2;
            return choice is 1 or 2 ? 4 : Shares[choice];
        }
        if (!block.IsOther || (x ^ y) % 2 == 0) return Known(x, y);
        // Only every second pixel is stored; the others are averaged from all four neighbours or from two of them.
        return block.Sides switch
        {
            Sides.All => (Known(x - 1, y) + Known(x + 1, y) + Known(x, y - 1) + Known(x, y + 1) + 2) / 4,
            Sides.LeftAndRight => (Known(x - 1, y) + Known(x + 1, y) + 1) / 2,
            _ => (Known(x, y - 1) + Known(x, y + 1) + 1) / 2,
        };

        Block BlockAt(int atX, int atY) => blocks[(atY + down * 4) / 4 % down * across + (atX + across * blockWidth) / blockWidth % across];

        int Known(int atX, int atY)
        {
            var known = BlockAt(atX, atY);
            int column = atX & 7, row = atY & 3;
            if (!known.IsOther) return (int)(known.Shares >> (row * 8 + column) & 1) * 8;
            return Shares[known.ChoiceAt(row * 4 + column / 2)];
        }
    }

    private enum Sides { All, LeftAndRight, AboveAndBelow }

    private readonly struct Block(ulong bits)
    {
        /// <summary>One or two bits for each pixel.</summary>
        public uint Shares { get; } = (uint)bits;

        /// <summary>Whether the shares are stored in the alternative way: with transparent pixels, or for only every second pixel.</summary>
        public bool IsOther => (bits >> 32 & 1) != 0;

        public Sides Sides => (Shares & 1) == 0 ? Sides.All : (Shares >> 20 & 1) == 0 ? Sides.LeftAndRight : Sides.AboveAndBelow;

        /// <summary>
        /// Returns the choice for a stored pixel. Two of the pixels have only one bit, because their other bit says how the missing pixels are
        /// averaged.
        /// </summary>
        public int ChoiceAt(int index) => index switch
        {
            0 => (int)(Shares >> 1 & 1) * 3,
            10 when (Shares & 1) != 0 => (int)(Shares >> 21 & 1) * 3,
            _ => (int)(Shares >> (index * 2)) & 3,
        };

        /// <summary>Returns a colour with five bits for each channel and four for alpha.</summary>
        public (int R, int G, int B, int A) ColorOf(int picture)
        {
            int color = (int)(bits >> (32 + picture * 16)) & 0xFFFF;
            // The first colour has one bit less for blue, because that bit is used for a flag.
            int blue = picture == 0 ? color & 30 | color >> 4 & 1 : color & 31;
            if ((color & 0x8000) != 0) return (color >> 10 & 31, color >> 5 & 31, blue, 15);
            blue = picture == 0 ? color << 1 & 28 | color >> 2 & 3 : Widen(color & 15);
            return (Widen(color >> 8 & 15), Widen(color >> 4 & 15), blue, color >> 11 & 14);

            static int Widen(int part) => part << 1 | part >> 3;
        }
    }

    /// <summary>The four blocks around a pixel, and its position between their middles.</summary>
    private readonly struct Corners(Block upperLeft, Block upperRight, Block lowerLeft, Block lowerRight, int x, int y, int width)
    {
        public (int R, int G, int B, int A) Blend(int picture)
        {
            var (a, b, c, d) = (upperLeft.ColorOf(picture), upperRight.ColorOf(picture), lowerLeft.ColorOf(picture), lowerRight.ColorOf(picture));
            // The sum is too large by the factor of the pixels in a block; reduce it to eight bits.
            int more = width == 8 ? 1 : 0;
            return (Color(At(a.R, b.R, c.R, d.R)), Color(At(a.G, b.G, c.G, d.G)), Color(At(a.B, b.B, c.B, d.B)), Alpha(At(a.A, b.A, c.A, d.A)));

            int Color(int sum) => (sum >> (1 + more)) + (sum >> (6 + more));

            int Alpha(int sum) => (sum >> more) + (sum >> (4 + more));
        }

        private int At(int a, int b, int c, int d) => (a * (width - x) + b * x) * (BlockHeight - y) + (c * (width - x) + d * x) * y;
    }
}
