/*
 * Puts one object in front of the device's services, so that callers can hold it and subscribe to
 * its events before those services exist. Initialize creates the implementation through
 * CreateImplementation, relays its two events and then initializes it; the other members forward
 * to it. Until then, whatever goes through the Implementation property throws
 * InvalidOperationException, while IsInitialized simply answers false.
 */
namespace Twinsight.Framework.Platform;

/// <summary>Provides various small services of the device. Call <see cref="Initialize(bool)"/> first.</summary>
[ELog("[QuorUtils]")]
public class QuorUtils : IQuorUtils
{
    private IQuorUtils? _implementation;

    public event Action<RateDialogState>? RateDialogStateChanged;
    public event Action<bool>? RequestForNotificationsResult;

    /// <summary>
    /// Comparing with true turns the null of a missing implementation into false, so this may be
    /// asked before Initialize.
    /// </summary>
    public bool IsInitialized => _implementation?.IsInitialized == true;

    public bool IsStatusBarShowLastInvoke => Implementation.IsStatusBarShowLastInvoke;

    public StatusBarStyle StatusBar
    {
        get => Implementation.StatusBar;
        set => Implementation.StatusBar = value;
    }

    private IQuorUtils Implementation =>
        _implementation ?? throw new InvalidOperationException("The device's services can't be used yet: call Initialize first.");

    public void Initialize(bool isLogEnabled)
    {
        // The check is needed here too: the other overload also returns early, but by then its
        // argument would already have created another persistent node.
        if (!IsInitialized) Initialize(PersistentNode.Create(nameof(QuorUtils)), isLogEnabled);
    }

    /// <summary>Initializes the services on an existing node, which must survive scene changes.</summary>
    public void Initialize(Node dontDestroyObject, bool isLogEnabled)
    {
        if (IsInitialized) return;
        _implementation = CreateImplementation(dontDestroyObject);
        // Both relays are attached before the implementation starts, so an event raised during its
        // start isn't lost. Each lambda reads this object's event only when it is raised, so those
        // who subscribe later are reached as well.
        _implementation.RateDialogStateChanged += state => RateDialogStateChanged?.Invoke(state);
        _implementation.RequestForNotificationsResult += result => RequestForNotificationsResult?.Invoke(result);
        _implementation.Initialize(isLogEnabled);
    }

    public bool ShowRateDialog(int delayMilliseconds) => Implementation.ShowRateDialog(delayMilliseconds);

    public void ShowStatusBar() => Implementation.ShowStatusBar();

    public void HideStatusBar() => Implementation.HideStatusBar();

    public void SetActiveScreenToModule(string screenId, bool toLowerCase) => Implementation.SetActiveScreenToModule(screenId, toLowerCase);

    public bool IsHapticSupported() => Implementation.IsHapticSupported();

    public void Haptic(HapticType hType) => Implementation.Haptic(hType);

    public long SecondsFromLastAnr() => Implementation.SecondsFromLastAnr();

    public long SecondsFromLastFreezing() => Implementation.SecondsFromLastFreezing();

    public long SecondsFromLastCrash() => Implementation.SecondsFromLastCrash();

    public string GetLocalizationCode() => Implementation.GetLocalizationCode();

    public string[] GetPreferredLanguages() => Implementation.GetPreferredLanguages();

    public Language[] GetDevicePreferredLanguages() => Implementation.GetDevicePreferredLanguages();

    public void RequestPermissionForNotifications() => Implementation.RequestPermissionForNotifications();

    public void RegisterForRemoteNotifications() => Implementation.RegisterForRemoteNotifications();

    public (int Width, int Height) GetScreenSizePoints() => Implementation.GetScreenSizePoints();

    public void ShareImage(string imagePath, Vector2 topLeftViewportOffset, Vector2 viewportSize) =>
        Implementation.ShareImage(imagePath, topLeftViewportOffset, viewportSize);

    public long GetAvailableDiskMemoryBytes() => Implementation.GetAvailableDiskMemoryBytes();

    public long GetAvailableDiskCapacityBytes() => Implementation.GetAvailableDiskCapacityBytes();

    public bool IsStreamMute(int streamType) => Implementation.IsStreamMute(streamType);

    public int GetStreamVolume(int streamType) => Implementation.GetStreamVolume(streamType);

    public string GetAdjustDeeplink() => Implementation.GetAdjustDeeplink();

    public string GetAppSettingsValue(string key) => Implementation.GetAppSettingsValue(key);

    /// <summary>
    /// A subclass can supply other services here. What it returns must report IsInitialized as true
    /// once its Initialize has run, or the next Initialize call creates and relays another one.
    /// </summary>
    protected virtual IQuorUtils CreateImplementation(Node dontDestroyObject) => dontDestroyObject.Add<QuorUtilsAndroid>();
}
