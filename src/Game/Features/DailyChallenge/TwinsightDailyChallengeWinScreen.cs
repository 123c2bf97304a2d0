using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>The window after the last level of a day. Its star is full, and flies on into the calendar.</summary>
public sealed class TwinsightDailyChallengeWinScreen : WinWindowControllerBase<DailyChallengeWinScreenView>, IOpen<DailyChallengeWinScreenSettings>
{
    private DateTime _date;

    public override string ScreenId => "dc_win_screen";

    protected override string Placement => "dc";

    public void Open(DailyChallengeWinScreenSettings value) => _date = value.Date;

    protected override void Fill()
    {
        base.Fill();
        _view.SetTitle(Words.With("dc_complete_no_reward", DailyWinView.NameOf(_date)));
        _view.Page.Place.Say("calendar", "daily_title");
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
        var uids = ProjectContext.Require<UidResolver>();
        var levels = ProjectContext.Require<DailyProgressManager>().GetLevels(_date) ?? [];
        _view.ShowOthers([.. levels.SkipLast(1).Select(level => uids.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData))]);
    }

    private void Continue()
    {
        Unsubscribe();
        _view.Leave(star => ProjectContext.Require<DailyChallengeController>().OpenCalendar(ShowCalendarPlacement.win_screen, star));
    }
}

/// <summary>What is celebrated.</summary>
/// <param name="Date">The day that is complete.</param>
public sealed record DailyChallengeWinScreenSettings(DateTime Date);

/// <summary>What a player sees of the window after a day's last level.</summary>
public sealed class DailyChallengeWinScreenView : DailyWinView
{
    private const float SlideSeconds = 0.15f;

    private DailyChallengeWinScreenView(Node window, WinFeatures features) : base(window, features, "win_continue") { }

    public static DailyChallengeWinScreenView Build(Node window) => Build(window, WinFeatures.Find());

    public static DailyChallengeWinScreenView Build(Node window, WinFeatures features) => new(window, features);

    public override void SetButtons(bool isActiveLevelButton, bool isActiveMenuButton) => ShowButtons((ContinueButton.Node, isActiveLevelButton));

    /// <summary>Lets everything but the star vanish.</summary>
    /// <param name="then">Is told where the star is.</param>
    public void Leave(Action<ScreenPlace> then)
    {
        var star = Star.Node;
        // The calendar opens around the star at once: nobody looks at an empty page.
        Fade(() => then(ScreenPlace.Of(star)));
        star.MoveTo(Node);
        // The page may be scrolled so far that the star is not to be seen.
        float top = Node.Height / 2 - star.Height * 0.6f;
        if (star.LocalPosition.Y > top) star.LocalPositionYTo(top, SlideSeconds).Ease(Easing.OutCubic);
    }
}
