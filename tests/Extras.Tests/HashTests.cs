/*
 * Checks hashes of texts and files and the CRC against known values, and the way digests are
 * written. The file test works in a temporary folder of its own, which it deletes even when a
 * check fails.
 */
namespace Twinsight.Extras.Tests;

public sealed class HashTests
{
    /// <summary>
    /// An algorithm number that isn't known falls back to MD5, hence the repeated digest.
    /// </summary>
    [Theory]
    [InlineData(HashAlgorithmType.MD5, "900150983cd24fb0d6963f7d28e17f72")]
    [InlineData(HashAlgorithmType.SHA1, "a9993e364706816aba3e25717850c26c9cd0d89d")]
    [InlineData((HashAlgorithmType)9, "900150983cd24fb0d6963f7d28e17f72")]
    public void Hashes_of_abc_match_the_published_values(HashAlgorithmType type, string digest)
    {
        Assert.Equal(digest, HashUtils.GetHashUtf8Encoding("abc", type));
        // The same text as UTF-16 has six bytes instead of three, so its digest differs from the
        // UTF-8 one.
        Assert.Equal("ce1473cf80c6b3fda8e3dfc006adc315", HashUtils.GetHashUnicodeEncoding("abc", HashAlgorithmType.MD5));
    }

    [Fact]
    public void A_hash_can_be_written_in_groups_or_in_lower_case()
    {
        byte[] bytes = [0, 1, 2, 3, 4, 5, 6, 0xAB];
        // Groups are four bytes long, and each is followed by a space, including the last.
        Assert.Equal("00010203 040506AB ", HashUtils.HashToString(bytes, withSpaces: true));
        Assert.Equal("00010203040506ab", HashUtils.HashToString(bytes, isLowerCase: true));
    }

    [Fact]
    public void Files_are_compared_by_content_and_checked_by_crc()
    {
        var folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            // An odd length can't be divided evenly into blocks of an even size, so reading in
            // such blocks ends with a partial one. The fixed seed keeps the content the same in
            // each run.
            var data = new byte[3_000_001];
            new Random(1).NextBytes(data);
            File.WriteAllBytes(Path.Combine(folder, "a"), data);
            File.WriteAllBytes(Path.Combine(folder, "b"), data);
            // Lacks the first byte, so both length and content differ from "a".
            File.WriteAllBytes(Path.Combine(folder, "c"), data[1..]);
            Assert.True(HashUtils.CompareFilesByHash(folder, "a", "b", HashAlgorithmType.SHA256));
            Assert.False(HashUtils.CompareFilesByHash(folder, "a", "c", HashAlgorithmType.SHA256));
            // A missing file counts as different, whereas the CRC of a missing file throws.
            Assert.False(HashUtils.CompareFilesByHash(folder, "a", "missing", HashAlgorithmType.SHA256));
            Assert.Equal(3, HashUtils.GetHashAllFilesInDirectory(folder, HashAlgorithmType.MD5)?.Length);
            Assert.Equal(CrcCalculator.GetCrc(data), CrcCalculator.GetCrc(Path.Combine(folder, "a")));
            Assert.Throws<FileNotFoundException>(() => CrcCalculator.GetCrc(Path.Combine(folder, "missing")));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public async Task The_crc_has_the_standard_value_and_can_be_cancelled()
    {
        Assert.Equal(0xCBF43926, CrcCalculator.GetCrc("123456789"u8.ToArray()));
        Assert.Equal(0u, CrcCalculator.GetCrc([]));
        // This file certainly exists, so the exception can come only from the token, which is
        // cancelled beforehand.
        var file = typeof(HashTests).Assembly.Location;
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => CrcCalculator.GetCrcAsync(file, new CancellationToken(canceled: true)));
    }
}
