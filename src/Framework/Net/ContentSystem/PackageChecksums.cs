using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Checksums at the end of a content package, which detect any changed byte.</summary>
/// <remarks>
/// The package format itself has no checksums. No record refers to these bytes, so older readers ignore them,
/// and packages without them can still be read. The bytes contain a CRC-32C for each asset, in the order of
/// the resource table, then a CRC-32C of the header, the tables and these checksums, then a fixed mark.
/// </remarks>
internal sealed class PackageChecksums
{
    private const ulong Mark = 0x4C41455352565122;
    private const int EndSize = 4 + 8;

    private readonly byte[] _checksums;

    private PackageChecksums(byte[] checksums) => _checksums = checksums;

    /// <summary>The size of the seal in the file, in bytes.</summary>
    public int Size => _checksums.Length + EndSize;

    /// <summary>Returns the bytes to append after the last asset.</summary>
    public static byte[] Make(ReadOnlySpan<byte> tables, ReadOnlySpan<uint> checksums)
    {
        var seal = new byte[checksums.Length * 4 + EndSize];
        for (int i = 0; i < checksums.Length; i++) BinaryPrimitives.WriteUInt32LittleEndian(seal.AsSpan(i * 4), checksums[i]);
        var end = seal.AsSpan(checksums.Length * 4);
        BinaryPrimitives.WriteUInt32LittleEndian(end, Checksum([.. tables, .. seal.AsSpan(0, checksums.Length * 4)]));
        BinaryPrimitives.WriteUInt64LittleEndian(end[4..], Mark);
        return seal;
    }

    /// <summary>Returns the CRC-32C of the bytes.</summary>
    /// <remarks>Processors have an instruction for CRC-32C. The common CRC-32 would need a library, whose loading delays the first asset.</remarks>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static uint Checksum(ReadOnlySpan<byte> bytes)
    {
        uint crc = uint.MaxValue;
        for (; bytes.Length >= 8; bytes = bytes[8..]) crc = BitOperations.Crc32C(crc, BinaryPrimitives.ReadUInt64LittleEndian(bytes));
        foreach (byte one in bytes) crc = BitOperations.Crc32C(crc, one);
        return ~crc;
    }

    /// <summary>Reads the seal of a package whose tables are between the two positions. Returns null if the package has none.</summary>
    /// <exception cref="InvalidDataException">The header or the tables were changed after packing.</exception>
    public static PackageChecksums? Read(Stream package, long tablesStart, long tablesEnd, uint assets)
    {
        var end = new byte[EndSize];
        package.Position = package.Length - EndSize;
        package.ReadExactly(end);
        if (BinaryPrimitives.ReadUInt64LittleEndian(end.AsSpan(4)) != Mark) return null;
        if (package.Length - tablesEnd < assets * 4L + EndSize) throw new InvalidDataException("The package's tables are longer than when it was packed.");

        int tables = (int)(tablesEnd - tablesStart);
        var covered = new byte[tables + assets * 4L];
        package.Position = tablesStart;
        package.ReadExactly(covered, 0, tables);
        package.Position = package.Length - EndSize - assets * 4L;
        package.ReadExactly(covered, tables, covered.Length - tables);
        if (Checksum(covered) != BinaryPrimitives.ReadUInt32LittleEndian(end))
            throw new InvalidDataException("The package's tables were changed after packing.");
        return new PackageChecksums(covered[tables..]);
    }

    /// <exception cref="InvalidDataException">The asset was changed after packing.</exception>
    public void Check(int asset, byte[] content)
    {
        if (Checksum(content) != BinaryPrimitives.ReadUInt32LittleEndian(_checksums.AsSpan(asset * 4)))
            throw new InvalidDataException("The asset was changed after packing.");
    }
}
