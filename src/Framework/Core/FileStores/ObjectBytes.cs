using System.Text;
using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>The byte form of a value: byte arrays and texts as they are, anything else as JSON of its declared type.</summary>
internal static class ObjectBytes
{
    public static byte[] Encode<T>(T value) => value switch
    {
        byte[] bytes => bytes,
        string text => Encoding.UTF8.GetBytes(text),
        _ => JsonSerializer.SerializeToUtf8Bytes(value, JsonFormat.Standard),
    };

    /// <summary>The value of these bytes; bytes that are no <typeparamref name="T"/> are an error.</summary>
    public static T Decode<T>(byte[] bytes, T defaultValue)
    {
        if (typeof(T) == typeof(byte[])) return (T)(object)bytes;
        if (typeof(T) == typeof(string)) return (T)(object)Encoding.UTF8.GetString(bytes);
        return JsonSerializer.Deserialize<T>(bytes, JsonFormat.Standard) ?? defaultValue;
    }
}
