namespace Twinsight.Framework.Platform;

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
