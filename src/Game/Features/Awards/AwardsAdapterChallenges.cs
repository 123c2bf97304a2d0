using Twinsight.Awards;
using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Reports the monthly progress of the daily challenge to the trophy cabinet.</summary>
public sealed class AwardsAdapterChallenges : IAwardsAdapterChallenges
{
    private readonly DailyChallengeController _dailyChallenge;
    private readonly SettingsManager _settingsManager;

    public AwardsAdapterChallenges(DailyChallengeController dailyChallenge, DailyChallengeAppStateSender days, SettingsManager settingsManager)
    {
        (_dailyChallenge, _settingsManager) = (dailyChallenge, settingsManager);
        days.MonthProgressChanged += InvokeOnProgressChanged;
        // With a new month, the cabinet gets a new cup.
        dailyChallenge.OnDateChanged += ReadyToListen;
    }

    public event OnAwardsDcProgressChanged? OnProgressChanged;

    /// <summary>Never raised, because the pictures of the monthly cups don't change.</summary>
    public event Action? OnContentUpdated
    {
        add { }
        remove { }
    }

    public void InvokeOnProgressChanged(int year, int month, int progress) =>
        OnProgressChanged?.Invoke(year, month, _settingsManager.DebugDcAwards ? DateTime.DaysInMonth(year, month) : progress);

    public IReadOnlyList<(int Year, int Month, int CompletedDays)> Migrate() => [];

    /// <summary>Reports the progress of all months, so that the cups in the cabinet match the calendar.</summary>
    public void ReadyToListen()
    {
        foreach (var (month, days) in _dailyChallenge.Data.GetAllMonthProgress()) InvokeOnProgressChanged(month.Year, month.Month, days);
    }

    /// <summary>Always returns false, because the calendar can only be opened from the menu.</summary>
    public bool OpenCalendar(int year, int month) => false;

    public bool UseAssetBundlesForCupsImage() => false;

    public string GetCupAssetIdForMonth(DateTime date) => $"dc_award_{date.Month}";
}
