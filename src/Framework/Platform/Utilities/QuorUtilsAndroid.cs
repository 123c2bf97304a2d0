/*
 * Turns service calls into static calls on the device's modules, and messages from the device into
 * events. Initialize registers OnMessage as the listener and then starts the rate module; what
 * happens to the rate dialog and the answer about notifications arrive there, not as return
 * values. The status bar style is remembered here because it has to be applied again each time the
 * bar is shown. Some services ask no module: they do nothing, return a fixed value or, for
 * GetAppSettingsValue, throw.
 */
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Provides various small services through the device's modules.</summary>
public sealed class QuorUtilsAndroid : Component, IQuorUtils
{
    /// <summary>The device's name for the permission to show notifications.</summary>
    public const string NotificationPermission = "android.permission.POST_NOTIFICATIONS";

    private StatusBarStyle _statusBarStyle;

    public event Action<RateDialogState>? RateDialogStateChanged;
    public event Action<bool>? RequestForNotificationsResult;

    private enum Callbacks { ERDialogStateChanged, EPermissionRequestResult }

    public bool IsInitialized { get; private set; }

    /// <summary>
    /// Records which of ShowStatusBar and HideStatusBar was called last on this object, and is
    /// false before either; the device isn't asked whether the bar is visible.
    /// </summary>
    public bool IsStatusBarShowLastInvoke { get; private set; }

    public StatusBarStyle StatusBar
    {
        get => _statusBarStyle;
        set
        {
            _statusBarStyle = value;
            ApplyStyle();
        }
    }

    public void Initialize(bool isLogEnabled)
    {
        // Keeps a repeated call from registering the listener and starting the rate module again.
        if (IsInitialized) return;
        IsInitialized = true;
        // Listening begins before the rate module starts, so a message sent during its start has a
        // receiver.
        QuorDispatcherAndroid.RegisterListener(OnMessage);
        CallStatic(AndroidModule.Rate, "RateInit");
    }

    /// <summary>
    /// In this raw string only doubled braces insert a value and single ones are text, so a delay
    /// of 500 is sent as {"show_delay_ms":500}.
    /// </summary>
    public bool ShowRateDialog(int delayMilliseconds) =>
        CallStatic<bool>(AndroidModule.Rate, "RateDialogShow", $$"""{"show_delay_ms":{{delayMilliseconds}}}""");

    public void ShowStatusBar()
    {
        CallStatic(AndroidModule.LumenPlugin, "ShowStatusBar");
        // The status bar loses its style when it is hidden.
        ApplyStyle();
        IsStatusBarShowLastInvoke = true;
    }

    public void HideStatusBar()
    {
        CallStatic(AndroidModule.LumenPlugin, "HideStatusBar");
        IsStatusBarShowLastInvoke = false;
    }

    /// <summary>
    /// The invariant rules keep the id the same whatever the player's culture; under Turkish rules,
    /// for example, "I" would become a dotless "ı".
    /// </summary>
    public void SetActiveScreenToModule(string screenId, bool toLowerCase) =>
        CallStatic(AndroidModule.Ads, "SetAppScreen", toLowerCase ? screenId.ToLowerInvariant() : screenId);

    public bool IsHapticSupported() => false;

    public void Haptic(HapticType hType) { }

    public long SecondsFromLastAnr() => CallStatic<long>(AndroidModule.Ads, "GetLastAnrTimeInterval");

    /// <summary>
    /// No module is asked. As -1 can't be an elapsed time, callers must tell it apart from a real
    /// number of seconds.
    /// </summary>
    public long SecondsFromLastFreezing() => -1;

    public long SecondsFromLastCrash() => CallStatic<long>(AndroidModule.Ads, "GetLastCrashTimeInterval");

    public string GetLocalizationCode() => CallStatic<string>(AndroidModule.LumenUtils, "GetLocale");

    /// <summary>
    /// The reply is one text with commas and is split without trimming: "de,pt-BR" gives two
    /// entries, and an empty reply gives one empty entry, not an empty array.
    /// </summary>
    public string[] GetPreferredLanguages() => CallStatic<string>(AndroidModule.QuorUtils, "GetPreferredLanguagesObsolete").Split(',');

    /// <summary>
    /// Callers get an empty array, not null, when the reply yields no object or no list.
    /// </summary>
    public Language[] GetDevicePreferredLanguages() =>
        NativeMessage.Read<PreferredLanguages>(CallStatic<string>(AndroidModule.QuorUtils, "GetPreferredLanguages"))?.Languages ?? [];

    public void RequestPermissionForNotifications() => CallStatic(AndroidModule.QuorUtils, "RequestNotificationPermission");

    public void RegisterForRemoteNotifications() { }

    public (int Width, int Height) GetScreenSizePoints() => ((int)App.Current.Screen.Size.X, (int)App.Current.Screen.Size.Y);

    public void ShareImage(string imagePath, Vector2 topLeftViewportOffset, Vector2 viewportSize) { }

    public long GetAvailableDiskMemoryBytes() => CallStatic<long>(AndroidModule.Stability, "GetAvailableDiskMemoryBytes");

    /// <summary>Returns the free disk space instead, because the device doesn't report the total size.</summary>
    public long GetAvailableDiskCapacityBytes() => GetAvailableDiskMemoryBytes();

    public bool IsStreamMute(int streamType) => CallStatic<bool>(AndroidModule.LumenPlugin, "isStreamMute", streamType);

    public int GetStreamVolume(int streamType) => CallStatic<int>(AndroidModule.LumenPlugin, "getStreamVolume", streamType);

    public string GetAdjustDeeplink() => "";

    public string GetAppSettingsValue(string key) =>
        throw new NotImplementedException($"The setting '{key}' can't be read: this device has no settings for the program.");

    private void ApplyStyle()
    {
        // Default makes no call and so leaves the bar as it is; otherwise the argument is true for
        // Light and false for Dark.
        if (_statusBarStyle != StatusBarStyle.Default) CallStatic(AndroidModule.QuorUtils, "SetStatusBarStyle", _statusBarStyle == StatusBarStyle.Light);
    }

    private void OnMessage(string message, string data)
    {
        if (!NativeMessage.TryName(message, out Callbacks callback)) return;
        switch (callback)
        {
            // A state that can't be read fails the condition, and as no other case fits, the
            // message is dropped without an event.
            case Callbacks.ERDialogStateChanged when NativeMessage.TryState(data, out RateDialogState state):
                RateDialogStateChanged?.Invoke(state);
                break;
            // The pattern fails for a null result and for answers about other permissions, so a
            // refusal of something else isn't reported as a refusal of notifications.
            case Callbacks.EPermissionRequestResult when NativeMessage.Read<PermissionResult>(data) is { permission: NotificationPermission } answer:
                RequestForNotificationsResult?.Invoke(answer.result);
                break;
        }
    }
}
