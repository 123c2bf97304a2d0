using System.Globalization;

namespace Twinsight.Framework.Core;

/// <summary>Saves values of any type under string keys. The feature modules store their state here.</summary>
public interface IDataProvider
{
    void SetValue<T>(string key, T value);

    /// <summary>Returns the saved value, or <paramref name="defaultValue"/> if there is none.</summary>
    T GetValue<T>(string key, T defaultValue);

    void Delete<T>(string key);

    void DeleteAll();

    bool HasKey<T>(string key);

    /// <summary>Starts writing all pending changes to disk now, without waiting for the end.</summary>
    void ForceSave();
}

/// <summary>Saves values of any type in the preferences. <see cref="DeleteAll"/> also deletes the game's own settings there.</summary>
public sealed class DevicePrefsDataProvider : IDataProvider
{
    private readonly IJsonProvider _jsonProvider;

    public DevicePrefsDataProvider(IJsonProvider jsonProvider)
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        _jsonProvider = jsonProvider;
    }

    private static Preferences Store => App.Current.Preferences;

    public void SetValue<T>(string key, T value) => Store.SetText(key, StoredText.Write(value, _jsonProvider));

    /// <summary>Returns the saved value, or <paramref name="defaultValue"/> if there is none or it can't be read.</summary>
    public T GetValue<T>(string key, T defaultValue)
    {
        try
        {
            return StoredText.Read(Store.GetText(key), defaultValue, _jsonProvider);
        }
        catch (Exception e)
        {
            // Catch everything: a single damaged value must not keep the program from starting.
            Log.Error($"The value saved under '{key}' can't be read as {typeof(T).Name}; the default is used.", e);
            return defaultValue;
        }
    }

    public void Delete<T>(string key) => Store.Delete(key);

    public void DeleteAll() => Store.DeleteAll();

    public bool HasKey<T>(string key) => Store.Has(key);

    public void ForceSave() => Store.Save();
}

/// <summary>Converts values to the text stored in the preferences: numbers, bools and strings in culture-independent form, all other types as JSON.</summary>
internal static class StoredText
{
    public static string Write<T>(T value, IJsonProvider jsonProvider) =>
        IsSimple(typeof(T))
            ? string.Format(CultureInfo.InvariantCulture, "{0}", value)
            : jsonProvider.ToJson(value);

    /// <summary>Reads a value. Returns <paramref name="defaultValue"/> for an empty text and for JSON null.</summary>
    public static T Read<T>(string text, T defaultValue, IJsonProvider jsonProvider)
    {
        if (text.Length == 0) return defaultValue;
        if (!IsSimple(typeof(T))) return jsonProvider.FromJson<T>(text) ?? defaultValue;
        if (typeof(T) == typeof(nint)) return (T)(object)nint.Parse(text, CultureInfo.InvariantCulture);
        if (typeof(T) == typeof(nuint)) return (T)(object)nuint.Parse(text, CultureInfo.InvariantCulture);
        return (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture);
    }

    private static bool IsSimple(Type type) => type.IsPrimitive || type == typeof(string);
}
