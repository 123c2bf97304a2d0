/*
 * Builds rows that win or reset days of a chosen month and switch all cups to won. The day is read
 * once when the page is built, and both the month list and the buttons count back from it, so they
 * agree with each other.
 */
using Twinsight.Awards;
using Twinsight.DailyChallenge;

namespace Twinsight.Gallery;

/// <summary>The page "Daily challenge" of the developer panel (F12): completes days and shows all cups.</summary>
internal static class DailyDeveloperPage
{
    private static DailyChallengeController Daily => ProjectContext.Require<DailyChallengeController>();

    private static DailyChallengeDataController Days => Daily.Data;

    public static void Build(DeveloperRows rows)
    {
        var today = DailyChallengeTimeManager.Today;
        rows.Title("Calendar");
        rows.AddStatus(() => $"{Days.GetCompletedDaysForMonth(today)} days of this month are won.");
        // The index is the number of months to go back: in May, index 0 is May and index 2 is
        // March.
        var months = rows.Choice("Month", [.. Enumerable.Range(0, Daily.Calendar.Months.Count).Select(i => $"{today.AddMonths(-i):MMMM yyyy}")]);
        var complete = rows.AddRow("Win days");
        foreach (int count in (ReadOnlySpan<int>)[1, 30, 31])
            rows.AddButton(complete, $"{count}", () => $"Won: {Days.CompleteDays(today.AddMonths(-months.Chosen), count)}.");
        rows.AddButtonRow("Reset the month", "Reset", () =>
        {
            Days.ResetMonth(today.AddMonths(-months.Chosen));
            return "No day of the month is won now.";
        });

        rows.Title("Cups");
        var settingsManager = ProjectContext.Require<SettingsManager>();
        rows.Switch("All cups are won", settingsManager.DebugDcAwards, isOn =>
        {
            settingsManager.DebugDcAwards = isOn;
            // Runs after the setting has changed, and is skipped if there is no challenges
            // adapter.
            AwardsManager.Instance.AdapterChallenges?.ReadyToListen();
        });
    }
}
