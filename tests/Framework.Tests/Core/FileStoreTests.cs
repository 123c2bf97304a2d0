/*
 * Tests that BinarySerializer restores what it wrote. Missing data gives the default, whereas a
 * null string that was written comes back empty.
 */
namespace Twinsight.Framework.Tests.Core;

public sealed class FileStoreTests
{
    [Fact]
    public void The_binary_serializer_restores_strings_bytes_and_objects()
    {
        var serializer = new BinarySerializer();
        Assert.Equal("Größe", serializer.Deserialize(serializer.Serialize("Größe"), ""));
        Assert.Equal([0xFF, 0], serializer.Deserialize(serializer.Serialize<byte[]>([0xFF, 0]), Array.Empty<byte>()));
        Assert.Equal([3], serializer.Deserialize(serializer.Serialize<int[]>([3]), Array.Empty<int>()));
        Assert.Equal("x", serializer.Deserialize(null, "x"));
        Assert.Equal("", serializer.Deserialize(serializer.Serialize<string?>(null), "x"));
        // Compared as text, because the object may come back as another type than string.
        Assert.Equal("7", $"{serializer.Deserialize<object>(serializer.Serialize<object>("7"), "x")}");
    }
}
