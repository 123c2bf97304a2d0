/*
 * Checks in which order a theme change is passed on, by letting the game, a feature and the status
 * bar write to one shared list.
 */
namespace Twinsight.Game.Tests;

public sealed class ThemeManagerTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly SettingsManager _settingsManager = new NewPlayer().Settings();
    private readonly List<string> _told = [];

    public ThemeManagerTests() => new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_new_theme_reaches_the_game_first_then_the_features_then_the_status_bar()
    {
        Start();
        new Node("Feature").Add(new Themed(() => _told.Add($"feature {ThemeManager.ThemeStatic}")));
        _game.Step();
        Assert.Equal(["feature 0", "game Light", "bar dark"], _told);
        _told.Clear();
        // No frame is stepped after this, so the setter itself has to tell all three listeners
        // before it returns.
        _settingsManager.DarkMode = true;
        Assert.Equal(["game Dark", "feature 1", "bar light"], _told);
        // Settings made anew already see the dark mode, so the change was saved.
        Assert.True(new NewPlayer().Settings().DarkMode);

        // A screen may show another theme than the one in the settings.
        _told.Clear();
        TwinsightThemeManager.Instance?.ChangeTheme(false);
        Assert.Equal(["game Light", "feature 0", "bar dark"], _told);
    }

    /// <summary>
    /// Subscribes before the first frame, so the theme announced in that frame is recorded too.
    /// </summary>
    private void Start()
    {
        var manager = new Node("Themes").Add(new TwinsightThemeManager());
        manager.Init(_settingsManager, FakeDevice.Utils(_settingsManager, style => _told.Add($"bar {style}")));
        manager.Subscribe(theme => _told.Add($"game {theme}"));
    }
}
