/*
 * Sends calendar requests to the controller and level starts to the sender.
 */
using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Provides the daily challenge to the menus.</summary>
public sealed class DailyChallengeWrapper(DailyChallengeController dailyChallenge, DailyChallengeAppStateSender game, TwinsightAnalytics analytics)
    : IMenuDailyChallenge
{
    public IMenuBanner PutBanner(Node place) => new DailyChallengeBannerController(dailyChallenge, game, analytics, DailyChallengeBanner.Put(place));

    public void OpenCalendar() => dailyChallenge.OpenCalendar(ShowCalendarPlacement.start_screen);

    /// <summary>
    /// Ignored while another start is pending; a day that is already completed starts again from
    /// its first level.
    /// </summary>
    public void StartTodaysLevel() => game.RequestLevelStart(DateHelper.Now, PlayClickSource.calendar);
}
