namespace Twinsight.Engine;

/// <summary>Reads the two colours of a group in an ASTC block, in any of the format's encodings.</summary>
internal static class AstcColors
{
    /// <summary>Returns the number of values that a pair of colours takes.</summary>
    public static int CountOf(int kind) => (kind >> 2) * 2 + 2;

    /// <summary>Reads a pair of colours; returns null for colours brighter than 1.</summary>
    public static (SKColor From, SKColor To)? Read(int kind, ReadOnlySpan<byte> v)
    {
        switch (kind)
        {
            case 0: return (Gray(v[0], 255), Gray(v[1], 255));
            case 1:
                int dark = v[0] >> 2 | v[1] & 0xC0;
                return (Gray(dark, 255), Gray(dark + (v[1] & 63), 255));
            case 4: return (Gray(v[0], v[2]), Gray(v[1], v[3]));
            case 5:
                var (gray, lighter) = Split(v[0], v[1]);
                var (alpha, denser) = Split(v[2], v[3]);
                return (Gray(gray, alpha), Gray(gray + lighter, alpha + denser));
            case 6: return (Color(v[0] * v[3] >> 8, v[1] * v[3] >> 8, v[2] * v[3] >> 8, 255), Color(v[0], v[1], v[2], 255));
            case 10: return (Color(v[0] * v[3] >> 8, v[1] * v[3] >> 8, v[2] * v[3] >> 8, v[4]), Color(v[0], v[1], v[2], v[5]));
            case 8 or 12:
                var (from, to) = kind == 12 ? (v[6], v[7]) : ((byte)255, (byte)255);
                return v[1] + v[3] + v[5] >= v[0] + v[2] + v[4]
                    ? (Color(v[0], v[2], v[4], from), Color(v[1], v[3], v[5], to))
                    : (TowardsBlue(v[1], v[3], v[5], to), TowardsBlue(v[0], v[2], v[4], from));
            case 9 or 13:
                var (r, moreR) = Split(v[0], v[1]);
                var (g, moreG) = Split(v[2], v[3]);
                var (b, moreB) = Split(v[4], v[5]);
                var (a, moreA) = kind == 13 ? Split(v[6], v[7]) : (255, 0);
                return moreR + moreG + moreB >= 0
                    ? (Color(r, g, b, a), Color(r + moreR, g + moreG, b + moreB, a + moreA))
                    : (TowardsBlue(r + moreR, g + moreG, b + moreB, a + moreA), TowardsBlue(r, g, b, a));
            default: return null;
        }
    }

    private static SKColor Gray(int value, int alpha) => Color(value, value, value, alpha);

    private static SKColor Color(int r, int g, int b, int a) =>
        new((byte)Math.Clamp(r, 0, 255), (byte)Math.Clamp(g, 0, 255), (byte)Math.Clamp(b, 0, 255), (byte)Math.Clamp(a, 0, 255));

    /// <summary>Restores a colour that was stored relative to its blue channel, which is more precise for near-greys.</summary>
    private static SKColor TowardsBlue(int r, int g, int b, int a) => Color((r + b) >> 1, (g + b) >> 1, b, a);

    /// <summary>Splits two bytes into a value and a signed difference; the value's highest bit is stored in the difference.</summary>
    private static (int Value, int Difference) Split(byte value, byte difference)
    {
        int small = difference >> 1 & 63;
        return (value >> 1 | difference & 0x80, (small & 32) != 0 ? small - 64 : small);
    }
}
