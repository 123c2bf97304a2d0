namespace Twinsight.Framework.Platform;

/// <summary>What the device's modules show to the player. A test that stands in for it answers in the player's place.</summary>
public interface IPlayerPanels
{
    /// <summary>Opens a page; calls back with each choice that the player makes on it.</summary>
    void Open(PanelPage page, Action<PanelChoice> choose);

    /// <summary>Covers the screen with an ad; calls back once when it is closed, with true if it was watched to its end.</summary>
    void ShowAd(AdFormat format, Action<bool> closed);

    /// <summary>Lets what an offer gives be brought without an ad; calls back once at the end, with true if it was.</summary>
    /// <param name="placement">The offer's.</param>
    void Bring(string placement, Action<bool> closed);

    /// <summary>Shows a strip with an ad; both measures are in pixels, the distance that from the edge.</summary>
    void ShowBanner(bool atTop, int distance, int height);

    void HideBanner();
}

/// <summary>The ads that cover the screen.</summary>
public enum AdFormat { Interstitial, Rewarded, OpenAd }

/// <summary>What the player can decide on a page of the device's modules.</summary>
public enum PanelChoice { Accept, Refuse, DeleteData, ContactSupport }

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
