namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>What every record in a content package's tables begins with.</summary>
public abstract class QVRHeaderBase
{
    public uint hash_name;
}

/// <summary>The first bytes of a content package: what it is, and how long its tables are.</summary>
public sealed class QVRFileHeader
{
    /// <summary>Bytes that the header takes in the file.</summary>
    public const int Size = 13;

    public ushort resource_definition;
    public ushort format_verison;
    public QVRDataType data_type;
    public uint categories_count;
    public uint resources_count;
}

/// <summary>One folder of a content package and how many assets it holds.</summary>
public sealed class QVRCategoryHeader : QVRHeaderBase
{
    /// <summary>Bytes that the record takes in the file.</summary>
    public const int Size = 6;

    public ushort count;
}

/// <summary>Where one asset lies in a content package.</summary>
public sealed class QVRResourceHeader : QVRHeaderBase
{
    /// <summary>Bytes that the record takes in the file.</summary>
    public const int Size = 12;

    /// <summary>First byte of the asset, counted from the start of the data area.</summary>
    public uint offset;

    /// <summary>Size of the asset itself, whatever it takes in the file.</summary>
    public uint length;
}

/// <summary>How a content package stores its assets.</summary>
public enum QVRDataType : byte
{
    TYPE_UNCOMPRESSED = 1,
    TYPE_COMPRESSED = 2,
}

/// <summary>The 32-bit hash under which content packages store the names of their assets.</summary>
public static class HashValue
{
    /// <summary>
    /// Bob Jenkins' lookup2 over the text's UTF-16 units. A unit above 255 spills into the next byte's place;
    /// stored packages rely on that, so it must stay.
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
            // The lowest byte of c belongs to the length, so its units stand one byte higher.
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
