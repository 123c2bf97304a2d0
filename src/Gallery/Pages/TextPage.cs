/*
 * Sets samples of Text side by side at fixed coordinates: type styles, alignments, fitting,
 * overflow, tags and scripts. Cards for alignment and overflow come from the values of their
 * enums, so a new value gets a card by itself. Sample supplies text long enough to wrap or
 * overflow, and Colored writes the color tags.
 */
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>Text in different sizes, alignments and scripts, with wrapping, fitting and tags.</summary>
internal static class TextPage
{
    private const string Sample = "Two pictures look the same, but they are not. Tap what differs before the time runs out.";

    [GalleryPage("text", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        page = Body(page);
        (string Name, float Size, float Line, int Weight)[] styles =
            [("Display", 48, 58, 800), ("H1", 30, 38, 800), ("H2", 24, 30, 800), ("H3", 18, 24, 800), ("Body", 16, 23, 600), ("Small", 14, 19, 700),
                ("Caption", 12, 16, 700)];
        float y = 24;
        foreach (var (name, size, line, weight) in styles)
        {
            // LineHeight is a factor of the font size, so the line is divided by it: 58 at size 48
            // gives about 1.21. The node is one line high, and the next style starts 6 below it.
            Put(page, new Text($"{name} {size}", size, weight, name is "Body" or "Small" or "Caption" ? Ink2 : Ink) { LineHeight = line / size, Wraps = false },
                40, y, 300, line);
            y += line + 6;
        }

        Heading(page, "Alignment", 360, 24);
        HorizontalAlign[] across = Enum.GetValues<HorizontalAlign>();
        for (int i = 0; i < across.Length; i++)
        {
            // Fills rows of three from left to right. Index 4 is column 1 of row 1, which gives x
            // 572 and y 212; the row relies on whole-number division.
            var card = Put(page, new Plate { Radius = 20, Color = Surface, Shadows = Low }, 360 + i % 3 * 212, 60 + i / 3 * 152, 200, 136);
            Put(card, new Text($"{across[i]}. {Sample}", 13, 600, Ink2) { Align = new(across[i], VerticalAlign.Middle), LineHeight = 1.4f }, 12, 8, 176, 120);
        }

        Heading(page, "Vertical", 40, 300);
        var downs = Enum.GetValues<VerticalAlign>();
        for (int i = 0; i < downs.Length; i++)
        {
            // Again three to a row: index 4 lands at x 142 and y 394.
            var card = Put(page, new Plate { Radius = 12, Color = Inset }, 40 + i % 3 * 102, 336 + i / 3 * 58, 96, 52);
            // A thin line at half the card's height of 52, added before the text, makes it visible
            // how each alignment sits against the middle.
            Put(card, new PlainColor { Color = Track }, 0, 26, 96, 1);
            Put(card, new Text(downs[i].ToString(), 16, 800, Ink) { Align = new(HorizontalAlign.Centre, downs[i]) }, 0, 0, 96, 52);
        }

        Heading(page, "Fitting and overflow", 40, 470);
        // Ordered from short to long: the boxes are equally wide, so the longer texts have to
        // shrink, down to size 10 at the least.
        string[] words = ["Play", "Keep playing", "Weiterspielen mit Werbung"];
        for (int i = 0; i < words.Length; i++)
            Put(Put(page, new Plate { Radius = Plate.Pill, Color = Coral }, 40 + i * 150, 506, 140, 56),
                new Text(words[i], 20, 800, SKColors.White) { MinFontSize = 10, Align = TextAlign.Centred }, 16, 6, 108, 44);
        // The same long sample goes into a box of 124 by 40 for each mode, so only the handling of
        // the overflow differs.
        var overflows = Enum.GetValues<TextOverflow>();
        for (int i = 0; i < overflows.Length; i++)
            Put(Put(page, new Plate { Radius = 12, Color = Inset }, 40 + i * 150, 590, 140, 56),
                new Text($"{overflows[i]}: {Sample}", 14, 700, Ink2) { Overflow = overflows[i] }, 8, 8, 124, 40);

        Heading(page, "Tags and scripts", 510, 380);
        Put(page, new Text($"By playing you accept the <link=terms>{Colored(TealText, "terms of use")}</link> and <size=150%>{Colored(CoralText, "lots")}</size> of fun.", 16, 600, Ink2), 510, 416, 440, 50);
        Put(page, new Text("Привет, Ελλάδα, 日本語, 한국어, ไทย, हिन्दी", 18, 700, Ink), 510, 480, 440, 30);
        // The color tags are put in before shaping, so Shape receives them as part of the text and
        // has to cope with them.
        Put(page, new Text(ArabicText.Shape($"مرحبًا بك في Twinsight! ابحث عن {Colored(CoralText, "5 فروق")} (من 12)"), 18, 700, Ink), 510, 512, 440, 30);
        Put(page, new Text("Letter spacing", 18, 800, Ink) { LetterSpacing = 0.2f }, 510, 548, 440, 30);
        Put(page, new Text("Twinsight", 48, 800, Ink) { LetterSpacing = -0.02f }, 510, 576, 440, 60);
    }

    /// <summary>
    /// The mask drops the alpha from the color's ARGB value, and X6 keeps leading zeros: 0xFF0D8F81
    /// becomes 0D8F81. Without the padding a color with little red would give too few digits.
    /// </summary>
    private static string Colored(SKColor color, string text) => $"<color=#{(uint)color & 0xFFFFFF:X6}>{text}</color>";
}
