namespace Twinsight.Framework.UI.Panels;

/// <summary>An ad banner at an edge of the window.</summary>
public static class AdBanner
{
    /// <summary>The drawing order of banners. Nodes with a higher order are drawn over them.</summary>
    public const int Order = 900;

    /// <summary>Creates a banner. The height and the distance from the edge are in pixels.</summary>
    internal static Node Put(bool atTop, int distance, int height)
    {
        var canvas = PanelLayer.Canvas("Banner", PersistentNode.Create("Banners"));
        canvas.Order = Order;
        float scale = canvas.Get<Canvas>()?.PixelScale ?? 1;
        Fill(new Node("Strip", PanelLayer.CreateMirroredContent(canvas)).Stretch().Inset(atTop ? Edge.Top : Edge.Bottom, distance / scale, height / scale));
        return canvas.Parent ?? canvas;
    }

    /// <summary>Adds an ad to a node that has the shape of a banner.</summary>
    public static void Fill(Node strip)
    {
        var ad = HouseAd.Any;
        strip.Add(new Plate()).In(Tone.Surface);
        strip.Add(new Row { Padding = new Padding(12, 0), Spacing = 12, Align = new Vector2(0.5f) });
        var disc = Disc.Flat(strip, 40, ad.Colors.Face);
        Pictures.Icon(disc.Node, ad.Icon, 24, ad.Colors.Ink);
        Labels.Line(strip, TypeStyle.H3, ad.Title);
        if (!Measures.IsPhone) Labels.Line(strip, TypeStyle.Small, ad.Text);
        Chip.Put(strip, PanelTexts.Ad, tone: Tone.Well, ink: Tone.Ink2);
    }
}
