namespace Twinsight.Framework.Core;

/// <summary>Yes-or-no values in the preferences store, kept as the integers 1 and 0.</summary>
public static class DevicePrefsExtensions
{
    /// <summary>True only for a stored 1: any other number counts as no.</summary>
    public static bool GetBool(string key, bool defaultValue = false) =>
        App.Current.Preferences.GetInt(key, defaultValue ? 1 : 0) == 1;

    public static void SetBool(string key, bool value) => App.Current.Preferences.SetInt(key, value ? 1 : 0);
}
