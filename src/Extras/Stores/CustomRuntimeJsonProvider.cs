namespace Twinsight.Framework.Core;

/// <summary>A JSON provider whose typed read never fails: what can't be read is the type's default.</summary>
public sealed class CustomRuntimeJsonProvider : IJsonProvider
{
    private readonly RuntimeJsonProvider _runtime = new();
    private readonly LumenJsonProvider _lumen = new();

    public string ToJson(object? obj) => _runtime.ToJson(obj);

    /// <summary>Reads by the common rules first, then the fields alone, which may fit where a property did not.</summary>
    public T? FromJson<T>(string json)
    {
        if (TryRead(_runtime, json, out T? value) || TryRead(_lumen, json, out value))
            return value;
        return default;
    }

    public object? FromJson(string json, Type type) => _runtime.FromJson(json, type);

    private static bool TryRead<T>(IJsonProvider provider, string json, out T? value)
    {
        try
        {
            value = provider.FromJson<T>(json);
            return true;
        }
        catch (Exception)
        {
            value = default;
            return false;
        }
    }
}
