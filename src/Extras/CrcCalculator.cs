using System.IO.Hashing;
using Microsoft.Win32.SafeHandles;

namespace Twinsight.Framework.Core;

/// <summary>Computes the CRC-32 checksums of files and byte arrays, to verify downloaded content.</summary>
/// <remarks>
/// Reading a file is faster than computing its checksum on one core. Large files are therefore split into parts that are computed in parallel, and the parts'
/// checksums are combined.
/// </remarks>
public static class CrcCalculator
{
    // Small enough to stay in the core's cache until its checksum has been computed.
    private const int ChunkSize = 128 * 1024;
    private const int MaxParts = 4;

    public static uint GetCrc(byte[] data) => Crc32.HashToUInt32(data);

    /// <summary>Returns a file's checksum. Blocks the calling thread while others read the file.</summary>
    public static uint GetCrc(string filePath) => GetCrcAsync(filePath).GetAwaiter().GetResult();

    /// <summary>Returns a file's checksum. The task fails if the file can't be read.</summary>
    public static async Task<uint> GetCrcAsync(string filePath, CancellationToken cancellationToken = default)
    {
        using var file = File.OpenHandle(filePath);
        long length = RandomAccess.GetLength(file);
        long partLength = Math.Max(ChunkSize, length / MaxParts + 1);
        var parts = new List<Task<uint>>();
        for (long start = 0; start < length; start += partLength)
        {
            var (from, to) = (start, Math.Min(start + partLength, length));
            parts.Add(Task.Run(() => GetCrc(file, from, to, cancellationToken), cancellationToken));
        }

        uint whole = 0;
        long end = 0;
        foreach (uint part in await Task.WhenAll(parts).ConfigureAwait(false))
        {
            whole = Combine(whole, part, Math.Min(partLength, length - end));
            end += partLength;
        }
        return whole;
    }

    private static uint GetCrc(SafeFileHandle file, long from, long to, CancellationToken cancellationToken)
    {
        var crc = new Crc32();
        var chunk = new byte[ChunkSize];
        while (from < to)
        {
            cancellationToken.ThrowIfCancellationRequested();
            int count = RandomAccess.Read(file, chunk.AsSpan(0, (int)Math.Min(ChunkSize, to - from)), from);
            if (count == 0) throw new EndOfStreamException("The file became shorter while its checksum was calculated.");
            crc.Append(chunk.AsSpan(0, count));
            from += count;
        }
        return crc.GetCurrentHashAsUInt32();
    }

    /// <summary>Combines the checksums of two consecutive blocks of bytes.</summary>
    private static uint Combine(uint first, uint second, long secondLength)
    {
        // A CRC is the remainder of a polynomial, with the highest power in the lowest bit. Each byte that follows the first block multiplies its remainder by
        // x to the power of 8.
        uint factor = 1u << 31, power = 1u << 23;
        for (; secondLength > 0; secondLength >>= 1)
        {
            if ((secondLength & 1) != 0) factor = Multiply(factor, power);
            power = Multiply(power, power);
        }
        return Multiply(first, factor) ^ second;
    }

    private static uint Multiply(uint a, uint b)
    {
        uint product = 0;
        for (; a != 0; a <<= 1)
        {
            if ((a & 1u << 31) != 0) product ^= b;
            b = (b & 1) != 0 ? b >> 1 ^ 0xEDB88320 : b >> 1;
        }
        return product;
    }
}
