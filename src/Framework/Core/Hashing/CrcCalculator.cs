using System.IO.Hashing;

namespace Twinsight.Framework.Core;

/// <summary>The CRC-32 of files and byte arrays, by which downloaded content is checked.</summary>
public static class CrcCalculator
{
    private const int ChunkSize = 512 * 1024;

    public static uint GetCrc(byte[] data) => Crc32.HashToUInt32(data);

    /// <summary>The checksum of a file; the caller waits while another thread reads it.</summary>
    public static uint GetCrc(string filePath) => Task.Run(() => GetCrcAsync(filePath)).GetAwaiter().GetResult();

    /// <summary>The checksum of a file; a file that can't be read fails the task.</summary>
    public static async Task<uint> GetCrcAsync(string filePath, CancellationToken cancellationToken = default)
    {
        await using var file = new FileStream(filePath, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0, useAsync: true);
        var crc = new Crc32();
        var chunk = new byte[ChunkSize];
        int count;
        while ((count = await file.ReadAsync(chunk, cancellationToken).ConfigureAwait(false)) > 0)
            crc.Append(chunk.AsSpan(0, count));
        return crc.GetCurrentHashAsUInt32();
    }
}
