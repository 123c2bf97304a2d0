namespace Twinsight.Tests;

/// <summary>Stands in for the pages and ads of the device; a test answers in the player's place.</summary>
public sealed class TestPanels : IPlayerPanels
{
    public List<PanelPage> Pages { get; } = [];

    public List<string> Banners { get; } = [];

    /// <summary>What the player does on the last page.</summary>
    public Action<PanelChoice> Choose { get; private set; } = _ => { };

    /// <summary>Closes the ad on the screen, watched to its end or not.</summary>
    public Action<bool> CloseAd { get; private set; } = _ => { };

    /// <summary>Lets every ad fail to open.</summary>
    public bool IsBroken { get; set; }

    public void Open(PanelPage page, Action<PanelChoice> choose)
    {
        Pages.Add(page);
        Choose = choose;
    }

    public void ShowAd(AdFormat format, Action<bool> closed)
    {
        if (IsBroken) throw new InvalidOperationException("No ad can be shown on this screen.");
        CloseAd = closed;
    }

    public void ShowBanner(bool atTop, int distance, int height) => Banners.Add($"{(atTop ? "top" : "bottom")} {distance} {height}");

    public void HideBanner() => Banners.Add("hidden");
}
