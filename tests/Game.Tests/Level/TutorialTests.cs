using System.Text.Json.Nodes;

namespace Twinsight.Game.Tests;

public sealed class TutorialTests
{
    private static readonly TutorialSettings Settings = new();

    [Fact]
    public void The_first_level_teaches_tapping_and_zooming_without_a_word()
    {
        using var stage = Open("star_1 A 430 300 130 130", "toy_4 B 988 610 82 90", "stork_2 B 1067 218 210 147", "roof_3 A 1259 372 157 113");
        Assert.Equal(("Hand", false, true), (Sign(stage), stage.Window.HasHintButton, stage.Dark.State));
        stage.Miss();
        Assert.Equal("Hand", Sign(stage));
        stage.Find("star_1");
        stage.Game.Step();
        Assert.Equal(("Disc", false), (Sign(stage), stage.Dark.State));

        stage.Game.Wheel(stage.OnScreen(988, 610), new(0, 4));
        stage.Game.StepSeconds(0.2);
        Assert.Equal("Disc", Sign(stage));
        // The wheel rests.
        stage.Game.StepSeconds(0.2);
        Assert.Equal("Hand", Sign(stage));
        stage.Find("toy_4");
        stage.Game.StepSeconds(0.2);
        Assert.Equal(("", true), (Sign(stage), stage.Window.HasHintButton));

        stage.Game.Wheel(stage.OnScreen(988, 610), new(0, -4));
        stage.Find("stork_2");
        stage.Find("roof_3");
        Assert.Equal(
        [
            "display tap_object", "action tap_object continue", "display hands_zoom", "action hands_zoom continue", "display selected_object",
            "action selected_object continue", "finish",
        ], Steps(stage));
    }

    [Fact]
    public void Who_comes_back_is_shown_only_what_is_new()
    {
        using var stage = Open("star_1 A 430 300 130 130", "toy_4 B 988 610 82 90", "stork_2 B 1067 218 210 147", "roof_3 A 1259 372 157 113");
        stage.Find("star_1");
        stage.Leave();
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
    public void Whoever_tries_it_on_the_mouse_is_led_on(bool withWheel)
    {
        using var stage = Open("star_1 A 430 300 130 130", "toy_4 B 988 610 82 90", "stork_2 B 1067 218 210 147");
        stage.Find("star_1");
        stage.Game.StepSeconds(1);
        var disc = stage.Game.Find("Disc");
        if (withWheel) stage.Game.Wheel(disc.ToScreen(Vector2.Zero), new(0, 1));
        else stage.Game.TapAt(disc.ToScreen(Vector2.Zero));
        stage.Game.Step();
        Assert.Equal("Hand", Sign(stage));
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1280, 773)] // with its title on a screen that is no larger
    [InlineData(1600, 870)]
    [InlineData(1366, 700)]
    [InlineData(1000, 900)] // one picture above the other
    public void In_windows_of_the_usual_sizes_the_mouse_of_the_lesson_hides_nothing(int width, int height)
    {
        using var stage = new GameStage { Settings = new() { Tutorial = SmallLevels.Tutorial with { ImageThreeStepName = "a2" } } };
        stage.Start();
        stage.WaitForLevel();
        stage.TapDifference(wait: 1);
        // A new player is about to enlarge the window.
        stage.Game.App.Screen.Resize(new Vector2(width, height), 1);
        stage.Game.Step(2);
        Node disc = stage.Game.Find("Disc"), print = stage.Game.Find("Picture B"), lamp = stage.Game.Find("Hint");
        Assert.InRange(disc.ToScreen(disc.Rect.Max).Y, 0, print.ToScreen(print.Rect.Min).Y);
        Assert.InRange(disc.ToScreen(disc.Rect.Min).Y, -0.1f, height);
        Assert.InRange(disc.ToScreen(disc.Rect.Max).X, 0, lamp.ToScreen(lamp.Rect.Min).X);
    }

    [Fact]
    public void The_settings_name_what_the_first_level_has()
    {
        var layout = DrawnLevels.Read(Settings.LevelUrl.Split('/')[^1]);
        Assert.Equal([.. layout.skins.slots.Where(slot => slot.layer != Layers.BG).Select(slot => slot.name).Order()], Settings.ImagesAll.Order());
        Assert.Equal([Settings.ImageOneStepName, Settings.ImageThreeStepName], Settings.ImagesAll.Take(2));
    }

    private static LevelStage Open(params string[] pieces) => new(LevelStage.Layout(pieces), url: Settings.LevelUrl, mode: GameModeType.Tutorial);

    /// <summary>What the statistics say about the tutorial.</summary>
    private static string[] Steps(LevelStage stage) => [.. stage.Events.Where(e => e.StartsWith("g_tutorial_", StringComparison.Ordinal)).Select(line =>
    {
        var parts = line["g_tutorial_".Length..].Split(' ', 2);
        var values = JsonNode.Parse(parts[1]);
        return $"{parts[0]} {values?["screen"]} {values?["action"]}".Trim();
    })];

    /// <summary>What is shown over the first picture.</summary>
    private static string Sign(LevelStage stage) => stage.Window.Images.Prints[0].Node.Find("Sign")?.Children[^1].Name ?? "";
}
