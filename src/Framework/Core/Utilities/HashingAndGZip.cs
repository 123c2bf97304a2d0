using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;

namespace Twinsight.Framework.Core;

/// <summary>Packs byte arrays as gzip and unpacks them; damaged data is an error.</summary>
public static class GZipUtils
{
    // GZipStream writes nothing at all for no content, which no reader takes for gzip.
    private static readonly byte[] Empty = [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    /// <summary>The packed bytes; null stays null.</summary>
    [return: NotNullIfNotNull(nameof(data))]
    public static byte[]? Compress(byte[]? data)
    {
        if (data == null) return null;
        if (data.Length == 0) return [.. Empty];
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            gzip.Write(data);
        return packed.ToArray();
    }

    /// <summary>The unpacked bytes, or null when there is nothing to unpack.</summary>
    public static byte[]? DecompressFile(byte[]? data)
    {
        if (data is not { Length: > 0 }) return null;
        using var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        gzip.CopyTo(unpacked);
        // The stream itself takes data that were cut short for a good end; their last bytes tell the true length.
        if (data.Length < 4 || BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(data.Length - 4)) != (uint)unpacked.Length)
            throw new InvalidDataException($"These {data.Length} bytes are the beginning of gzip data whose end is missing.");
        return unpacked.ToArray();
    }

    public static byte[]? DecompressWeb(byte[]? data) => DecompressFile(data);
}

/// <summary>
/// The 32-bit hash of a text that saved files depend on. Unlike <see cref="string.GetHashCode()"/> it is the
/// same in every run and on every machine, so it must never change.
/// </summary>
public static class LegacyStringHash
{
    /// <summary>The hash of the text up to its first zero character.</summary>
    public static int Compute(string text)
    {
        uint even = 5381;
        uint odd = 5381;
        for (int i = 0; i < text.Length && text[i] != 0; i++)
        {
            if (i % 2 == 0)
                even = (even * 33) ^ text[i];
            else
                odd = (odd * 33) ^ text[i];
        }
        return unchecked((int)(even + odd * 1566083941));
    }
}
