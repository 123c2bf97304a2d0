namespace Twinsight.Framework.Core;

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

    /// <summary>The saved value; a text that is no <typeparamref name="T"/> is an error.</summary>
    public T GetValue<T>(string key, T defaultValue) =>
        StoredText.Read(Store.GetText(key), defaultValue, _jsonProvider);

    public void Delete<T>(string key) => Store.Delete(key);

    public void DeleteAll() => Store.DeleteAll();

    public bool HasKey<T>(string key) => Store.Has(key);

    public void ForceSave() => Store.Save();
}
