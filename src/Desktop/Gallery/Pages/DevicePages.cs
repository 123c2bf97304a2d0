namespace Twinsight.Desktop.Gallery.Pages;

/// <summary>The pages and ads that a phone's modules would show.</summary>
internal static class DevicePages
{
    public static void BuildConsent(Node page) => ConsentPage.Build(page, _ => { }, _ => { });

    public static void BuildPrivacy(Node page)
    {
        page.Add(new Ground());
        Put(page, PanelPage.PrivacyPolicy, -212);
        if (!Measures.IsPhone) Put(page, PanelPage.PrivacyRights, 292);
    }

    public static void BuildTerms(Node page)
    {
        page.Add(new Ground());
        Put(page, PanelPage.Terms, -212);
        if (!Measures.IsPhone) Put(page, PanelPage.Support, 292);
    }

    /// <summary>A rewarded ad, and over it the strip that stands below a level.</summary>
    public static void BuildAds(Node page)
    {
        page.Add(new AdPanel(AdFormat.Rewarded, _ => { }));
        BannerStrip.Fill(new Node("Strip", page).Stretch().Inset(Edge.Bottom, 0, 60));
    }

    private static void Put(Node page, PanelPage which, float left) =>
        DevicePage.Build(new Node("Place", page) { Size = page.Size, Offset = new Vector2(Measures.IsPhone ? 0 : left, 0) }, which, _ => { }, () => { });
}
