using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>The window after the first and the second level of a day, with buttons for the next level and the calendar.</summary>
public sealed class WinDcStagesWindowController : WinWindowControllerBase<WinDcStagesWindowView>
{
    private readonly DailyChallengeAppStateSender _daily = ProjectContext.Require<DailyChallengeAppStateSender>();

    public override string ScreenId => "WinScreenDC";

    protected override string Placement => "dc_stage";

    protected override void Celebrate()
    {
        int stage = Math.Clamp(_daily.CurrentProgress.Actual - 1, 1, DailyLevelProgress.LevelsCountInDays);
        _view.ShowDayProgress(_daily.CurrentDate, stage, DailyLevelProgress.LevelsCountInDays);
        base.Celebrate();
    }

    protected override void OnSubscribe()
    {
        _view.ContinueButton.Subscribe(Continue);
        _view.MenuButton.Subscribe(Menu);
    }

    private void Continue() => LeaveToNextIfAny(_daily.Next, () =>
    {
        Analytics.StartSource = "continue";
        _daily.Continue();
    });

    private void Menu() => LeaveWithoutFade("main", () => ProjectContext.Require<DailyChallengeController>().OpenCalendar(ShowCalendarPlacement.win_screen));
}

/// <summary>The view of the window after the first and the second level of a day.</summary>
public sealed class WinDcStagesWindowView : DailyWinView
{
    private WinDcStagesWindowView(Node window, WinFeatures features) : base(window, features, "win_nextstage")
    {
        MenuButton = Buttons.Secondary(Page.Buttons, "dc_nav_daily", "calendar", WinPage.OtherButton);
        MenuButton.Node.Name = "Menu";
    }

    public SimpleButton MenuButton { get; }

    public static WinDcStagesWindowView Build(Node window) => Build(window, WinFeatures.Find());

    public static WinDcStagesWindowView Build(Node window, WinFeatures features) => new(window, features);

    /// <summary>Shows how many levels of the day are won, and fills the star accordingly.</summary>
    public void ShowDayProgress(DateTime day, int stage, int all)
    {
        SetTitle(Words.Format("win_title_daily", stage, all));
        Page.LevelPlace.ShowIconAndText("calendar", GetDateText(day));
        SetDcProgress(stage, all);
    }

    public override void SetButtons(bool isActiveLevelButton, bool isActiveMenuButton) =>
        ShowButtons((ContinueButton.Node, isActiveLevelButton), (MenuButton.Node, isActiveMenuButton));
}
