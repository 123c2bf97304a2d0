/*
 * Checks that themes supply their colours, apply to elements and survive a restart. The tests
 * share a temporary data folder, and Start sets up a ThemeManager in the running game, which must
 * exist first. Themed elements run their action again when the theme changes, or when they are
 * next shown if they were hidden. The last test reads theme files directly and needs no manager.
 */
using System.Text.Json;

namespace Twinsight.Framework.Tests.UI;

public sealed class ThemeTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("themes-").FullName;
    /// <summary>
    /// Not read-only, because a test replaces the game to imitate a restart.
    /// </summary>
    private Headless _game;

    public ThemeTests() => _game = new Headless(dataFolder: _folder);

    public void Dispose()
    {
        // The game goes first, as its data lies in the folder that is deleted next.
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Dark_mode_applies_to_open_elements_at_once_and_is_saved()
    {
        Start(ThemeFiles.Load());
        var open = new Node("Open").Add(new PlainColor());
        open.Node.Add(new Themed(() => open.Color = Tones.Surface));
        var hidden = new Node("Hidden").Add(new PlainColor());
        hidden.Node.Add(new Themed(() => hidden.Color = Tones.Ink));
        hidden.Node.Active = false;

        ThemeManager.ThemeStatic = 1;
        Assert.Equal(new SKColor(0x44, 0x33, 0x6C), open.Color);
        // The hidden element still has the light tone here. Its action runs when the node becomes
        // active, and then picks the dark one.
        Assert.Equal(new SKColor(0x3B, 0x2A, 0x4A), hidden.Color);
        hidden.Node.Active = true;
        Assert.Equal(new SKColor(0xFF, 0xF3, 0xE4), hidden.Color);

        _game.Dispose();
        // The same folder is used again, so the new game finds what the old one saved. Until Start
        // is called, the theme is -1.
        _game = new Headless(dataFolder: _folder);
        Assert.Contains("\"CurrentTheme\":1", _game.App.Preferences.GetText("ThemeManager.Data"));
        Assert.Equal(-1, ThemeManager.ThemeStatic);
        Start(ThemeFiles.Load());
        Assert.Equal("Dark", ThemeManager.ThemeName);
    }

    [Fact]
    public void Every_theme_key_has_a_colour_in_both_themes()
    {
        Start(ThemeFiles.Load());
        // The range leaves out the first name of CommonThemeColor, which is thus not required to
        // have a colour.
        string[] keys = [.. Enum.GetNames<CommonThemeColor>()[1..], .. Enum.GetNames<UiElementsThemeColorKey>(), .. Enum.GetNames<Tone>()];
        for (int theme = 0; theme < 2; theme++)
        {
            ThemeManager.ThemeStatic = theme;
            Assert.DoesNotContain(keys, key => !ThemeManager.GetColorStatic(key, out _));
            Assert.True(ThemeManager.GetSpriteStatic(CommonThemeSprite.Background2, out _));
            Assert.True(ThemeManager.GetSpriteStatic(UiElementsThemeSpriteKey.ui_elements_quor_popup_back, out _));
        }
    }

    /// <summary>
    /// A percentage multiplies the opacity that the colour already has. Scrim has 60 %, or 153 of
    /// 255, and half of that is 76, or 4c. The plain colour 112233 is opaque, so 20 % gives 51, or
    /// 33. An array holds the light value and then the dark one.
    /// </summary>
    [Theory]
    [InlineData("\"Ink\"", "#ff3b2a4a", "#fffff3e4")] // a tone, which has a light and a dark form
    [InlineData("\"Scrim 50 %\"", "#4c2a1838", "#4c0e071c")] // Scrim itself has an opacity of 60 %
    [InlineData("\"112233 20 %\"", "#33112233", "#33112233")]
    [InlineData("[\"White\", \"112233\"]", "#ffffffff", "#ff112233")]
    [InlineData("\"Inky\"", null, null)]
    [InlineData("\"404040 much\"", null, null)]
    public void A_theme_key_can_have_a_tone_or_a_colour_of_its_own(string value, string? light, string? dark)
    {
        // The spaces keep the closing braces of the JSON apart from those of the inserted value.
        var file = JsonElement.Parse($$"""{"Colors": {"title": {{value}} } }""");
        if (light == null)
        {
            // An unknown name or a malformed percentage must stop the reading, with the offending
            // value in the message.
            var e = Assert.Throws<InvalidDataException>(() => ThemeFiles.Read("Feature", file, theme: 0));
            Assert.Contains(value.Trim('"'), e.Message);
            return;
        }
        Assert.Equal([light, dark], new[] { 0, 1 }.Select(theme => ThemeFiles.Read("Feature", file, theme).GetColor("title", out var color) ? color.ToString() : ""));
    }

    private static void Start(ThemesCatalog catalog) => new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), catalog);
}
