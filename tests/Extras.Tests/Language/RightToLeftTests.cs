/*
 * Switches the language of a headless game to Arabic and back, and checks what the localized text
 * components do to their nodes. The constructor builds the language controller and the fonts
 * controller that the tests rely on; a test then adds a text with its localized field, calls
 * SetLanguage and compares alignment, shaped content and scale. The first test places the text in
 * a window with TransformBidiFlip and also measures screen positions and taps a button, while the
 * second uses a bare node without a parent.
 */
namespace Twinsight.Extras.Tests;

/// <summary>Tests texts in Arabic windows, which are mirrored as a whole.</summary>
public sealed class RightToLeftTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly LocalizationController _languages;

    /// <summary>
    /// Field initializers run before this body, so the device of _game is ready here. The provider
    /// is initialized before the language controller is built on it, and the fonts controller comes
    /// last because it takes the language controller.
    /// </summary>
    public RightToLeftTests()
    {
        var provider = new LocalizationTextFileProvider(new LanguageDetector(_game.App.Device), LocalizationRichFiles.Load(), CultureInfoConfig.Load());
        provider.Initialize();
        _languages = new LocalizationController(provider);
        _languages.Initialize();
        new RichFontsController(_languages, RichFontsControllerSettings.Load(), new RichFontsControllerSetup(null)).Initialize();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_text_stays_readable_in_a_mirrored_window_and_changes_back()
    {
        var canvas = new Node("Canvas");
        canvas.Add(new Canvas());
        var window = new Node("Window", canvas) { Size = new Vector2(400, 300) };
        window.Add(new TransformBidiFlip());
        var node = new Node("Text", window) { Pivot = new Vector2(0, 1) };
        node.At(20, 30, 200, 100);
        var text = node.Add(new Text { Align = new(HorizontalAlign.Left) });
        node.Add(new LocalizedRichTextField(CommonTexts.WentWrongText, ProjectFontStyle.BodyDefault) { NeedFixLinesOrder = true });
        // Frames are stepped before anything is measured, here and after each change of language
        // in this test.
        _game.Step();
        int clicks = 0;
        var close = new Node("Close", window).At(350, 10, 40, 40);
        close.Add(new PlainColor());
        close.Add(new Button()).Clicked += () => clicks++;
        _game.Step();
        // Both values are taken in English, because the Arabic position is calculated from them.
        // Mirroring x around the middle gives middle * 2 - x: with a middle of 500 and a left edge
        // of 320, the right edge must land on 680.
        float left = node.ToScreen(node.Rect.Min).X, middle = window.ToScreen(Vector2.Zero).X;
        Assert.StartsWith("Sorry", text.Content);

        _languages.SetLanguage("ar");
        _game.Step();
        Assert.Equal(HorizontalAlign.Right, text.Align.Horizontal);
        // The text field is as far from the right edge as it was from the left one, and is not mirrored itself.
        Assert.Equal(middle * 2 - left, node.ToScreen(node.Rect.Max).X, 0.01f);
        // A field that was mirrored only by its window would have its Min to the right of its Max.
        // The flip of the node itself has to cancel that of the window.
        Assert.True(node.ToScreen(node.Rect.Min).X < node.ToScreen(node.Rect.Max).X);
        Assert.Equal(ArabicText.Shape(_languages.GetValueByKey(CommonTexts.WentWrongText)), text.Content);
        Assert.True(text.ReadsFromRight && text.FixArabicLines(true));

        // The centre of the button is 350 + 20 - 200 = 170 to the right of the window's centre and
        // 150 - 10 - 20 = 120 above it. Mirrored, it is at -170. The factor converts canvas units
        // to screen pixels.
        _game.TapAt(window.ToScreen(Vector2.Zero) + new Vector2(-170, 120) * (_game.App.Screen.Size.X / canvas.Width));
        Assert.Equal(1, clicks);

        _languages.SetLanguage("en");
        _game.Step();
        // The pivot is compared too, because this node started with one away from its centre and
        // must get exactly that one back.
        Assert.Equal((left, HorizontalAlign.Left, Vector2.One, new Vector2(0, 1)),
            (node.ToScreen(node.Rect.Min).X, text.Align.Horizontal, node.Scale, node.Pivot));
    }

    [Fact]
    public void In_a_mirrored_window_a_plain_text_keeps_its_font_and_reads_from_the_top()
    {
        // No window flips this node, so its own scale of -1 can be seen directly.
        var node = new Node("Text") { Size = new Vector2(200, 100) };
        var text = node.Add(new Text { Family = "Own", Align = new(HorizontalAlign.Left) });
        node.Add(new LocalizedTextField(CommonTexts.WentWrongText));
        _game.Step();
        Assert.StartsWith("Sorry", text.Content);
        _languages.SetLanguage("ar");
        // No frame is stepped after SetLanguage in this test, so the text has to change within
        // that call.
        Assert.Equal(("Own", HorizontalAlign.Right, -1), (text.Family, text.Align.Horizontal, node.Scale.X));
        Assert.Equal(ArabicText.Shape(_languages.GetValueByKey(CommonTexts.WentWrongText)), text.Content);
        Assert.True(text.ReadsFromRight);
        _languages.SetLanguage("de");
        Assert.Equal((HorizontalAlign.Left, 1, false), (text.Align.Horizontal, node.Scale.X, text.ReadsFromRight));
    }

    /// <summary>
    /// Left and right change places, the centre stays, and the vertical part is passed through
    /// unchanged.
    /// </summary>
    [Theory]
    [InlineData(HorizontalAlign.Left, VerticalAlign.Bottom, HorizontalAlign.Right)]
    [InlineData(HorizontalAlign.Right, VerticalAlign.Top, HorizontalAlign.Left)]
    [InlineData(HorizontalAlign.Centre, VerticalAlign.Middle, HorizontalAlign.Centre)]
    // Plain texts never have this vertical alignment, so nothing changes.
    [InlineData(HorizontalAlign.Left, VerticalAlign.Baseline, HorizontalAlign.Left)]
    public void The_alignment_of_plain_texts_is_mirrored(HorizontalAlign across, VerticalAlign down, HorizontalAlign expected) =>
        Assert.Equal(new TextAlign(expected, down), ArabicTextHelper.InvertHorizontalTextAnchor(new(across, down)));
}
