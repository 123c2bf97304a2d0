using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Provides information about the computer.</summary>
internal sealed class DeviceModule : NativeModule
{
    private const string InstallKey = "device.installed";

    public DeviceModule(NativeSide side)
    {
        var device = App.Current.Device;
        var preferences = App.Current.Preferences;
        // Save the date of installation, because not all systems store when a folder was created. A date in the future comes from a wrong clock.
        long now = new DateTimeOffset(App.Current.Clock.UtcNow).ToUnixTimeMilliseconds();
        if (!long.TryParse(preferences.GetText(InstallKey), CultureInfo.InvariantCulture, out long installed) || installed > now)
            preferences.SetText(InstallKey, (installed = now).ToString(CultureInfo.InvariantCulture));
        Answer("GetInstallDate", () => installed);
        Do<bool>("SetStatusBarStyle", _ => { });
        Answer("GetPreferredLanguagesObsolete", () => string.Join(',', device.Languages));
        Answer("GetPreferredLanguages", () =>
            JsonSerializer.Serialize(new PreferredLanguages { Languages = [.. device.Languages.Select(Language.Parse)] }, JsonFormat.Standard));
        Do("RequestNotificationPermission", () =>
        {
            device.AskForNotices();
            // Always report the permission as granted. If the player has switched notifications off, the system drops them.
            side.Send("EPermissionRequestResult", $$"""{"permission":"{{QuorUtilsAndroid.NotificationPermission}}","result":true}""");
        });
        Answer("NativeIsDarkMode", () => device.IsDark);
        Answer("NativeGetDeviceScale", () => App.Current.Screen.Density);
        Answer("GetLaunchParameters", () => JsonSerializer.Serialize(new { arguments = device.Arguments, link = device.Link }, JsonFormat.Standard));
        Answer("GetDeepLink", () => device.Link);
        Do("ClearDeepLink", device.ForgetLink);
    }
}
