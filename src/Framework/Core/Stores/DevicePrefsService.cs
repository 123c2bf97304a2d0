using System.Globalization;

namespace Twinsight.Framework.Core;

/// <summary>Saves the game's own simple values under string keys.</summary>
public interface IDataService
{
    string GetString(string key, string defaultValue = "");

    void SetString(string key, string value);

    int GetInt(string key, int defaultValue = 0);

    /// <param name="canWait">Whether the value may stay in memory until the next other change is saved; for values that change often.</param>
    void SetInt(string key, int value, bool canWait = false);

    int GetToken(string key, int defaultValue = 0);

    void SetToken(string key, int token);

    float GetFloat(string key, float defaultValue = 0);

    void SetFloat(string key, float value);

    bool GetBool(string key, bool defaultValue = false);

    void SetBool(string key, bool value);

    bool HasKey(string key);

    /// <summary>Deletes all saved values, including those of other parts of the program.</summary>
    void DeleteAll();

    /// <summary>Starts writing the values to disk now, without blocking the frame.</summary>
    void Save();
}

/// <summary>Saves the game's simple values in the preferences.</summary>
public sealed class DevicePrefsService : IDataService
{
    private static Preferences Store => App.Current.Preferences;

    public string GetString(string key, string defaultValue = "") => Store.GetText(key, defaultValue);

    public void SetString(string key, string value) => Store.SetText(key, value);

    public int GetInt(string key, int defaultValue = 0) => Store.GetInt(key, defaultValue);

    public void SetInt(string key, int value, bool canWait = false) => Store.SetInt(key, value, canWait);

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

/// <summary>Saves bools in the preferences as the integers 1 and 0.</summary>
public static class DevicePrefsExtensions
{
    /// <summary>Returns true only if the stored number is 1; any other number is false.</summary>
    public static bool GetBool(string key, bool defaultValue = false) =>
        App.Current.Preferences.GetInt(key, defaultValue ? 1 : 0) == 1;

    public static void SetBool(string key, bool value) => App.Current.Preferences.SetInt(key, value ? 1 : 0);
}

/// <summary>Saves dates as a number that also contains whether the date is in local time.</summary>
public static class SavedDates
{
    public static DateTime GetDate(this IDataService dataService, string key, DateTime defaultValue) => Read(dataService.GetString(key)) ?? defaultValue;

    /// <summary>Reads a date from its stored number; null if the text is not a valid date.</summary>
    public static DateTime? Read(string text)
    {
        if (!long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long stored)) return null;
        try
        {
            return DateTime.FromBinary(stored);
        }
        catch (ArgumentException)
        {
            return null;
        }
    }

    public static void SetDate(this IDataService dataService, string key, DateTime date) =>
        dataService.SetString(key, date.ToBinary().ToString(CultureInfo.InvariantCulture));
}
