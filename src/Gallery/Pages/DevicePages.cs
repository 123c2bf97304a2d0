namespace Twinsight.Gallery;

/// <summary>The consent and privacy pages and the ads that a phone's system modules would show.</summary>
internal static class DevicePages
{
    [GalleryPage("consent")]
    public static void BuildConsent(Node page, PageSteps steps)
    {
        ConsentPage.Build(page, _ => { }, _ => { }, isAtOnce: true);
        steps.Do("Start with the greeting", () => ConsentPage.Build(new Node("Greeting", page).Stretch(), _ => { }, _ => { }));
    }

    [GalleryPage("privacy")]
    public static void BuildPrivacy(Node page)
    {
        PageHelpers.AddBackground(page);
        Put(page, PanelPage.PrivacyPolicy, -212);
        if (HasRoom(page)) Put(page, PanelPage.PrivacyRights, 292);
    }

    [GalleryPage("terms")]
    public static void BuildTerms(Node page)
    {
        PageHelpers.AddBackground(page);
        Put(page, PanelPage.Terms, 0);
    }

    [GalleryPage("help")]
    public static void BuildHelp(Node page)
    {
        PageHelpers.AddBackground(page);
        Put(page, PanelPage.Support, 0);
    }

    /// <summary>A rewarded ad, and over it the ad banner that levels have at the bottom.</summary>
    [GalleryPage("ads")]
    public static void BuildAds(Node page)
    {
        page.Add(new AdPanel(AdFormat.Rewarded, _ => { }));
        AdBanner.Fill(new Node("Strip", page).Stretch().Inset(Edge.Bottom, 0, 60));
    }

    /// <summary>Whether the page is wide enough for two panels side by side.</summary>
    private static bool HasRoom(Node page) => page.Width >= 1024;

    private static void Put(Node page, PanelPage which, float left) =>
        DevicePage.Build(new Node("Place", page) { Size = page.Size, Offset = new Vector2(HasRoom(page) ? left : 0, 0) }, which, _ => { }, () => { });
}
