/*
 * Nests horizontal ScrollAreas inside a vertical one to show both directions working together. The
 * outer content stacks titles and strips in a Column, and each strip lays out its cards in a Row.
 * In both cases a Fitter makes the content as large as its children along the scrolling direction,
 * which gives the area something to scroll.
 */
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>A page that scrolls vertically and contains strips that scroll horizontally.</summary>
internal static class ScrollPage
{
    [GalleryPage("scroll", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        var node = new Node("Page", page).Stretch(left: 40, top: 32, right: 40, bottom: 32);
        node.Add(new Plate { Radius = 24, Color = Surface, Shadows = Low });
        node.Add(new Mask { Radius = 24 });
        var area = node.Add(new ScrollArea());
        area.Content.Add(new Column { Padding = new(0, 24), Spacing = 16 });
        area.Content.Add(new Fitter { Height = Fit.Preferred });
        string[] icons = ["play", "star", "gift", "key", "clock", "trophy", "heart", "puzzle", "gem", "sun"];
        for (int strip = 0; strip < 6; strip++)
        {
            var title = new Node("Title", area.Content);
            title.Add(new Row { Padding = new(24, 0) });
            title.Add(new LayoutItem { FlexibleWidth = 1 });
            new Node("Text", title).Add(new Text($"Stage {strip + 1}", 24, 800, Ink));
            var band = new Node($"Strip {strip + 1}", area.Content);
            // The height is fixed here; the row's vertical padding of 6 and 26 leaves 140 of the
            // 172 for the cards, which ExpandHeight makes them fill.
            band.Add(new LayoutItem { PreferredHeight = 172, FlexibleWidth = 1 });
            var across = band.Add(new ScrollArea { Horizontal = true, Vertical = false });
            across.Content.Add(new Row { Padding = new(24, 6, 24, 26), Spacing = 16, ExpandHeight = true });
            across.Content.Add(new Fitter { Width = Fit.Preferred });
            for (int i = 0; i < icons.Length; i++)
            {
                var card = new Node($"Card {i + 1}", across.Content);
                card.Add(new Plate { Radius = 20, Color = Inset, Lip = new(3, Lip) });
                card.Add(new LayoutItem { PreferredWidth = 184 });
                card.Add(new Button());
                var icon = new Node("Icon", card) { Size = new(56, 56) };
                // Each strip starts three icons further on and wraps around, so the six strips
                // begin with icons 0, 3, 6, 9, 2 and 5.
                icon.Add(new Image(Icons.Get(icons[(i + strip * 3) % icons.Length])) { Color = TealText });
            }
        }
    }
}
