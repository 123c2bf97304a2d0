/*
 * Checks how images, texts and listeners follow a change between the light and the dark theme. Two
 * sources of change are covered: the player's dark mode setting, which goes through the manager
 * built in Start, and the device, which reports through a theme provider. What listeners, the
 * status bar and the log say is collected in one list, so their order can be compared too. The
 * constructor first initialises a theme manager from the theme files, and some tests then read the
 * static theme value.
 */
using Twinsight.Game.ThemeNativeProviders;

namespace Twinsight.Extras.Tests;

public sealed class ThemeManagerTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly SettingsManager _settingsManager = new NewPlayer().Settings();
    private readonly List<string> _told = [];

    public ThemeManagerTests() => new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The four alphas differ so that the result shows its source: 10 and 20 belong to the light
    /// and dark colours, 128 is the default and 77 is the image's own. Keeping the alpha beats the
    /// other choices. Otherwise different colours use the dark one's 20 if alphas may differ and
    /// 128 if not, while the same colour keeps its 10.
    /// </summary>
    [Theory]
    [InlineData(ThemeChangedColorBehaviour.DifferentColors, false, false, 128)]
    [InlineData(ThemeChangedColorBehaviour.DifferentColors, true, false, 20)]
    [InlineData(ThemeChangedColorBehaviour.DifferentColors, true, true, 77)]
    [InlineData(ThemeChangedColorBehaviour.SameColor, false, false, 10)]
    [InlineData(ThemeChangedColorBehaviour.SameColor, true, true, 77)]
    public void A_hidden_image_has_the_current_theme_when_it_is_shown(ThemeChangedColorBehaviour behaviour, bool isAlphaDifferent, bool keepsAlpha, byte alpha)
    {
        Start();
        Picture light = new Texture(SKImage.FromBitmap(new SKBitmap(1, 1))), dark = new Texture(SKImage.FromBitmap(new SKBitmap(1, 1)));
        var image = new Node("Image").Add(new Image());
        image.Node.Add(new ThemedImage(SKColors.Red.WithAlpha(10), SKColors.Blue.WithAlpha(20))
        {
            ImageSprites = [light, dark],
            ThemeChangedColorBehaviour = behaviour,
            IsAlphaDifferent = isAlphaDifferent,
            IsNeedToSaveAlpha = keepsAlpha,
            DefaultAlphaValue = 128,
        });
        _game.Step();
        Assert.Same(light, image.Picture);
        // The theme changes while the image is inactive, so it has to catch up when it is
        // activated again. No step follows: the new picture must be there at once.
        image.Node.Active = false;
        image.Color = image.Color.WithAlpha(77);
        _settingsManager.DarkMode = true;
        image.Node.Active = true;
        Assert.Same(dark, image.Picture);
        Assert.Equal((behaviour == ThemeChangedColorBehaviour.SameColor ? SKColors.Red : SKColors.Blue).WithAlpha(alpha), image.Color);
    }

    [Fact]
    public void A_plain_text_takes_the_theme_colour_and_logs_that_its_font_cannot_change()
    {
        // A named function, so that the same handler can be removed again. Log.Written is static
        // and would otherwise keep calling into this finished test.
        void Hear(LogLevel level, string line) => _told.Add(line);
        Start();
        var text = new Node("Text").Add(new Text { Family = "Own" });
        text.Node.Add(new ThemedLumenText(SKColors.Red, SKColors.Blue)
        {
            TextFonts = ["Light", "Dark"],
            ThemeChangedFontBehaviour = ThemeChangedFontBehaviour.NoChangeFont,
            DefaultAlphaValue = 128,
        });
        _game.Step();
        // Drops the messages about the first, light theme.
        _told.Clear();
        Log.Written += Hear;
        _settingsManager.DarkMode = true;
        Log.Written -= Hear;
        // The order matters: the subscriber hears first, then the text logs its font, and the
        // status bar changes last. A dark theme needs a light bar.
        Assert.Equal(["game Dark", "NoChangeFont is not implemented", "bar light"], _told);
        // The font stays as it was, but the colour still changes; its alpha is the default because
        // differing alphas weren't asked for.
        Assert.Equal(("Own", SKColors.Blue.WithAlpha(128)), (text.Family, text.Color));
    }

    [Fact]
    public void The_system_theme_is_followed_unless_it_is_locked()
    {
        var system = new SystemTheme();
        var manager = new Node("Themes").Add(new Twinsight.Game.Scripts.ThemeManager(system));
        manager.OnThemeChange += theme => _told.Add($"system {theme}");
        system.Tell(Theme.Dark);
        // Telling the same theme twice must reach listeners once.
        system.Tell(Theme.Dark);
        _game.Step();
        Assert.Equal(1, ThemeManager.ThemeStatic);
        // While locked, the light theme from the device is ignored, which leaves a single entry in
        // the list.
        manager.IsThemeLocked = true;
        system.Tell(Theme.Light);
        _game.Step();
        Assert.Equal(["system Dark"], _told);
    }

    [Fact]
    public void A_device_that_only_reports_theme_changes_is_light_until_the_first_one()
    {
        var manager = new Node("Themes").Add(new Twinsight.Game.Scripts.ThemeManager(new ThemeProviderIOs()));
        manager.Subscribe(theme => _told.Add($"system {theme}"));
        // Nothing has been reported yet, so light is assumed.
        Assert.Equal(Theme.Light, manager.CurrentTheme);
        // The report arrives through a static callback, where true means dark, and has to find its
        // way to the manager.
        ThemeProviderIOs.MessageHandler.OnThemeChangedCallback(true);
        _game.Step();
        Assert.Equal((1, "system Dark"), (ThemeManager.ThemeStatic, Assert.Single(_told)));
    }

    /// <summary>
    /// Call this before adding themed components. It subscribes after Init, and both the listener
    /// and the fake status bar write to the shared list.
    /// </summary>
    private void Start()
    {
        var manager = new Node("Themes").Add(new TwinsightThemeManager());
        manager.Init(_settingsManager, FakeDevice.Utils(_settingsManager, style => _told.Add($"bar {style}")));
        manager.Subscribe(theme => _told.Add($"game {theme}"));
    }

    /// <summary>
    /// A device theme under the test's control: it starts light and changes only through Tell.
    /// </summary>
    private sealed class SystemTheme : Twinsight.Game.ThemeNativeProviders.IThemeProvider
    {
        public event Action<Theme>? OnThemeChanged;

        public void Tell(Theme theme) => OnThemeChanged?.Invoke(theme);

        public bool IsInDarkMode() => false;

        public void OnApplicationFocus(bool state) { }
    }
}
