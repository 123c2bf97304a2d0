namespace Twinsight.DailyChallenge;

/// <summary>The calendar window, in which the player selects a day. The animations for new stars and cups play before it accepts input.</summary>
public sealed class DailyChallengeCalendarWindow(CalendarView view) : AbstractWindowViewController, IOpen<DailyChallengeCalendarWindowSettings>, IShowAnimation
{
    // The cup must be back on its page before the popup that shows it closes.
    private const float CupAwaySeconds = 0.6f;

    private static readonly TabBarButtonType[] TabButtons = [TabBarButtonType.Main, TabBarButtonType.DailyChallenge];

    private readonly DailyChallengeController _dailyChallenge = ProjectContext.Require<DailyChallengeController>();
    private ScreenArea? _star;
    private bool _isCelebrating;
    private DateTime _today;

    public override string ScreenId => "dc_calendar";

    public static DailyChallengeCalendarWindow Build(Node window) => new(window.Add(CalendarView.Build(window)));

    public void Open(DailyChallengeCalendarWindowSettings value) => _star = value.StarCorners;

    public void PlayShow(Action showLogic, Action onComplete)
    {
        showLogic();
        var (star, won) = (_star, _dailyChallenge.Calendar.CompletedLevelDate);
        // Cleared so that the animation plays only once.
        (_star, _dailyChallenge.Calendar.CompletedLevelDate) = (null, null);
        if (star == null) won = null;
        ShowMonths(won);
        Run(UpdateDataAndShowAnimations(won == null ? null : star, onComplete));
    }

    protected override void OnInit()
    {
        view.PageChanged += (index, by) =>
        {
            _dailyChallenge.Calendar.OpeningMonthIndex = index;
            // The arrow buttons play their own click sound.
            if (by != CalendarMoving.arrow_tap) ClickSound.Play();
            DailyChallengeAnalytics.DailyChallengeMonthShow(_dailyChallenge.Calendar.Months[index].Month, by);
        };
    }

    // Set each time, because another tab is selected if the player left through it.
    protected override void Fill() => view.Tabs.SetButtons(TabButtons, TabBarButtonType.DailyChallenge);

    protected override void ShowLogic(Action? onComplete)
    {
        _dailyChallenge.Calendar.OnCalendarDataChanged += OnCalendarDataChanged;
        base.ShowLogic(onComplete);
    }

    protected override void HideLogic(Action? onComplete)
    {
        _dailyChallenge.Calendar.OnCalendarDataChanged -= OnCalendarDataChanged;
        _isCelebrating = false;
        view.CompletedStarFlyAnimation();
        base.HideLogic(onComplete);
    }

    protected override void OnSubscribe()
    {
        view.Subscribe();
        view.Play.Subscribe(Play);
        view.Tabs.Subscribe(_dailyChallenge.Game.OnTabBarClick, ClickSound.Play);
        _manager.OnEscape = _dailyChallenge.Game.OnBackEscape;
        if (!_isCelebrating) _dailyChallenge.OnCalendarSubscribe();
    }

    protected override void OnUnsubscribe() => view.Unsubscribe();

    protected override void OnDestroy()
    {
        _dailyChallenge.Calendar.OnCalendarDataChanged -= OnCalendarDataChanged;
        base.OnDestroy();
    }

    private void Play()
    {
        if (!view.IsTurning && view.Month?.SelectedDay is { } day) _dailyChallenge.Game.RequestLevelStart(day.Date, PlayClickSource.calendar);
    }

    private void ShowMonths(DateTime? awaited)
    {
        _today = DailyChallengeTimeManager.Today;
        view.Show(_dailyChallenge.Calendar.Months, _dailyChallenge.Calendar.OpeningMonthIndex, _dailyChallenge.Cups.LoadQvrCupSprite, awaited);
        DailyChallengeAnalytics.DailyChallengeMonthShow(_dailyChallenge.Calendar.Months[view.Index].Month, CalendarMoving.show_calendar);
    }

    private void OnCalendarDataChanged()
    {
        // The running animation already shows the new data.
        if (_isCelebrating) return;
        ShowMonths(awaited: null);
        if (!IsSubscribed || _dailyChallenge.Calendar.MonthIndicesForAnimation.Count == 0) return;
        Unsubscribe();
        Run(UpdateDataAndShowAnimations(star: null, Subscribe));
    }

    /// <summary>Plays the star animation, then shows the cups of completed months, latest first.</summary>
    private IEnumerator<Wait> UpdateDataAndShowAnimations(ScreenArea? star, Action onComplete)
    {
        _isCelebrating = true;
        if (star is { } place)
        {
            PlaybackController.PlaySound(DailyChallengeSoundType.StarFlyAnimation);
            yield return Wait.For(view.StarFlyAnimationRoutine(place));
        }
        yield return Wait.EndOfFrame;
        // The tutorial opens next. Give it a frame of its own, unless this one has time left.
        if (!App.Current.Clock.HasTimeLeft) yield return Wait.EndOfFrame;
        bool isOpen = false;
        foreach (int i in _dailyChallenge.Calendar.MonthIndicesForAnimation.Reverse())
        {
            // The calendar accepts input again after each cup popup; block it until the next animation ends.
            if (isOpen) yield return Wait.Until(() => IsSubscribed);
            Unsubscribe();
            view.TurnTo(i, CalendarMoving.show_calendar);
            yield return Wait.Until(() => !view.IsTurning);
            if (view.Month is not { } page) continue;
            PlaybackController.PlaySound(DailyChallengeSoundType.CalendarMonthAnimation);
            yield return Wait.For(page.Run(page.CupAnimation()));
            // The window manager can't open another window while this one is still opening.
            if (!isOpen) onComplete();
            isOpen = true;
            yield return Wait.EndOfFrame;
            var cup = OpenCupWindow(_dailyChallenge.Calendar.Months[i], page);
            yield return Wait.Seconds(CupAwaySeconds);
            page.Cup.Node.Active = true;
            yield return Wait.Until(() => !cup.IsShown);
        }
        _isCelebrating = false;
        // A change of date was ignored during the animations.
        if (_today != DailyChallengeTimeManager.Today) ShowMonths(awaited: null);
        if (!isOpen) onComplete();
        else if (IsSubscribed) _dailyChallenge.OnCalendarSubscribe();
    }

    private DailyChallengeCupWindow OpenCupWindow(DailyChallengeCalendarMonthData month, DailyChallengeCalendarMonthBehaviour page)
    {
        _dailyChallenge.Data.UpdateAwardStateForMonth(month.Month, true);
        DailyChallengeAnalytics.DailyChallengeCupGot(_dailyChallenge.Data.GetCompletedCupsCount(), month.Month);
        var settings = new DailyChallengeCupWindowSettings(month.Month, ScreenArea.Of(page.Cup.Node), () => view.Month?.Days ?? []);
        page.Cup.Node.Active = false;
        return _manager.Open<DailyChallengeCupWindow, DailyChallengeCupWindowSettings>(settings, isPopup: true);
    }
}

/// <summary>The arguments for opening the calendar.</summary>
/// <param name="StarCorners">The position from which the new star flies to its day; null for no animation.</param>
public sealed record DailyChallengeCalendarWindowSettings(ScreenArea? StarCorners = null);
