namespace Twinsight.Game;

/// <summary>The window after the secret level of Today's Goals, with a button back to the menu.</summary>
public sealed class WinTodaysGoalsWindowController : WinWindowReplayController
{
    public override string ScreenId => "WinScreenTodaysGoals";

    protected override string Placement => "todaysgoals";

    protected override void ShowLevelPlace() => _view.Page.LevelPlace.ShowIconAndText("gift-color", "um_tg_secret_level");
}
