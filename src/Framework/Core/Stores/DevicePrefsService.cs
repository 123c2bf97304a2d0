namespace Twinsight.Framework.Core;

/// <summary>The game's saved values in the preferences store.</summary>
public sealed class DevicePrefsService : IDataService
{
    private static Preferences Store => App.Current.Preferences;

    public string GetString(string key, string defaultValue = "") => Store.GetText(key, defaultValue);

    public void SetString(string key, string value) => Store.SetText(key, value);

    public int GetInt(string key, int defaultValue = 0) => Store.GetInt(key, defaultValue);

    public void SetInt(string key, int value) => Store.SetInt(key, value);

    public int GetToken(string key, int defaultValue = 0) => GetInt(key, defaultValue);

    public void SetToken(string key, int token) => SetInt(key, token);

    public float GetFloat(string key, float defaultValue = 0) => Store.GetFloat(key, defaultValue);

    public void SetFloat(string key, float value) => Store.SetFloat(key, value);

    public bool GetBool(string key, bool defaultValue = false) => DevicePrefsExtensions.GetBool(key, defaultValue);

    public void SetBool(string key, bool value) => DevicePrefsExtensions.SetBool(key, value);

    public bool HasKey(string key) => Store.Has(key);

    public void DeleteAll() => Store.DeleteAll();

    public void Save() => Store.Save();
}
