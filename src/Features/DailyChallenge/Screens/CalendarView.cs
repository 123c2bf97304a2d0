namespace Twinsight.DailyChallenge;

/// <summary>The content of the calendar window: a page for each month, arrows to turn the pages, and a button that plays the selected day.</summary>
public sealed class CalendarView : Component, IListSource
{
    private const float TurnSeconds = 0.2f, DarkRays = 0.5f, MinWheelNotch = 0.5f, WideRays = 420, SmallRays = 300;

    private static readonly Template Page = new("Month", page => DailyChallengeCalendarMonthBehaviour.Build(page));

    private readonly RecyclingList _list;
    private readonly SimpleButton _previous, _next;
    private readonly Node _body, _rays;
    private readonly AttentionPulse _pulse;
    private IReadOnlyList<DailyChallengeCalendarMonthData> _months = [];
    private Func<int, Picture?> _cups = static _ => null;
    private DateTime? _pendingStarDay;
    private StarFlight? _flight;
    private Vector2 _size;
    private float _dragStart;

    private CalendarView(Node body, RecyclingList list, Node rays, SimpleButton previous, SimpleButton next, SimpleButton play, TabBarController tabs)
    {
        (_body, _list, _rays, _previous, _next, Play, Tabs) = (body, list, rays, previous, next, play, tabs);
        _pulse = play.Node.Add(new AttentionPulse { Enabled = false });
        var drag = list.Node.Add(new DragListener());
        // A drag can also stop a page that is still moving. IsTurning blocks the arrows and keys until the drag ends.
        drag.DragStarted += () => (_dragStart, IsTurning) = (_list.Area.Scrolled.X, true);
        drag.DragEnded += EndDrag;
    }

    /// <summary>Raised with the new index and the kind of input when the calendar turns to another page.</summary>
    public event Action<int, CalendarMoving>? PageChanged;

    public SimpleButton Play { get; }

    public TabBarController Tabs { get; }

    /// <summary>The index of the current page.</summary>
    public int Index { get; private set; }

    /// <summary>Whether the pages are moving or being dragged.</summary>
    public bool IsTurning { get; private set; }

    public DailyChallengeCalendarMonthBehaviour? Month => _list.CellOf(Index) as DailyChallengeCalendarMonthBehaviour;

    int IListSource.Count => _months.Count;

    public static CalendarView Build(Node window)
    {
        var background = window.Add(new ScreenBackground
        {
            CoveredHeight = TabBar.Height,
            Animals = LandscapeAnimals.Reading,
            ContentWidth = Measures.MaxColumnWidth,
            GradientColors = (DailyThemeColorKey.bg_gradient_top, DailyThemeColorKey.bg_gradient_bottom),
            DiscColor = DailyThemeColorKey.bg_gradient_top_transparent,
        });
        var safe = new Node("Safe", window).Stretch();
        safe.Add(new SafeAreaContent());
        var body = new Node("Body", safe).Stretch(bottom: TabBar.Height);
        var rays = Rays.Put(body, Measures.Of(WideRays, phone: SmallRays), DailyThemeColorKey.back_calendar_cup, background).Node;
        var pages = new Node("Months", body).Stretch();
        var area = pages.Add(new PagesArea());
        var previous = Buttons.Round(body, "chevron-left", DailyThemeColorKey.calendar_arrow);
        var next = Buttons.Round(body, "chevron-right", DailyThemeColorKey.calendar_arrow);
        var play = Buttons.Primary(body, "common_play", "play", ButtonSize.Play).InDailyColors();
        var tabs = TabBar.Put(window, DailyChallengeColors.Tabs, (TabBarButtonType.Main, "home", "main_title"), (TabBarButtonType.DailyChallenge, "calendar", "daily_title"));
        var view = new CalendarView(body, pages.Add(new RecyclingList()), rays, previous, next, play, tabs);
        area.TurnPage = view.TryTurnPage;
        return view;
    }

    /// <param name="cups">Returns the picture of a month's cup; the argument is the month, from 1.</param>
    /// <param name="awaited">The day whose star animation has not been played yet.</param>
    public void Show(IReadOnlyList<DailyChallengeCalendarMonthData> months, int index, Func<int, Picture?> cups, DateTime? awaited = null)
    {
        (_months, _cups, _pendingStarDay, IsTurning) = (months, cups, awaited, false);
        Index = Math.Clamp(index, 0, Math.Max(0, months.Count - 1));
        _size = _body.Size;
        _list.Source = this;
        _list.JumpTo(Index);
        UpdateArrowsAndRays(seconds: 0);
    }

    public void Subscribe()
    {
        _pulse.Enabled = true;
        _previous.Subscribe(() => TurnBy(-1, CalendarMoving.arrow_tap));
        _next.Subscribe(() => TurnBy(1, CalendarMoving.arrow_tap));
    }

    public void Unsubscribe()
    {
        _pulse.Enabled = false;
        Tabs.Unsubscribe();
    }

    /// <summary>Turns to a page. An index outside the calendar turns back to the nearest page.</summary>
    public void TurnTo(int index, CalendarMoving by)
    {
        if (IsTurning) return;
        index = Math.Clamp(index, 0, Math.Max(0, _months.Count - 1));
        bool isNew = index != Index;
        (Index, IsTurning) = (index, true);
        var focus = App.Current.Input.Focus;
        foreach (var cell in _list.Cells) UpdateInteractable(cell, cell.Index);
        UpdateArrowsAndRays(TurnSeconds);
        _list.JumpTo(index, seconds: TurnSeconds, ease: Easing.Linear, done: () =>
        {
            IsTurning = false;
            // Move the keyboard focus to the new page, also if it was on an arrow that is disabled now.
            if (focus is { IsVisible: true, Control: null or { IsInteractable: false } }) focus.Set(Month?.SelectedButton);
        });
        if (isNew) PageChanged?.Invoke(index, by);
    }

    /// <summary>Plays the animation of the new star, which flies from <paramref name="from"/> to its day.</summary>
    public Routine StarFlyAnimationRoutine(ScreenArea from)
    {
        _flight = StarFlight.Create(Node, from);
        return _flight.Run(_flight.Fly(() => _pendingStarDay is { } date ? Month?.FindDay(date)?.Node : null, CompletedStarFlyAnimation));
    }

    /// <summary>Ends the star animation and shows the star on its day.</summary>
    public void CompletedStarFlyAnimation()
    {
        if (_flight.IsAlive()) _flight.Node.Destroy();
        _pendingStarDay = null;
        Month?.UpdateDayStateAfterStarAnimation();
    }

    float IListSource.SizeOf(int index) => _list.Node.Width;

    ListCell IListSource.CellFor(int index, RecyclingList list)
    {
        var month = (DailyChallengeCalendarMonthBehaviour)list.Take(Page);
        month.SetData(_months[index], _cups(_months[index].Month.Month), _pendingStarDay);
        UpdateInteractable(month, index);
        month.DaySelected = FocusPlayButton;
        return month;
    }

    protected override void OnEnable() => OnResize();

    protected override void OnResize()
    {
        if (_body.Width <= 0) return;
        var places = CalendarLayout.Of(_body.Size);
        Play.At(places.Play.Left, places.Play.Top, places.Play.Width, places.Play.Height);
        _previous.At(places.PreviousArrow.X, places.PreviousArrow.Y);
        _next.At(places.NextArrow.X, places.NextArrow.Y);
        _rays.Anchor = new Vector2(0, 1);
        _rays.Offset = places.Cup.Middle * new Vector2(1, -1);
        if (_months.Count == 0 || _size == _body.Size) return;
        _size = _body.Size;
        // The star would fly to the old position of its day.
        if (_flight.IsAlive()) CompletedStarFlyAnimation();
        var selected = Month?.SelectedDay?.Date;
        _list.Reload();
        _list.JumpTo(Index);
        if (selected is { } date) Month?.Select(date);
        IsTurning = false;
    }

    private void TurnBy(int by, CalendarMoving how) => TurnTo(Index + by, how);

    /// <summary>Moves the keyboard focus to the play button after a day was selected with the keyboard.</summary>
    private void FocusPlayButton()
    {
        if (App.Current.Input.Focus is { IsVisible: true } focus) focus.Set(Play.Button);
    }

    /// <summary>Turns one page; returns false if there is no page in that direction.</summary>
    private bool TryTurnPage(int by)
    {
        if (IsTurning) return true;
        if (Index + by < 0 || Index + by >= _months.Count) return false;
        TurnBy(by, CalendarMoving.swipe);
        return true;
    }

    /// <summary>Makes only the days of the current page interactive.</summary>
    private void UpdateInteractable(ListCell month, int index) => month.Node.GetOrAdd<Group>().Interactable = index == Index;

    /// <summary>Turns one page in the direction of the drag, counted from the nearest page at its start; without movement, returns to that page.</summary>
    private void EndDrag()
    {
        float way = _list.Area.Scrolled.X - _dragStart;
        IsTurning = false;
        TurnTo((int)MathF.Round(_dragStart / _list.Node.Width) + MathF.Sign(way), CalendarMoving.swipe);
    }

    /// <summary>Hides the arrows that have no page to turn to, and brightens the rays behind a completed month.</summary>
    private void UpdateArrowsAndRays(float seconds)
    {
        Fade(_previous, Index > 0, seconds);
        Fade(_next, Index < _months.Count - 1, seconds);
        Fade(_rays, _months.Count > 0 && _months[Index].IsCompletedMonth ? 1 : DarkRays, TurnSeconds).Ease(Easing.InOutSine);
    }

    private static void Fade(SimpleButton arrow, bool isSeen, float seconds)
    {
        var group = arrow.Node.GetOrAdd<Group>();
        group.CatchesInput = group.Interactable = isSeen;
        Fade(arrow.Node, isSeen ? 1 : 0, seconds);
    }

    private static Tween Fade(Node node, float alpha, float seconds)
    {
        var group = node.GetOrAdd<Group>();
        App.Current.Tweens.Stop(group);
        return group.AlphaTo(alpha, seconds);
    }

    /// <summary>A scroll area in which the wheel and the arrow keys turn one page at a time.</summary>
    private sealed class PagesArea : ScrollArea
    {
        public PagesArea() => (Horizontal, Vertical, Inertia, Margin) = (true, false, false, 0);

        /// <summary>Turns one page forward or back; returns false if there is none.</summary>
        public Func<int, bool> TurnPage { get; set; } = static _ => false;

        public override bool OnWheel(Pointer pointer, Vector2 notches)
        {
            bool isMirrored = Node.ToWorld.M11 < 0;
            float way = notches.X == 0 ? -notches.Y : isMirrored ? -notches.X : notches.X;
            return MathF.Abs(way) < MinWheelNotch || TurnPage(MathF.Sign(way));
        }
    }
}
