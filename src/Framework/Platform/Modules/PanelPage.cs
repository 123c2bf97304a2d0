namespace Twinsight.Framework.Platform;

/// <summary>The pages of the device's modules.</summary>
public enum PanelPage
{
    /// <summary>Stays until the player accepts.</summary>
    Consent,
    Terms,
    PrivacyPolicy,
    /// <summary>Lets the player withdraw the consent, or give it again.</summary>
    PrivacyPreferences,
    /// <summary>Lets the player have all data deleted, or ask a question about them.</summary>
    PrivacyRights,
    Support,
}
