/*
 * Collects categories and assets, then writes them as one package in the layout that
 * QVRPackageParser reads: header, category table, resource table, asset data, checksums.
 * AddCategory and AddResource only record what to write; Write fetches and stores the assets one
 * at a time. Their offsets are known only then, so Write first puts down unfinished tables and
 * overwrites them at the end.
 */
using System.Buffers.Binary;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Builds a content package: add the assets first, then write the package. The same input always gives the same bytes.</summary>
public sealed class QVRPackageWriter(bool compress)
{
    private readonly List<(string Name, int Count)> _categories = [];
    private readonly List<(string Name, Func<byte[]> Read)> _resources = [];
    /// <summary>
    /// Keeps the name behind each hash, because the package stores only hashes and a collision
    /// message has to name both assets.
    /// </summary>
    private readonly Dictionary<uint, string> _names = [];

    public void AddCategory(string name, int count)
    {
        // The count is stored in 16 bits, so 65536 would wrap to 0 in WriteHeader.
        if (count is < 0 or > ushort.MaxValue)
            throw new ArgumentException($"The category '{name}' has {count} assets; the package format allows {ushort.MaxValue} at most.");
        _categories.Add((name, count));
    }

    /// <summary>Adds an asset. Its bytes are read only when the package is written.</summary>
    public void AddResource(string name, Func<byte[]> read)
    {
        if (!_names.TryAdd(HashValue.Hash(name), name))
            throw new ArgumentException($"The assets '{name}' and '{_names[HashValue.Hash(name)]}' have the same hash, so they can't be in one package; rename one of them.");
        _resources.Add((name, read));
    }

    /// <summary>Returns the package as a byte array.</summary>
    public byte[] ToArray()
    {
        using var package = new MemoryStream();
        Write(package);
        return package.ToArray();
    }

    /// <summary>Writes the package at the stream's current position. The stream must support seeking.</summary>
    public void Write(Stream package)
    {
        if (_resources.Count == 0) throw new InvalidOperationException("A package needs at least one asset.");
        var tables = new byte[QVRFileHeader.Size + _categories.Count * QVRCategoryHeader.Size + _resources.Count * QVRResourceHeader.Size];
        // A view into the same array, so each record written through it below lands in the tables.
        var rest = WriteHeader(tables);
        var checksums = new uint[_resources.Count];
        // The package may begin anywhere in the stream. The first write of the tables reserves
        // their space, with the resource records still zero.
        long start = package.Position;
        package.Write(tables);
        long data = package.Position;
        for (int i = 0; i < _resources.Count; i++)
        {
            // Counted from the data area: if two assets take 100 and 50 bytes in the file, their
            // offsets are 0 and 100.
            long offset = package.Position - data;
            if (offset > uint.MaxValue) throw new InvalidOperationException($"The asset '{_resources[i].Name}' would begin after 4 GB, which is the limit of a package.");
            var content = _resources[i].Read();
            BinaryPrimitives.WriteUInt32LittleEndian(rest, HashValue.Hash(_resources[i].Name));
            BinaryPrimitives.WriteUInt32LittleEndian(rest[4..], (uint)offset);
            // The size before compression, which the parser needs to check the decompressed
            // result. It derives the stored size from the next offset.
            BinaryPrimitives.WriteUInt32LittleEndian(rest[8..], (uint)content.Length);
            rest = rest[QVRResourceHeader.Size..];
            // Taken before compression, because the parser checks the bytes after decompressing
            // them.
            checksums[i] = PackageChecksums.Checksum(content);
            package.Write(compress ? GZipUtils.Compress(content) : content);
        }

        package.Write(PackageChecksums.Make(tables, checksums));
        // Remembered so that the stream ends up behind the whole package, not behind the tables.
        long end = package.Position;
        package.Position = start;
        package.Write(tables);
        package.Position = end;
    }

    /// <summary>Writes the header and the categories. Returns the rest of <paramref name="tables"/>, which is for the resource table.</summary>
    private Span<byte> WriteHeader(Span<byte> tables)
    {
        BinaryPrimitives.WriteUInt16LittleEndian(tables, QVRPackageParser._QVRResourceDefinition);
        BinaryPrimitives.WriteUInt16LittleEndian(tables[2..], QVRPackageParser._QVRFormatVersion);
        tables[4] = (byte)(compress ? QVRDataType.TYPE_COMPRESSED : QVRDataType.TYPE_UNCOMPRESSED);
        BinaryPrimitives.WriteUInt32LittleEndian(tables[5..], (uint)_categories.Count);
        BinaryPrimitives.WriteUInt32LittleEndian(tables[9..], (uint)_resources.Count);
        tables = tables[QVRFileHeader.Size..];
        foreach (var (name, count) in _categories)
        {
            BinaryPrimitives.WriteUInt32LittleEndian(tables, HashValue.Hash(name));
            BinaryPrimitives.WriteUInt16LittleEndian(tables[4..], (ushort)count);
            tables = tables[QVRCategoryHeader.Size..];
        }

        return tables;
    }
}
