using Twinsight.DailyChallenge;

namespace Twinsight.Gallery;

/// <summary>The daily challenge with a made-up record: its calendar, its cups, and what follows a won day.</summary>
internal static class DailyPages
{
    private static readonly DateTime Today = new(2024, 5, 15);

    [GalleryPage("daily-calendar")]
    public static void BuildCalendar(Node page, PageSteps steps)
    {
        var view = PutCalendar(page);
        steps.Do("Turn back", () => view.TurnTo(2, CalendarMoving.arrow_tap))
            .Check("April is there", () => view.Month?.SelectedDay?.Date.Month == 4);
    }

    [GalleryPage("daily-star")]
    public static void BuildStar(Node page)
    {
        var view = PutCalendar(page, Today);
        var place = new ScreenPlace(new Vector2(0.25f, 0.75f), new Vector2(0.25f, 0.75f) + new Vector2(176) / page.Size);
        view.FlyStar(place);
    }

    [GalleryPage("daily-cup")]
    public static void BuildCup(Node page)
    {
        var view = PutCalendar(page, index: 1);
        App.Current.Layout.Now(page);
        if (view.Month is not { } month) return;
        var cup = new DailyChallengeCupWindowSettings(new DateTime(2024, 3, 1), ScreenPlace.Of(month.Cup.Node), month.Stars);
        month.Cup.Node.Active = false;
        var popup = PutWindow(page, CupPopup.Build);
        popup.Say(cup.Month);
        popup.Play(cup, CupOf(3), static () => { });
    }

    [GalleryPage("daily-tutorial", IsMirrored = false)]
    public static void BuildTutorial(Node page)
    {
        var manager = WindowsPage.Open(page);
        manager.AddUiSceneSettings(new UiSceneSettings().Add(DailyChallengeTutorialWindow.Build));
        manager.Open<DailyChallengeTutorialWindow, PagesSettings>(DailyChallengeTutorialWindow.Settings, isPopup: true);
    }

    private static CalendarView PutCalendar(Node page, DateTime? awaited = null, int index = 3)
    {
        var view = PutWindow(page, CalendarView.Build);
        view.Tabs.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.DailyChallenge);
        view.Show([MonthOf(2), MonthOf(3), MonthOf(4), MonthOf(5, awaited != null)], index, CupOf, awaited);
        view.Subscribe();
        return view;
    }

    private static Picture? CupOf(int month) => Icons.Get($"cup-{month:00}");

    private static DailyChallengeCalendarMonthData MonthOf(int month, bool isTodayDone = false)
    {
        var days = new List<DailyChallengeCalendarDayData>();
        var first = new DateTime(2024, month, 1);
        for (int i = ((int)first.DayOfWeek - (int)DailyChallengeTimeManager.FirstDayOfWeek + 7) % 7; i > 0; i--) days.Add(DailyChallengeCalendarDayData.Blank);
        for (var day = first; day.Month == month; day = day.AddDays(1))
        {
            float progress = month == 3 ? 1 : month == 2 ? day.Day % 4 == 0 ? 1 : 0
                : day > Today ? 0 : day == Today ? isTodayDone ? 1 : 0.5f : day.Day == 6 ? 0 : day.Day == 11 ? 1 / 3f : 1;
            days.Add(new DailyChallengeCalendarDayData(day, progress, DailyChallengeDayState.Day) { IsLocked = day > Today });
        }
        bool isComplete = month == 3;
        return new DailyChallengeCalendarMonthData(first, days, isComplete, isComplete, isComplete);
    }
}
