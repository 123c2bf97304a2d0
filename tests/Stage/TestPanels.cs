namespace Twinsight.Tests;

/// <summary>Stands in for the pages and ads of the device; a test answers in the player's place.</summary>
public sealed class TestPanels : IPlayerPanels
{
    public List<PanelPage> Pages { get; } = [];

    public List<string> Banners { get; } = [];

    /// <summary>The offers whose things came without an ad.</summary>
    public List<string> Brought { get; } = [];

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

    /// <summary>What was asked for is on its way until <see cref="CloseAd"/> is called.</summary>
    public void Bring(string placement, Action<bool> closed)
    {
        Brought.Add(placement);
        ShowAd(AdFormat.Rewarded, closed);
    }

    public void ShowBanner(bool atTop, int distance, int height) => Banners.Add($"{(atTop ? "top" : "bottom")} {distance} {height}");

    public void HideBanner() => Banners.Add("hidden");
}
