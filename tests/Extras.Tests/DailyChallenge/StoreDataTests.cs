/*
 * Builds a record in the older format, stores it, converts it and reads it through the current
 * controller. A second test follows the rule for when a level needs an ad, using fixed dates
 * instead of the clock.
 */
using Twinsight.DailyChallenge;

namespace Twinsight.Extras.Tests;

public sealed class StoreDataTests : IDisposable
{
    private readonly Headless _game = new(); // the date is 15 May 2026

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_record_of_an_earlier_version_can_be_read_and_converted()
    {
        var store = new StoreDataJson { InstallDate = new DateTime(2026, 2, 1), IsTutorialShown = true };
        // These are all 28 days of February 2026, so the month is complete and becomes the one cup
        // after the conversion.
        for (int day = 1; day <= 28; day++) store.AssignedLevels[new DateTime(2026, 2, day)] = Make(1);
        store.AssignedLevels[new DateTime(2026, 3, 1)] = Make(0.5f);
        // A day may have no level, and neither the queries nor the conversion may fail on it.
        store.AssignedLevels[new DateTime(2026, 3, 2)] = null;
        Assert.Equal((true, false), (store.CheckMonthCompletion(new DateTime(2026, 2, 9)), store.CheckMonthCompletion(new DateTime(2026, 3, 9))));
        // The count runs from the given day to the end of the month: 21 to 28 February are 8 days.
        Assert.Equal(8, store.GetCompletedByMonth(new DateTime(2026, 2, 21)).Count());

        var data = new DevicePrefsDataProvider(new RuntimeJsonProvider());
        data.SetValue("dc_progress", store);
        Assert.Equal(28, data.GetValue("dc_progress", new StoreDataJson()).GetCompletedLevelsDates().Count());
        // The conversion must run before the controller is created, since that reads the converted
        // data.
        DailyChallengeMigration.Migrate(new DailyChallengeSettings(), data);
        var days = new DailyChallengeDataController(new DailyChallengeSettings(), data);
        Assert.Equal((true, 1, 0.5f), (days.IsTutorialShown, days.GetCompletedCupsCount(), days.GetProgressForDay(new DateTime(2026, 3, 1))));

        static DCLevel Make(float progress)
        {
            var level = new DCLevel();
            level.SetProgress(progress);
            return level;
        }
    }

    [Fact]
    public void A_level_of_an_earlier_day_required_an_ad_until_it_was_started()
    {
        DateTime install = new(2026, 5, 1), day = new(2026, 5, 3);
        var level = new DCLevel();
        // Exactly 24 hours after the day no ad is needed, one hour later it is. In the third case
        // the day lies before the installation, so no ad is needed although three days have
        // passed.
        Assert.Equal([false, true, false], new[] { (day.AddHours(24), day), (day.AddHours(25), day), (day, install.AddDays(-1)) }
            .Select(when => level.IsAdsRewardedNeeded(when.Item1, install, when.Item2, requireTime: 24)));
        level.SetProgress(1);
        // Resetting only the current progress clears the start but keeps the completion, and a
        // completed level needs no ad even nine days later.
        level.ResetCurrentProgress(resetCompletion: false);
        Assert.Equal((true, false), (level.IsComplete, level.IsStarted));
        Assert.False(level.IsAdsRewardedNeeded(day.AddDays(9), install, day, 24));
        level.ResetCurrentProgress(resetCompletion: true);
        Assert.True(level.IsAdsRewardedNeeded(day.AddDays(9), install, day, 24));
    }
}
