namespace Twinsight.Engine;

/// <summary>The grid of weights in an ASTC block: its size and the range of its numbers.</summary>
internal readonly record struct AstcGrid(int Width, int Height, bool HasTwoPlanes, AstcRange Range)
{
    // Indexed by the three range bits minus 2; the second half is for blocks with the high-range bit.
    private static readonly AstcRange[] Ranges =
        [new(1, 1), new(3, 0), new(1, 2), new(5, 0), new(3, 1), new(1, 3), new(5, 1), new(3, 2), new(1, 4), new(5, 2), new(3, 3), new(1, 5)];

    /// <summary>Reads the grid from the first 11 bits of a block; returns null when they are invalid.</summary>
    public static AstcGrid? Read(int mode)
    {
        int a = mode >> 5 & 3, b = mode >> 7 & 3, range = mode >> 4 & 1;
        bool isHigh = (mode & 512) != 0, hasTwoPlanes = (mode & 1024) != 0;
        (int Width, int Height) size;
        if ((mode & 3) != 0)
        {
            range |= (mode & 3) << 1;
            size = (mode >> 2 & 3) switch
            {
                0 => (b + 4, a + 2),
                1 => (b + 8, a + 2),
                2 => (a + 2, b + 8),
                _ => b < 2 ? (a + 2, b + 6) : (b, a + 2),
            };
        }
        else
        {
            range |= mode >> 1 & 6;
            switch (b)
            {
                case 0: size = (12, a + 2); break;
                case 1: size = (a + 2, 12); break;
                case 2:
                    size = (a + 6, (mode >> 9) + 6);
                    isHigh = hasTwoPlanes = false;
                    break;
                default:
                    if (a > 1) return null;
                    size = a == 0 ? (6, 10) : (10, 6);
                    break;
            }
        }
        return range < 2 ? null : new AstcGrid(size.Width, size.Height, hasTwoPlanes, Ranges[range - 2 + (isHigh ? 6 : 0)]);
    }

    /// <summary>Returns the weight of a pixel, from 0 to 64, interpolated between the four grid points around it.</summary>
    public int WeightAt(ReadOnlySpan<byte> weights, int x, int y, int width, int height, int plane)
    {
        int planes = HasTwoPlanes ? 2 : 1;
        int across = (1024 + width / 2) / (width - 1) * x * (Width - 1) + 32 >> 6, down = (1024 + height / 2) / (height - 1) * y * (Height - 1) + 32 >> 6;
        // The position between the grid points, in sixteenths.
        int right = across & 15, below = down & 15, both = right * below + 8 >> 4, first = (down >> 4) * Width + (across >> 4);
        return At(weights, first) * (16 - right - below + both) + At(weights, first + 1) * (right - both)
            + At(weights, first + Width) * (below - both) + At(weights, first + Width + 1) * both + 8 >> 4;

        // Points behind the last row or column don't exist; their share is 0.
        int At(ReadOnlySpan<byte> all, int index) => index * planes + plane is var at && at < all.Length ? all[at] : 0;
    }
}

/// <summary>The range of the numbers in a list of an ASTC block. Each number consists of some bits and, with base 3 or 5, one digit of that base.</summary>
internal readonly record struct AstcRange(int Base, int Bits)
{
    // The ranges for colours, finest first.
    private static readonly AstcRange[] ForColors =
    [
        new(1, 8), new(3, 6), new(5, 5), new(1, 7), new(3, 5), new(5, 4), new(1, 6), new(3, 4), new(5, 3),
        new(1, 5), new(3, 3), new(5, 2), new(1, 4), new(3, 2), new(5, 1), new(1, 3), new(3, 1),
    ];

    /// <summary>Returns the finest range in which a number of colour values fits into a number of bits, or null.</summary>
    public static AstcRange? FindFinest(int count, int bits)
    {
        foreach (var range in ForColors)
            if (range.LengthOf(count) <= bits) return range;
        return null;
    }

    /// <summary>Returns the number of bits that a list of this many numbers takes.</summary>
    public int LengthOf(int count) => count * Bits + Base switch { 3 => (count * 8 + 4) / 5, 5 => (count * 7 + 2) / 3, _ => 0 };

    /// <summary>Reads numbers; the digit of each is stored above its bits.</summary>
    public void Read(UInt128 data, Span<byte> values)
    {
        // The digits of several neighbours are packed into one number, whose bits lie between theirs.
        ReadOnlySpan<byte> parts = Base switch { 3 => [2, 2, 1, 2, 1], 5 => [3, 2, 2], _ => [0] };
        for (; values.Length > 0; values = values[Math.Min(parts.Length, values.Length)..])
        {
            int digits = 0, known = 0;
            for (int i = 0; i < parts.Length && i < values.Length; i++)
            {
                values[i] = (byte)Take(ref data, Bits);
                digits |= Take(ref data, parts[i]) << known;
                known += parts[i];
            }
            if (Base == 1) continue;
            int packed = Base == 3 ? UnpackThrees(digits) : UnpackFives(digits);
            for (int i = 0; i < parts.Length && i < values.Length; i++) values[i] |= (byte)((packed >> (i * 4) & 15) << Bits);
        }
    }

    /// <summary>Converts a number to a weight from 0 to 64.</summary>
    public byte WeightOf(int value)
    {
        int weight = (Base, Bits) switch
        {
            (1, _) => Repeat(value, 6),
            (3, 0) => value * 32 - value / 2,
            (5, 0) => value * 16 - value / 3,
            (3, 1) => Spread(value, 50, 0, 0x7F),
            (3, 2) => Spread(value, 23, (value >> 1 & 1) * 0b1000101, 0x7F),
            (3, _) => Spread(value, 11, (value >> 1 & 3) * 0b0100001, 0x7F),
            (_, 1) => Spread(value, 28, 0, 0x7F),
            _ => Spread(value, 13, (value >> 1 & 1) * 0b1000010, 0x7F),
        };
        return (byte)(weight > 32 ? weight + 1 : weight);
    }

    /// <summary>Converts a number to a colour channel from 0 to 255.</summary>
    public byte ColorOf(int value)
    {
        int high = (value & (1 << Bits) - 1) >> 1;
        return (byte)((Base, Bits) switch
        {
            (1, _) => Repeat(value, 8),
            (3, 1) => Spread(value, 204, 0, 0x1FF),
            (3, 2) => Spread(value, 93, high * 0b100010110, 0x1FF),
            (3, 3) => Spread(value, 44, high << 7 | high << 2 | high, 0x1FF),
            (3, 4) => Spread(value, 22, high << 6 | high, 0x1FF),
            (3, 5) => Spread(value, 11, high << 5 | high >> 2, 0x1FF),
            (3, _) => Spread(value, 5, high << 4 | high >> 4, 0x1FF),
            (_, 1) => Spread(value, 113, 0, 0x1FF),
            (_, 2) => Spread(value, 54, high * 0b100001100, 0x1FF),
            (_, 3) => Spread(value, 26, high << 7 | high << 1 | high >> 1, 0x1FF),
            (_, 4) => Spread(value, 13, high << 6 | high >> 1, 0x1FF),
            _ => Spread(value, 6, high << 5 | high >> 3, 0x1FF),
        });
    }

    private static int Take(ref UInt128 data, int count)
    {
        int taken = (int)(uint)data & ((1 << count) - 1);
        data >>= count;
        return taken;
    }

    /// <summary>Fills the lower bits by repeating the number's own bits.</summary>
    private int Repeat(int value, int size)
    {
        int repeated = 0;
        for (int at = size - Bits; at > -Bits; at -= Bits) repeated |= at >= 0 ? value << at : value >> -at;
        return repeated;
    }

    /// <summary>Scales a number that has a digit to the full range. If its lowest bit is set, the result is mirrored.</summary>
    private int Spread(int value, int factor, int offset, int mirror)
    {
        bool isMirrored = (value & 1) != 0;
        int place = (value >> Bits) * factor + offset;
        return isMirrored ? (place ^ mirror) >> 2 | mirror + 1 >> 2 : place >> 2;
    }

    /// <summary>Unpacks five base-3 digits from eight bits, into four bits each.</summary>
    private static int UnpackThrees(int t)
    {
        int d3, d4, rest;
        if ((t >> 2 & 7) == 7) (rest, d3, d4) = (t >> 3 & 28 | t & 3, 2, 2);
        else (rest, d3, d4) = (t & 31, (t >> 5 & 3) == 3 ? t >> 7 : t >> 5 & 3, (t >> 5 & 3) == 3 ? 2 : t >> 7);
        int d0, d1, d2;
        if ((rest & 3) == 3) (d0, d1, d2) = (rest >> 2 & 2 | rest >> 2 & ~rest >> 3 & 1, rest >> 4, 2);
        else if ((rest >> 2 & 3) == 3) (d0, d1, d2) = (rest & 3, 2, 2);
        else (d0, d1, d2) = (rest & 2 | rest & ~rest >> 1 & 1, rest >> 2 & 3, rest >> 4);
        return d0 | d1 << 4 | d2 << 8 | d3 << 12 | d4 << 16;
    }

    /// <summary>Unpacks three base-5 digits from seven bits, into four bits each.</summary>
    private static int UnpackFives(int q)
    {
        if ((q >> 1 & 3) == 3 && (q >> 5 & 3) == 0)
            return 4 | 4 << 4 | ((q & 1) << 2 | (q >> 4 & ~q & 1) << 1 | q >> 3 & ~q & 1) << 8;
        bool isLastFour = (q >> 1 & 3) == 3;
        int rest = isLastFour ? q & 24 | (~q >> 5 & 3) << 1 | q & 1 : q & 31, d2 = isLastFour ? 4 : q >> 5 & 3;
        return (rest & 7) == 5 ? rest >> 3 | 4 << 4 | d2 << 8 : rest & 7 | rest >> 3 << 4 | d2 << 8;
    }
}
