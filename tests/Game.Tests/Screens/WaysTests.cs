namespace Twinsight.Game.Tests.Screens;

/// <summary>The player changes how the game is played, and changes back.</summary>
public sealed class WaysTests : IDisposable
{
    private readonly GameStage _stage = new() { Menu = "" };

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Every_way_to_play_can_be_chosen_and_nothing_is_lost_on_the_way()
    {
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.OpenLevel();
        _stage.Win();
        _stage.OpenLevel();
        _stage.TapDifference();
        var before = Reached();

        // From within the level.
        Choose("art");
        Assert.Equal("PaintpairWelcome", _stage.Screen);
        Assert.True(_stage.Get<PaintpairHelper>().NotDistributedKeys > 0);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(5);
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

    [Fact]
    public void Whoever_has_won_a_stage_is_invited_to_the_pictures_in_pieces_and_finds_back_and_there_again()
    {
        _stage.Start();
        Assert.False(IsInvited());
        _stage.Get<DefaultProgressManager>().DebugSetPlace(4);
        _stage.Start();
        Assert.False(IsInvited());
        _stage.Get<DefaultProgressManager>().DebugSetPlace(8);
        _stage.Start();
        for (int visit = 0; visit < 2; visit++)
        {
            Assert.True(IsInvited());
            _stage.Game.StepSeconds(1);
            _stage.Press(Invitation!.GetBelow<MenuBanner>()!.Button); // the invitation is one
            GoOn();
            if (visit == 0) _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(5);
            Assert.Equal("MainScreenPaintpair", _stage.Screen);
            _stage.Game.Tap("back");
            GoOn();
            Assert.Equal("MainScreenLibrary", _stage.Screen);
        }
        // Who closes the game during a visit has not chosen to play like that.
        _stage.Game.StepSeconds(1);
        _stage.Press(Invitation!.GetBelow<MenuBanner>()!.Button); // likewise
        GoOn();
        Assert.Equal("MainScreenPaintpair", _stage.Screen);
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        // Who has chosen it in the settings has come to stay.
        Choose("art");
        Assert.False(_stage.All<SimpleButton>().Exists(static button => button.Node.Name == "back"));
        _stage.Start();
        Assert.Equal("MainScreenPaintpair", _stage.Screen);

        bool IsInvited() => Invitation is { ActiveInTree: true };

        void GoOn()
        {
            _stage.Game.StepSeconds(1);
            Assert.True(_stage.Game.App.StartsAnew);
            _stage.Start();
        }
    }

    private Node? Invitation => _stage.All<MenuBanner>().Find(static banner => banner.Node.GetBelow<Print>() != null)?.Node;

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
        Assert.True(_stage.Game.App.StartsAnew);
        _stage.Start();
    }
}
