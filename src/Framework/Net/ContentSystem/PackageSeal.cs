using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Checksums at the very end of a content package, by which a single changed byte is noticed.</summary>
/// <remarks>
/// The format itself has none. No record points at these bytes, so readers that don't know them pass them by, and
/// packages without them are read as they are. In order: a CRC-32C of each asset's content, as the resource table
/// lists them; one of the header, the tables and those checksums; the mark.
/// </remarks>
internal sealed class PackageSeal
{
    private const ulong Mark = 0x4C41455352565122;
    private const int EndSize = 4 + 8;

    private readonly byte[] _checksums;

    private PackageSeal(byte[] checksums) => _checksums = checksums;

    /// <summary>Bytes that the seal takes in the file.</summary>
    public int Size => _checksums.Length + EndSize;

    /// <summary>The bytes to put behind the last asset.</summary>
    public static byte[] Make(ReadOnlySpan<byte> tables, ReadOnlySpan<uint> checksums)
    {
        var seal = new byte[checksums.Length * 4 + EndSize];
        for (int i = 0; i < checksums.Length; i++) BinaryPrimitives.WriteUInt32LittleEndian(seal.AsSpan(i * 4), checksums[i]);
        var end = seal.AsSpan(checksums.Length * 4);
        BinaryPrimitives.WriteUInt32LittleEndian(end, Checksum([.. tables, .. seal.AsSpan(0, checksums.Length * 4)]));
        BinaryPrimitives.WriteUInt64LittleEndian(end[4..], Mark);
        return seal;
    }

    /// <summary>The CRC-32C of some bytes.</summary>
    /// <remarks>The processor has an instruction for this one. The usual CRC-32 needs a library, and the first asset after a start would wait for it.</remarks>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static uint Checksum(ReadOnlySpan<byte> bytes)
    {
        uint crc = uint.MaxValue;
        for (; bytes.Length >= 8; bytes = bytes[8..]) crc = BitOperations.Crc32C(crc, BinaryPrimitives.ReadUInt64LittleEndian(bytes));
        foreach (byte one in bytes) crc = BitOperations.Crc32C(crc, one);
        return ~crc;
    }

    /// <summary>The seal of a package whose tables lie between the two positions; null when it has none.</summary>
    /// <exception cref="InvalidDataException">The tables are not those that were sealed.</exception>
    public static PackageSeal? Read(Stream package, long tablesStart, long tablesEnd, uint assets)
    {
        var end = new byte[EndSize];
        package.Position = package.Length - EndSize;
        package.ReadExactly(end);
        if (BinaryPrimitives.ReadUInt64LittleEndian(end.AsSpan(4)) != Mark) return null;
        if (package.Length - tablesEnd < assets * 4L + EndSize) throw new InvalidDataException("Its tables are longer than when it was packed.");

        int tables = (int)(tablesEnd - tablesStart);
        var covered = new byte[tables + assets * 4L];
        package.Position = tablesStart;
        package.ReadExactly(covered, 0, tables);
        package.Position = package.Length - EndSize - assets * 4L;
        package.ReadExactly(covered, tables, covered.Length - tables);
        if (Checksum(covered) != BinaryPrimitives.ReadUInt32LittleEndian(end))
            throw new InvalidDataException("Its tables were changed after it was packed.");
        return new PackageSeal(covered[tables..]);
    }

    /// <exception cref="InvalidDataException">The content is not what was packed.</exception>
    public void Check(int asset, byte[] content)
    {
        if (Checksum(content) != BinaryPrimitives.ReadUInt32LittleEndian(_checksums.AsSpan(asset * 4)))
            throw new InvalidDataException("Its content was changed after it was packed.");
    }
}
