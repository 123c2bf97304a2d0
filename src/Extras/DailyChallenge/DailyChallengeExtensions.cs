namespace Twinsight.DailyChallenge;

/// <summary>Additional queries for the daily challenge.</summary>
public static class DailyChallengeExtensions
{
    /// <summary>Returns the number of days not completed yet, including future ones, in all incomplete months.</summary>
    public static int GetAvailableDays(this DailyChallengeDataController days) =>
        days.Data.Months.Values.Where(static month => !month.IsCompletedMonth).Sum(static month => month.Count - month.CompletedDays);

    /// <summary>Returns the first day of each month from one date to another, in ascending order. The dates may be given in any order.</summary>
    public static IEnumerable<DateTime> MonthsBetween(DateTime start, DateTime end)
    {
        var (first, last) = start <= end ? (start, end) : (end, start);
        for (var month = new DateTime(first.Year, first.Month, 1); month <= last; month = month.AddMonths(1)) yield return month;
    }

    /// <summary>Returns the path of the package with the cups' pictures; empty if it hasn't been downloaded yet.</summary>
    /// <param name="onSave">Called with the path as soon as the missing package has been downloaded.</param>
    public static string GetCupsQvrPath(this DailyChallengeController dailyChallenge, Action<string> onSave)
    {
        string package = Path.Combine(App.Current.Files.DataFolder, DailyChallengeResourceManager.CupsImagePath);
        if (File.Exists(package)) return package;
        dailyChallenge.Run(Tell());
        return "";

        IEnumerator<Wait> Tell()
        {
            yield return Wait.Until(() => File.Exists(package));
            onSave(package);
        }
    }
}
