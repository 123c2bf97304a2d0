namespace Twinsight.Framework.Platform;

/// <summary>Shows the pages and ads of the device's modules in the game's own window.</summary>
public sealed class PlayerPanels : IPlayerPanels
{
    public void Open(PanelPage page, Action<PanelChoice> choose) => throw new NotImplementedException();

    public void ShowAd(AdFormat format, Action<bool> closed) => throw new NotImplementedException();

    public void ShowBanner(bool atTop, int distance, int height) => throw new NotImplementedException();

    public void HideBanner() => throw new NotImplementedException();
}
