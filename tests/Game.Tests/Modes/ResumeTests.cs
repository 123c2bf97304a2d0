/*
 * Leaves a running game in the middle of a level, starts it again on the same GameStage and checks
 * what the reopened level still knows. A stop is either Kill followed by Start, or Start alone
 * while the game is running. Settings from Config are given before a start, and controllers are
 * fetched from the stage again after it.
 */
namespace Twinsight.Game.Tests;

/// <summary>Tests closing or killing the whole game at any moment and starting it again.</summary>
public sealed class ResumeTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Progress_is_kept_whether_the_game_is_closed_or_killed(bool isKilled)
    {
        using var stage = new GameStage { Config = { ["second_level_diff_count"] = 7 } };
        stage.Start();
        Assert.Equal((GameModeType.Tutorial, 5), (Modes().Mode, Modes().ObjToFind));
        Leave(found: 2);
        stage.OpenLevel(GameModeType.Tutorial);
        Assert.Equal(2, Modes().FindedObj);
        stage.Win();

        stage.OpenLevel();
        // The 7 comes from second_level_diff_count; it must still hold after the restart below.
        Assert.Equal(("/levels/level1", 7), (Modes().Actual?.Id, Modes().ObjToFind));
        Leave(found: 3, missed: 1);
        stage.OpenLevel();
        Assert.Equal(("/levels/level1", 3, 7), (Modes().Actual?.Id, Modes().FindedObj, Modes().ObjToFind));
        // The one wrong tap before leaving cost a life, and that loss is saved too.
        Assert.Equal(2, stage.Get<LevelProgressProvider>().Service.Lives);
        stage.Win();

        // Nothing is tapped here: the restart directly after the win checks that the next level
        // comes up, not the one just won.
        Leave(found: 0);
        stage.OpenLevel();
        Assert.Equal(("/levels/level2", 0), (Modes().Actual?.Id, Modes().FindedObj));

        // Asks the stage on each call, since Leave starts the game anew between the checks.
        GameModeController Modes() => stage.Get<GameModeController>();

        void Leave(int found, int missed = 0)
        {
            for (int i = 0; i < found; i++) stage.TapDifference();
            for (int i = 0; i < missed; i++) stage.TapNothing();
            if (isKilled) stage.Kill();
            stage.Start(later: TimeSpan.FromDays(3));
        }
    }

    [Fact]
    public void Differences_found_before_a_second_chance_are_kept_when_the_game_is_killed()
    {
        // With a single life, the one wrong tap below is enough to bring up the offer of a second
        // chance.
        using var stage = new GameStage { Config = { ["lives_count"] = 1 } };
        stage.Start();
        stage.Win();
        stage.OpenLevel();
        stage.TapDifference();
        stage.TapDifference();
        stage.TapNothing();
        stage.Game.StepSeconds(3);
        stage.Press(stage.All<CoinsRewardedPopupView>()[0].Ok);
        stage.Kill();
        stage.Start();
        stage.OpenLevel();
        Assert.Equal(2, stage.Get<GameModeController>().FindedObj);
    }

    [Fact]
    public void A_level_started_with_a_combo_has_its_full_time_when_the_clock_is_turned_on()
    {
        using var stage = new GameStage();
        stage.Start();
        stage.Win();
        stage.OpenLevel();
        stage.TapDifference(wait: 15);
        // Set only now, so the level was begun, and its first difference found, without this
        // setting.
        stage.Config["timer_seconds"] = 120;
        stage.Start();
        stage.OpenLevel();
        Assert.InRange(stage.Get<LevelProgressProvider>().Service.Timer, 95, 100);
    }
}
