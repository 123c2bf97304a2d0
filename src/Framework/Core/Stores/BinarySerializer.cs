using System.Text;
using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Converts objects to bytes and back.</summary>
public interface IBinarySerializer
{
    /// <summary>Returns the object's bytes, or null if it can't be serialized.</summary>
    byte[]? Serialize<T>(T data);

    /// <summary>Returns the object, or <paramref name="defaultValue"/> if the bytes can't be read.</summary>
    T Deserialize<T>(byte[]? bytes, T defaultValue);
}

/// <summary>Converts objects to bytes and back without throwing exceptions.</summary>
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

/// <summary>Converts values to bytes: byte arrays and strings directly, all other types as JSON.</summary>
internal static class ObjectBytes
{
    /// <remarks>Uses the declared type, not the runtime type, because reading only knows the declared one. Null arrays and strings become empty.</remarks>
    public static byte[] Encode<T>(T value)
    {
        if (typeof(T) == typeof(byte[])) return value as byte[] ?? [];
        if (typeof(T) == typeof(string)) return Encoding.UTF8.GetBytes(value as string ?? "");
        return JsonSerializer.SerializeToUtf8Bytes(value, JsonFormat.Standard);
    }

    /// <summary>Reads a value. Throws if the bytes are not a valid <typeparamref name="T"/>.</summary>
    public static T Decode<T>(byte[] bytes, T defaultValue)
    {
        if (typeof(T) == typeof(byte[])) return (T)(object)bytes;
        if (typeof(T) == typeof(string)) return (T)(object)Encoding.UTF8.GetString(bytes);
        return JsonSerializer.Deserialize<T>(bytes, JsonFormat.Standard) ?? defaultValue;
    }
}
