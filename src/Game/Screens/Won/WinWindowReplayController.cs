namespace Twinsight.Game;

/// <summary>The window after a level that leads back to the menu, for example one that was played again.</summary>
public class WinWindowReplayController : WinWindowControllerBase<WinWindowReplayView>
{
    public override string ScreenId => "WinScreenReplay";

    protected override void Fill()
    {
        base.Fill();
        _view.SetTitle(Praise);
        if (Modes.Current.WinButtonText is { } where) _view.ContinueButton.SetText(where);
        ShowLevelPlace();
    }

    protected override void OnSubscribe()
    {
        _view.ContinueButton.Subscribe(Continue);
    }

    private void Continue()
    {
        Report("continue");
        FlyPrintAway(_ => _view.Fade(() => ShowInterstitial(AdsPlacements.win_main, GoToMenu)));
    }
}

/// <summary>The window after a level won in the art mode, which leads back to the level's picture.</summary>
public sealed class WinWindowDefaultPaintpairController : WinWindowReplayController
{
    public override string ScreenId => "WinScreen";
}

/// <summary>The view of the window that only leads back.</summary>
public sealed class WinWindowReplayView : WinWindowViewBase
{
    private WinWindowReplayView(Node window, WinFeatures features) : base(window, features)
    {
        ContinueButton = Buttons.Primary(Page.Buttons, "win_continue", "chevron-right", WinPage.MainButton);
        ContinueButton.Node.Name = "Next";
    }

    public SimpleButton ContinueButton { get; }

    public static WinWindowReplayView Build(Node window) => Build(window, WinFeatures.Find());

    public static WinWindowReplayView Build(Node window, WinFeatures features) => new(window, features);

    public override void SetButtons(bool isActiveLevelButton, bool isActiveMenuButton) => ShowButtons((ContinueButton.Node, isActiveMenuButton));
}
