using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>The daily challenge as the menus know it.</summary>
public sealed class DailyChallengeWrapper(DailyChallengeController controller, DailyChallengeAppStateSender game, TwinsightAnalytics analytics)
    : IMenuDailyChallenge
{
    public IMenuBanner PutBanner(Node place) => new Banner(this, controller, analytics, DailyChallengeBanner.Put(place));

    public void OpenCalendar() => controller.OpenCalendar(ShowCalendarPlacement.start_screen);

    public void StartToday() => StartToday(PlayClickSource.calendar);

    private void StartToday(PlayClickSource source) => game.RequestLevelStart(DateHelper.Now, source);

    private void Preload() => game.Preload();

    /// <summary>Follows today, also past midnight.</summary>
    private sealed class Banner(DailyChallengeWrapper daily, DailyChallengeController controller, TwinsightAnalytics analytics, DailyChallengeBanner view)
        : IMenuBanner
    {
        public bool IsDone => DailyChallengeConstants.IsComplete(Progress);

        public bool IsBegun => Progress > 0 && !IsDone;

        public DateTime Ends => DailyChallengeTimeManager.Today.AddDays(1);

        private float Progress => controller.Data.GetProgressForDay(DailyChallengeTimeManager.Today);

        public void Show()
        {
            view.Show(DailyChallengeTimeManager.Today, Progress);
            daily.Preload();
        }

        public void Hide() { }

        public void Subscribe()
        {
            controller.OnDateChanged += Show;
            view.Button.Subscribe(Click);
        }

        public void Unsubscribe() => controller.OnDateChanged -= Show;

        private void Click()
        {
            analytics.SendScreenAction("daily_banner", IsDone ? "calendar" : "gamescreen");
            if (!IsDone)
            {
                daily.StartToday(PlayClickSource.banner);
                return;
            }
            controller.Calendar.ResetSelectedMonthForBanner();
            controller.OpenCalendar(ShowCalendarPlacement.banner);
        }
    }
}
