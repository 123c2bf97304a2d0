using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>The window after the last level of a day. Its full star flies into the calendar.</summary>
public sealed class TwinsightDailyChallengeWinScreen : WinWindowControllerBase<DailyChallengeWinScreenView>, IOpen<DailyChallengeWinScreenSettings>
{
    private DateTime _date;

    public override string ScreenId => "dc_win_screen";

    protected override string Placement => "dc";

    public void Open(DailyChallengeWinScreenSettings value) => _date = value.Date;

    protected override void Fill()
    {
        base.Fill();
        _view.SetTitle(Words.Format("dc_complete_no_reward", DailyWinView.GetDateText(_date)));
        _view.Page.LevelPlace.ShowIconAndText("calendar", "daily_title");
        ShowOthers();
    }

    protected override void Celebrate()
    {
        PlaybackController.PlaySound(DailyChallengeSoundType.CupScreenAnimation);
        _view.Page.Celebrate();
        _view.SetDcProgress(DailyLevelProgress.LevelsCountInDays, DailyLevelProgress.LevelsCountInDays);
        ShowCoins();
    }

    protected override void OnSubscribe()
    {
        _view.ContinueButton.Subscribe(Continue);
    }

    private void ShowOthers()
    {
        var paths = ProjectContext.Require<UidResolver>();
        var levels = ProjectContext.Require<DailyProgressManager>().GetLevels(_date) ?? [];
        _view.ShowOthers([.. levels.SkipLast(1).Select(level => paths.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData))]);
    }

    private void Continue()
    {
        Unsubscribe();
        _view.FadeAroundStar(star => ProjectContext.Require<DailyChallengeController>().OpenCalendar(ShowCalendarPlacement.win_screen, star));
    }
}

/// <summary>The settings of the window after the last level of a day.</summary>
/// <param name="Date">The completed day.</param>
public sealed record DailyChallengeWinScreenSettings(DateTime Date);

/// <summary>The view of the window after the last level of a day.</summary>
public sealed class DailyChallengeWinScreenView : DailyWinView
{
    private const float SlideSeconds = 0.15f;

    private DailyChallengeWinScreenView(Node window, WinFeatures features) : base(window, features, "win_continue") { }

    public static DailyChallengeWinScreenView Build(Node window) => Build(window, WinFeatures.Find());

    public static DailyChallengeWinScreenView Build(Node window, WinFeatures features) => new(window, features);

    public override void SetButtons(bool isActiveLevelButton, bool isActiveMenuButton) => ShowButtons((ContinueButton.Node, isActiveLevelButton));

    /// <summary>Fades out everything except the star.</summary>
    /// <param name="then">Called with the position of the star on the screen.</param>
    public void FadeAroundStar(Action<ScreenArea> then)
    {
        var star = Star.Node;
        // Open the calendar immediately after the fade, so that the player doesn't see an empty page.
        Fade(() => then(ScreenArea.Of(star)));
        star.MoveTo(Node);
        // If the page is scrolled, the star may be outside the visible area.
        float top = Node.Height / 2 - star.Height * 0.6f;
        if (star.LocalPosition.Y > top) star.LocalPositionYTo(top, SlideSeconds).Ease(Easing.OutCubic);
    }
}
