namespace Twinsight.Framework.Core;

/// <summary>A JSON provider whose typed read never throws: unreadable JSON gives the type's default.</summary>
public sealed class CustomRuntimeJsonProvider : IJsonProvider
{
    private readonly RuntimeJsonProvider _runtime = new();
    private readonly LumenJsonProvider _lumen = new();

    public string ToJson(object? obj) => _runtime.ToJson(obj);

    /// <summary>Tries to read fields and properties first, then only fields, in case a property doesn't fit.</summary>
    public T? FromJson<T>(string json)
    {
        if (TryRead(_runtime, json, out T? value) || TryRead(_lumen, json, out value))
            return value;
        return default;
    }

    public object? FromJson(string json, Type type) => _runtime.FromJson(json, type);

    private static bool TryRead<T>(IJsonProvider jsonProvider, string json, out T? value)
    {
        try
        {
            value = jsonProvider.FromJson<T>(json);
            return true;
        }
        catch (Exception)
        {
            value = default;
            return false;
        }
    }
}
