namespace Twinsight.Game.Tests;

public sealed class TapTests
{
    [Fact]
    public void A_tap_finds_what_only_one_of_the_pictures_shows()
    {
        using var stage = new LevelStage(LevelStage.Layout("cup A 300 200 200 100", "hat B 900 600 100 100", "frame T 800 100 100 100"));
        Assert.Equal(2, stage.Window.Settings.ObjToFind);
        stage.Tap(300, 200, panel: 1);
        Assert.Equal((1, 3), (stage.Window.Stars, stage.Window.Lives));
        stage.Tap(300, 200);
        Assert.Equal((1, 3), (stage.Window.Stars, stage.Window.Lives));
        stage.Tap(800, 100);
        Assert.Equal((1, 2), (stage.Window.Stars, stage.Window.Lives));
        stage.Tap(900, 600);
        stage.Game.StepSeconds(2);
        Assert.Equal(("won", 2), (stage.Outcome, stage.Window.Celebrated.Count));
    }
}
