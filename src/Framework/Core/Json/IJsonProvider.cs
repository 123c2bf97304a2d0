namespace Twinsight.Framework.Core;

/// <summary>Turns objects into JSON text and back.</summary>
public interface IJsonProvider
{
    string ToJson(object? obj);

    /// <summary>Reads an object; text that is no JSON for this type is an error.</summary>
    T? FromJson<T>(string json);

    object? FromJson(string json, Type type);
}
