namespace Twinsight.Framework.Platform;

/// <summary>Various small services of the device. Services that a device doesn't support return a fixed value.</summary>
public interface IQuorUtils
{
    /// <summary>Raised on the device's thread when the state of the rating dialog has changed.</summary>
    event Action<RateDialogState>? RateDialogStateChanged;

    /// <summary>Raised on the device's thread after a permission request, with whether notifications are allowed.</summary>
    event Action<bool>? RequestForNotificationsResult;

    bool IsInitialized { get; }

    /// <summary>Whether the status bar was last shown (true) or hidden (false) by the game.</summary>
    bool IsStatusBarShowLastInvoke { get; }

    StatusBarStyle StatusBar { get; set; }

    void Initialize(bool isLogEnabled);

    /// <summary>Opens the device's rating dialog after a delay. Returns false if the device has none.</summary>
    bool ShowRateDialog(int delayMilliseconds);

    void ShowStatusBar();

    void HideStatusBar();

    /// <summary>Tells the device's modules which screen the player sees.</summary>
    void SetActiveScreenToModule(string screenId, bool toLowerCase);

    bool IsHapticSupported();

    void Haptic(HapticType hType);

    /// <summary>Returns the seconds since the program last stopped responding; -1 if that never happened.</summary>
    long SecondsFromLastAnr();

    /// <summary>Returns the seconds since the program last froze; always -1, because no device reports it.</summary>
    long SecondsFromLastFreezing();

    /// <summary>Returns the seconds since the last crash; -1 if there was none.</summary>
    long SecondsFromLastCrash();

    string GetLocalizationCode();

    string[] GetPreferredLanguages();

    Language[] GetDevicePreferredLanguages();

    void RequestPermissionForNotifications();

    void RegisterForRemoteNotifications();

    (int Width, int Height) GetScreenSizePoints();

    void ShareImage(string imagePath, Vector2 topLeftViewportOffset, Vector2 viewportSize);

    long GetAvailableDiskMemoryBytes();

    long GetAvailableDiskCapacityBytes();

    bool IsStreamMute(int streamType);

    int GetStreamVolume(int streamType);

    string GetAdjustDeeplink();

    string GetAppSettingsValue(string key);
}

/// <summary>The types of vibration.</summary>
public enum HapticType
{
    Notification_Success = 1,
    Notification_Warning,
    Notification_Failure,
    Impact_Light,
    Impact_Medium,
    Impact_Heavy,
    Selection,
}

/// <summary>One of the device's preferred languages, split into its parts. Missing parts are empty.</summary>
public sealed class Language
{
    public string Code = "";
    public string Country = "";
    public string Variant = "";
    public string Script = "";

    /// <summary>Parses a language tag such as "de", "pt-BR" or "zh-Hant-TW".</summary>
    public static Language Parse(string tag)
    {
        var parts = tag.Split('-');
        var language = new Language { Code = parts[0] };
        foreach (var part in parts.Skip(1))
        {
            if (part.Length == 4 && char.IsLetter(part[0])) language.Script = part;
            else if (part.Length is 2 or 3 && language.Country.Length == 0) language.Country = part;
            else language.Variant = part;
        }
        return language;
    }
}

/// <summary>The result of a permission request, as sent by the device.</summary>
public sealed record PermissionResult(string? permission, bool result);

/// <summary>The device's preferred languages in order of preference, as sent by the device.</summary>
public sealed class PreferredLanguages
{
    public Language[] Languages = [];
}

/// <summary>The state of the device's rating dialog. The names are also used in the device's messages.</summary>
public enum RateDialogState { shown, closed, rated, canceled }

/// <summary>The text colour of the system's status bar for a window or theme. With Default, the theme decides.</summary>
public enum StatusBarStyle { Default = 0, Light = 1, Dark = 2 }
