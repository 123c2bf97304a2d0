using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>The daily challenge as the menus know it.</summary>
public sealed class DailyChallengeWrapper(DailyChallengeController controller, DailyChallengeAppStateSender game) : IMenuDailyChallenge
{
    public IMenuBanner PutBanner(Node place) => new Banner();

    public void OpenCalendar()
    {
        controller.Calendar.ResetSelectedMonthForBanner();
        controller.OpenCalendar(ShowCalendarPlacement.banner);
    }

    public void StartToday() => game.RequestLevelStart(DateHelper.Now, PlayClickSource.banner);

    private sealed class Banner : IMenuBanner
    {
        public void Show() { }

        public void Hide() { }

        public void Subscribe() { }

        public void Unsubscribe() { }
    }
}
