/*
 * Stores values as files by turning them into bytes with ObjectBytes, either plain or packed with
 * gzip. FileDataProvider calls the Encode and Decode overrides, so the two providers differ mainly
 * in the file format, and a file must be read by the kind that wrote it. Content that can't be
 * decoded is logged and gives the caller's default.
 */
using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Saves each value to an uncompressed file.</summary>
public sealed class BinaryFileDataProvider : FileDataProvider
{
    public BinaryFileDataProvider(string prepath) : base(prepath) => Directory.CreateDirectory(prepath);

    public override T GetValue<T>(string key, T defaultValue)
    {
        // This only logs; the base method still runs and receives the default.
        if (!HasKey<T>(key)) Log.Error($"There is no file for '{key}'; the default is used.");
        return base.GetValue(key, defaultValue);
    }

    protected override byte[] Encode<T>(T value) => ObjectBytes.Encode(value);

    protected override T Decode<T>(byte[] content, T defaultValue)
    {
        // Only errors about the content or type are caught here; others reach the caller.
        try
        {
            return ObjectBytes.Decode(content, defaultValue);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            Log.Error($"Failed to deserialize. Reason: {e.Message}");
            return defaultValue;
        }
    }
}

/// <summary>Saves each value to a compressed file.</summary>
public sealed class CompressedBinaryFileDataProvider(string prepath) : FileDataProvider(prepath)
{
    /// <summary>Returns the file content for a value, or null if the value can't be serialized.</summary>
    public byte[]? SerializeToBytes<T>(T data)
    {
        try
        {
            // Uses the same encoding as saving, so the bytes equal the file's content and
            // DeserializeBytes can read them back.
            return Encode(data);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            Log.Error($"Failed to serialize. Reason: {e.Message}");
            return null;
        }
    }

    /// <summary>Reads a value from the content of its file.</summary>
    public T DeserializeBytes<T>(byte[] bytes, T defaultValue)
    {
        try
        {
            // A null result of decompression is decoded as empty content.
            return ObjectBytes.Decode(GZipUtils.DecompressFile(bytes) ?? [], defaultValue);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException or InvalidDataException)
        {
            Log.Error($"Failed to deserialize. Reason: {e.Message}");
            return defaultValue;
        }
    }

    /// <summary>
    /// Unlike SerializeToBytes, this lets a serialization error through.
    /// </summary>
    protected override byte[] Encode<T>(T value) => GZipUtils.Compress(ObjectBytes.Encode(value));

    protected override T Decode<T>(byte[] content, T defaultValue) => DeserializeBytes(content, defaultValue);
}

/// <summary>Compresses and decompresses byte arrays.</summary>
public interface ICompressDataProvider
{
    byte[]? Compress(byte[]? data);

    byte[]? Decompress(byte[]? data);
}

/// <summary>Compresses with gzip.</summary>
public sealed class GZipCompressDataProvider : ICompressDataProvider
{
    public byte[]? Compress(byte[]? data) => GZipUtils.Compress(data);

    public byte[]? Decompress(byte[]? data) => GZipUtils.DecompressFile(data);
}
