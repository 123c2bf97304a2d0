/*
 * Checks the package format from both sides: QVRPackageParser reads what QVRPackageWriter wrote,
 * and also packages put together byte by byte. Pack turns the shared Assets into the package that
 * several tests read or damage. The hand-made packages show the layout: a header of 13 bytes, 6
 * bytes for each category, 12 bytes for each resource, then the data. A parser takes the whole
 * package in Initialize, and only after that returned true do the tests ask it for resources.
 */
using System.IO.Compression;
using System.Text;

namespace Twinsight.Framework.Tests.Net;

public sealed class ContentPackageTests
{
    /// <summary>
    /// These cover text, mixed bytes, no bytes and a long run of equal bytes. The squares wrap at
    /// 256, so i = 16 gives 0 and i = 17 gives 33. "levels_main" has to get the first record in the
    /// table, because a test below overwrites that record.
    /// </summary>
    private static readonly Dictionary<string, byte[]> Assets = new()
    {
        ["levels_main"] = Encoding.UTF8.GetBytes("{\"levels\":[1,2,3]}"),
        ["lc/12/level_7"] = [.. Enumerable.Range(0, 90).Select(i => (byte)(i * i))],
        ["empty"] = [],
        ["flat"] = new byte[70],
    };

    /// <summary>
    /// Packages store only the hash of a name, so a change to the hash would make their assets
    /// impossible to find. The last case pins down how characters beyond ASCII are hashed, and the
    /// empty name is needed as the category that Pack adds.
    /// </summary>
    [Theory]
    [InlineData("", 0xBD49D10D)]
    [InlineData("abc", 0x251E4793)]
    [InlineData("levels_main", 0x3B84662B)]
    [InlineData("twelve_units", 0x019FA485)]
    [InlineData("größer als 12 Ж漢", 0x4FBE353A)]
    public void Asset_names_hash_to_the_values_in_existing_packages(string name, uint hash) => Assert.Equal(hash, HashValue.Hash(name));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Packed_assets_are_read_back(bool compress)
    {
        using var parser = new QVRPackageParser();
        Assert.True(parser.Initialize(Pack(compress)));
        foreach (var (name, bytes) in Assets) Assert.Equal(bytes, parser.ResourceBytes(name));
        // "level" is only the beginning of a stored name, and a partial match must not count.
        Assert.Null(parser.ResourceBytes("level"));
        // The count is the number that Pack declared. An unknown category gives -1, which keeps it
        // apart from a category with a count of 0.
        Assert.Equal(4, parser.CategoryCount(HashValue.Hash("")));
        Assert.Equal(-1, parser.CategoryCount(HashValue.Hash("other")));
    }

    /// <summary>Packages from other tools may have gaps, records in any order, duplicate names, no bytes for an empty asset, and no checksums.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(7)]
    public void Packages_written_by_other_tools_can_be_read(byte dataType)
    {
        byte[] first = Encoding.ASCII.GetBytes("first"), second = Encoding.ASCII.GetBytes("second");
        // Only type 2 is stored compressed here. The bytes for types 1 and 7 are stored as they
        // are.
        byte[] storedFirst = dataType == 2 ? Gzip(first) : first, storedSecond = dataType == 2 ? Gzip(second) : second;
        var package = new MemoryStream();
        var writer = new BinaryWriter(package);
        // After four leading bytes and the data type come two little-endian 32-bit counts: 1
        // category and 4 resources. That makes 4 + 1 + 4 + 4 = 13 bytes.
        writer.Write([0xE4, 0x07, 0xE8, 0x03, dataType, 1, 0, 0, 0, 4, 0, 0, 0]);
        writer.Write(HashValue.Hash("texts"));
        // This is the largest 16-bit count, and it must come back as 65535 and not as -1. It also
        // disagrees with the four records below, which must not matter.
        writer.Write((ushort)65535);
        // Offsets count from the end of the table, so 3 skips the three filler bytes;
        // uncompressed, "second" starts at 3 + 5 = 8. Lengths are those of the unpacked bytes,
        // even for type 2. Of the two records for "b" the first must win, and "empty" must give no
        // bytes although its offset points at other data.
        foreach (var (name, offset, length) in new[] { ("b", 3 + storedFirst.Length, 6), ("a", 3, 5), ("b", 3, 5), ("empty", 3, 0) })
        {
            writer.Write(HashValue.Hash(name));
            writer.Write(offset);
            writer.Write(length);
        }

        writer.Write([9, 9, 9, .. storedFirst, .. storedSecond]);

        using var parser = new QVRPackageParser();
        Assert.True(parser.Initialize(package.ToArray()));
        Assert.Equal(first, parser.ResourceBytes("a"));
        Assert.Equal(second, parser.ResourceBytes("b"));
        Assert.Equal(0, parser.ResourceBytes("empty")?.Length);
        Assert.Equal(65535, parser.CategoryCount(HashValue.Hash("texts")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_damaged_package_returns_complete_assets_or_none(bool compress)
    {
        byte[] package = Pack(compress);
        // Tries each possible cut and, at each byte, a flip of the lowest bit, the highest bit and
        // all bits.
        for (int i = 0; i < package.Length; i++)
        {
            GivesWholeAssetsOrNone(package[..i], $"cut at {i}");
            foreach (byte change in new byte[] { 0x01, 0x80, 0xFF })
            {
                byte[] damaged = [.. package];
                damaged[i] ^= change;
                GivesWholeAssetsOrNone(damaged, $"byte {i} changed by {change:X2}");
            }
        }
    }

    [Theory]
    [InlineData(true, 4)]
    [InlineData(true, 8)]
    [InlineData(false, 4)]
    [InlineData(false, 8)]
    public void An_offset_or_length_of_4_GB_in_a_package_allocates_no_memory(bool compress, int field)
    {
        // The table follows 13 bytes of header and 6 bytes for the one category, so the first
        // record starts at 19. Its offset is at 19 + 4 = 23 and its length at 19 + 8 = 27. Four
        // bytes of 0xFF make either one 4,294,967,295.
        byte[] package = Pack(compress)[..^28]; // without its checksums, as an attacker would send it
        package.AsSpan(13 + 6 + field, 4).Fill(0xFF);
        using var parser = new QVRPackageParser();
        // The bad record does not stop the package from opening; it is refused only when its asset
        // is requested.
        Assert.True(parser.Initialize(package));

        // The counter only grows and covers this thread alone, so the difference is what the call
        // allocated. The limit leaves room for small helpers but not for a buffer of the claimed
        // size.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(parser.ResourceBytes("levels_main"));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200_000);
    }

    [Fact]
    public void A_small_package_that_unpacks_to_gigabytes_is_rejected()
    {
        // Gzip streams written one after another form a valid longer stream, so one packed
        // megabyte can be repeated 300 times. The record states the true length of 314,572,800
        // bytes, so the asset cannot be refused for a wrong length.
        const int megabytes = 300;
        byte[] megabyte = Gzip(new byte[1024 * 1024]);
        var package = new MemoryStream();
        var writer = new BinaryWriter(package);
        // With 0 categories the single resource record follows the header directly.
        writer.Write([0xE4, 0x07, 0xE8, 0x03, 2, 0, 0, 0, 0, 1, 0, 0, 0]);
        writer.Write(HashValue.Hash("bomb"));
        writer.Write(0);
        writer.Write(megabytes * 1024 * 1024);
        for (int i = 0; i < megabytes; i++) writer.Write(megabyte);
        using var parser = new QVRPackageParser();
        Assert.True(parser.Initialize(package.ToArray()));
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(parser.ResourceBytes("bomb"));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200_000);
    }

    [Fact]
    public void A_package_table_that_overlaps_the_checksums_is_rejected()
    {
        var writer = new QVRPackageWriter(compress: false);
        writer.AddResource("a", () => [1, 2, 3, 4]);
        var package = new MemoryStream();
        // Byte 9 is the low byte of the resource count. Raising it from 1 to 2 makes the table 12
        // bytes longer, which is more than the 4 bytes of data, so it runs into the checksums.
        // GetBuffer returns the stream's own array, so ToArray includes the change.
        writer.Write(package);
        package.GetBuffer()[9]++;
        using var parser = new QVRPackageParser();
        Assert.False(parser.Initialize(package.ToArray()));
    }

    [Fact]
    public void Files_that_are_no_packages_are_rejected()
    {
        byte[] package = Pack(false);
        byte[] newer = [.. package];
        newer[2]++;
        var packages = new QvrResourceManager();
        Assert.True(packages.IsValidQvr(package));
        Assert.False(packages.IsValidQvr([]));
        Assert.False(packages.IsValidQvr(newer));
        // A complete header is not enough: a package without resources is refused, and so is one
        // whose only record is 12 zero bytes with nothing behind it.
        Assert.False(packages.IsValidQvr([0xE4, 0x07, 0xE8, 0x03, 1, 0, 0, 0, 0, 0, 0, 0, 0]));
        Assert.False(packages.IsValidQvr([0xE4, 0x07, 0xE8, 0x03, 1, 0, 0, 0, 0, 1, 0, 0, 0, .. new byte[12]]));
        // A missing file is no exception: callers get null for bytes and an empty string for text.
        Assert.Null(packages.GetResourceBytes("no such file.qvr", "a"));
        Assert.Equal("", packages.GetResourceString("no such file.qvr", "a"));
    }

    [Fact]
    public void Adding_two_assets_with_the_same_name_is_an_error()
    {
        var writer = new QVRPackageWriter(compress: true);
        writer.AddResource("picture", () => [1]);
        // The error comes from AddResource itself, before anything is written, and its message
        // names the asset.
        Assert.Contains("picture", Assert.Throws<ArgumentException>(() => writer.AddResource("picture", () => [2])).Message);
    }

    /// <summary>
    /// A refused package and a null asset both pass. Only bytes that differ from the packed ones
    /// fail, and the message then tells which damage caused it.
    /// </summary>
    private static void GivesWholeAssetsOrNone(byte[] package, string damage)
    {
        using var parser = new QVRPackageParser();
        if (!parser.Initialize(package)) return;
        foreach (var (name, bytes) in Assets)
        {
            if (parser.ResourceBytes(name) is { } read) Assert.True(bytes.AsSpan().SequenceEqual(read), $"{name} reads wrong: {damage}.");
        }
    }

    private static byte[] Pack(bool compress)
    {
        var writer = new QVRPackageWriter(compress);
        writer.AddCategory("", Assets.Count);
        foreach (var (name, bytes) in Assets) writer.AddResource(name, () => bytes);
        return writer.ToArray();
    }

    private static byte[] Gzip(byte[] bytes)
    {
        var packed = new MemoryStream();
        // The GZipStream must be closed before the bytes are taken, because closing it writes the
        // remaining data and the trailer. ToArray still works on the MemoryStream that is closed
        // along with it.
        using (var gzip = new GZipStream(packed, CompressionMode.Compress)) gzip.Write(bytes);
        return packed.ToArray();
    }
}
