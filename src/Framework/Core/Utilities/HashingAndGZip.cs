using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;

namespace Twinsight.Framework.Core;

/// <summary>Compresses and decompresses gzip data. Throws if the data is damaged.</summary>
public static class GZipUtils
{
    // GZipStream writes no bytes for empty content, which is not valid gzip.
    private static readonly byte[] Empty = [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    /// <summary>Returns the compressed bytes; null for null.</summary>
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

    /// <summary>Returns the decompressed bytes, or null for null or empty data.</summary>
    public static byte[]? DecompressFile(byte[]? data)
    {
        if (data is not { Length: > 0 }) return null;
        using var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        gzip.CopyTo(unpacked);
        // GZipStream does not notice if the end of the data is missing, so compare with the length stored in the last four bytes.
        if (data.Length < 4 || BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(data.Length - 4)) != (uint)unpacked.Length)
            throw new InvalidDataException($"The gzip data is incomplete: it ends after {data.Length} bytes.");
        return unpacked.ToArray();
    }

    public static byte[]? DecompressWeb(byte[]? data) => DecompressFile(data);
}

/// <summary>
/// A 32-bit string hash used in saved files, so it must never change. Unlike
/// <see cref="string.GetHashCode()"/> it is the same in every run and on every machine.
/// </summary>
public static class LegacyStringHash
{
    /// <summary>Returns the hash of the text up to its first zero character.</summary>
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
