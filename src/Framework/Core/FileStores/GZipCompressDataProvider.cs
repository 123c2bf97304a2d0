/*
 * Passes arrays on to GZipUtils, where null stays null and an empty array decompresses to null.
 */
namespace Twinsight.Framework.Core;

/// <summary>Compresses with gzip.</summary>
public sealed class GZipCompressDataProvider : ICompressDataProvider
{
    public byte[]? Compress(byte[]? data) => GZipUtils.Compress(data);

    public byte[]? Decompress(byte[]? data) => GZipUtils.DecompressFile(data);
}
