namespace Twinsight.Framework.Platform;

/// <summary>The parts of the app controller that the game provides itself, in addition to <see cref="IQuorAppControllerImpl"/>.</summary>
public interface IQuorAppController
{
    /// <summary>Raised when the window gets (true) or loses (false) the focus.</summary>
    event Action<bool>? LumenFocusChanged;

    IEPrivacy EPrivacy { get; }
}

/// <summary>Provides consent, sessions and ids on one type of device.</summary>
public interface IQuorAppControllerImpl
{
    /// <summary>Raised on the main thread when the player has accepted (true) or refused (false).</summary>
    event Action<bool>? ConsentAccepted;

    event Action? ConsentShown;

    /// <summary>Raised when the program goes to the background (at once, on the device's thread) or returns to the foreground (on the main thread).</summary>
    event Action<QuorAppState>? AppStateChanged;

    /// <summary>Raised when a session starts or continues (on the main thread), or ends (at once, on the device's thread).</summary>
    event Action<QuorSessionState>? SessionStateChanged;

    event Action<string>? QuidUpdated;

    /// <summary>Raised on the device's thread when the player asks for support on one of the device's pages.</summary>
    event Action? ContactSupport;

    /// <summary>Raised on the device's thread when the player wants all data to be deleted.</summary>
    event RemoveUserDataEvent? RemoveUserData;

    int SessionNumber { get; }

    DateTime InstallDate { get; }

    /// <summary>The id of the player.</summary>
    string Quid { get; set; }

    /// <summary>The id of the program on this device.</summary>
    string Qaid { get; }

    string InstallationId { get; }

    string AdvertisingId { get; }

    bool IsConsentAccepted();

    void Initialize();

    void ShowPrivacyRights();

    void ShowPrivacyPolicy();

    void ShowPrivacyPreferences();

    bool IsEuRegion();

    QuorRegion GetRegion();

    void ShowTerms();

    void SendEventWithConsentParams(string eventId);

    void AppSettingsPressed();

    void AppSettingsAboutPressed();

    QuorTrackingStatus GetTrackingStatus();

    bool IsAgeRestrictedUser();
}

/// <summary>Whether the program is in the background. The names are also used in the device's messages.</summary>
public enum QuorAppState { background, foreground }

/// <summary>Thrown when a second app controller is created.</summary>
public sealed class QuorMultipleControllerException(Type instanceType) : Exception(instanceType.Name)
{
    public Type InstanceType { get; } = instanceType;
}

/// <summary>The region whose privacy law applies to the player.</summary>
public enum QuorRegion { Other = 0, EU = 1, US_CA = 2 }

/// <summary>The state of the player's session. The names are also used in the device's messages.</summary>
public enum QuorSessionState
{
    started,
    /// <summary>The player was away only for a short time, so the session continues.</summary>
    merged,
    may_stop,
    stopped,
}

/// <summary>Whether the player allows tracking by advertisers. Not requested on this device.</summary>
public enum QuorTrackingStatus { not_determined, authorized, denied, restricted }

/// <summary>Handles the request to delete the player's data. Call <paramref name="done"/> when everything is deleted.</summary>
public delegate void RemoveUserDataEvent(Action done);
