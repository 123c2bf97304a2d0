/*
 * Plays one level in a staged game, then opens the library and scrolls it, to check what the
 * running game reports about visible rows and test groups.
 */
namespace Twinsight.Extras.Tests;

public sealed class GameQuestionsTests
{
    [Fact]
    public void The_running_game_reports_the_visible_levels_and_the_players_test_groups()
    {
        using var stage = new GameStage();
        stage.Start();
        stage.Win();
        stage.Start();
        stage.Game.StepUntil(() => stage.Screen == "MainScreenLibrary");
        // Gives the screen time to settle after it has appeared.
        stage.Game.StepSeconds(1);
        var library = stage.All<MainMenuLibrary>().Single();
        Assert.Equal((2, 0), (library.VisibleScrollRowStages.Count, library.FirstVisiblePreviewIndex));
        stage.Game.TurnWheel(stage.Game.App.Screen.Size / 2, new Vector2(0, -20));
        stage.Game.StepSeconds(1);
        // Scrolling far down leaves one visible row, and the first visible preview is no longer
        // number 0.
        Assert.Single(library.VisibleScrollRowStages);
        Assert.InRange(library.FirstVisiblePreviewIndex, 1, 24);
        Assert.Equal("ab_newcore_out", stage.Get<AbControllerTws>().TestsAndGroups["ab_newcore"]);
    }
}
