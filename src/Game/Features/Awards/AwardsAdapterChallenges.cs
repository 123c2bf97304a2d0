using Twinsight.Awards;
using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Tells the trophy cabinet how far each month of the daily challenge is.</summary>
public sealed class AwardsAdapterChallenges : IAwardsAdapterChallenges
{
    private readonly DailyChallengeController _daily;
    private readonly SettingsManager _settings;

    public AwardsAdapterChallenges(DailyChallengeController daily, DailyChallengeAppStateSender days, SettingsManager settings)
    {
        (_daily, _settings) = (daily, settings);
        days.MonthProgressChanged += InvokeOnProgressChanged;
    }

    public event OnAwardsDcProgressChanged? OnProgressChanged;

    /// <summary>Never raised: a month's cup keeps its picture.</summary>
    public event Action? OnContentUpdated
    {
        add { }
        remove { }
    }

    public void InvokeOnProgressChanged(int year, int month, int progress) =>
        OnProgressChanged?.Invoke(year, month, _settings.DebugDcAwards ? DateTime.DaysInMonth(year, month) : progress);

    public IReadOnlyList<(int Year, int Month, int CompletedDays)> Migrate() => [];

    /// <summary>Tells all months, so that the cups follow the calendar whatever happened meanwhile.</summary>
    public void ReadyToListen()
    {
        foreach (var (month, days) in _daily.Data.GetAllMonthProgress()) InvokeOnProgressChanged(month.Year, month.Month, days);
    }

    /// <summary>The calendar is opened from the menu only.</summary>
    public bool OpenCalendar(int year, int month) => false;

    public bool UseAssetBundlesForCupsImage() => false;

    public string GetCupAssetIdForMonth(DateTime date) => $"dc_award_{date.Month}";
}
