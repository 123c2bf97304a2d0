namespace Twinsight.Framework.Tests.UI;

public sealed class ThemeTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("themes-").FullName;
    private Headless _game;

    public ThemeTests() => _game = new Headless(dataFolder: _folder);

    public void Dispose()
    {
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Dark_mode_recolours_what_is_open_at_once_and_lasts()
    {
        Start(ThemeFiles.Load());
        var open = new Node("Open").Add(new PlainColor());
        open.Node.Add(new Themed(() => open.Color = Tones.Surface));
        var hidden = new Node("Hidden").Add(new PlainColor { Color = SKColors.White.WithAlpha(100) });
        hidden.Node.Add(new ThemedColorCommon(CommonThemeColor.Label) { UseAlpha = false });
        hidden.Node.Active = false;

        ThemeManager.ThemeStatic = 1;
        Assert.Equal(new SKColor(0x44, 0x33, 0x6C), open.Color);
        Assert.Equal(new SKColor(0x3B, 0x2A, 0x4A, 100), hidden.Color);
        hidden.Node.Active = true;
        Assert.Equal(new SKColor(0xFF, 0xF3, 0xE4, 100), hidden.Color);

        _game.Dispose();
        _game = new Headless(dataFolder: _folder);
        Assert.Contains("\"CurrentTheme\":1", _game.App.Preferences.GetText("ThemeManager.Data"));
        Assert.Equal(-1, ThemeManager.ThemeStatic);
        Start(ThemeFiles.Load());
        Assert.Equal("Dark", ThemeManager.ThemeName);
    }

    [Fact]
    public void Every_key_has_a_colour_in_both_themes()
    {
        Start(ThemeFiles.Load());
        string[] keys = [.. Enum.GetNames<CommonThemeColor>()[1..], .. Enum.GetNames<UiElementsThemeColorKey>(), .. Enum.GetNames<Tone>()];
        for (int theme = 0; theme < 2; theme++)
        {
            ThemeManager.ThemeStatic = theme;
            Assert.DoesNotContain(keys, key => !ThemeManager.GetColorStatic(key, out _));
            Assert.True(ThemeManager.GetSpriteStatic(CommonThemeSprite.Background2, out _));
            Assert.True(ThemeManager.GetSpriteStatic(UiElementsThemeSpriteKey.ui_elements_quor_popup_back, out _));
        }
    }

    [Theory]
    [InlineData("both", "red")]         // the module's value hides the common one
    [InlineData("common", "green")]
    [InlineData("light only", "blue")]  // the default theme stands in
    [InlineData("event", "yellow")]     // a provider answers, and the first one wins
    [InlineData("nowhere", null)]
    public void A_key_is_looked_up_from_the_nearest_source_to_the_farthest(string key, string? expected)
    {
        var module = new ThemeStringKeysSetting("Module", [new("both", SKColors.Red)], [], [new("ribbon", true)]);
        Start(new ThemesCatalog
        {
            Themes =
            [
                new ThemeSettings { CommonColors = [new("light only", SKColors.Blue), new("common", SKColors.Black)] },
                new ThemeSettings { CommonColors = [new("both", SKColors.Green), new("common", SKColors.Green)], Settings = [module] },
            ],
        });
        ThemeManager.ThemeStatic = 1;
        var providers = new[] { new EventTheme(SKColors.Yellow), new EventTheme(SKColors.Pink) };
        foreach (var provider in providers) ThemeManager.RegisterThemeProvider(provider);

        bool found = ThemeManager.GetColorStatic(key, out var color);
        foreach (var provider in providers) Assert.True(ThemeManager.UnregisterThemeProvider(provider));
        Assert.Equal(expected != null, found);
        Assert.Equal(expected == null ? SKColor.Empty : new Dictionary<string, SKColor>
        {
            ["red"] = SKColors.Red, ["green"] = SKColors.Green, ["blue"] = SKColors.Blue, ["yellow"] = SKColors.Yellow,
        }[expected], color);
        Assert.True(ThemeManager.GetStateStatic("ribbon", out bool state) && state);
    }

    [Fact]
    public void What_is_added_to_a_hidden_list_has_its_colour_when_it_is_shown()
    {
        Start(ThemeFiles.Load());
        var list = new Node("List").Add(new ThemedColorList());
        list.Node.Active = false;
        var late = new Node("Late").Add(new PlainColor());
        list.Add(new ThemedColorData(late, nameof(Tone.Coral)));
        list.Node.Active = true;
        Assert.Equal(Tones.Coral, late.Color);
    }

    [Fact]
    public void A_button_takes_the_colours_of_its_states()
    {
        Start(ThemeFiles.Load());
        var node = new Node("Button");
        node.Add(new PlainColor());
        var button = node.Add(new Button());
        node.Add(new ThemedButton(button, new(ButtonState.Normal, nameof(Tone.Coral)), new(ButtonState.Disabled, nameof(Tone.Ink), UseAlpha: false), new(ButtonState.Pressed, "unknown")));
        Assert.Equal(new SKColor(0xEE, 0x4C, 0x2E), button.Colors.Normal);
        Assert.Equal(new SKColor(0x3B, 0x2A, 0x4A, 0x80), button.Colors.Disabled);
        Assert.Equal(ControlColors.Default.Pressed, button.Colors.Pressed);
        Assert.Equal(button.Colors.Normal, button.Target?.Shade);
    }

    private static void Start(ThemesCatalog catalog) => new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), catalog);

    private sealed class EventTheme(SKColor color) : IThemeProvider
    {
        public bool GetColor(string key, out SKColor value)
        {
            value = color;
            return key == "event";
        }

        public bool GetSprite(string key, out Picture? sprite) => (sprite = null) != null;

        public bool GetState(string key, out bool state) => state = false;

        public void ThemeChanged(string themeName) { }
    }
}
