/*
 * Looks up one key per case in a ThemeManager that has two themes, a module with its own settings
 * and two registered providers. The same names appear in several places with different colours, so
 * the colour found tells which source has answered. The manager is used through static members, so
 * the test takes its providers out again.
 */
namespace Twinsight.Extras.Tests;

public sealed class ThemeKeysTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("both", "red")]         // the module's value hides the common one
    [InlineData("common", "green")]
    [InlineData("light only", "blue")]  // the default theme is the fallback
    [InlineData("event", "yellow")]     // a provider answers, and the first one wins
    [InlineData("nowhere", null)]
    public void A_theme_key_is_looked_up_in_several_sources_in_a_fixed_order(string key, string? expected)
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
        // The second theme is chosen, and the first one serves as the default. "common" is black
        // in the first and green in the second, so green shows that the chosen theme is asked
        // before the default.
        ThemeManager.ThemeStatic = 1;
        var providers = new[] { new EventTheme(SKColors.Yellow), new EventTheme(SKColors.Pink) };
        foreach (var provider in providers) ThemeManager.RegisterThemeProvider(provider);

        bool found = ThemeManager.GetColorStatic(key, out var color);
        // The providers are removed before the colour is checked, so a wrong colour cannot leave
        // them registered for other tests.
        foreach (var provider in providers) Assert.True(ThemeManager.UnregisterThemeProvider(provider));
        Assert.Equal(expected != null, found);
        // Attributes accept only constants, so the cases name their colours and the names are
        // translated here. A key that is not found must give the empty colour.
        Assert.Equal(expected == null ? SKColor.Empty : new Dictionary<string, SKColor>
        {
            ["red"] = SKColors.Red, ["green"] = SKColors.Green, ["blue"] = SKColors.Blue, ["yellow"] = SKColors.Yellow,
        }[expected], color);
        // The state comes from the settings of the module and does not depend on the key of the
        // case.
        Assert.True(ThemeManager.GetStateStatic("ribbon", out bool state) && state);
    }

    private static void Start(ThemesCatalog catalog) => new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), catalog);

    private sealed class EventTheme(SKColor color) : IThemeProvider
    {
        public bool GetColor(string key, out SKColor value)
        {
            value = color;
            return key == "event";
        }

        /// <summary>
        /// The assignment sets the out value to null, and comparing its result with null makes the
        /// method return false.
        /// </summary>
        public bool GetSprite(string key, out Picture? sprite) => (sprite = null) != null;

        /// <summary>
        /// The assigned false is also the return value, so this provider never claims to know a
        /// state.
        /// </summary>
        public bool GetState(string key, out bool state) => state = false;

        public void ThemeChanged(string themeName) { }
    }
}
