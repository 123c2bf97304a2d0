namespace Twinsight.Framework.Platform;

/// <summary>The pages of the device's modules.</summary>
public enum PanelPage
{
    /// <summary>Stays until the player accepts.</summary>
    Consent,
    Terms,
    PrivacyPolicy,
    /// <summary>Lets a player who agreed take that back.</summary>
    WithdrawConsent,
    /// <summary>Lets a player who took it back agree again.</summary>
    RenewConsent,
    /// <summary>Lets the player have all data deleted, or ask a question about them.</summary>
    PrivacyRights,
    Support,
}
