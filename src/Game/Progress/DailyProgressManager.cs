using System.Text.Json;

namespace Twinsight.Game;

/// <summary>Finds the levels of a calendar day, and remembers how far the player got on it.</summary>
public sealed class DailyProgressManager(DailyContent dailyContent, IDataService dataService, LevelsProgressManager levelsProgressManager)
{
    private readonly Dictionary<string, List<DailyLevel>> _levels = [];

    /// <summary>The level to play, set by whoever starts a day.</summary>
    public Level? Actual { get; set; }

    /// <summary>Which of the day's levels that is, from 1.</summary>
    public int Stage { get; set; }

    /// <summary>How much of a day is done by the calendar, from 0 to 1.</summary>
    public Func<DateTime, float> DoneOf { get; set; } = static _ => 0;

    /// <summary>Day and month: the same levels come back every year.</summary>
    public static string GetLevelsKey(DateTime date) => $"{date.Day:00}{date.Month:00}";

    /// <summary>Sorts the levels by days, once they are there.</summary>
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

    /// <summary>The levels of a day, or null when it has none.</summary>
    public IReadOnlyList<DailyLevel>? GetLevels(DateTime date) => _levels.GetValueOrDefault(GetLevelsKey(date));

    public DailyLevel? GetLevel(DateTime date, int index) => GetLevels(date)?.ElementAtOrDefault(index);

    /// <summary>The player's progress on a day; a day that was never played is at its beginning.</summary>
    public DailyLevelProgress GetProgress(DateTime date)
    {
        string key = KeyOf(date);
        // An older version kept such a day together with another one. The calendar has always told them apart.
        if (IsAmbiguous(date) && !dataService.HasKey(key)) return DailyLevelProgress.Of(DoneOf(date));
        string json = dataService.GetString(key);
        try
        {
            if (json.Length > 0 && JsonSerializer.Deserialize<DailyLevelProgress>(json, JsonFormat.Standard) is { } progress) return progress;
        }
        catch (JsonException e)
        {
            Log.Error($"The progress saved under '{key}' can't be read; the day begins anew.", e);
        }
        return new DailyLevelProgress(1, 0, false);
    }

    public void SetProgress(DateTime date, DailyLevelProgress dcLevelProgress) =>
        dataService.SetString(KeyOf(date), JsonSerializer.Serialize(dcLevelProgress, JsonFormat.Standard));

    public int GetLevelCompleteCount(Level? level) => level == null ? 0 : levelsProgressManager.GetLevelCompleteCount(level);

    public void SetLevelComplete(Level level) => levelsProgressManager.SetComplete(level);

    private static string KeyOf(DateTime date) =>
        IsAmbiguous(date) ? $"dc_progress_{date.Day}_{date.Month}_{date.Year}" : $"dc_progress_{date.Day}{date.Month}{date.Year}";

    /// <summary>Whether the day's numbers read the same as those of another day: 11 January as 1 November.</summary>
    private static bool IsAmbiguous(DateTime date) => (date.Day, date.Month) is (11 or 21 or 31, 1) or (1 or 2 or 3, 11) or (11 or 21, 2) or (1 or 2, 12);
}
