/*
 * Wraps ObjectBytes so that JSON failures become null when writing and the default when reading;
 * other exceptions still reach the caller.
 */
using System.Text.Json;

namespace Twinsight.Framework.Core;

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
        // An empty array goes on: it decodes to an empty text or array, but is invalid JSON for
        // other types and gives the default.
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
