using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>A JSON provider that reads and writes by one set of rules.</summary>
public abstract class JsonProviderBase(JsonSerializerOptions rules) : IJsonProvider
{
    public string ToJson(object? obj) => JsonSerializer.Serialize(obj, rules);

    public T? FromJson<T>(string json) => JsonSerializer.Deserialize<T>(json, rules);

    public object? FromJson(string json, Type type) => JsonSerializer.Deserialize(json, type, rules);
}
