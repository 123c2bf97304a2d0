using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Provides information about the computer.</summary>
internal sealed class DeviceModule : NativeModule
{
    private const string InstallKey = "device.installed";

    public DeviceModule(NativeModules nativeModules)
    {
        var device = App.Current.Device;
        var preferences = App.Current.Preferences;
        // Save the date of installation, because not all systems store when a folder was created. A date in the future comes from a wrong clock.
        long now = new DateTimeOffset(App.Current.Clock.UtcNow).ToUnixTimeMilliseconds();
        if (!long.TryParse(preferences.GetText(InstallKey), CultureInfo.InvariantCulture, out long installed) || installed > now)
            preferences.SetText(InstallKey, (installed = now).ToString(CultureInfo.InvariantCulture));
        AddFunction("GetInstallDate", () => installed);
        AddAction<bool>("SetStatusBarStyle", _ => { });
        AddFunction("GetPreferredLanguagesObsolete", () => string.Join(',', device.Languages));
        AddFunction("GetPreferredLanguages", () =>
            JsonSerializer.Serialize(new PreferredLanguages { Languages = [.. device.Languages.Select(Language.Parse)] }, JsonFormat.Standard));
        AddAction("RequestNotificationPermission", () =>
        {
            device.RequestNotificationPermission();
            // Always report the permission as granted. If the player has switched notifications off, the system drops them.
            nativeModules.Send("EPermissionRequestResult", $$"""{"permission":"{{QuorUtilsAndroid.NotificationPermission}}","result":true}""");
        });
        AddFunction("NativeIsDarkMode", () => device.IsDark);
        AddFunction("NativeGetDeviceScale", () => App.Current.Screen.Density);
        AddFunction("GetLaunchParameters", () => JsonSerializer.Serialize(new { arguments = device.Arguments, link = device.Link }, JsonFormat.Standard));
        AddFunction("GetDeepLink", () => device.Link);
        AddAction("ClearDeepLink", device.ClearLink);
    }
}
