namespace Twinsight.Game;

/// <summary>Saves counters of what the player has done: in total, per level, and per level and mode.</summary>
public sealed class EventsCounter(IDataService dataService)
{
    // Counters that start at 0 with each new play of a level.
    private static readonly Counters[] PlayCounters =
        [Counters.HintsCount, Counters.SecondChanceCount, Counters.MissesCount, Counters.TimeInS, Counters.LevelComboPoints];

    /// <exception cref="ArgumentException">The counter is only kept per level.</exception>
    public int GetSingle(Counters counter) => !PlayCounters.Contains(counter) ? GetSingle(counter.ToString())
        : throw new ArgumentException($"{counter} is counted separately for each level: request the count of a level.", nameof(counter));

    /// <param name="counter">The key of a counter that belongs to a game mode.</param>
    public int GetSingle(string counter) => dataService.GetInt(counter);

    public void SetSingle(Counters counter, int value) => dataService.SetInt(counter.ToString(), value);

    public void IncrementSingle(Counters counter, int value) => SetSingle(counter, GetSingle(counter) + value);

    /// <inheritdoc cref="GetSingle(string)"/>
    public void IncrementSingle(string counter, int value) => dataService.SetInt(counter, GetSingle(counter) + value);

    /// <summary>Returns the counter of a level; 0 when the level is null.</summary>
    public int Get(Counters counter, Level? level) => level == null ? 0 : dataService.GetInt(counter + level.Id);

    public void Set(Counters counter, Level? level, int value)
    {
        if (level != null) dataService.SetInt(counter + level.Id, value);
    }

    public void Increment(Counters counter, Level? level, int value) => Set(counter, level, Get(counter, level) + value);

    /// <summary>Returns the counter of a level in one mode.</summary>
    public int Get(Counters counter, Level? level, GameModeType mode) => level == null ? 0 : dataService.GetInt(KeyOf(counter, level, mode));

    public void Set(Counters counter, Level? level, GameModeType mode, int count)
    {
        if (level != null) dataService.SetInt(KeyOf(counter, level, mode), count, canWait: counter == Counters.TimeInS);
    }

    public void Increment(Counters counter, Level? level, GameModeType mode, int value) =>
        Set(counter, level, mode, Get(counter, level, mode) + value);

    /// <summary>Resets the counters of a level when a new play of it begins.</summary>
    public void ResetAllCountersForLevel(Level? level, GameModeType mode)
    {
        foreach (var counter in PlayCounters) Set(counter, level, mode, 0);
    }

    /// <summary>Starts the next round of a mode that has rounds. The counters of the last play stay readable until the level is played again.</summary>
    internal void StartRound(Level level, GameModeType mode)
    {
        if (GameMode.Of(mode).RoundKey is not { } round) return;
        int[] counts = [.. PlayCounters.Select(counter => Get(counter, level, mode))];
        dataService.SetInt(round, dataService.GetInt(round) + 1);
        for (int i = 0; i < counts.Length; i++) Set(PlayCounters[i], level, mode, counts[i]);
    }

    private string KeyOf(Counters counter, Level level, GameModeType mode) =>
        GameMode.Of(mode).RoundKey is { } round ? $"{counter}{level.Id}{mode}_{dataService.GetInt(round)}" : $"{counter}{level.Id}{mode}";
}

/// <summary>Extension methods that add up counters.</summary>
public static class CounterExtension
{
    public static int GetCompletedLevelsCountWithoutTutorial(this EventsCounter eventsCounter) =>
        eventsCounter.GetSingle(Counters.LevelCompleteCount) - eventsCounter.GetSingle(Counters.TutorialLevelCompleteCount);

    /// <summary>Returns how often levels other than the tutorial were started. Ads are scheduled by this number.</summary>
    public static int GetLevelAttemptsForAds(this EventsCounter eventsCounter) =>
        GameMode.All.Where(static mode => !mode.IsTutorial).Select(static mode => mode.OpenCounter).Distinct().Sum(eventsCounter.GetSingle);
}

/// <summary>The counters. Their names are part of the saved keys.</summary>
public enum Counters
{
    /// <summary>The player's position on the main ladder.</summary>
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
    /// <summary>How often the level was requested.</summary>
    Attempts,
    MissesCount,
    /// <summary>The seconds played in the level so far.</summary>
    TimeInS,
    OpenSettingsCount,
    OpenPauseCount,
    TutorialActionCount,
    /// <summary>The combo points of the last play of the level.</summary>
    LevelComboPoints,
    /// <summary>The total number of art-mode keys ever earned.</summary>
    PaintpairKey,
}
