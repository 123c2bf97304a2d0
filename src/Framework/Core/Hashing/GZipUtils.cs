using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;

namespace Twinsight.Framework.Core;

/// <summary>Packs byte arrays as gzip and unpacks them; damaged data is an error.</summary>
public static class GZipUtils
{
    [return: NotNullIfNotNull(nameof(data))]
    public static byte[]? Compress(byte[]? data)
    {
        if (data == null) return null;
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
        return unpacked.ToArray();
    }

    public static byte[]? DecompressWeb(byte[]? data) => DecompressFile(data);
}
