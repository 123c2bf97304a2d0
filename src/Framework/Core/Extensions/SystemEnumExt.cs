namespace Quorvane.Extensions;

/// <summary>Looks at the bits of flags.</summary>
public static class SystemEnumExt
{
    /// <summary>Whether two values have any bit in common; the language's own method asks for all of them.</summary>
    public static bool HasFlag(Enum e, Enum flag) => (Convert.ToInt64(e) & Convert.ToInt64(flag)) != 0;

    /// <summary>How many of the lowest <paramref name="significantBytes"/> bits (bits, not bytes) are set.</summary>
    public static byte CountBits(this long value, byte significantBytes)
    {
        ulong counted = significantBytes < 64 ? (1UL << significantBytes) - 1 : ulong.MaxValue;
        return (byte)BitOperations.PopCount((ulong)value & counted);
    }

    public static byte CountBits(this int value, byte significantBytes) => CountBits((long)(uint)value, significantBytes);

    public static byte CountBits(this byte value, byte significantBytes) => CountBits((long)value, significantBytes);
}
