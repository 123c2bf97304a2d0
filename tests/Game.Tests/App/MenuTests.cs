/*
 * Drives the whole game through GameStage and checks which screen the player ends up on. Each test
 * sets its options on the stage, starts the game and then looks at the screen name, the node tree
 * or the active scene. The stage belongs to one test and Dispose releases it.
 */
namespace Twinsight.Game.Tests;

public sealed class MenuTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("library", "MainScreenLibrary")]
    [InlineData("classic", "MainScreen")]
    [InlineData("art", "MainScreenPaintpair")]
    public void Each_configuration_opens_its_own_menu(string menu, string screen)
    {
        _stage.Menu = menu;
        // The first start of a new player leads into a level. Only the second one ends in the
        // menu, so both calls are needed.
        _stage.Start();
        _stage.Start();
        Assert.Equal(screen, _stage.Screen);
    }

    /// <summary>Also holds while the menu has no button for today's goals.</summary>
    [Fact]
    public void The_name_in_the_classic_menu_does_not_overlap_the_button_in_the_corner()
    {
        _stage.Menu = "classic";
        _stage.Start();
        _stage.Start();
        var name = _stage.Game.Find("Middle/Name").AllBelow<Text>()[0].Node; // the name is a single text
        Assert.True(name.GetScreenArea().Right < _stage.Game.Find("trophy").GetScreenArea().Left);
    }

    [Fact]
    public void A_missing_daily_level_leads_back_to_the_menu_with_one_alert()
    {
        _stage.Start();
        _stage.Start();
        // The level has to be replaced before PlayRequest, which then enters the game scene and
        // fails there.
        _stage.Get<DailyProgressManager>().Actual = new Level("/levels/gone", false, 1);
        _stage.Get<GameModeController>().PlayRequest(GameModeType.Daily, GameStartSource.Dc, DifficultySelectorState.None);
        _stage.Game.StepUntil(() => _stage.Game.App.Scenes.Active.Number == (int)Scenes.Game);
        _stage.Game.StepUntil(() => _stage.Get<WindowsManager>().IsOpened<AlertPopupController>());
        _stage.Game.StepSeconds(1);
        // The alert is open over the menu scene by now, so GoBack closes the alert and reveals the
        // menu screen.
        Assert.Equal((int)Scenes.Menu, _stage.Game.App.Scenes.Active.Number);
        _stage.Get<WindowsManager>().GoBack();
        _stage.Game.StepSeconds(2);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
    }
}
