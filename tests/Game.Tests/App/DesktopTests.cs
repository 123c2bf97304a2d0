namespace Twinsight.Game.Tests;

/// <summary>Tests what may happen to the computer while a level is played.</summary>
public sealed class DesktopTests
{
    [Theory]
    [InlineData("another screen", 0)]
    [InlineData("sleep", 9 * 3600)]
    [InlineData("the clock set back", -26 * 3600)]
    [InlineData("the clock set ahead", 400 * 24 * 3600)]
    public void A_level_goes_on_after(string what, int seconds)
    {
        using var stage = new GameStage { Config = { ["game_diffcount"] = 3 } };
        stage.Start();
        stage.Win();
        stage.OpenLevel();
        stage.TapDifference();
        var (screen, print) = (stage.Game.App.Screen, stage.All<Print>()[0].Node);
        var place = print.ToScreen(print.Rect.Middle);
        // The window moves to a screen whose pixels are half as large.
        if (seconds == 0) screen.Resize(screen.Size * 2, 2);
        else stage.Game.TimeShift += TimeSpan.FromSeconds(seconds);
        // The window reports sleep only after the computer has woken up.
        if (what == "sleep") stage.Game.StayInBackground(0);
        stage.Game.StepSeconds(2);
        Assert.Equal(seconds == 0 ? place * 2 : place, print.ToScreen(print.Rect.Middle));
        Assert.Equal(1, stage.Get<GameModeController>().FindedObj);
        stage.Win();
        Assert.Equal("WinScreen", stage.Screen);
        stage.Start();
        Assert.Equal("MainScreenLibrary", stage.Screen);
    }
}
