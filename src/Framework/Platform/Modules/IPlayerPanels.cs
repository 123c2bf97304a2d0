namespace Twinsight.Framework.Platform;

/// <summary>The panels that the device's modules show to the player. Tests replace this and give the answers themselves.</summary>
public interface IPlayerPanels
{
    /// <summary>Opens a page and calls back for each choice that the player makes on it.</summary>
    void Open(PanelPage page, Action<PanelChoice> choose);

    /// <summary>Shows a full-screen ad. Calls back once after it is closed, with true if it was watched to the end.</summary>
    void ShowAd(AdFormat format, Action<bool> closed);

    /// <summary>Plays an errand that brings a reward without an ad. Calls back once at the end, with true if it brought the reward.</summary>
    /// <param name="placement">The name of the offer that the reward is for.</param>
    void PlayErrand(string placement, Action<bool> closed);

    /// <summary>Shows a banner. The height and the distance from the edge are in pixels.</summary>
    void ShowBanner(bool atTop, int distance, int height);

    void HideBanner();
}

/// <summary>The types of full-screen ads.</summary>
public enum AdFormat { Interstitial, Rewarded, OpenAd }

/// <summary>The player's choices on the pages of the device's modules.</summary>
public enum PanelChoice { Accept, Refuse, DeleteData, ContactSupport }

/// <summary>The pages of the device's modules.</summary>
public enum PanelPage
{
    /// <summary>Stays open until the player accepts.</summary>
    Consent,
    Terms,
    PrivacyPolicy,
    /// <summary>Lets a player withdraw the consent.</summary>
    WithdrawConsent,
    /// <summary>Lets a player give the consent again after withdrawing it.</summary>
    RenewConsent,
    /// <summary>Lets the player have all data deleted, or ask support about the data.</summary>
    PrivacyRights,
    Support,
}
