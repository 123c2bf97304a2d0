using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Answers what the game wants to know about the computer that it runs on.</summary>
internal sealed class DeviceModule : NativeModule
{
    private const string InstallKey = "device.installed";

    public DeviceModule(NativeSide side)
    {
        var device = App.Current.Device;
        var preferences = App.Current.Preferences;
        // Not every system keeps the day on which a folder was made. One that is still to come is that of a clock that was ahead.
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
            // What the player does not want is dropped by the system.
            side.Send("EPermissionRequestResult", $$"""{"permission":"{{QuorUtilsAndroid.NotificationPermission}}","result":true}""");
        });
        Answer("NativeIsDarkMode", () => device.IsDark);
        Answer("NativeGetDeviceScale", () => App.Current.Screen.Density);
        Answer("GetLaunchParameters", () => JsonSerializer.Serialize(new { arguments = device.Arguments, link = device.Link }, JsonFormat.Standard));
        Answer("GetDeepLink", () => device.Link);
        Do("ClearDeepLink", device.ForgetLink);
    }
}
