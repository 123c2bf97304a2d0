using System.Text.Json;
using Twinsight.Engine;
using Twinsight.Framework.Core;

namespace Twinsight.Framework.Platform;

/// <summary>Answers what the game wants to know about the computer that it runs on.</summary>
internal sealed class DeviceModule : NativeModule
{
    private string _link = App.Current.Device.Link;

    public DeviceModule(NativeSide side)
    {
        var device = App.Current.Device;
        device.LinkOpened += link => _link = link;
        Answer("GetInstallDate", () => new DateTimeOffset(Directory.GetCreationTimeUtc(App.Current.Files.Folder)).ToUnixTimeMilliseconds());
        Do<bool>("SetStatusBarStyle", _ => { });
        Answer("GetPreferredLanguagesObsolete", () => string.Join(',', device.Languages));
        Answer("GetPreferredLanguages", () =>
            JsonSerializer.Serialize(new PreferredLanguages { Languages = [.. device.Languages.Select(Language.Parse)] }, JsonFormat.Standard));
        // Reminders are the game's own panels, which need nobody's leave.
        Do("RequestNotificationPermission", () => side.Send("EPermissionRequestResult", $$"""{"permission":"{{QuorUtilsAndroid.NotificationPermission}}","result":true}"""));
        Answer("NativeIsDarkMode", () => device.IsDark);
        Answer("NativeGetDeviceScale", () => App.Current.Screen.Density);
        Answer("GetLaunchParameters", () => JsonSerializer.Serialize(new { arguments = device.Arguments, link = device.Link }, JsonFormat.Standard));
        Answer("GetDeepLink", () => _link);
        Do("ClearDeepLink", () => _link = "");
    }
}
