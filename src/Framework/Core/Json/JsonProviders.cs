using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Converts objects to JSON and back.</summary>
public interface IJsonProvider
{
    string ToJson(object? obj);

    /// <summary>Reads an object from JSON. Throws if the text is not valid JSON for this type.</summary>
    T? FromJson<T>(string json);

    object? FromJson(string json, Type type);
}

/// <summary>The base of JSON providers; each has its own serializer options.</summary>
public abstract class JsonProviderBase(JsonSerializerOptions rules) : IJsonProvider
{
    // With the object's own type, the serializer doesn't build metadata for its base classes and interfaces.
    public string ToJson(object? obj) => JsonSerializer.Serialize(obj, obj?.GetType() ?? typeof(object), rules);

    public T? FromJson<T>(string json) => JsonSerializer.Deserialize<T>(json, rules);

    public object? FromJson(string json, Type type) => JsonSerializer.Deserialize(json, type, rules);
}

/// <summary>The default JSON provider of the game: reads and writes public fields and properties.</summary>
public sealed class RuntimeJsonProvider() : JsonProviderBase(JsonFormat.Standard);

/// <summary>A JSON provider that reads and writes public fields only, for records with computed properties.</summary>
public sealed class LumenJsonProvider() : JsonProviderBase(JsonFormat.FieldsOnly);
