namespace Twinsight.Tests;

/// <summary>Replaces the device's pages and ads; the test answers them in place of a player.</summary>
public sealed class TestPanels : IPlayerPanels
{
    public List<PanelPage> Pages { get; } = [];

    public List<string> Banners { get; } = [];

    /// <summary>The placements of the rewards that were given without an ad.</summary>
    public List<string> Brought { get; } = [];

    /// <summary>Answers the page that was opened last.</summary>
    public Action<PanelChoice> Choose { get; private set; } = _ => { };

    /// <summary>Closes the current ad; the argument says whether it was watched to the end.</summary>
    public Action<bool> CloseAd { get; private set; } = _ => { };

    /// <summary>Whether every ad fails to open.</summary>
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

    /// <summary>Starts to bring a reward without an ad. The reward arrives when <see cref="CloseAd"/> is called.</summary>
    public void PlayErrand(string placement, Action<bool> closed)
    {
        Brought.Add(placement);
        ShowAd(AdFormat.Rewarded, closed);
    }

    public void ShowBanner(bool atTop, int distance, int height) => Banners.Add($"{(atTop ? "top" : "bottom")} {distance} {height}");

    public void HideBanner() => Banners.Add("hidden");
}
