namespace Twinsight.Game;

/// <summary>The window after a tutorial that was started again from the settings.</summary>
public sealed class WinWindowWhenRepeatTutorialController : WinWindowControllerBase<WinWindowView>
{
    public override string ScreenId => "WinScreen";

    protected override void Fill()
    {
        base.Fill();
        _view.SetTitle(Praise);
        _view.LevelButton.SetButtonText("win_continue");
        _view.LevelButton.SetProgressBarState(false);
        _view.ReserveMenuButton(false);
        ShowButtons(true, false);
    }

    // A repeated tutorial is not a new win.
    protected override void Celebrate() { }

    protected override void OnSubscribe() => _view.LevelButton.Subscribe(() => FadeAndLeave("main", GoToMenu));

    protected override void OnUnsubscribe() => _view.LevelButton.UnsubscribeAll();
}
