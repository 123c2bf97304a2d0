/*
 * Checks that themed components take their colours from the ThemeManager and pass them to
 * elements, buttons and plates. Start sets up the manager with the catalog of the game or a small
 * one made for the test, and has to run before the components are added. The saved preferences
 * belong to a headless game whose data lies in a temporary folder of its own.
 */
using Twinsight.Slots;

namespace Twinsight.Extras.Tests;

public sealed class ThemedListTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("themes-").FullName;
    private Headless _game;

    public ThemedListTests() => _game = new Headless(dataFolder: _folder);

    public void Dispose()
    {
        // The game uses the folder, so it is disposed before the folder is deleted.
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void An_element_added_to_a_hidden_list_has_its_colour_when_shown()
    {
        Start(ThemeFiles.Load());
        var list = new Node("List").Add(new ThemedColorList());
        // The element is added while the list is inactive and then the list is switched on, so the
        // colour must be applied to late arrivals as well.
        list.Node.Active = false;
        var late = new Node("Late").Add(new PlainColor());
        list.Add(new ThemedColorData(late, nameof(Tone.Coral)));
        list.Node.Active = true;
        Assert.Equal(Tones.Coral, late.Color);
    }

    [Fact]
    public void A_button_takes_the_theme_colours_of_its_states()
    {
        Start(ThemeFiles.Load());
        var node = new Node("Button");
        node.Add(new PlainColor());
        var button = node.Add(new Button());
        // The three states cover a plain theme colour, one without the alpha of the theme, and a
        // key that the theme does not have.
        node.Add(new ThemedButton(button, new(ButtonState.Normal, nameof(Tone.Coral)), new(ButtonState.Disabled, nameof(Tone.Ink), UseAlpha: false),
            new(ButtonState.Pressed, "unknown")));
        Assert.Equal(new SKColor(0xEE, 0x4C, 0x2E), button.Colors.Normal);
        // With UseAlpha off the colour has an alpha of 0x80, while the normal colour above is
        // opaque.
        Assert.Equal(new SKColor(0x3B, 0x2A, 0x4A, 0x80), button.Colors.Disabled);
        // An unknown key leaves the default colour of that state in place.
        Assert.Equal(ControlColors.Default.Pressed, button.Colors.Pressed);
        Assert.Equal(button.Colors.Normal, button.Target?.Shade);
    }

    [Fact]
    public void A_plate_gets_a_gradient_if_the_theme_has_both_colours()
    {
        Start(ThemeFiles.Load());
        Assert.Equal(new Gradient(Tones.Of(SlotsThemeKeyColor.slots_banner_top), Tones.Of(SlotsThemeKeyColor.slots_banner_bottom)), Fill());
        // This catalog has only the upper colour. One colour is not enough, so the plate stays
        // without a gradient.
        Start(new ThemesCatalog { Themes = [new ThemeSettings { CommonColors = [new("slots_banner_top", SKColors.Red)] }] });
        Assert.Null(Fill());

        // A new plate is made for each call, so the gradient of the first theme cannot be mistaken
        // for a result of the second.
        static Gradient? Fill()
        {
            var plate = new Node("Plate").Add(new Plate());
            plate.Node.Add(new ThemedGradient(SlotsThemeKeyColor.slots_banner_top, SlotsThemeKeyColor.slots_banner_bottom));
            return plate.Fill;
        }
    }

    private static void Start(ThemesCatalog catalog) => new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), catalog);
}
