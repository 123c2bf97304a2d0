/*
 * Checks two parts of right-to-left support: mirroring nodes and breaking lines of shaped Arabic
 * text. The constructor loads the real languages, initializes the provider before the controller
 * that uses it, and sets up the fonts last. The field initializer has already created the game by
 * then, because the language detector needs its device.
 */
namespace Twinsight.Framework.Tests.UI;

/// <summary>Tests windows in Arabic, which are mirrored as a whole while their texts stay readable.</summary>
public sealed class RightToLeftTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly LocalizationController _languages;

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
    public void A_hidden_node_is_mirrored_only_if_the_language_still_needs_it_when_shown()
    {
        // The first change to Arabic happens while the node is hidden and is undone by German
        // before it is shown, so the scale stays 1. The second is still in force when the node
        // appears, and gives -1.
        var node = new Node("Picture");
        node.Add(new TransformBidiFlip());
        node.Active = false;
        _languages.SetLanguage("ar");
        Assert.Equal(1, node.Scale.X);
        _languages.SetLanguage("de");
        node.Active = true;
        Assert.Equal(1, node.Scale.X);
        node.Active = false;
        _languages.SetLanguage("ar");
        node.Active = true;
        Assert.Equal(-1, node.Scale.X);
    }

    // B stands for a single Arabic letter with a width of 10; a line has room for five characters.
    [Theory]
    [InlineData("BB BB BB", "BB BB\nBB")]
    [InlineData("BBBBBBB B", "B\nBBBBB\nBB")]
    [InlineData("B\nBBB BB", "B\nBB\nBBB")]
    [InlineData("BB <color=red>BB BB</color>", "<color=red>BB BB</color>\nBB")]
    [InlineData("<color=red>BB BB</color> BB", "<color=red>BB</color> BB\n<color=red>BB</color>")]
    public void Shaped_Arabic_lines_are_broken_from_the_right(string shaped, string expected)
    {
        // There is one width for each character, tags included, yet tags take no room in a line.
        // The right end is read first: "BB BB BB" gives up its last five characters as the first
        // line.
        var widths = new float[shaped.Length];
        Array.Fill(widths, 10);
        Assert.Equal(expected, ArabicText.Wrap(shaped, widths, 50, out _));
    }
}
