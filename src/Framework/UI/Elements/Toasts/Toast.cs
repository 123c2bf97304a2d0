/*
 * Assembles the toast's node tree: a card across the parent's top edge, with an icon disc at the
 * left, a close button at the right and two texts between them. Put hands these parts to a new
 * ToastController and returns it inactive. The caller must then give it settings through OnInit
 * before PlayShow can fill and reveal it.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>Builds the card on which a toast is shown, hidden and at its place below the screen's upper edge.</summary>
public static class Toast
{
    /// <summary>
    /// The text keeps clear of the disc by 16 + 46 + 12 = 74 at the left, and of the cross by 14 +
    /// 28 + 8 = 50 at the right.
    /// </summary>
    private const float Disc = 46, Edge = 16, Cross = 28, TextLeft = Edge + Disc + 12, TextRight = 14 + Cross + 8;

    public static ToastController Put(Node parent, float top = 16)
    {
        var card = Cards.Put(parent, Tone.Surface, 24).Themed(p => p.Shadows = Elevation.Middle);
        // Anchored to both upper corners, the card is 32 narrower than its parent, 16 at each
        // side: 368 in a parent of 400. With the pivot at the top, extra height grows downwards.
        var node = card.Node;
        node.Name = "Toast";
        (node.AnchorMin, node.AnchorMax, node.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        (node.Extra, node.Offset) = (new Vector2(-2 * Edge, 90), new Vector2(0, -top));

        var disc = Elements.Disc.Flat(node, Disc, Tone.VioletSoft);
        (disc.Node.Anchor, disc.Node.Offset) = (new Vector2(0, 0.5f), new Vector2(Edge + Disc / 2, 0));
        var icon = Pictures.Icon(disc.Node, "no-wifi", 27, Tone.VioletText);

        var place = Elements.Disc.Flat(node, Cross, Tone.Well).AtRight(14, 14);
        place.Node.Name = "Close";
        var pressed = new Node("Pressed", place.Node).Stretch().Add(new Plate { Radius = Plate.Pill }).In(Tone.Line);
        var cross = Pictures.Icon(place.Node, "close", 14, Tone.Ink2);
        // These colours hold until ConfigureColors replaces the whole set, which happens only if
        // the settings override colours.
        var close = place.Node.Add(new Button { Target = pressed, Colors = new ControlColors { Normal = Clear, Hovered = Clear, Selected = Clear, Disabled = Clear, Seconds = 0 } });

        var toast = node.Add(new ToastController
        {
            Background = card,
            IconBackground = disc,
            IconOffline = icon,
            IconClose = cross,
            CloseButton = close,
            Title = Write(node, TypeStyle.H3.At(17), -12),
            Description = Write(node, TypeStyle.Body.At(14), -38),
            Group = node.Add(new Group()),
        });
        node.Active = false;
        return toast;
    }

    private static SkiaSharp.SKColor Clear => SkiaSharp.SKColors.White.WithAlpha(0);

    private static Text Write(Node card, TypeStyle style, float top)
    {
        var text = Labels.Put(card, style, Words.Plain(""));
        // The width must follow the card, so a Fitter is removed before the size is set below.
        text.Node.Get<Fitter>()?.Remove();
        // In a card of 368 the text is 368 - 124 = 244 wide. Shifting its middle by (74 - 50) / 2
        // = 12 makes it run from 74 to 318.
        var node = text.Node;
        (node.AnchorMin, node.AnchorMax, node.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        (node.Extra, node.Offset) = (new Vector2(-TextLeft - TextRight, style.Line), new Vector2((TextLeft - TextRight) / 2, top));
        return text;
    }
}
