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
