/*
 * Pins the results of the legacy string hash and tests gzip packing and unpacking.
 */
using System.Text;

namespace Twinsight.Framework.Tests.Core;

public sealed class HashTests
{
    /// <summary>
    /// The hash stops at the first zero character, so "abc\0def" gives the same number as "abc".
    /// </summary>
    [Theory]
    [InlineData("", 371857150)]
    [InlineData("abc", 1099313834)]
    [InlineData("abc\0def", 1099313834)]
    public void The_legacy_hash_never_changes(string text, int hash) => Assert.Equal(hash, LegacyStringHash.Compute(text));

    [Fact]
    public void Gzip_restores_compressed_data_and_rejects_damaged_data()
    {
        var data = Encoding.UTF8.GetBytes(new string('x', 5000));
        var packed = GZipUtils.Compress(data);
        Assert.Equal(data, GZipUtils.DecompressFile(packed));
        Assert.Equal(0, GZipUtils.DecompressFile(GZipUtils.Compress([]))?.Length);
        Assert.Null(GZipUtils.DecompressWeb([]));
        Assert.Null(GZipUtils.Compress(null));
        Assert.Throws<InvalidDataException>(() => GZipUtils.DecompressFile(data));
        // Gzip ends with 8 bytes of checksum and length, so cutting 12 also removes compressed
        // data.
        Assert.Throws<InvalidDataException>(() => GZipUtils.DecompressFile(packed[..^12]));
    }
}
