namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>The base of all records in the tables of a content package.</summary>
public abstract class QVRHeaderBase
{
    public uint hash_name;
}

/// <summary>The header of a content package: its format and the number of categories and assets.</summary>
public sealed class QVRFileHeader
{
    /// <summary>The size of the header in the file, in bytes.</summary>
    public const int Size = 13;

    public ushort resource_definition;
    public ushort format_verison;
    public QVRDataType data_type;
    public uint categories_count;
    public uint resources_count;
}

/// <summary>A category of a content package: one folder and the number of its assets.</summary>
public sealed class QVRCategoryHeader : QVRHeaderBase
{
    /// <summary>The size of the record in the file, in bytes.</summary>
    public const int Size = 6;

    public ushort count;
}

/// <summary>The position of an asset in a content package.</summary>
public sealed class QVRResourceHeader : QVRHeaderBase
{
    /// <summary>The size of the record in the file, in bytes.</summary>
    public const int Size = 12;

    /// <summary>The position of the asset's first byte, counted from the start of the data area.</summary>
    public uint offset;

    /// <summary>The size of the uncompressed asset, in bytes.</summary>
    public uint length;
}

/// <summary>Whether the assets in a content package are compressed.</summary>
public enum QVRDataType : byte
{
    TYPE_UNCOMPRESSED = 1,
    TYPE_COMPRESSED = 2,
}

/// <summary>Computes the 32-bit hash that content packages store instead of asset names.</summary>
public static class HashValue
{
    /// <summary>
    /// Returns the lookup2 hash by Bob Jenkins, computed from the text's UTF-16 characters. A character above
    /// 255 overflows into the next byte. Existing packages depend on this, so it must not be changed.
    /// </summary>
    public static uint Hash(string szString)
    {
        uint a = 0x9E3779B9, b = a, c = 0;
        ReadOnlySpan<char> k = szString;
        while (k.Length >= 12)
        {
            a += Word(k);
            b += Word(k[4..]);
            c += Word(k[8..]);
            Mix(ref a, ref b, ref c);
            k = k[12..];
        }

        c += (uint)szString.Length;
        for (int i = k.Length - 1; i >= 0; i--)
        {
            // The lowest byte of c contains the length, so its characters start one byte higher.
            if (i >= 8)
                c += (uint)k[i] << (i - 7) * 8;
            else if (i >= 4)
                b += (uint)k[i] << (i - 4) * 8;
            else
                a += (uint)k[i] << i * 8;
        }

        Mix(ref a, ref b, ref c);
        return c;
    }

    public static void Mix(ref uint a, ref uint b, ref uint c)
    {
        a -= b; a -= c; a ^= c >> 13;
        b -= c; b -= a; b ^= a << 8;
        c -= a; c -= b; c ^= b >> 13;
        a -= b; a -= c; a ^= c >> 12;
        b -= c; b -= a; b ^= a << 16;
        c -= a; c -= b; c ^= b >> 5;
        a -= b; a -= c; a ^= c >> 3;
        b -= c; b -= a; b ^= a << 10;
        c -= a; c -= b; c ^= b >> 15;
    }

    private static uint Word(ReadOnlySpan<char> k) =>
        k[0] + ((uint)k[1] << 8) + ((uint)k[2] << 16) + ((uint)k[3] << 24);
}
