namespace Twinsight.Framework.UI.Panels;

/// <summary>Shows the pages and ads of the device's modules in the game's own window, above everything else.</summary>
/// <param name="countWonLevels">Says whose pictures the ads may show: those of as many levels, from the first one on.</param>
/// <param name="hasCoins">Says whether the game is played with coins.</param>
/// <param name="bring">Shows on a page how what was asked for at a placement comes, and calls back when it is there. Without it all comes at once.</param>
public sealed class PlayerPanels(Func<int>? countWonLevels = null, Func<bool>? hasCoins = null, Action<Node, string, Action>? bring = null) : IPlayerPanels
{
    private Node? _banner;

    /// <summary>Whether a page or ad covers the game; the back key is then its own.</summary>
    public static bool IsAnyOpen => PanelLayer.IsAnyOpen;

    public void Open(PanelPage page, Action<PanelChoice> choose)
    {
        var layer = PanelLayer.Open(page.ToString());
        ConsentPage? consent = null;
        if (page == PanelPage.Consent)
        {
            consent = ConsentPage.Build(layer.Content, Take, other => Open(other, choose));
            layer.BackKey = App.Current.Device.LeaveFullScreen;
        }
        else
        {
            layer.Dim();
            DevicePage.Build(layer.Content, page, choose, layer.Close, hasCoins?.Invoke() ?? true);
        }

        void Take(PanelChoice choice)
        {
            choose(choice);
            if (choice != PanelChoice.Accept) return;
            if (consent != null) Opening.Begin(consent);
            layer.Close();
        }
    }

    public void ShowAd(AdFormat format, Action<bool> closed)
    {
        Afterimage.Leave();
        var layer = PanelLayer.Open("Ad");
        layer.Content.Add(new AdPanel(format, watched =>
        {
            layer.Close();
            closed(watched);
        }, countWonLevels?.Invoke() ?? 1));
    }

    public void Bring(string placement, Action<bool> closed)
    {
        if (bring == null)
        {
            closed(true);
            return;
        }
        var layer = PanelLayer.Open("Bring");
        bring(layer.Content, placement, () =>
        {
            layer.Close();
            closed(true);
        });
    }

    public void ShowBanner(bool atTop, int distance, int height)
    {
        HideBanner();
        _banner = BannerStrip.Put(atTop, distance, height);
    }

    public void HideBanner()
    {
        _banner?.Destroy();
        _banner = null;
    }
}
