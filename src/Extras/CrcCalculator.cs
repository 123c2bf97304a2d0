using System.IO.Hashing;
using Microsoft.Win32.SafeHandles;

namespace Twinsight.Framework.Core;

/// <summary>The CRC-32 of files and byte arrays, by which downloaded content is checked.</summary>
/// <remarks>
/// One core reads a file faster than it reckons, so large files are checked in parts at the same time, and the parts'
/// checksums are joined to that of the whole.
/// </remarks>
public static class CrcCalculator
{
    // Small enough to be still in the core's own cache when it is reckoned.
    private const int ChunkSize = 128 * 1024;
    private const int MostParts = 4;

    public static uint GetCrc(byte[] data) => Crc32.HashToUInt32(data);

    /// <summary>The checksum of a file; the caller waits while other threads read it.</summary>
    public static uint GetCrc(string filePath) => GetCrcAsync(filePath).GetAwaiter().GetResult();

    /// <summary>The checksum of a file; a file that can't be read fails the task.</summary>
    public static async Task<uint> GetCrcAsync(string filePath, CancellationToken cancellationToken = default)
    {
        using var file = File.OpenHandle(filePath);
        long length = RandomAccess.GetLength(file);
        long partLength = Math.Max(ChunkSize, length / MostParts + 1);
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
            whole = Join(whole, part, Math.Min(partLength, length - end));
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
            if (count == 0) throw new EndOfStreamException("The file became shorter while it was checked.");
            crc.Append(chunk.AsSpan(0, count));
            from += count;
        }
        return crc.GetCurrentHashAsUInt32();
    }

    /// <summary>The checksum of two runs of bytes, one behind the other.</summary>
    private static uint Join(uint first, uint second, long secondLength)
    {
        // A checksum is the remainder of a polynomial, the highest power in the lowest bit. Bytes that follow
        // multiply what came before by x to the power of 8 for each.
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
