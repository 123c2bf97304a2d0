using System.Text;
using System.Text.Json;

namespace Twinsight.Framework.Core;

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
