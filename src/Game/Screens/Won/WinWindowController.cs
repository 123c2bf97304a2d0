namespace Twinsight.Game;

/// <summary>The window after a level of the main ladder, with buttons for the next level and the menu.</summary>
public class WinWindowController : WinWindowControllerBase<WinWindowView>
{
    private readonly ProgressManager _ladder = ProjectContext.Require<Ladders>().Current;

    public override string ScreenId => "WinScreen";

    protected LevelsButtonController LevelButtons { get; } = ProjectContext.Require<LevelsButtonController>();

    /// <summary>The next level of the ladder; null after the last one.</summary>
    protected Level? Next => _ladder.GetNextActual(Modes.Actual);

    protected override void Fill()
    {
        base.Fill();
        ShowResult();
    }

    protected virtual void ShowResult()
    {
        int won = Modes.Current.IsOutsideLadder ? 0 : ProjectContext.Require<EventsCounter>().GetSingle(Counters.MainProgress);
        // Random levels after the end of the ladder count as progress too, but belong to no stage.
        int stage = won > 0 && !Modes.Current.IsRepeat ? Gameplay.GetStage(won - 1) : 0;
        _view.SetTitle(won > 0 && stage == 0 ? Words.Format("win_title", won) : Praise);
        if (stage > 0) ShowStage(stage, won);
        LevelButtons.SetButton(_view.LevelButton, ELevelButtonPlacement.Win);
    }

    protected override void OnSubscribe()
    {
        _view.LevelButton.Subscribe(Continue);
        _view.MenuButton.Subscribe(LeaveToMenu);
    }

    protected override void OnUnsubscribe() => _view.LevelButton.UnsubscribeAll();

    protected override void OnHide(bool playAnimation, Action? onComplete)
    {
        LevelButtons.RemoveButton();
        base.OnHide(playAnimation, onComplete);
    }

    protected void Continue()
    {
        if (Modes.Current.WinButtonText != null)
        {
            LeaveToMenu();
            return;
        }
        Unsubscribe();
        // After the last level the player gets random ones, which need a network connection.
        bool canGoOn = Next != null ? LevelButtons.ActualState == LevelState.Available : ApplicationUtils.IsInternetConnection;
        if (canGoOn) ContinueWithAds();
        else ShowAlert(AlertMessageType.NoInternet);
    }

    private void ContinueWithAds() => LeaveToNext(Next, () => ShowInterstitial(AdsPlacements.win_continue, () =>
    {
        Analytics.StartSource = "continue";
        // After the tutorial the player hasn't chosen a difficulty yet.
        var difficulty = DevicePrefsManager.IsAbDifficultSelector && Next != null ? Next.Difficulty : Modes.DifficultySelectorState;
        Modes.PlayRequest(Next != null ? GameModeType.Default : GameModeType.Random, GameStartSource.Default, difficulty);
    }));
}

/// <summary>The view of the window after a level of the main ladder.</summary>
public sealed class WinWindowView : WinWindowViewBase
{
    private WinWindowView(Node window, WinFeatures features) : base(window, features)
    {
        LevelButton = LevelButton.Put(Page.Buttons, WinPage.MainButton, "chevron-right");
        MenuButton = Buttons.Secondary(Page.Buttons, "win_main", "home", WinPage.OtherButton);
        (LevelButton.Node.Name, MenuButton.Node.Name) = ("Next", "Menu");
    }

    public LevelButton LevelButton { get; }

    public SimpleButton MenuButton { get; }

    public static WinWindowView Build(Node window) => Build(window, WinFeatures.Find());

    public static WinWindowView Build(Node window, WinFeatures features) => new(window, features);

    /// <summary>Sets whether space is reserved for the menu button.</summary>
    public void ReserveMenuButton(bool isExpected) => MenuButton.Node.Active = isExpected;

    public override void SetButtons(bool isActiveLevelButton, bool isActiveMenuButton) =>
        ShowButtons((LevelButton.Node, isActiveLevelButton), (MenuButton.Node, isActiveMenuButton));
}
