using System.Text.Json;

namespace Twinsight.Game;

/// <summary>Finds the levels of a calendar day, and saves the player's progress on each day.</summary>
public sealed class DailyProgressManager(DailyContent dailyContent, IDataService dataService, LevelsProgressManager levelsProgressManager)
{
    private readonly Dictionary<string, List<DailyLevel>> _levels = [];

    /// <summary>The level being played; set when the player starts a day.</summary>
    public Level? Actual { get; set; }

    /// <summary>The number of the level being played among the levels of its day, from 1.</summary>
    public int Stage { get; set; }

    /// <summary>Returns the progress of a day according to the calendar, from 0 to 1.</summary>
    public Func<DateTime, float> GetCalendarProgress { get; set; } = static _ => 0;

    /// <summary>Returns the key of a day, made of day and month because the levels repeat every year.</summary>
    public static string GetLevelsKey(DateTime date) => $"{date.Day:00}{date.Month:00}";

    /// <summary>Groups the levels by day. Call this after they have been loaded.</summary>
    public void ManualInitialize()
    {
        _levels.Clear();
        foreach (var level in dailyContent.DailyLevels.Levels)
        {
            string key = GetLevelsKey(level.Date);
            if (!_levels.TryGetValue(key, out var day)) _levels[key] = day = [];
            day.Add(level);
        }
    }

    /// <summary>Returns the levels of a day, or null if there are none.</summary>
    public IReadOnlyList<DailyLevel>? GetLevels(DateTime date) => _levels.GetValueOrDefault(GetLevelsKey(date));

    public DailyLevel? GetLevel(DateTime date, int index) => GetLevels(date)?.ElementAtOrDefault(index);

    /// <summary>Returns the player's progress on a day, which is empty for a day that was never played.</summary>
    public DailyLevelProgress GetProgress(DateTime date)
    {
        string key = KeyOf(date);
        // An older version saved two such days under the same key. The calendar has correct values for both.
        if (HasAmbiguousKey(date) && !dataService.HasKey(key)) return DailyLevelProgress.FromProgress(GetCalendarProgress(date));
        string json = dataService.GetString(key);
        try
        {
            if (json.Length > 0 && JsonSerializer.Deserialize<DailyLevelProgress>(json, JsonFormat.Standard) is { } progress) return progress;
        }
        catch (JsonException e)
        {
            Log.Error($"The progress saved under '{key}' can't be read; the day starts from the beginning.", e);
        }
        return new DailyLevelProgress(1, 0, false);
    }

    public void SetProgress(DateTime date, DailyLevelProgress dcLevelProgress) =>
        dataService.SetString(KeyOf(date), JsonSerializer.Serialize(dcLevelProgress, JsonFormat.Standard));

    public int GetLevelCompleteCount(Level? level) => level == null ? 0 : levelsProgressManager.GetLevelCompleteCount(level);

    public void SetLevelComplete(Level level) => levelsProgressManager.SetComplete(level);

    private static string KeyOf(DateTime date) =>
        HasAmbiguousKey(date) ? $"dc_progress_{date.Day}_{date.Month}_{date.Year}" : $"dc_progress_{date.Day}{date.Month}{date.Year}";

    /// <summary>Whether the old key of the day is the same as that of another day, as for 11 January and 1 November.</summary>
    private static bool HasAmbiguousKey(DateTime date) => (date.Day, date.Month) is (11 or 21 or 31, 1) or (1 or 2 or 3, 11) or (11 or 21, 2) or (1 or 2, 12);
}
