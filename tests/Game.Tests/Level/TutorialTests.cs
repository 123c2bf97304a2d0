/*
 * Plays the tutorial as a player would and checks the sign over picture A, the hint button, the
 * darkening and the analytics events. Most tests build a small level with Open, act through the
 * stage, then compare what Sign and Steps return. The tests about window sizes use a GameStage
 * instead, because they measure where nodes end up on the screen after a resize. The last test
 * only compares the tutorial's settings with the drawn level.
 */
using System.Text.Json.Nodes;

namespace Twinsight.Game.Tests;

public sealed class TutorialTests
{
    /// <summary>
    /// Supplies the address under which Open starts its levels, so that they count as the
    /// tutorial's own level.
    /// </summary>
    private static readonly TutorialSettings Settings = new();

    [Fact]
    public void The_tutorial_explains_tapping_and_zooming_without_words()
    {
        // Each piece is a name, a layer and four numbers. The first two give its place: toy_4 has
        // 988 and 610, the point at which the wheel is turned below.
        using var stage = Open("star_1 A 430 300 130 130", "toy_4 B 988 610 82 90", "stork_2 B 1067 218 210 147", "roof_3 A 1259 372 157 113");
        Assert.Equal(("Hand", false, true), (Sign(stage), stage.Window.HasHintButton, stage.Dark.State));
        // A miss must not advance the tutorial, so the same sign is expected afterwards.
        stage.Miss();
        Assert.Equal("Hand", Sign(stage));
        stage.Find("star_1");
        stage.Game.Step();
        Assert.Equal(("Disc", false), (Sign(stage), stage.Dark.State));

        // The wheel turns over toy_4, the next piece to find. The Disc is still there after 0.2
        // seconds and has given way to the Hand after 0.4.
        stage.Game.TurnWheel(stage.OnScreen(988, 610), new(0, 4));
        stage.Game.StepSeconds(0.2);
        Assert.Equal("Disc", Sign(stage));
        // The sign changes only after the wheel has stopped.
        stage.Game.StepSeconds(0.2);
        Assert.Equal("Hand", Sign(stage));
        stage.Find("toy_4");
        stage.Game.StepSeconds(0.2);
        Assert.Equal(("", true), (Sign(stage), stage.Window.HasHintButton));

        // Turns the wheel back by the same amount before the last two pieces are tapped.
        stage.Game.TurnWheel(stage.OnScreen(988, 610), new(0, -4));
        stage.Find("stork_2");
        stage.Find("roof_3");
        // Each of the three screens is displayed once and then continued. The miss adds no entry,
        // and "finish" stands alone because it has neither screen nor action.
        Assert.Equal(
        [
            "display tap_object", "action tap_object continue", "display hands_zoom", "action hands_zoom continue", "display selected_object",
            "action selected_object continue", "finish",
        ], Steps(stage));
    }

    [Fact]
    public void A_player_who_returns_to_the_tutorial_sees_only_the_remaining_steps()
    {
        using var stage = Open("star_1 A 430 300 130 130", "toy_4 B 988 610 82 90", "stork_2 B 1067 218 210 147", "roof_3 A 1259 372 157 113");
        stage.Find("star_1");
        stage.Leave();
        // Leaving while the Disc is shown reports that step as skipped, but does not complete it:
        // the next visit starts with the Disc again.
        Assert.Equal("action hands_zoom skip", Steps(stage)[^1]);
        stage.Open();
        Assert.Equal("Disc", Sign(stage));
        stage.Find("toy_4");
        stage.Leave();
        stage.Open();
        Assert.Equal("", Sign(stage));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Clicking_or_scrolling_on_the_picture_of_a_mouse_continues_the_tutorial(bool withWheel)
    {
        using var stage = Open("star_1 A 430 300 130 130", "toy_4 B 988 610 82 90", "stork_2 B 1067 218 210 147");
        stage.Find("star_1");
        stage.Game.StepSeconds(1);
        // The centre of the Disc is converted to screen coordinates, so both kinds of input hit
        // the sign itself and not a piece of the picture.
        var disc = stage.Game.Find("Disc");
        if (withWheel) stage.Game.TurnWheel(disc.ToScreen(Vector2.Zero), new(0, 1));
        else stage.Game.TapAt(disc.ToScreen(Vector2.Zero));
        stage.Game.Step();
        Assert.Equal("Hand", Sign(stage));
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1280, 773)] // a screen of 1280 x 800 minus the window's title bar
    [InlineData(1600, 870)]
    [InlineData(1366, 700)]
    [InlineData(1000, 900)] // one picture above the other
    public void In_windows_of_the_usual_sizes_the_picture_of_a_mouse_covers_nothing(int width, int height)
    {
        // Only the name of the third step's image differs from the shared small level; the other
        // settings stay as they are.
        using var stage = new GameStage { Settings = new() { Tutorial = SmallLevels.Tutorial with { ImageThreeStepName = "a2" } } };
        stage.Start();
        stage.WaitForLevel();
        stage.TapDifference(wait: 1);
        // The player may resize the window during the tutorial.
        stage.Game.App.Screen.Resize(new Vector2(width, height), 1);
        // The positions are read only after two steps, when the layout has followed the new size.
        stage.Game.Step(2);
        Node disc = stage.Game.Find("Disc"), print = stage.Game.Find("Picture B"), lamp = stage.Game.Find("Hint");
        // Y grows downwards: the lower edge of the Disc may not pass the upper edge of picture B.
        // The next check lets its top stick out by 0.1 at most, and the last keeps it left of the
        // hint button.
        Assert.InRange(disc.ToScreen(disc.Rect.Max).Y, 0, print.ToScreen(print.Rect.Min).Y);
        Assert.InRange(disc.ToScreen(disc.Rect.Min).Y, -0.1f, height);
        Assert.InRange(disc.ToScreen(disc.Rect.Max).X, 0, lamp.ToScreen(lamp.Rect.Min).X);
    }

    [Fact]
    public void The_hand_grows_and_shrinks_with_the_picture_when_the_window_is_resized()
    {
        using var stage = new GameStage();
        stage.Start();
        stage.WaitForLevel();
        // Compares sizes as a ratio, which stays the same only if the hand is scaled by the same
        // factor as the picture.
        float before = GetSize("Hand") / GetSize("Picture A");
        stage.Game.App.Screen.Resize(new Vector2(2000, 1000), 1);
        stage.Game.Step(2);
        Assert.Equal(before, GetSize("Hand") / GetSize("Picture A"), 0.001f);

        float GetSize(string name)
        {
            // Measures the diagonal on the screen, so that width and height both count.
            var node = stage.Game.Find(name);
            return Vector2.Distance(node.ToScreen(node.Rect.Min), node.ToScreen(node.Rect.Max));
        }
    }

    [Fact]
    public void The_tutorial_settings_list_all_differences_of_the_drawn_level()
    {
        // The last segment of the level's address is the name of the drawn level.
        var layout = DrawnLevels.Read(Settings.LevelUrl.Split('/')[^1]);
        // Pieces on the BG layer are no differences. Both sides are sorted, so this line checks
        // the names only; the next one checks that the images of steps one and three come first,
        // in that order.
        Assert.Equal([.. layout.skins.slots.Where(slot => slot.layer != Layers.BG).Select(slot => slot.name).Order()], Settings.ImagesAll.Order());
        Assert.Equal([Settings.ImageOneStepName, Settings.ImageThreeStepName], Settings.ImagesAll.Take(2));
    }

    private static LevelStage Open(params string[] pieces) => new(LevelStage.Layout(pieces), url: Settings.LevelUrl, mode: GameModeType.Tutorial);

    /// <summary>Returns the analytics events of the tutorial, each with its screen and action.</summary>
    private static string[] Steps(LevelStage stage) => [.. stage.Events.Where(e => e.StartsWith("g_tutorial_", StringComparison.Ordinal)).Select(line =>
    {
        // Splits at the first space only, because the JSON after the event's name may contain
        // spaces too. An event "g_tutorial_display" with the screen "tap_object" becomes "display
        // tap_object"; the missing action leaves a space that Trim removes.
        var parts = line["g_tutorial_".Length..].Split(' ', 2);
        var values = JsonNode.Parse(parts[1]);
        return $"{parts[0]} {values?["screen"]} {values?["action"]}".Trim();
    })];

    /// <summary>Returns the name of the tutorial's sign over picture A; empty when there is none.</summary>
    private static string Sign(LevelStage stage) => stage.Window.Images.Prints[0].Node.Find("Sign")?.Children[^1].Name ?? "";
}
