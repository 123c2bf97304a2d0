namespace Twinsight.DailyChallenge;

/// <summary>Further questions to the daily challenge.</summary>
public static class DailyQuestions
{
    /// <summary>How many days are not done yet, those to come among them, in all months that are not complete.</summary>
    public static int GetAvailableDays(this DailyChallengeDataController days) =>
        days.Data.Months.Values.Where(static month => !month.IsCompletedMonth).Sum(static month => month.Count - month.CompletedDays);

    /// <summary>The first days of the months from one date to another, in their order, whichever date is the earlier one.</summary>
    public static IEnumerable<DateTime> MonthsBetween(DateTime start, DateTime end)
    {
        var (first, last) = start <= end ? (start, end) : (end, start);
        for (var month = new DateTime(first.Year, first.Month, 1); month <= last; month = month.AddMonths(1)) yield return month;
    }

    /// <summary>The file of the package with the cups; empty as long as it is not there.</summary>
    /// <param name="onSave">Is told then, as soon as it is.</param>
    public static string GetCupsQvrPath(this DailyChallengeController daily, Action<string> onSave)
    {
        string package = Path.Combine(App.Current.Files.DataFolder, DailyChallengeResourceManager.CupsImagePath);
        if (File.Exists(package)) return package;
        daily.Run(Tell());
        return "";

        IEnumerator<Wait> Tell()
        {
            yield return Wait.Until(() => File.Exists(package));
            onSave(package);
        }
    }
}
