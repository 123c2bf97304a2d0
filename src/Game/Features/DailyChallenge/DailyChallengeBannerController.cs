using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Updates the banner, also after midnight. A click opens today's next level, or the calendar if the day is complete.</summary>
internal sealed class DailyChallengeBannerController(
    DailyChallengeController controller, DailyChallengeAppStateSender game, TwinsightAnalytics analytics, DailyChallengeBanner view) : IMenuBanner
{
    private DateTime _shown;

    private bool IsDone => DailyChallengeConstants.IsComplete(Progress);

    private float Progress => controller.Data.GetProgressForDay(DailyChallengeTimeManager.Today);

    public void Show()
    {
        _shown = DailyChallengeTimeManager.Today;
        view.Show(_shown, Progress);
        game.Preload();
    }

    public void Hide() { }

    public void Subscribe()
    {
        controller.OnDateChanged += Show;
        view.Button.Subscribe(BannerClick);
        // A new day may have started while another window was open.
        if (_shown != DailyChallengeTimeManager.Today) Show();
    }

    public void Unsubscribe() => controller.OnDateChanged -= Show;

    private void BannerClick()
    {
        analytics.SendScreenAction("daily_banner", IsDone ? "calendar" : "gamescreen");
        if (!IsDone)
        {
            game.RequestLevelStart(DateHelper.Now, PlayClickSource.banner);
            return;
        }
        controller.Calendar.ResetSelectedMonthForBanner();
        controller.OpenCalendar(ShowCalendarPlacement.banner);
    }
}
