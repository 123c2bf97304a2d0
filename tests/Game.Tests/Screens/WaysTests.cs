/*
 * Changes the menu of a running game through its settings and checks that each choice restarts
 * into the chosen main screen with the player's progress intact. Choose taps the way to a menu,
 * demands that the app is restarting and starts the stage again. Reached gathers wins, coins, the
 * open level, its found differences and a medal into one tuple, so comparing two calls shows any
 * loss.
 */
namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests changing to another menu in the settings and back.</summary>
public sealed class WaysTests : IDisposable
{
    private readonly GameStage _stage = new() { Menu = "" };

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Every_menu_can_be_chosen_and_no_progress_is_lost()
    {
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.OpenLevel();
        _stage.Win();
        _stage.OpenLevel();
        // One difference is found but the level is not finished, so the comparison also covers
        // progress inside a level.
        _stage.TapDifference();
        var before = Reached();

        // The first change is made during a level.
        Choose("art");
        Assert.Equal("MainScreenPaintpair", _stage.Screen);
        Choose("classic");
        Assert.Equal("MainScreen", _stage.Screen);
        Choose("library");
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        _stage.OpenLevel();
        Assert.Equal(before, Reached());
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
    }

    private (int Won, int Coins, string? Level, int Found, TokenType Medal) Reached()
    {
        var modes = _stage.Get<GameModeController>();
        return (_stage.Get<EventsCounter>().GetSingle(Counters.MainProgress), _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins),
            modes.Actual?.Id, modes.FindedObj, ComboHelper.GetLevelToken(_stage.Get<LevelsContent>().TwsLevels!.levels![1]));
    }

    private void Choose(string way)
    {
        _stage.Game.Tap("gear");
        _stage.Game.StepUntil(() => _stage.Screen == "Settings");
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("puzzle");
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap(way);
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Game.App.IsRestarting);
        _stage.Start();
    }
}
