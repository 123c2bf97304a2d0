/*
 * Plugs ObjectBytes into the file handling of the base class: byte arrays and texts are stored
 * raw, anything else as JSON of its declared type.
 */
using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Keeps each value in a file as it is.</summary>
public sealed class BinaryFileDataProvider : FileDataProvider
{
    public BinaryFileDataProvider(string prepath) : base(prepath) => Directory.CreateDirectory(prepath);

    public override T GetValue<T>(string key, T defaultValue)
    {
        // A missing file is only logged here; the call still goes on to the base class.
        if (!HasKey<T>(key)) Log.Error($"There is no file for '{key}'; its default is used.");
        return base.GetValue(key, defaultValue);
    }

    protected override byte[] Encode<T>(T value) => ObjectBytes.Encode(value);

    protected override T Decode<T>(byte[] content, T defaultValue)
    {
        // Only JSON types can end in the catch, because byte arrays and texts are never parsed.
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
