using System.Buffers.Binary;
using System.IO.Compression;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Reads single assets from a content package by the hash of their name, without loading the whole file.</summary>
/// <remarks>
/// Packages come from servers, so all sizes in them are checked before memory is allocated. A damaged
/// asset is logged and counts as missing. A parser can only be used by one thread at a time.
/// </remarks>
public sealed class QVRPackageParser : IDisposable
{
    internal const ushort _QVRResourceDefinition = 2020;
    internal const ushort _QVRFormatVersion = 1000;

    // A small file can decompress to more than the computer's memory. No asset of the game comes close to this limit.
    private const uint LargestUnpacked = 256 * 1024 * 1024;

    private QVRFileHeader _qvrFileHeader = new();
    private readonly List<QVRCategoryHeader> _qvrCategoryHeaders = [];
    private readonly List<QVRResourceHeader> _qvrResourceHeaders = [];
    private Stream? _resourceStream;
    private long _dataOffset;
    private long _dataEnd;
    private PackageChecksums? _checksums;
    private string _name = "";

    /// <summary>Opens a package file. Returns false if it can't be read or is not a content package.</summary>
    public bool Initialize(string packageName) =>
        Open(packageName, () => new FileStream(packageName, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete));

    /// <summary>Opens a package from memory. Returns false if it is not a content package.</summary>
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
            Log.Error($"The content package '{_name}' can't be opened; it is treated as missing.", e);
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
        _checksums = PackageChecksums.Read(stream, start, _dataOffset, _qvrFileHeader.resources_count);
        _dataEnd = stream.Length - (_checksums?.Size ?? 0);
        return true;
    }

    /// <summary>Returns the number of assets in a category; -1 if the category doesn't exist.</summary>
    public int CategoryCount(uint hashName)
    {
        int index = FindIndexOfFirstSorted(hashName, null, _qvrCategoryHeaders);
        return index < 0 ? -1 : _qvrCategoryHeaders[index].count;
    }

    /// <summary>Whether all assets can be read. This reads the whole package.</summary>
    public bool IsIntact => _qvrResourceHeaders.TrueForAll(resource => ResourceBytes(resource.hash_name) != null);

    public bool ContainsHash(uint hashName) => FindIndexOfFirstSorted(hashName, _qvrResourceHeaders, null) >= 0;

    public byte[]? ResourceBytes(string resName) => ResourceBytes(HashValue.Hash(resName));

    /// <summary>Returns the decompressed asset; null if it doesn't exist or is damaged.</summary>
    public byte[]? ResourceBytes(uint hashName)
    {
        int index = FindIndexOfFirstSorted(hashName, _qvrResourceHeaders, null);
        if (index < 0 || _resourceStream == null) return null;
        try
        {
            var resource = _qvrResourceHeaders[index];
            if (resource.offset > _dataEnd - _dataOffset) throw new EndOfStreamException("The asset's position is after the end of the package.");
            _resourceStream.Position = _dataOffset + resource.offset;
            var bytes = _qvrFileHeader.data_type == QVRDataType.TYPE_COMPRESSED
                ? Inflate(_resourceStream, StoredSize(resource), resource.length)
                : Read(_resourceStream, resource.length);
            _checksums?.Check(index, bytes);
            return bytes;
        }
        catch (Exception e)
        {
            Log.Error($"The asset {hashName:X8} of the content package '{_name}' is damaged; it is treated as missing.", e);
            return null;
        }
    }

    /// <summary>Returns the index of the first record with this hash, in the categories if given, otherwise in the resources; -1 for none.</summary>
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

    /// <summary>Returns the maximum size of an asset in the file. Its compressed size is not stored, so this is the distance to the next asset.</summary>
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
        if (length > left) throw new EndOfStreamException($"The package should have {length} more bytes, but has only {Math.Max(0, left)}.");
        var bytes = new byte[length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    private static byte[] Inflate(Stream stream, long storedSize, uint length)
    {
        // Some packing tools store no bytes at all for empty content.
        if (length == 0) return [];
        if (length > LargestUnpacked) throw new InvalidDataException($"The asset would have {length} bytes after decompression; the limit is {LargestUnpacked}.");
        // Copy the stored bytes first, because the decompressor would otherwise continue into the next asset.
        using var unpacked = new GZipStream(new MemoryStream(Read(stream, storedSize)), CompressionMode.Decompress);
        var bytes = new byte[Math.Min(length, storedSize * 4 + 64)];
        int count = 0;
        while (true)
        {
            int read = unpacked.Read(bytes, count, bytes.Length - count);
            count += read;
            if (count == length) break;
            if (read == 0) throw new EndOfStreamException($"The asset should have {length} bytes, but has only {count}.");
            if (count == bytes.Length) Array.Resize(ref bytes, (int)Math.Min(Math.Min(length, Array.MaxLength), count * 2L));
        }

        // The decompressor only compares its checksum when it reaches the end of the data.
        if (unpacked.ReadByte() >= 0) throw new InvalidDataException($"The asset has more than its {length} bytes.");
        return bytes;
    }
}

/// <summary>Path helpers for packing content.</summary>
public static class DataUtils
{
    /// <summary>Returns the name of the folder, without the path to it.</summary>
    public static string GetDirectoryName(string contentDirectoryPath) =>
        Path.GetFileName(Path.TrimEndingDirectorySeparator(Path.GetFullPath(contentDirectoryPath)));
}
