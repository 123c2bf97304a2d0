using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Turns objects into JSON text and back.</summary>
public interface IJsonProvider
{
    string ToJson(object? obj);

    /// <summary>Reads an object; text that is no JSON for this type is an error.</summary>
    T? FromJson<T>(string json);

    object? FromJson(string json, Type type);
}

/// <summary>A JSON provider that reads and writes by one set of rules.</summary>
public abstract class JsonProviderBase(JsonSerializerOptions rules) : IJsonProvider
{
    // By its own class: else all that a record derives from or implements is learned as well.
    public string ToJson(object? obj) => JsonSerializer.Serialize(obj, obj?.GetType() ?? typeof(object), rules);

    public T? FromJson<T>(string json) => JsonSerializer.Deserialize<T>(json, rules);

    public object? FromJson(string json, Type type) => JsonSerializer.Deserialize(json, type, rules);
}

/// <summary>The JSON provider that the whole game shares: fields and properties.</summary>
public sealed class RuntimeJsonProvider() : JsonProviderBase(JsonFormat.Standard);

/// <summary>JSON of an object's public fields alone, for records whose properties are computed.</summary>
public sealed class LumenJsonProvider() : JsonProviderBase(JsonFormat.FieldsOnly);
