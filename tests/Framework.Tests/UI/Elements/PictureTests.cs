/*
 * Checks what pictures, backgrounds, icons, progress bars and level cells look like. Some tests
 * read the node tree, such as which texts are active, while others render the stage and compare
 * single pixels. Pixel rows count from the top of the picture, but screen positions count from the
 * bottom, so tests that start from a node's position turn the height around. Tests that render
 * first step the game, so that layout and animations have reached the state to be seen.
 */
namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class PictureTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_background_hidden_during_a_theme_change_has_the_new_colours_when_shown()
    {
        var background = new Node("Ground", _stage.Screen).Stretch().Add(new ScreenBackground());
        _stage.Game.Step();
        byte light = Seen();
        background.Node.Active = false;
        // The theme changes while the background is inactive, so it has to catch up when it is
        // shown again.
        ThemeManager.ThemeStatic = 1;
        background.Node.Active = true;
        _stage.Game.Step();
        // The second theme is dark: the red part of the same pixel falls below half.
        Assert.True(Seen() < light / 2);

        byte Seen()
        {
            using var picture = _stage.Game.TakePicture();
            return picture.GetPixel(10, 10).Red;
        }
    }

    [Fact]
    public void A_level_cell_can_be_reused_for_other_levels_without_creating_new_nodes()
    {
        var cell = LevelCell.Put(_stage.Screen).At(0, 0, 150, 150);
        Action[] states = [() => cell.ShowCompleted("token-gold"), () => cell.ShowCurrent(62), cell.ShowLocked, () => cell.ShowKeys(3, 5), cell.ShowMissing];
        // The first round lets each state create the nodes it needs. The second round must find
        // them all again, so the list of graphics, hidden ones included, stays the same.
        foreach (var state in states) state();
        var known = cell.Node.AllBelow<Graphic>(inactive: true);
        foreach (var state in states) state();
        Assert.Equal(known, cell.Node.AllBelow<Graphic>(inactive: true));

        cell.ShowKeys(4, 6);
        // Only active texts are searched here, so a text left over from an earlier state would
        // show up as a second entry.
        Assert.Equal(["4/6"], cell.Node.AllBelow<Text>().Select(t => t.Content));
        cell.ShowCurrent(7);
        Assert.Equal(["7%"], cell.Node.AllBelow<Text>().Select(t => t.Content));
        cell.ShowCurrent();
        Assert.Empty(cell.Node.AllBelow<Text>());
    }

    [Fact]
    public void A_level_cell_shows_its_number_until_the_level_is_won()
    {
        var cell = LevelCell.Put(_stage.Screen).At(0, 0, 150, 150);
        cell.Number = 12;
        foreach (var state in (Action[])[cell.ShowLocked, () => cell.ShowCurrent(), () => cell.ShowOffer(0)])
        {
            state();
            Assert.Equal(["12"], Words());
        }
        cell.ShowCompleted();
        Assert.Empty(Words());

        // Empty texts are left out, because a text node without words shows nothing.
        IEnumerable<string> Words() => cell.Node.AllBelow<Text>().Select(static text => text.Content).Where(static words => words.Length > 0);
    }

    [Fact]
    public void Among_pictures_opened_with_keys_the_next_one_has_a_different_frame()
    {
        var cell = LevelCell.Put(_stage.Screen).At(100, 100, 150, 150);
        var locked = FrameOf(cell.ShowLocked);
        // A picture that needs keys has the same frame as a locked one, unless it is the current
        // one.
        Assert.Equal(locked, FrameOf(() => cell.ShowKeys(3, 5)));
        Assert.NotEqual(locked, FrameOf(() => cell.ShowKeys(3, 5, isCurrent: true)));

        SKColor FrameOf(Action show)
        {
            show();
            _stage.Game.Step();
            using var seen = _stage.Game.TakePicture();
            // The cell covers 100 to 250 in both directions, so this point is 3 pixels outside its
            // left edge, at half its height, where the frame is drawn.
            return seen.GetPixel(97, 175);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_special_level_has_a_golden_play_button(bool isSpecial)
    {
        var cell = LevelCell.Put(_stage.Screen).At(100, 100, 150, 150);
        cell.HasCrown = isSpecial;
        cell.ShowCurrent();
        _stage.Game.StepSeconds(1);
        using var seen = _stage.Game.TakePicture();
        // A point 26 units to the left of the play button's origin.
        var place = cell.Play?.ToScreen(new Vector2(-26, 0)) ?? default;
        var color = seen.GetPixel((int)place.X, seen.Height - (int)place.Y);
        // The exact shade isn't compared, only which of the two tones is nearer.
        Assert.Equal(isSpecial, DistanceTo(Tones.Honey) < DistanceTo(Tones.Coral));

        // Adds up the differences of the three colour channels; 0 means the same colour.
        int DistanceTo(SKColor other) => Math.Abs(color.Red - other.Red) + Math.Abs(color.Green - other.Green) + Math.Abs(color.Blue - other.Blue);
    }

    [Fact]
    public void Setting_a_progress_bar_directly_stops_its_running_animation()
    {
        var bar = ProgressBar.Put(_stage.Screen, 0).At(0, 100, 200, 12);
        bar.Value = 1;
        _stage.Game.StepSeconds(0.1);
        // The animation towards 1 is still running here. If it went on, it would overwrite the
        // value set directly.
        bar.Show(0.25f);
        _stage.Game.StepSeconds(2);
        using var seen = _stage.Game.TakePicture();
        // At 0.25 the bar of 200 is filled up to 50, so x = 25 is in the filled part and x = 100
        // is not. A full bar would have one colour at both places.
        Assert.NotEqual(seen.GetPixel(25, 106), seen.GetPixel(100, 106));
    }

    [Theory]
    [InlineData(1024)]
    [InlineData(2700)]
    public void The_hills_of_the_background_reach_from_side_to_side_in_any_window(int width)
    {
        _stage.Game.App.Screen.Resize(new Vector2(width, 768), 1);
        var bare = new Node("Bare", _stage.Screen).Stretch();
        bare.Add(new ScreenBackground { HasLandscape = false });
        _stage.Game.Step(2);
        // The plain background is rendered first, as a reference without hills.
        using var without = _stage.Game.TakePicture();
        new Node("Ground", _stage.Screen).Stretch().Add(new ScreenBackground());
        _stage.Game.Step();
        using var seen = _stage.Game.TakePicture();
        // Row 767 is the lowest of 768. A column where both pictures agree there would be a gap in
        // the hills.
        Assert.All(Enumerable.Range(0, width), x => Assert.NotEqual(without.GetPixel(x, 767), seen.GetPixel(x, 767)));
    }

    [Fact]
    public void Only_single_colour_icons_are_tinted()
    {
        var icon = Pictures.Icon(_stage.Screen, "coin", 40, Tone.Rose);
        // The coin has several colours, so its tone is ignored and it is drawn with white, which
        // leaves a picture's own colours as they are.
        Assert.Equal(SKColors.White, icon.Color);
        icon.ShowIcon("gear");
        Assert.Equal(Tones.Rose, icon.Color);
        icon.ShowIcon("star-off");
        // A new theme must not tint such an icon either.
        ThemeManager.ThemeStatic = 1;
        Assert.Equal(SKColors.White, icon.Color);
    }

    [Fact]
    public void A_late_picture_hides_the_offline_icon_of_its_cell()
    {
        var cell = LevelCell.Put(_stage.Screen).At(0, 0, 150, 150);
        cell.ShowMissing();
        Assert.NotNull(cell.Node.Find("Body/Top/no-wifi"));
        Assert.True(cell.Node.Find("Body/Top")?.Active);
        // The picture arrives after the cell has already shown that it is missing.
        cell.Picture = TwoColors();
        Assert.False(cell.Node.Find("Body/Top")?.Active);
    }

    [Fact]
    public void Level_pictures_are_not_mirrored_in_Arabic()
    {
        var provider = new LocalizationTextFileProvider(new LanguageDetector(_stage.Game.App.Device), LocalizationRichFiles.Load(), null);
        provider.Initialize();
        var languages = new LocalizationController(provider);
        languages.Initialize();
        languages.SetLanguage("ar");
        // Mirrors the screen for languages that are read from the right; the pictures have to undo
        // this for themselves.
        _stage.Screen.Add(new TransformBidiFlip());
        var picture = TwoColors();
        Node[] places = [Print.Put(_stage.Screen, picture).At(40, 100, 300, 200).Node, LevelCell.Put(_stage.Screen, picture).At(700, 100, 200, 200).Node];
        _stage.Game.Step(2);
        using var seen = _stage.Game.TakePicture();
        foreach (var place in places)
        {
            var middle = place.ToScreen(place.Rect.Middle);
            int y = seen.Height - (int)middle.Y;
            // The picture changes from red to blue in its middle, so 50 pixels to each side show
            // whether it was mirrored.
            Assert.Equal((SKColors.Red, SKColors.Blue), (seen.GetPixel((int)middle.X - 50, y), seen.GetPixel((int)middle.X + 50, y)));
        }
    }

    /// <summary>
    /// Makes a picture with a red left half and a blue right half, so that mirroring it swaps the
    /// colours.
    /// </summary>
    private static Texture TwoColors()
    {
        using var surface = SKSurface.Create(new SKImageInfo(20, 20));
        surface.Canvas.Clear(SKColors.Red);
        using var blue = new SKPaint { Color = SKColors.Blue };
        surface.Canvas.DrawRect(10, 0, 10, 20, blue);
        return new Texture(surface.Snapshot());
    }
}
