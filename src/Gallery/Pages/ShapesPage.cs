/*
 * Draws samples of Plate at fixed coordinates: buttons in four states, cards at three elevations,
 * gradients, round buttons and progress bars. Raised makes the plate of a colored button, Put
 * places it, and Label centres an icon and a text on it. Nothing here reacts to a press; the
 * states are only imitated by changing the plate.
 */
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>Plates with gradients, raised edges, outlines and shadows.</summary>
internal static class ShapesPage
{
    [GalleryPage("shapes", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        page = Body(page);
        Heading(page, "Buttons: normal, brighter, pressed, flat", 40, 32);
        (ButtonColors Colors, string Icon, string Text)[] buttons =
        [
            (ButtonColors.Coral, "play", "Play"),
            (ButtonColors.Teal, "check", "Done"),
            (ButtonColors.Honey, "gift", "Open"),
            (ButtonColors.Violet, "paw", "+1 life"),
        ];
        // One row for each color set, 74 apart: the tops are 68, 142, 216 and 290. The columns
        // show the same button in its four states.
        for (int i = 0; i < buttons.Length; i++)
        {
            var (colors, icon, text) = buttons[i];
            float y = 68 + i * 74;
            var ink = Of(colors.Ink);
            Label(Put(page, Raised(colors), 40, y, 184, 56), icon, text, ink);
            Label(Put(page, Raised(colors, 1.06f), 242, y, 184, 56), icon, text, ink);
            var pressed = Raised(colors, 0.96f);
            // The lip shrinks from 4 to 1 and the plate moves down by the same 3, so the lower
            // edge stays in place while the face seems to sink. Change these numbers together.
            pressed.Lip = pressed.Lip with { Width = 1 };
            pressed.Shadows = [];
            Label(Put(page, pressed, 444, y + 3, 184, 56), icon, text, ink);
            // The flat state takes nothing from the color set, so this column looks the same in
            // each row apart from icon and text.
            Label(Put(page, new Plate { Radius = Plate.Pill, Color = Well }, 646, y, 184, 56), icon, text, Ink3);
        }
        Label(Put(page, new Plate
        {
            Radius = Plate.Pill,
            Color = Surface,
            Edge = new(2, Tones.Line),
            Lip = new(4, Lip),
            Shadows = [new(0, 10, 20, Lip.WithAlpha(71))]
        }, 40, 364, 184, 56),
            "home", "Menu", Ink);

        Heading(page, "Elevation", 40, 448);
        Shadow[][] elevations = [Low, Middle, High];
        for (int i = 0; i < 3; i++)
        {
            var card = Put(page, new Plate { Radius = 24, Color = Surface, Shadows = elevations[i] }, 40 + i * 202, 488, 172, 110);
            Put(card, new Text($"e{i + 1}", 24, 800, Ink) { Align = TextAlign.Centred }, 0, 0, 172, 110);
        }

        Heading(page, "Gradients", 646, 448);
        Put(page, new Plate { Radius = 24, Fill = new(new(0xFF8F72EE), new(0xFF6A48D0), Angle: 135) }, 646, 488, 172, 110);
        Put(page, new Plate { Radius = 24, Fill = new(new(0xFFFFC043), new(0xFFDB2F59), new(0xFFEE4C2E), 90) }, 836, 488, 148, 110);

        Heading(page, "Round", 866, 32);
        for (int i = 0; i < 4; i++)
        {
            string[] icons = ["back", "gear", "pause", "info"];
            // Uses the same row distance as the buttons on the left. The icon of 24 is inset by 12
            // on each side, which centres it in the circle of 48.
            var round = Put(page, new Plate { Radius = Plate.Pill, Color = Surface, Lip = new(3, Lip), Shadows = Low }, 866, 68 + i * 74, 48, 48);
            Put(round, new Image(Icons.Get(icons[i])) { Color = Ink }, 12, 12, 24, 24);
        }

        Heading(page, "Bars", 40, 628);
        // The inner Put returns the track, and the outer one places the fill inside it, so the
        // fill's position is relative to the track. Here 220 of 360 is filled, about 61%.
        Put(Put(page, new Plate { Radius = 6, Color = Track }, 40, 668, 360, 12), new Plate { Radius = 6, Fill = new(new(0xFF18A898), new(0xFF0D8F81)) },
            0, 0, 220, 12);
        Put(Put(page, new Plate { Radius = 6, Color = Track }, 440, 668, 360, 12), new Plate { Radius = 6, Fill = new(new(0xFFFFD36B), new(0xFFFFC043)) },
            0, 0, 140, 12);
    }

    /// <summary>
    /// Makes a new plate on each call, so the pressed sample can change its lip and shadows without
    /// touching the others. The light value is passed on to the plate: above 1 for the brighter
    /// state, below 1 for the pressed one.
    /// </summary>
    private static Plate Raised(ButtonColors colors, float light = 1) => new()
    {
        Radius = Plate.Pill,
        Fill = new Gradient(Of(colors.Light), Of(colors.Face)),
        Lip = new(4, Of(colors.Lip)),
        TopLine = new(2, SKColors.White.WithAlpha(71)),
        Shadows = Below(Of(colors.Lip)),
        Light = light,
    };

    private static void Label(Node button, string icon, string text, SKColor ink)
    {
        var label = new Text(text, 20, 800, ink) { Wraps = false, Align = new(HorizontalAlign.Left, VerticalAlign.Capline) };
        // Placed with no width at first, because the final position depends on the measured text;
        // wrapping is off, so the narrow node can't break the text.
        var node = Put(button, label, 0, 0, 0, 56);
        // Centres icon, gap and text as one group. With a text 60 wide on a button of 184, the
        // group is 26 + 10 + 60 = 96 wide, so the icon starts at 44 and the text at 80.
        float width = 26 + 10 + label.PreferredWidth, left = (button.Width - width) / 2;
        Put(button, new Image(Icons.Get(icon)) { Color = ink }, left, 15, 26, 26);
        node.At(left + 36, 0, label.PreferredWidth, 56);
    }
}
