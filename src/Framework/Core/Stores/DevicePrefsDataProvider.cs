using System.Globalization;

namespace Twinsight.Framework.Core;

/// <summary>Saved values of any type under text keys; what the feature modules keep their state in.</summary>
public interface IDataProvider
{
    void SetValue<T>(string key, T value);

    /// <summary>The saved value, or <paramref name="defaultValue"/> when there is none.</summary>
    T GetValue<T>(string key, T defaultValue);

    void Delete<T>(string key);

    void DeleteAll();

    bool HasKey<T>(string key);

    /// <summary>Hands what is still in memory to the disk now.</summary>
    void ForceSave();
}

/// <summary>
/// Saved values of any type in the preferences store. It shares that store with the game's own settings, so
/// <see cref="DeleteAll"/> deletes those too.
/// </summary>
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

    /// <summary>The saved value; a text that is no <typeparamref name="T"/> counts as missing.</summary>
    public T GetValue<T>(string key, T defaultValue)
    {
        try
        {
            return StoredText.Read(Store.GetText(key), defaultValue, _jsonProvider);
        }
        catch (Exception e)
        {
            // Whatever it is that can't be read: one damaged value must not keep the program from starting.
            Log.Error($"What is saved under '{key}' is no {typeof(T).Name}; its default is used.", e);
            return defaultValue;
        }
    }

    public void Delete<T>(string key) => Store.Delete(key);

    public void DeleteAll() => Store.DeleteAll();

    public bool HasKey<T>(string key) => Store.Has(key);

    public void ForceSave() => Store.Save();
}

/// <summary>
/// The text form of a saved value: numbers, truth values and texts as they read in every language alike,
/// anything else as JSON.
/// </summary>
internal static class StoredText
{
    public static string Write<T>(T value, IJsonProvider jsonProvider) =>
        IsSimple(typeof(T))
            ? string.Format(CultureInfo.InvariantCulture, "{0}", value)
            : jsonProvider.ToJson(value);

    /// <summary>The value of a text; an empty text, and a JSON null, are <paramref name="defaultValue"/>.</summary>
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
