using System.Text;
using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Turns objects into bytes and back.</summary>
public interface IBinarySerializer
{
    /// <summary>The object's bytes, or null when it can't be written.</summary>
    byte[]? Serialize<T>(T data);

    /// <summary>The object, or <paramref name="defaultValue"/> when the bytes are none.</summary>
    T Deserialize<T>(byte[]? bytes, T defaultValue);
}

/// <summary>Turns objects into bytes and back, without errors.</summary>
public sealed class BinarySerializer : IBinarySerializer
{
    public byte[]? Serialize<T>(T data)
    {
        try
        {
            return ObjectBytes.Encode(data);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            return null;
        }
    }

    public T Deserialize<T>(byte[]? bytes, T defaultValue)
    {
        if (bytes == null) return defaultValue;
        try
        {
            return ObjectBytes.Decode(bytes, defaultValue);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            return defaultValue;
        }
    }
}

/// <summary>The byte form of a value: byte arrays and texts as they are, anything else as JSON of its declared type.</summary>
internal static class ObjectBytes
{
    /// <remarks>Reading knows only the declared type, so writing goes by it too. A missing array or text is an empty one.</remarks>
    public static byte[] Encode<T>(T value)
    {
        if (typeof(T) == typeof(byte[])) return value as byte[] ?? [];
        if (typeof(T) == typeof(string)) return Encoding.UTF8.GetBytes(value as string ?? "");
        return JsonSerializer.SerializeToUtf8Bytes(value, JsonFormat.Standard);
    }

    /// <summary>The value of these bytes; bytes that are no <typeparamref name="T"/> are an error.</summary>
    public static T Decode<T>(byte[] bytes, T defaultValue)
    {
        if (typeof(T) == typeof(byte[])) return (T)(object)bytes;
        if (typeof(T) == typeof(string)) return (T)(object)Encoding.UTF8.GetString(bytes);
        return JsonSerializer.Deserialize<T>(bytes, JsonFormat.Standard) ?? defaultValue;
    }
}
