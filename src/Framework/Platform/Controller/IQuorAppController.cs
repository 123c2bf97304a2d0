namespace Twinsight.Framework.Platform;

/// <summary>What the game's one app controller offers beside the device's own answers.</summary>
public interface IQuorAppController
{
    /// <summary>The window got (true) or lost (false) the focus.</summary>
    event Action<bool>? LumenFocusChanged;

    IEPrivacy EPrivacy { get; }
}

/// <summary>Consent, sessions and ids, as one kind of device gives them.</summary>
public interface IQuorAppControllerImpl
{
    /// <summary>The player accepted (true) or refused; on the main thread.</summary>
    event Action<bool>? ConsentAccepted;

    event Action? ConsentShown;

    /// <summary>Coming back is told on the main thread, leaving at once on the device's.</summary>
    event Action<QuorAppState>? AppStateChanged;

    /// <summary>A session's beginnings are told on the main thread, its ends at once on the device's.</summary>
    event Action<QuorSessionState>? SessionStateChanged;

    event Action<string>? QuidUpdated;

    /// <summary>The player asked for help on a page of the device; on the device's thread.</summary>
    event Action? ContactSupport;

    /// <summary>The player wants to be forgotten; on the device's thread.</summary>
    event RemoveUserDataEvent? RemoveUserData;

    int SessionNumber { get; }

    DateTime InstallDate { get; }

    /// <summary>The player's id.</summary>
    string Quid { get; set; }

    /// <summary>The program's id on this device.</summary>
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

/// <summary>Where the program is; the names are those of the device's messages.</summary>
public enum QuorAppState { background, foreground }

/// <summary>Says that a second app controller was made.</summary>
public sealed class QuorMultipleControllerException(Type instanceType) : Exception(instanceType.Name)
{
    public Type InstanceType { get; } = instanceType;
}

/// <summary>Whose privacy law applies to the player.</summary>
public enum QuorRegion { Other = 0, EU = 1, US_CA = 2 }

/// <summary>What happens to the player's session; the names are those of the device's messages.</summary>
public enum QuorSessionState
{
    started,
    /// <summary>The player was away for a moment, and the session goes on.</summary>
    merged,
    may_stop,
    stopped,
}

/// <summary>Whether the player lets advertisers follow them from program to program; nobody asks here.</summary>
public enum QuorTrackingStatus { not_determined, authorized, denied, restricted }

/// <summary>Takes the request to delete the player's data, and calls back when that is done.</summary>
public delegate void RemoveUserDataEvent(Action done);
