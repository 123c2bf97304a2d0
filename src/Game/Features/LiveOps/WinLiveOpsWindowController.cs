using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>The window after a picture of a live event, with buttons for the next picture of the event level and for the event's screen.</summary>
public sealed class WinLiveOpsWindowController : WinWindowControllerBase<WinLiveOpsWindowView>
{
    private readonly LevelsButtonController _levelButtons = ProjectContext.Require<LevelsButtonController>();
    private readonly LiveOpsController _liveOps = ProjectContext.Require<LiveOpsController>();
    private readonly LiveOpsProgressManager _levels = ProjectContext.Require<LiveOpsProgressManager>();

    public override string ScreenId => "WinScreenLiveOps";

    protected override string Placement => "liveops";

    /// <summary>The number of the won picture in its event level, from 1.</summary>
    private int Number => (_levels.Actual?.v ?? 0) + 1;

    private bool IsLast => Number >= _levels.CurrentTotal;

    protected override void Fill()
    {
        base.Fill();
        _view.SetTitle(_levels.CurrentTotal == 1 ? "event_winscrn_title" : Words.Format("win_title_daily", Number, _levels.CurrentTotal));
        _levelButtons.SetButton(_view.LevelButton, ELevelButtonPlacement.Win);
        if (_liveOps.GetIcon(withBack: false) is { } icon) _view.Page.LevelPlace.ShowIconAndText(icon, nameof(LiveOpsLKeys.liveops_title));
        ShowAwardProgress();
    }

    protected override void OnSubscribe()
    {
        _view.LevelButton.Subscribe(Continue);
        _view.MenuButton.Subscribe(Menu);
    }

    protected override void OnUnsubscribe() => _view.LevelButton.UnsubscribeAll();

    protected override void OnHide(bool playAnimation, Action? onComplete)
    {
        _levelButtons.RemoveButton();
        base.OnHide(playAnimation, onComplete);
    }

    // After the last picture, both buttons would lead to the event's screen.
    protected override void ShowButtons() => ShowButtons(true, !IsLast);

    /// <summary>Shows the progress from the last award to the next one, counted in pictures.</summary>
    private void ShowAwardProgress()
    {
        if (_liveOps.CurrentEvent is not { } current || current.Implementation.FindAward(isJustDone: IsLast) is not { } award) return;
        int pictures = Math.Max(1, _levels.CurrentTotal), won = award.Done * pictures + (IsLast ? 0 : Number);
        _view.ShowAwardProgress(award.Count * pictures, won, _liveOps.GetCustomAward(award.Grade), isPostcard: current.EventType == LiveOpsEventType.postcard);
    }

    private void Continue()
    {
        if (IsLast)
        {
            Report("continue");
            Menu();
            return;
        }
        var game = ProjectContext.Require<LiveOpsAppStateSender>();
        LeaveToNextIfAny(game.Next, () =>
        {
            ProjectContext.Require<Trash>().IsFromGame = false;
            game.RequestContinueGame();
        });
    }

    /// <summary>Returns to the menu scene, which then opens the event's screen.</summary>
    private void Menu()
    {
        ProjectContext.Require<Trash>().IsFromGame = false;
        LeaveToMenu();
    }
}

/// <summary>The view of the window after a picture of a live event, in the event's colours.</summary>
public sealed class WinLiveOpsWindowView : WinWindowViewBase
{
    private const float Paler = 0.78f, AwardSize = 84, PostcardTilt = 4, PostcardRim = 4;

    private WinLiveOpsWindowView(Node window, WinFeatures features, SKColor top, SKColor bottom) : base(window, features, CreateBackgroundColors(top, bottom))
    {
        SetComboProgressActive(false);
        // Golden rays would look beige on an event's blue background.
        Page.Rays.WithColor(SKColors.White);
        Page.Title.Node.GetOrAdd<Headline>().Colors = Headline.CreateColors(top);
        LevelButton = LevelButton.Put(Page.Buttons, WinPage.MainButton, "chevron-right");
        MenuButton = Buttons.Secondary(Page.Buttons, "game_event", "flag", WinPage.OtherButton);
        (LevelButton.Node.Name, MenuButton.Node.Name) = ("Next", "Menu");
    }

    public LevelButton LevelButton { get; }

    public SimpleButton MenuButton { get; }

    public static WinLiveOpsWindowView Build(Node window)
    {
        var (top, bottom) = ProjectContext.Require<LiveOpsController>().GetMainColors();
        return Build(window, WinFeatures.Find(), top, bottom);
    }

    public static WinLiveOpsWindowView Build(Node window, WinFeatures features, SKColor top, SKColor bottom) => new(window, features, top, bottom);

    /// <summary>Shows how many pictures are won on the way to the next award.</summary>
    /// <param name="isPostcard">Whether the award is a postcard, which is shown as a framed picture instead of a medal.</param>
    public void ShowAwardProgress(int count, int won, Picture? award, bool isPostcard)
    {
        var steps = WinSteps.Put(Page.Bar);
        var prize = isPostcard ? Print.Put(steps.Prize, award, PostcardRim * WinPage.Scale).Node : new Node("Award", steps.Prize);
        (prize.Size, prize.Rotation) = (new Vector2(AwardSize * WinPage.Scale), isPostcard ? PostcardTilt : 0);
        if (!isPostcard) prize.Add(new Image(award) { Fit = PictureFit.Inside, CatchesInput = false });
        steps.Show(count, won - 1, won);
    }

    public override void SetButtons(bool isActiveLevelButton, bool isActiveMenuButton) =>
        ShowButtons((LevelButton.Node, isActiveLevelButton), (MenuButton.Node, isActiveMenuButton));

    /// <summary>Returns the event's colours, swapped and lightened so that texts on them are readable; null without an event.</summary>
    private static BackgroundColors? CreateBackgroundColors(SKColor top, SKColor bottom) => top.Alpha == 0 ? null : new BackgroundColors(
        bottom.Mix(SKColors.White, Paler), top.Mix(SKColors.White, Paler - 0.1f));
}
