using System.Text.Json.Serialization;

namespace Twinsight.DailyChallenge;

/// <summary>
/// The daily challenge's progress in the format that an earlier version saved under "dc_progress". Only for reading or creating such data; the game itself
/// migrates it without this class.
/// </summary>
public sealed class StoreDataJson
{
    [JsonPropertyName("_installDate")]
    public DateTime InstallDate { get; set; } = DailyChallengeTimeManager.Today;

    /// <summary>The levels that the player has opened, by day.</summary>
    [JsonPropertyName("_assignedLevels")]
    public Dictionary<DateTime, DCLevel?> AssignedLevels { get; set; } = [];

    /// <summary>The first day of each month whose cup the player has received.</summary>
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

    /// <summary>Returns the completed days.</summary>
    public IEnumerable<DateTime> GetCompletedLevelsDates() =>
        AssignedLevels.Where(static day => day.Value is { IsComplete: true }).Select(static day => day.Key);

    /// <summary>Returns the completed days from the given date to the end of its month.</summary>
    public IEnumerable<DateTime> GetCompletedByMonth(DateTime monthFirstDate) =>
        GetCompletedLevelsDates().Where(date => date >= monthFirstDate && DailyChallengeTimeManager.MonthDifference(date, monthFirstDate) == 0);

    /// <summary>Whether all days of the date's month are completed.</summary>
    public bool CheckMonthCompletion(DateTime curDate) =>
        GetCompletedByMonth(new DateTime(curDate.Year, curDate.Month, 1)).Count() == DateTime.DaysInMonth(curDate.Year, curDate.Month);
}

/// <summary>A day's only level in <see cref="StoreDataJson"/>.</summary>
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

    /// <summary>Sets the progress; a completed level stays completed.</summary>
    /// <param name="progress">The progress from 0 to 1.</param>
    public void SetProgress(float progress) => (Progress, IsComplete) = (progress, IsComplete || progress >= 1);

    /// <param name="resetCompletion">Whether to also reset that the level was started and completed.</param>
    public void ResetCurrentProgress(bool resetCompletion)
    {
        Progress = 0;
        if (resetCompletion) (IsComplete, _isStarted) = (false, false);
    }

    /// <summary>
    /// Whether the player must watch a video ad first: for a day that is no longer free, and whose level was neither started nor unlocked with an ad.
    /// </summary>
    /// <param name="requireTime">The number of hours during which a day's level is free.</param>
    public bool IsAdsRewardedNeeded(DateTime currentDate, DateTime installDate, DateTime levelDate, float requireTime) =>
        !IsStarted && !IsComplete && !IsAdsRewardedShown && (currentDate - levelDate).TotalHours > requireTime && levelDate.Date >= installDate.Date;
}

/// <summary>The level's id and metadata from the server.</summary>
public sealed record ClientLevel(
    [property: JsonPropertyName("_id")] string Id = "", [property: JsonPropertyName("_metaData")] Dictionary<string, string>? MetaData = null);
