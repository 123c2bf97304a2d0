using System.Buffers.Binary;
using System.IO.Compression;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Reads single assets out of a content package, by name hash, without touching the rest of the file.</summary>
/// <remarks>
/// A package comes from a server, so nothing in it is believed: memory grows with the data that is really there,
/// and an asset that is not whole is reported and not handed out. One thread at a time may use a parser.
/// </remarks>
public sealed class QVRPackageParser : IDisposable
{
    internal const ushort _QVRResourceDefinition = 2020;
    internal const ushort _QVRFormatVersion = 1000;

    // A small package can unpack to more than the computer has; no asset of the game comes near this.
    private const uint LargestUnpacked = 256 * 1024 * 1024;

    private QVRFileHeader _qvrFileHeader = new();
    private readonly List<QVRCategoryHeader> _qvrCategoryHeaders = [];
    private readonly List<QVRResourceHeader> _qvrResourceHeaders = [];
    private Stream? _resourceStream;
    private long _dataOffset;
    private long _dataEnd;
    private PackageSeal? _seal;
    private string _name = "";

    /// <summary>Opens a package file; false when it can't be read or is no package.</summary>
    public bool Initialize(string packageName) =>
        Open(packageName, () => new FileStream(packageName, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete));

    /// <summary>Opens a package that is in memory already.</summary>
    public bool Initialize(byte[] data) => Open("in memory", () => new MemoryStream(data, writable: false));

    private bool Open(string name, Func<Stream> open)
    {
        Dispose();
        _name = name;
        try
        {
            _resourceStream = open();
            if (Initialize()) return true;
        }
        catch (Exception e)
        {
            Log.Error($"The content package '{_name}' can't be opened; it counts as missing.", e);
        }

        Dispose();
        return false;
    }

    private bool Initialize()
    {
        var stream = _resourceStream;
        long start = stream?.Position ?? 0;
        if (stream == null || start + QVRFileHeader.Size >= stream.Length) return false;
        var header = Read(stream, QVRFileHeader.Size);
        _qvrFileHeader = new QVRFileHeader
        {
            resource_definition = BinaryPrimitives.ReadUInt16LittleEndian(header),
            format_verison = BinaryPrimitives.ReadUInt16LittleEndian(header.AsSpan(2)),
            data_type = (QVRDataType)header[4],
            categories_count = BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(5)),
            resources_count = BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(9)),
        };
        if (_qvrFileHeader.resource_definition != _QVRResourceDefinition) return false;
        if (_qvrFileHeader.format_verison != _QVRFormatVersion) return false;

        if (stream.Position + QVRCategoryHeader.Size >= stream.Length) return false;
        var categories = Read(stream, _qvrFileHeader.categories_count * (long)QVRCategoryHeader.Size);
        for (int i = 0; i < categories.Length; i += QVRCategoryHeader.Size)
        {
            _qvrCategoryHeaders.Add(new QVRCategoryHeader
            {
                hash_name = BinaryPrimitives.ReadUInt32LittleEndian(categories.AsSpan(i)),
                count = BinaryPrimitives.ReadUInt16LittleEndian(categories.AsSpan(i + 4)),
            });
        }

        if (stream.Position + QVRResourceHeader.Size >= stream.Length) return false;
        var resources = Read(stream, _qvrFileHeader.resources_count * (long)QVRResourceHeader.Size);
        for (int i = 0; i < resources.Length; i += QVRResourceHeader.Size)
        {
            _qvrResourceHeaders.Add(new QVRResourceHeader
            {
                hash_name = BinaryPrimitives.ReadUInt32LittleEndian(resources.AsSpan(i)),
                offset = BinaryPrimitives.ReadUInt32LittleEndian(resources.AsSpan(i + 4)),
                length = BinaryPrimitives.ReadUInt32LittleEndian(resources.AsSpan(i + 8)),
            });
        }

        _dataOffset = stream.Position;
        _seal = PackageSeal.Read(stream, start, _dataOffset, _qvrFileHeader.resources_count);
        _dataEnd = stream.Length - (_seal?.Size ?? 0);
        return true;
    }

    /// <summary>The number of assets in a category, or -1 when the package has no such category.</summary>
    public int CategoryCount(uint hashName)
    {
        int index = FindIndexOfFirstSorted(hashName, null, _qvrCategoryHeaders);
        return index < 0 ? -1 : _qvrCategoryHeaders[index].count;
    }

    /// <summary>Whether every asset can be read.</summary>
    public bool IsWhole => _qvrResourceHeaders.TrueForAll(resource => ResourceBytes(resource.hash_name) != null);

    public bool ContainsHash(uint hashName) => FindIndexOfFirstSorted(hashName, _qvrResourceHeaders, null) >= 0;

    public byte[]? ResourceBytes(string resName) => ResourceBytes(HashValue.Hash(resName));

    /// <summary>The whole asset, unpacked; null when the package has none of that name or it is damaged.</summary>
    public byte[]? ResourceBytes(uint hashName)
    {
        int index = FindIndexOfFirstSorted(hashName, _qvrResourceHeaders, null);
        if (index < 0 || _resourceStream == null) return null;
        try
        {
            var resource = _qvrResourceHeaders[index];
            if (resource.offset > _dataEnd - _dataOffset) throw new EndOfStreamException("It is recorded behind the end of the package.");
            _resourceStream.Position = _dataOffset + resource.offset;
            var bytes = _qvrFileHeader.data_type == QVRDataType.TYPE_COMPRESSED
                ? Inflate(_resourceStream, StoredSize(resource), resource.length)
                : Read(_resourceStream, resource.length);
            _seal?.Check(index, bytes);
            return bytes;
        }
        catch (Exception e)
        {
            Log.Error($"The asset {hashName:X8} of the content package '{_name}' is damaged; it counts as missing.", e);
            return null;
        }
    }

    /// <summary>The first record with that hash, among the categories when they are given, else among the resources.</summary>
    public int FindIndexOfFirstSorted(uint x, List<QVRResourceHeader>? a, List<QVRCategoryHeader>? b)
    {
        if (b != null) return b.FindIndex(record => record.hash_name == x);
        return a?.FindIndex(record => record.hash_name == x) ?? -1;
    }

    public void Dispose()
    {
        _resourceStream?.Dispose();
        _resourceStream = null;
        _qvrCategoryHeaders.Clear();
        _qvrResourceHeaders.Clear();
    }

    /// <summary>How much of the file may belong to a packed asset, whose packed size is not recorded.</summary>
    private long StoredSize(QVRResourceHeader resource)
    {
        long end = _dataEnd - _dataOffset;
        foreach (var other in _qvrResourceHeaders)
            if (other.offset > resource.offset && other.offset < end) end = other.offset;
        return Math.Max(0, end - resource.offset);
    }

    private static byte[] Read(Stream stream, long length)
    {
        long left = stream.Length - stream.Position;
        if (length > left) throw new EndOfStreamException($"{length} bytes are recorded where {Math.Max(0, left)} are left.");
        var bytes = new byte[length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    private static byte[] Inflate(Stream stream, long storedSize, uint length)
    {
        // For no content, some packers store nothing at all.
        if (length == 0) return [];
        if (length > LargestUnpacked) throw new InvalidDataException($"It would unpack to {length} bytes, where {LargestUnpacked} are allowed.");
        // The stored bytes are cut out first: the unpacker would run on into the next asset.
        using var unpacked = new GZipStream(new MemoryStream(Read(stream, storedSize)), CompressionMode.Decompress);
        var bytes = new byte[Math.Min(length, storedSize * 4 + 64)];
        int count = 0;
        while (true)
        {
            int read = unpacked.Read(bytes, count, bytes.Length - count);
            count += read;
            if (count == length) break;
            if (read == 0) throw new EndOfStreamException($"{length} bytes are recorded, but only {count} came.");
            if (count == bytes.Length) Array.Resize(ref bytes, (int)Math.Min(Math.Min(length, Array.MaxLength), count * 2L));
        }

        // Reading on to the end is what makes the unpacker compare its checksum.
        if (unpacked.ReadByte() >= 0) throw new InvalidDataException($"More than the recorded {length} bytes came.");
        return bytes;
    }
}

/// <summary>Path helpers of those who prepare content.</summary>
public static class DataUtils
{
    /// <summary>The folder's own name.</summary>
    public static string GetDirectoryName(string contentDirectoryPath) =>
        Path.GetFileName(Path.TrimEndingDirectorySeparator(Path.GetFullPath(contentDirectoryPath)));
}
