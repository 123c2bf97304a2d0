namespace Twinsight.Framework.UI.Panels;

/// <summary>Shows the pages and ads of the device's modules in the game's window, over everything else.</summary>
/// <param name="countWonLevels">Returns the number of levels that the player has won; ads only show pictures of these levels.</param>
/// <param name="hasCoins">Returns whether the game uses coins.</param>
/// <param name="bring">Plays the errand for a placement on the given node, and calls back at the end. If null, rewards are given at once.</param>
public sealed class PlayerPanels(Func<int>? countWonLevels = null, Func<bool>? hasCoins = null, Action<Node, string, Action>? bring = null) : IPlayerPanels
{
    private Node? _banner;

    /// <summary>Whether a page or ad covers the game. It then handles the back key itself.</summary>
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
            if (consent != null) FirstLevelTransition.Begin(consent);
            layer.Close();
        }
    }

    public void ShowAd(AdFormat format, Action<bool> closed)
    {
        Afterimage.Show();
        var layer = PanelLayer.Open("Ad");
        layer.Content.Add(new AdPanel(format, watched =>
        {
            layer.Close();
            closed(watched);
        }, countWonLevels?.Invoke() ?? 1));
    }

    public void PlayErrand(string placement, Action<bool> closed)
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
        _banner = AdBanner.Put(atTop, distance, height);
    }

    public void HideBanner()
    {
        _banner?.Destroy();
        _banner = null;
    }
}
