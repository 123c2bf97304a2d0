namespace Twinsight.DailyChallenge;

/// <summary>A page of the calendar: the month's cup, which fills up with each completed day, and the days.</summary>
public sealed class DailyChallengeCalendarMonthBehaviour : ListCell
{
    private const int DaysInWeek = 7, Cells = 6 * DaysInWeek;

    // The height of the weekday names, relative to the height of a day.
    private const float HeadPart = 0.27f;

    private const float PulseDelay = 0.005f, PulseSeconds = 0.8f;

    private readonly List<DailyChallengeCalendarDayBehaviour> _days = [];
    private readonly List<Text> _weekdays = [];
    private readonly Text _title, _count;
    private readonly ProgressBar _bar;
    private readonly Node _barRow, _card;
    private DailyChallengeCalendarMonthData? _data;
    private DailyChallengeCalendarDayBehaviour? _selected;
    private DateTime? _pendingStarDay;

    private DailyChallengeCalendarMonthBehaviour(Node page)
    {
        _title = Labels.Line(page, Measures.Of(TypeStyle.Display, phone: TypeStyle.Display.WithSize(28)), Words.Plain(""))
            .AsHeadline(ButtonColors.Teal.In(DailyThemeColorKey.text_calendar_title)).Fill();
        Cup = FillingCup.Put(page);
        _barRow = new Node("Progress", page);
        _barRow.Add(new Row { Spacing = Measures.Of(14, phone: 10), Align = new Vector2(0.5f) });
        _bar = ProgressBar.Put(_barRow, 0, ButtonColors.Honey.In(DailyThemeColorKey.day_progress_unlocked), Measures.Of(16, phone: 12),
            DailyThemeColorKey.day_progress_locked);
        _count = Labels.Line(_barRow, Measures.Of(TypeStyle.H2, phone: TypeStyle.H3), Words.Plain("")).In(DailyThemeColorKey.text_calendar_month_info);
        _card = Cards.Card(page, Measures.Of(32, phone: 24)).In(DailyThemeColorKey.back_calendar_month).Node;
        var weekday = WeekdayStyle.In(DailyThemeColorKey.text_calendar_day_short);
        for (int i = 0; i < DaysInWeek; i++) _weekdays.Add(Labels.Line(_card, weekday, Words.Plain("")).Fill());
        for (int i = 0; i < Cells; i++) _days.Add(DailyChallengeCalendarDayBehaviour.Put(_card, OnDayClick));
    }

    public FillingCup Cup { get; }

    /// <summary>The selected day; null if no day of the month can be played yet.</summary>
    public DailyChallengeCalendarDayData? SelectedDay => _selected?.Data;

    /// <summary>Called when the player selects a day, even if it is already selected.</summary>
    public Action? DaySelected { get; set; }

    public Button? SelectedButton => _selected?.Node.Get<Button>();

    /// <summary>The nodes of the days in this month.</summary>
    public IReadOnlyList<Node> Days => [.. _days.Select(static day => day.Node).Where(static day => day.Active)];

    private static TypeStyle WeekdayStyle => Measures.Of(TypeStyle.Small, phone: TypeStyle.Caption);

    private int Weeks => _data == null ? 5 : (_data.Days.Count + DaysInWeek - 1) / DaysInWeek;

    public static DailyChallengeCalendarMonthBehaviour Build(Node page) => page.Add(new DailyChallengeCalendarMonthBehaviour(page));

    /// <param name="cup">The picture of the cup, or null if it is not available.</param>
    /// <param name="awaited">The day whose star animation has not been played yet; it is not counted as completed.</param>
    public void SetData(DailyChallengeCalendarMonthData data, Picture? cup, DateTime? awaited)
    {
        (_data, _pendingStarDay, Cup.Picture) = (data, awaited is { } day && data.IsSameMonth(day) ? awaited : null, cup);
        _title.SetText(Words.Format($"month_{data.Month.Month:00}_year", data.Month.Year));
        int first = (int)DailyChallengeTimeManager.FirstDayOfWeek;
        for (int i = 0; i < DaysInWeek; i++) _weekdays[i].SetText($"dc_short_{(first + i) % DaysInWeek + 1}");
        UpdateDays();
        ShowCount(animated: false);
        Arrange();
    }

    public DailyChallengeCalendarDayBehaviour? FindDay(DateTime date) =>
        _days.Find(day => day.Data.State == DailyChallengeDayState.Day && day.Data.Date == date.Date);

    /// <summary>Selects a day of this month.</summary>
    public void Select(DateTime date)
    {
        if (FindDay(date) is not { } day || day == _selected) return;
        _selected?.Select(false);
        _selected = day;
        day.Select(true);
    }

    /// <summary>Called when the new star has reached its day: shows the day as completed and updates the cup.</summary>
    public void UpdateDayStateAfterStarAnimation()
    {
        if (_pendingStarDay is not { } date) return;
        _pendingStarDay = null;
        UpdateDays();
        ShowCount(animated: true);
        FindDay(date)?.PlayStarLanding();
    }

    /// <summary>Plays the pulse of all days, one shortly after the other.</summary>
    public IEnumerator<Wait> CupAnimation()
    {
        foreach (var day in _days)
        {
            yield return Wait.Seconds(PulseDelay);
            day.ShowWinAnimation(PulseSeconds);
        }
        yield return Wait.Seconds(PulseSeconds);
    }

    protected override void OnResize() => Arrange();

    private void UpdateDays()
    {
        if (_data == null) return;
        int selected = FindDayToSelect(_data);
        _selected = null;
        for (int i = 0; i < _days.Count; i++)
        {
            var day = i < _data.Days.Count ? _data.Days[i] : DailyChallengeCalendarDayData.Blank;
            _days[i].SetData(day, i == selected, day.Date == _pendingStarDay);
            if (i == selected) _selected = _days[i];
        }
    }

    /// <summary>Returns the index of the day that waits for its star; otherwise of the latest day left to play; otherwise of the latest day; or -1.</summary>
    private int FindDayToSelect(DailyChallengeCalendarMonthData month)
    {
        int latest = -1;
        for (int i = month.Days.Count - 1; i >= 0; i--)
        {
            var day = month.Days[i];
            if (day.State != DailyChallengeDayState.Day || day.IsLocked) continue;
            if (_pendingStarDay != null ? day.Date == _pendingStarDay : !day.IsComplete) return i;
            if (latest < 0) latest = i;
        }
        return latest;
    }

    private void ShowCount(bool animated)
    {
        if (_data == null) return;
        int done = _data.CompletedDays - (_pendingStarDay == null ? 0 : 1), all = _data.DayCount;
        float part = (float)done / all;
        _count.SetText(Words.Plain($"{Numbers.Text(done)}/{Numbers.Text(all)}"));
        if (animated) _bar.Value = part;
        else _bar.Show(part);
        Cup.Show(part, animated);
    }

    private void OnDayClick(DailyChallengeCalendarDayBehaviour day)
    {
        if (day != _selected) ClickSound.Play();
        Select(day.Data.Date);
        DaySelected?.Invoke();
    }

    private void Arrange()
    {
        if (Node.Width <= 0) return;
        var places = CalendarLayout.Of(Node.Size, Weeks);
        places.Title.Place(_title.Node);
        places.Cup.Place(Cup.Node);
        places.Bar.Place(_barRow);
        places.Card.Place(_card);
        for (int i = 0; i < DaysInWeek; i++)
        {
            _weekdays[i].FontSize = Math.Max(WeekdayStyle.Size, HeadPart * places.Day);
            _weekdays[i].Node.At(places.FirstDay.X + i * places.DayDistance.X - 4, places.FirstDay.Y - places.WeekdaysHeight, places.Day + 8, 22);
        }
        for (int i = 0; i < Cells; i++)
            _days[i].Node.At(places.FirstDay.X + i % DaysInWeek * places.DayDistance.X,
                places.FirstDay.Y + i / DaysInWeek * places.DayDistance.Y, places.Day, places.Day);
    }
}
