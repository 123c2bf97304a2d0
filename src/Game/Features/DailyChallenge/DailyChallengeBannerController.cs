using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Updates the banner, also after midnight. A click opens today's next level, or the calendar if the day is complete.</summary>
internal sealed class DailyChallengeBannerController(
    DailyChallengeController dailyChallenge, DailyChallengeAppStateSender game, TwinsightAnalytics analytics, DailyChallengeBanner view) : IMenuBanner
{
    private DateTime _shown;

    private bool IsDone => DailyChallengeConstants.IsComplete(Progress);

    private float Progress => dailyChallenge.Data.GetProgressForDay(DailyChallengeTimeManager.Today);

    public void Show()
    {
        _shown = DailyChallengeTimeManager.Today;
        view.Show(_shown, Progress);
        game.Preload();
    }

    public void Hide() { }

    public void Subscribe()
    {
        dailyChallenge.OnDateChanged += Show;
        view.Button.Subscribe(BannerClick);
        // A new day may have started while another window was open.
        if (_shown != DailyChallengeTimeManager.Today) Show();
    }

    public void Unsubscribe() => dailyChallenge.OnDateChanged -= Show;

    private void BannerClick()
    {
        analytics.SendScreenAction("daily_banner", IsDone ? "calendar" : "gamescreen");
        if (!IsDone)
        {
            game.RequestLevelStart(DateHelper.Now, PlayClickSource.banner);
            return;
        }
        dailyChallenge.Calendar.ResetSelectedMonthForBanner();
        dailyChallenge.OpenCalendar(ShowCalendarPlacement.banner);
    }
}
