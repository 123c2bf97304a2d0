using System.Text.Json.Serialization;

namespace Twinsight.DailyChallenge;

/// <summary>
/// The daily challenge as an earlier version has saved it under "dc_progress", for whoever looks into such a record or makes
/// one. What the program needs of it, it takes over by itself.
/// </summary>
public sealed class StoreDataJson
{
    [JsonPropertyName("_installDate")]
    public DateTime InstallDate { get; set; } = DailyChallengeTimeManager.Today;

    /// <summary>The level of each day that the player has opened.</summary>
    [JsonPropertyName("_assignedLevels")]
    public Dictionary<DateTime, DCLevel?> AssignedLevels { get; set; } = [];

    /// <summary>The first days of the months whose cup was handed out.</summary>
    [JsonPropertyName("_completedMonths")]
    public List<DateTime> CompletedMonths { get; set; } = [];

    [JsonPropertyName("isTutorialShown")]
    public bool IsTutorialShown { get; set; }

    [JsonPropertyName("_lastRequestedDate")]
    public DateTime LastRequestedDate { get; set; }

    [JsonPropertyName("_lastRequestedLevel")]
    public DCLevel? LastRequestedLevel { get; set; }

    [JsonPropertyName("_recoverAnimation")]
    public bool RecoverAnimation { get; set; }

    [JsonPropertyName("_recoverAnimationDate")]
    public DateTime RecoverAnimationDate { get; set; }

    [JsonPropertyName("_rateShows")]
    public int RateShows { get; set; }

    /// <summary>The days that are done.</summary>
    public IEnumerable<DateTime> GetCompletedLevelsDates() =>
        AssignedLevels.Where(static day => day.Value is { IsComplete: true }).Select(static day => day.Key);

    /// <summary>Those from one day to the end of its month.</summary>
    public IEnumerable<DateTime> GetCompletedByMonth(DateTime monthFirstDate) =>
        GetCompletedLevelsDates().Where(date => date >= monthFirstDate && DailyChallengeTimeManager.MonthDifference(date, monthFirstDate) == 0);

    /// <summary>Whether all days are done of the month to which a date belongs.</summary>
    public bool CheckMonthCompletion(DateTime curDate) =>
        GetCompletedByMonth(new DateTime(curDate.Year, curDate.Month, 1)).Count() == DateTime.DaysInMonth(curDate.Year, curDate.Month);
}

/// <summary>The level of a day in <see cref="StoreDataJson"/>, which had one each.</summary>
public sealed class DCLevel
{
    [JsonInclude, JsonPropertyName("_isStarted")]
    private bool _isStarted;

    [JsonInclude, JsonPropertyName("_isComplete")]
    public bool IsComplete { get; private set; }

    [JsonInclude, JsonPropertyName("_progress")]
    public float Progress { get; private set; }

    [JsonPropertyName("_isAdsRewardedShown")]
    public bool IsAdsRewardedShown { get; set; }

    [JsonPropertyName("_clientLevel")]
    public ClientLevel ClientLevel { get; set; } = new();

    [JsonIgnore]
    public bool IsStarted => _isStarted || Progress > 0;

    public void StartLevel() => _isStarted = true;

    /// <summary>A level that was done once stays so.</summary>
    /// <param name="progress">From 0 to 1.</param>
    public void SetProgress(float progress) => (Progress, IsComplete) = (progress, IsComplete || progress >= 1);

    /// <param name="resetCompletion">Whether it counts as never played.</param>
    public void ResetCurrentProgress(bool resetCompletion)
    {
        Progress = 0;
        if (resetCompletion) (IsComplete, _isStarted) = (false, false);
    }

    /// <summary>Whether a video had to be seen before the level: one of an older day, which the player had neither begun nor paid for.</summary>
    /// <param name="requireTime">The hours for which a day was free.</param>
    public bool IsAdsRewardedNeeded(DateTime currentDate, DateTime installDate, DateTime levelDate, float requireTime) =>
        !IsStarted && !IsComplete && !IsAdsRewardedShown && (currentDate - levelDate).TotalHours > requireTime && levelDate.Date >= installDate.Date;
}

/// <summary>By what the level was known to its server.</summary>
public sealed record ClientLevel(
    [property: JsonPropertyName("_id")] string Id = "", [property: JsonPropertyName("_metaData")] Dictionary<string, string>? MetaData = null);
