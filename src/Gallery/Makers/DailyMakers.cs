/*
 * Wins days of a chosen month, resets that month and switches all cups to won. The month list
 * counts backwards from today, so its index is the number of months to subtract: in March, index 2
 * is January. Complete borrows the controller's Playing day while it writes progress, and then
 * puts it back.
 */
using Twinsight.Awards;
using Twinsight.DailyChallenge;

namespace Twinsight.Gallery;

/// <summary>Wins days of the daily challenge, and shows all its cups.</summary>
internal static class DailyMakers
{
    public static void Build(MakersRows rows)
    {
        var today = DailyChallengeTimeManager.Today;
        rows.Title("Calendar");
        rows.Tell(() => $"{Data.GetCompletedDaysForMonth(today)} of this month's days are done.");
        var months = rows.Choice("Month", [.. Enumerable.Range(0, 12).Select(i => $"{today.AddMonths(-i):MMMM yyyy}")]);
        var complete = rows.AddRow("Win days");
        // 31 is enough for any month, because Complete stops at the month's end.
        foreach (int count in (ReadOnlySpan<int>)[1, 30, 31]) rows.AddButton(complete, $"{count}", () => Complete(today.AddMonths(-months.Chosen), count));
        rows.Do("Begin the month anew", "Reset", () =>
        {
            Data.ResetMonth(today.AddMonths(-months.Chosen));
            return "No day of the month is done.";
        });

        rows.Title("Cups");
        var settings = ProjectContext.Require<SettingsManager>();
        rows.Switch("All are won", settings.DebugDcAwards, isOn =>
        {
            settings.DebugDcAwards = isOn;
            AwardsManager.Instance.AdapterChallenges?.ReadyToListen();
        });
    }

    private static DailyChallengeDataController Data => ProjectContext.Require<DailyChallengeController>().Data;

    /// <summary>Wins the first days of a month that are not won; also those that are still to come.</summary>
    private static string Complete(DateTime month, int count)
    {
        var playing = Data.Playing;
        int done = 0;
        // Days already won are passed over without counting: with days 1 and 2 won, a count of 1
        // wins day 3. Fewer than asked may be left, so the result tells the real number.
        for (var day = new DateTime(month.Year, month.Month, 1); day.Month == month.Month && done < count; day = day.AddDays(1))
        {
            if (DailyChallengeConstants.IsComplete(Data.GetProgressForDay(day))) continue;
            Data.Playing = day;
            Data.UpdateProgressForDay(day, 1);
            done++;
        }
        Data.Playing = playing;
        return $"Won: {done}.";
    }
}
