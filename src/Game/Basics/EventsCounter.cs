namespace Twinsight.Game;

/// <summary>Counts what the player does: in all, for each level, and for each level in each mode.</summary>
public sealed class EventsCounter(IDataService dataService)
{
    // What is counted during one play of a level.
    private static readonly Counters[] PlayCounters =
        [Counters.HintsCount, Counters.SecondChanceCount, Counters.MissesCount, Counters.TimeInS, Counters.LevelComboPoints];

    /// <exception cref="ArgumentException">It is counted for each level only.</exception>
    public int GetSingle(Counters counter) => !PlayCounters.Contains(counter) ? GetSingle(counter.ToString())
        : throw new ArgumentException($"{counter} is counted for each level by itself: ask for that level's count.", nameof(counter));

    /// <param name="counter">A mode's own.</param>
    public int GetSingle(string counter) => dataService.GetInt(counter);

    public void SetSingle(Counters counter, int value) => dataService.SetInt(counter.ToString(), value);

    public void IncrementSingle(Counters counter, int value) => SetSingle(counter, GetSingle(counter) + value);

    /// <inheritdoc cref="GetSingle(string)"/>
    public void IncrementSingle(string counter, int value) => dataService.SetInt(counter, GetSingle(counter) + value);

    /// <summary>The count of a level; 0 when there is no level, for which nothing is ever counted.</summary>
    public int Get(Counters counter, Level? level) => level == null ? 0 : dataService.GetInt(counter + level.Id);

    public void Set(Counters counter, Level? level, int value)
    {
        if (level != null) dataService.SetInt(counter + level.Id, value);
    }

    public void Increment(Counters counter, Level? level, int value) => Set(counter, level, Get(counter, level) + value);

    /// <summary>The count of a level in one mode.</summary>
    public int Get(Counters counter, Level? level, GameModeType mode) => level == null ? 0 : dataService.GetInt(KeyOf(counter, level, mode));

    public void Set(Counters counter, Level? level, GameModeType mode, int count)
    {
        if (level != null) dataService.SetInt(KeyOf(counter, level, mode), count, canWait: counter == Counters.TimeInS);
    }

    public void Increment(Counters counter, Level? level, GameModeType mode, int value) =>
        Set(counter, level, mode, Get(counter, level, mode) + value);

    /// <summary>A new play of a level begins, and its counts with it.</summary>
    public void ResetAllCountersForLevel(Level? level, GameModeType mode)
    {
        foreach (var counter in PlayCounters) Set(counter, level, mode, 0);
    }

    /// <summary>Begins another round of a mode that has rounds. The counts of the last one can be read until the level is played.</summary>
    internal void BeginRound(Level level, GameModeType mode)
    {
        if (GameMode.Of(mode).RoundKey is not { } round) return;
        int[] counts = [.. PlayCounters.Select(counter => Get(counter, level, mode))];
        dataService.SetInt(round, dataService.GetInt(round) + 1);
        for (int i = 0; i < counts.Length; i++) Set(PlayCounters[i], level, mode, counts[i]);
    }

    private string KeyOf(Counters counter, Level level, GameModeType mode) =>
        GameMode.Of(mode).RoundKey is { } round ? $"{counter}{level.Id}{mode}_{dataService.GetInt(round)}" : $"{counter}{level.Id}{mode}";
}

/// <summary>Sums of counters.</summary>
public static class CounterExtension
{
    public static int GetCompletedLevelsCountWithoutTutorial(this EventsCounter counter) =>
        counter.GetSingle(Counters.LevelCompleteCount) - counter.GetSingle(Counters.TutorialLevelCompleteCount);

    /// <summary>How often any level but the tutorial was begun; ads are paced by it.</summary>
    public static int GetLevelAttemptsForAds(this EventsCounter counter) =>
        GameMode.All.Where(static mode => !mode.IsLesson).Select(static mode => mode.OpenCounter).Distinct().Sum(counter.GetSingle);
}

/// <summary>What is counted. The names are the keys under which the counts are saved.</summary>
public enum Counters
{
    /// <summary>The player's place on the main ladder.</summary>
    MainProgress,
    DefaultLevelOpenCount,
    RandomLevelOpenCount,
    TutorialPictavoLevelOpenCount,
    TutorialLevelOpenCount,
    DcLevelOpenCount,
    LiveopsLevelOpenCount,
    TodaysGoalsLevelOpenCount,
    PremiumLevelOpenCount,
    ReplayedLevelOpenCount,
    PictavoLevelOpenCount,
    LevelOpenCount,
    LevelCompleteCount,
    DefaultLevelCompleteCount,
    TutorialLevelCompleteCount,
    RandomLevelCompleteCount,
    DcLevelCompleteCount,
    LiveopsLevelCompleteCount,
    TodaysGoalsLevelCompleteCount,
    PremiumLevelCompleteCount,
    ReplayedLevelCompleteCount,
    PictavoLevelCompleteCount,
    EasyCompleteLevels,
    MediumCompleteLevels,
    HardCompleteLevels,
    SessionCount,
    HintsCount,
    SecondChanceCount,
    /// <summary>How often a level was asked for.</summary>
    Attempts,
    MissesCount,
    /// <summary>The seconds that a level has taken so far.</summary>
    TimeInS,
    OpenSettingsCount,
    OpenPauseCount,
    TutorialActionCount,
    /// <summary>The combo points of a level's last play.</summary>
    LevelComboPoints,
    /// <summary>All art-mode keys that were ever earned.</summary>
    PaintpairKey,
}
