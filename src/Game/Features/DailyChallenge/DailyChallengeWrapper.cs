using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Provides the daily challenge to the menus.</summary>
public sealed class DailyChallengeWrapper(DailyChallengeController controller, DailyChallengeAppStateSender game, TwinsightAnalytics analytics)
    : IMenuDailyChallenge
{
    public IMenuBanner PutBanner(Node place) => new DailyChallengeBannerController(controller, game, analytics, DailyChallengeBanner.Put(place));

    public void OpenCalendar() => controller.OpenCalendar(ShowCalendarPlacement.start_screen);

    public void StartToday() => game.RequestLevelStart(DateHelper.Now, PlayClickSource.calendar);
}
