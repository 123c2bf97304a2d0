/*
 * Draws a shelf without awards and places an icon and a text around it. The places come from
 * AwardsRow.CreateCellNode, so the pegs line up with the columns of a filled shelf. AwardsTab
 * calls Put once while it is built and later only switches the returned node on or off.
 */
namespace Twinsight.Awards;

/// <summary>Creates the content of the events tab for players without awards: empty pegs and a text.</summary>
internal static class EmptyEventsTab
{
    private const float TextWidth = 296;

    public static Node Put(Node page)
    {
        var node = new Node("None yet", page).Stretch();
        float rail = Measures.Of(170, phone: 130), edge = Measures.Of(24, phone: 16), size = Measures.Of(124, phone: 88);
        var wood = new Node("Shelf", node).Stretch(edge, rail, edge);
        WoodenParts.Put(wood, 0, WoodenParts.Height, Measures.Of(126, phone: 96));
        for (int i = 0; i < AwardsTab.CountInRow; i++)
        {
            var place = AwardsRow.CreateCellNode(wood, i);
            // The middle place gets the medal, the two outer ones the postcard.
            var shape = App.Current.Resources.Load<SvgPicture>(i == 1 ? "drawings/awards/no-medal" : "drawings/awards/no-postcard");
            var outline = new Image(shape) { Fit = PictureFit.Inside, CatchesInput = false };
            new Node("Outline", place).Add(outline).In(AwardsThemeColorsKey.awards_events_empty_icon).AtMiddle(WoodenParts.Height / 2, size, size * 1.1f);
            WoodenParts.PutPeg(place, 0);
        }
        // The anchor is the top of the page and the pivot the bottom of the icon, so a negative
        // offset lowers its bottom edge. With a rail of 170 and a size of 124 it ends 170 + 14.88
        // = 184.88 below the top.
        var guest = Pictures.Icon(node, "hedgehog-color", size).Node;
        (guest.Anchor, guest.Pivot, guest.Offset) = (new Vector2(0.5f, 1), new Vector2(0.5f, 0), new Vector2(Measures.Of(88, phone: 54), -rail - size * 0.12f));
        var texts = new Node("Texts", node)
        {
            Anchor = new Vector2(0.5f, 1),
            Pivot = new Vector2(0.5f, 1),
            Offset = new Vector2(0, -rail - Measures.Of(166, phone: 130)),
            Size = new Vector2(TextWidth, 0)
        };
        texts.Add(new Column { Spacing = 8, ExpandWidth = true });
        // The size above has a height of 0; the fitter takes it from the texts, and the pivot at
        // the top makes longer texts grow downwards.
        texts.Add(new Fitter { Height = Fit.Preferred });
        foreach (var text in new[] { Labels.H2(texts, AwardTexts.NoneYetTitle), Labels.Body(texts, AwardTexts.NoneYetText) })
            (text.HasEvenLines, text.Align) = (true, TextAlign.Centred);
        return node;
    }
}
