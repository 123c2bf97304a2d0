/*
 * Shows the daily challenge on a fixed date with invented progress: the calendar, the flying star,
 * the cup popup, the tutorial, the win screens and the menu banner. The calendar pages go through
 * PutCalendar, which builds the view, sets its tabs, shows the months February to May from MonthOf
 * and subscribes last. The pages for a won day share PutDay, and the win pages take their features
 * and coins from WonPages.
 */
using Twinsight.DailyChallenge;

namespace Twinsight.Gallery;

/// <summary>The daily challenge with made-up progress: its calendar, its cups, and the screen after a won day.</summary>
internal static class DailyPages
{
    /// <summary>
    /// A fixed day keeps the pages the same whenever they are opened. It must lie in the last month
    /// that PutCalendar builds, as MonthOf locks the days after it.
    /// </summary>
    private static readonly DateTime Today = new(2024, 5, 15);

    [GalleryPage("daily-calendar")]
    public static void BuildCalendar(Node page, PageSteps steps)
    {
        // The calendar opens at index 3, which is May, so turning to index 2 leads to April.
        var view = PutCalendar(page);
        steps.Do("Go back to April", () => view.TurnTo(2, CalendarMoving.arrow_tap))
            .Check("April is visible", () => view.Month?.SelectedDay?.Date.Month == 4);
    }

    /// <summary>A month without completed days.</summary>
    [GalleryPage("daily-calendar-new")]
    public static void BuildNew(Node page) => PutCalendar(page, isNew: true);

    [GalleryPage("daily-star")]
    public static void BuildStar(Node page)
    {
        // Giving an awaited day also sets today's progress to 1 in the month's data, instead of
        // 0.5.
        var view = PutCalendar(page, Today);
        // Screen areas are shares of the page, so the 176 units are divided by the page size. On a
        // page 1000 wide the star starts between 0.25 and 0.426.
        var place = new ScreenArea(new Vector2(0.25f, 0.75f), new Vector2(0.25f, 0.75f) + new Vector2(176) / page.Size);
        view.StarFlyAnimationRoutine(place);
    }

    [GalleryPage("daily-cup")]
    public static void BuildCup(Node page)
    {
        // Index 1 is March, the one month in which all days are complete.
        var view = PutCalendar(page, index: 1);
        // Waits until the layout has placed the calendar's cup.
        Tween.Call(0.1, () =>
        {
            if (view.Month is not { } month) return;
            // The cup's area is measured before the cup is hidden in the next line, because the
            // popup needs it as the starting place.
            var cup = new DailyChallengeCupWindowSettings(new DateTime(2024, 3, 1), ScreenArea.Of(month.Cup.Node), () => month.Days);
            month.Cup.Node.Active = false;
            var popup = PutWindow(page, CupPopup.Build);
            popup.SetMonth(cup.Month);
            popup.Play(cup, CupOf(3), static () => { });
        }, page);
    }

    [GalleryPage("daily-tutorial", IsMirrored = false)]
    public static void BuildTutorial(Node page, PageSteps steps)
    {
        var manager = WindowsPage.Open(page);
        // The manager has to know how to build the tutorial window before Open asks for it.
        manager.AddUiSceneSettings(new UiSceneSettings().Add(DailyChallengeTutorialWindow.Build));
        var popup = manager.Open<DailyChallengeTutorialWindow, PagesSettings>(DailyChallengeTutorialWindow.Settings, isPopup: true);
        steps.Do("Go to the second page", () => popup.Snap(1)).Do("Go to the last page", () => popup.Snap(2));
    }

    [GalleryPage("daily-won-level")]
    public static void BuildStage(Node page)
    {
        var view = PutWindow(page, window => WinDcStagesWindowView.Build(window, WonPages.Features));
        view.ShowDayProgress(Today, 1, 3);
        WonPages.Show(view);
        WonPages.ShowCoins(view);
    }

    [GalleryPage("daily-won-day")]
    public static void BuildDay(Node page, PageSteps steps)
    {
        var view = PutDay(page, WonPages.Features);
        WonPages.ShowCoins(view);
        // The check holds only if the star lies within the page's height, from just below the top
        // edge to the bottom edge.
        steps.Do("Continue", () => view.FadeAroundStar(static _ => { }))
            .Check("The star is visible", () => ScreenArea.Of(view.Star.Node) is { Min.Y: > 0, Max.Y: <= 1 });
    }

    [GalleryPage("daily-won-day-plain")]
    public static void BuildDayPlain(Node page) => WonPages.ShowCoins(PutDay(page, new WinFeatures()));

    /// <summary>The banner before, between and after the day's levels, as a card and as a tile.</summary>
    [GalleryPage("daily-banner", IsScreen = false)]
    public static void BuildBanners(Node page)
    {
        AddBackground(page);
        float width = Measures.Of(296, phone: 220);
        for (int i = 0; i < 4; i++)
        {
            foreach (bool isTile in (ReadOnlySpan<bool>)[false, true])
            {
                var place = new Node("Place", page).At(isTile ? width + 32 : 16, 16 + i * 150, isTile ? 112 : width, isTile ? 112 : 134);
                // Gives 0, 1/3, 2/3 and 1. The float divisor matters: whole numbers would give 0
                // for the first three.
                DailyChallengeBanner.Put(place).Show(Today, i / 3f);
            }
        }
    }

    private static DailyChallengeWinScreenView PutDay(Node page, WinFeatures features)
    {
        var view = PutWindow(page, window => DailyChallengeWinScreenView.Build(window, features));
        view.SetDcProgress(3, 3);
        view.SetTitle(Words.Format("dc_complete_no_reward", Words.Format("month_12_day", 25)));
        view.Page.LevelPlace.ShowIconAndText("calendar", "daily_title");
        WonPages.Show(view);
        view.ShowOther(0, DemoPictures.Level(1));
        view.ShowOther(1, DemoPictures.Level(2));
        return view;
    }

    /// <summary>
    /// The index counts from February, so 0 is February and 3 is May. Both isNew and an awaited day
    /// change only the data of May.
    /// </summary>
    private static CalendarView PutCalendar(Node page, DateTime? awaited = null, int index = 3, bool isNew = false)
    {
        var view = PutWindow(page, CalendarView.Build);
        view.Tabs.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.DailyChallenge);
        view.Show([MonthOf(2), MonthOf(3), MonthOf(4), MonthOf(5, awaited != null, isNew)], index, CupOf, awaited);
        view.Subscribe();
        return view;
    }

    private static Picture? CupOf(int month) => Drawings.Get($"cups/cup-{month:00}");

    private static DailyChallengeCalendarMonthData MonthOf(int month, bool isTodayDone = false, bool isNew = false)
    {
        var days = new List<DailyChallengeCalendarDayData>();
        var first = new DateTime(2024, month, 1);
        // Fills the first week with blanks up to the weekday of the first. If the week starts on
        // Monday, May 2024 begins on a Wednesday and gets (3 - 1 + 7) % 7 = 2 blanks. Adding 7
        // keeps a Sunday, which is 0, from giving a negative count.
        for (int i = ((int)first.DayOfWeek - (int)DailyChallengeTimeManager.FirstDayOfWeek + 7) % 7; i > 0; i--) days.Add(DailyChallengeCalendarDayData.Blank);
        for (var day = first; day.Month == month; day = day.AddDays(1))
        {
            // March is full, and in February each day divisible by 4 is done. In April and May the
            // 6th is missed, the 11th is a third done and the rest are complete; today is half
            // done unless isTodayDone, and later days, or all days of a new month, have 0.
            float progress = month == 3 ? 1 : month == 2 ? day.Day % 4 == 0 ? 1 : 0
                : day > Today || isNew ? 0 : day == Today ? isTodayDone ? 1 : 0.5f : day.Day == 6 ? 0 : day.Day == 11 ? 1 / 3f : 1;
            days.Add(new DailyChallengeCalendarDayData(day, progress, DailyChallengeDayState.Day) { IsLocked = day > Today });
        }
        // Must agree with the progress above, where March is the only month filled on all its
        // days.
        bool isComplete = month == 3;
        return new DailyChallengeCalendarMonthData(first, days, isComplete, isComplete, isComplete);
    }
}
