namespace Twinsight.Game;

/// <summary>The window after a tutorial that the player has started again from the settings.</summary>
public sealed class WinWindowWhenRepeatTutorialController : WinWindowControllerBase<WinWindowView>
{
    public override string ScreenId => "WinScreen";

    protected override void Fill()
    {
        base.Fill();
        _view.SetTitle(Praise);
        _view.LevelButton.SetButtonText("win_continue");
        _view.LevelButton.SetProgressBarState(false);
        _view.ExpectMenuButton(false);
        ShowButtons(true, false);
    }

    // Nothing new was won.
    protected override void Celebrate() { }

    protected override void OnSubscribe() => _view.LevelButton.Subscribe(() => Leave("main", GoToMenu));

    protected override void OnUnsubscribe() => _view.LevelButton.UnsubscribeAll();
}
