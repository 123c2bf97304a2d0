namespace Twinsight.Game;

/// <summary>The window after the secret level of the day's goals. It leads back to the menu.</summary>
public sealed class WinTodaysGoalsWindowController : WinWindowControllerBase<WinWindowReplayView>
{
    private bool _hasBegun;

    public override string ScreenId => "WinScreenTodaysGoals";

    protected override string Placement => "todaysgoals";

    protected override void Fill()
    {
        base.Fill();
        _view.SetTitle("dc_congrats");
        _view.SetButtons(false, false);
        InitWinProgress(DevicePrefsManager.IsCoinsMode, needLibraryInfo: false, ShowButton);
    }

    protected override void AfterShow()
    {
        if (_hasBegun) return;
        _hasBegun = true;
        _view.RunWinAnimation();
        if (DevicePrefsManager.IsCoinsMode) WinProgress.SetProgress(1);
        else ShowButton();
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        _view.ContinueButton.Subscribe(Continue);
    }

    private void ShowButton() => _view.SetButtons(true, true);

    private void Continue()
    {
        Report("continue");
        Unsubscribe();
        _view.Fade(() => ShowInterstitial(AdsPlacements.win_main, GoToMenu));
    }
}
