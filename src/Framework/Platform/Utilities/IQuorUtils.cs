namespace Twinsight.Framework.Platform;

/// <summary>The small services of a device. What a device can't do answers with a fixed value.</summary>
public interface IQuorUtils
{
    /// <summary>Raised on the device's thread.</summary>
    event Action<RateDialogState>? RateDialogStateChanged;

    /// <summary>Whether notifications may be shown; raised on the device's thread.</summary>
    event Action<bool>? RequestForNotificationsResult;

    bool IsInitialized { get; }

    /// <summary>Whether the status bar was last shown (true) or hidden.</summary>
    bool IsStatusBarShowLastInvoke { get; }

    StatusBarStyle StatusBar { get; set; }

    void Initialize(bool isLogEnabled);

    /// <summary>Whether the device shows its dialog for rating the game, after a delay.</summary>
    bool ShowRateDialog(int delayMilliseconds);

    void ShowStatusBar();

    void HideStatusBar();

    /// <summary>Tells the device's modules what the player sees.</summary>
    void SetActiveScreenToModule(string screenId, bool toLowerCase);

    bool IsHapticSupported();

    void Haptic(HapticType hType);

    /// <summary>Since the program last did not answer; -1 when that never happened.</summary>
    long SecondsFromLastAnr();

    /// <summary>-1: no device tells.</summary>
    long SecondsFromLastFreezing();

    /// <summary>-1 when it never crashed.</summary>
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

/// <summary>The ways in which a device can answer the player's hand.</summary>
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

/// <summary>A language that the player chose for the device, in its parts; parts that it lacks are empty.</summary>
public sealed class Language
{
    public string Code = "";
    public string Country = "";
    public string Variant = "";
    public string Script = "";

    /// <summary>Takes a tag such as "de", "pt-BR" or "zh-Hant-TW" apart.</summary>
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

/// <summary>The player's answer to a request for a permission, as the device sends it.</summary>
public sealed record PermissionResult(string? permission, bool result);

/// <summary>The device's languages, best first, as it sends them.</summary>
public sealed class PreferredLanguages
{
    public Language[] Languages = [];
}

/// <summary>What happens to the device's rate dialog; the names are those of its messages.</summary>
public enum RateDialogState { shown, closed, rated, canceled }

/// <summary>The look of the system's status bar that a window or theme asks for; Default leaves the choice to the theme.</summary>
public enum StatusBarStyle { Default = 0, Light = 1, Dark = 2 }
