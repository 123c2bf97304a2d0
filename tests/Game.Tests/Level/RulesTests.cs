/*
 * Plays levels on a LevelStage, with hearts or against a clock of 120 seconds, and reads the
 * results from its window. Expected times are small ranges, because some frames pass between an
 * action and the check. Leaving and opening the level again creates a new controller and window,
 * so values that survive must come from the saved progress.
 */
namespace Twinsight.Game.Tests;

/// <summary>Tests the cost of misses, hints, lost levels and second chances.</summary>
public sealed class RulesTests
{
    /// <summary>
    /// The tests find at most the cup and the hat. The owl stays open, so no level here ends by
    /// being won.
    /// </summary>
    private static readonly PsdLevel Layout = LevelStage.Layout("cup A 300 200 100 100", "hat B 900 600 100 100", "owl A 300 600 100 100");

    [Fact]
    public void A_level_without_lives_is_lost_and_a_second_chance_gives_one_life()
    {
        using var stage = new LevelStage(Layout);
        stage.Find("cup");
        for (int i = 0; i < 3; i++) stage.Miss();
        Assert.Equal((0, "lost"), (stage.Window.Lives, stage.Outcome));
        // Taps don't count until the player gets a second chance.
        stage.Find("hat");
        stage.Miss();
        Assert.Equal((0, 1), (stage.Window.Lives, stage.Window.Stars));

        stage.Level.SecondChance();
        stage.Find("hat");
        Assert.Equal((1, 2, 2), (stage.Window.Lives, stage.Window.Stars, stage.Level.ClickObjects.Count));
        // The single life and both finds must be restored, instead of the three lives of a new
        // level.
        stage.Leave();
        stage.Open();
        Assert.Equal((1, 2), (stage.Window.Lives, stage.Window.Stars));
    }

    /// <summary>
    /// The limit is 8 lives without coins and 5 with them. A number below the limit is taken as it
    /// is, and 0 gives the usual 3.
    /// </summary>
    [Theory]
    [InlineData(10, false, 8)]
    [InlineData(10, true, 5)]
    [InlineData(4, true, 4)]
    [InlineData(0, false, 3)]
    public void The_configured_number_of_lives_has_a_limit(int configured, bool hasCoins, int lives)
    {
        // With saved progress the level would go on with its old lives. Without it, opening the
        // level again uses the number that is set in between.
        using var stage = new LevelStage(Layout, isKept: false);
        stage.Player.Data.SetInt("lives_count", configured);
        DevicePrefsManager.IsCoinsMode = hasCoins;
        stage.Leave();
        stage.Open();
        Assert.Equal(lives, stage.Window.Lives);
    }

    [Fact]
    public void Against_the_clock_a_miss_costs_half_a_minute()
    {
        using var stage = new LevelStage(Layout, hasLives: false);
        stage.Find("cup");
        stage.Game.StepUntil(() => stage.Window.Seconds <= 100, 30);
        stage.Miss();
        Assert.Equal("-30", Assert.Single(stage.Window.Notices));
        // 100 seconds less the 30 of the miss, and less the few frames that the tap takes.
        Assert.InRange(stage.Window.Seconds, 69.8f, 70);
        // These two misses bring about 70 seconds down to 10, so the level goes on. The next one
        // would lead below zero: the clock stops at 0 and the level is lost.
        stage.Miss();
        stage.Miss();
        Assert.Equal("", stage.Outcome);
        stage.Miss();
        stage.Game.Step(3);
        Assert.Equal((0, "lost"), (stage.Window.Seconds, stage.Outcome));

        stage.Level.SecondChance();
        stage.Game.StepSeconds(1);
        // The second chance gives a minute, of which one second has passed.
        Assert.InRange(stage.Window.Seconds, 58.8f, 59.1f);
        stage.Leave();
        stage.Open();
        // The time of the second chance was saved; a fresh level would show 120.
        Assert.InRange(stage.Window.Seconds, 58, 60);
    }

    [Fact]
    public void The_clock_warns_twice_and_stops_during_a_pause()
    {
        using var stage = new LevelStage(Layout, hasLives: false);
        // The clip lasts 4000 / 8000 = half a second, so the first warning is over long before the
        // second and both can be told apart.
        PlaybackController.AddSettings(
            new SoundEngineSettingsDynamic([new SoundModel("TimeAlert", new AudioClipModel { AudioClip = Clip.Create(new float[4000], 8000) })], [], 1));
        // The level's timer is known by its URL.
        stage.Timers.Pause(LevelStage.Url, true);
        float seconds = stage.Window.Seconds;
        stage.Game.StepSeconds(30);
        Assert.Equal(seconds, stage.Window.Seconds);
        stage.Timers.Pause(LevelStage.Url, false);

        List<float> warnings = [];
        bool isHeard = false;
        // The condition also runs as a probe at each step. A warning is noted only when the sound
        // changes from silent to playing, so its later frames don't count again. The limit of 130
        // leaves room for the full 120 seconds.
        stage.Game.StepUntil(() =>
        {
            bool was = isHeard;
            isHeard = PlaybackController.GetPlayingSounds("TimeAlert") > 0;
            if (isHeard && !was) warnings.Add(MathF.Round(stage.Window.Seconds));
            return stage.Outcome == "lost";
        }, 130);
        Assert.Equal([60, 30], warnings);
    }

    [Fact]
    public void A_hint_for_the_last_difference_adds_time_when_little_is_left()
    {
        using var stage = new LevelStage(Layout, hasLives: false);
        stage.Find("cup");
        stage.Game.StepUntil(() => stage.Window.Seconds <= 25, 100);
        // Two differences are still open, so this hint must add no time although little is left.
        stage.Level.CreateHintClick();
        Assert.Empty(stage.Window.Notices);
        stage.Find("hat");
        stage.Level.CreateHintClick();
        stage.Game.Step(3);
        Assert.Equal("+30", Assert.Single(stage.Window.Notices));
        // About 25 seconds plus the 30 of the hint, less the frames since.
        Assert.InRange(stage.Window.Seconds, 54, 55);
    }

    [Fact]
    public void A_hint_marks_one_difference_on_both_pictures_until_any_is_found()
    {
        using var stage = new LevelStage(Layout);
        // The hint has to zoom out again, or its mark could be out of view; the size of 5 below
        // checks that.
        stage.Game.TurnWheel(stage.OnScreen(300, 200), new(0, 20));
        stage.Level.CreateHintClick();
        // A second request while a hint is shown must neither add a mark nor be counted.
        stage.Level.CreateHintClick();
        stage.Game.StepSeconds(0.2);
        var hint = Assert.Single(stage.Game.App.Root.AllBelow<HintItem>());
        Assert.True(stage.Level.HasActiveHint);
        Assert.True(stage.Dark.State);
        Assert.Equal((5, 1), (stage.Cameras.GetCameraByIndex(0).Size, stage.Player.Counter.Get(Counters.HintsCount, stage.Level.Actual, stage.Level.Mode)));
        // The game picks the difference, so the test learns which one it is by comparing
        // positions. It then finds another one, to show that any find ends the hint.
        var hinted = stage.Level.SceneImages.Single(image => image.Node.Position == hint.Node.Position).Node.Name;
        stage.Find(hinted == "cup" ? "hat" : "cup");
        Assert.Empty(stage.Game.App.Root.AllBelow<HintItem>());
        Assert.False(stage.Dark.State || stage.Level.HasActiveHint);
    }
}
