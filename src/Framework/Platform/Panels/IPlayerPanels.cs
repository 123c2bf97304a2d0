namespace Twinsight.Framework.Platform;

/// <summary>What the device's modules show to the player. A test that stands in for it answers in the player's place.</summary>
public interface IPlayerPanels
{
    /// <summary>Opens a page; calls back with each choice that the player makes on it.</summary>
    void Open(PanelPage page, Action<PanelChoice> choose);

    /// <summary>Covers the screen with an ad; calls back once when it is closed, with true if it was watched to its end.</summary>
    void ShowAd(AdFormat format, Action<bool> closed);

    /// <summary>Shows a strip with an ad; both measures are in pixels, the distance that from the edge.</summary>
    void ShowBanner(bool atTop, int distance, int height);

    void HideBanner();
}
