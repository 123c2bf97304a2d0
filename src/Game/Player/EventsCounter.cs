namespace Twinsight.Game;

/// <summary>Counts what the player does: in all, for each level, and for each level in each mode.</summary>
public sealed class EventsCounter(IDataService dataService)
{
    public int GetSingle(Counters counter) => throw new NotImplementedException();

    public void SetSingle(Counters counter, int value) => throw new NotImplementedException();

    public void IncrementSingle(Counters counter, int value) => throw new NotImplementedException();

    public int Get(Counters counter, Level? level) => throw new NotImplementedException();

    public void Set(Counters counter, Level? level, int value) => throw new NotImplementedException();

    public void Increment(Counters counter, Level? level, int value) => throw new NotImplementedException();

    public void Reset(Counters counter, Level? level) => throw new NotImplementedException();

    public int Get(Counters counter, Level? level, GameModeType mode) => throw new NotImplementedException();

    public void Set(Counters counter, Level? level, GameModeType mode, int count) => throw new NotImplementedException();

    public void Increment(Counters counter, Level? level, GameModeType mode, int value) => throw new NotImplementedException();

    public void Reset(Counters counter, Level? level, GameModeType mode) => throw new NotImplementedException();

    /// <summary>Begins anew with what is counted during one play of a level.</summary>
    public void ResetAllCountersForLevel(Level? level, GameModeType mode) => throw new NotImplementedException();
}

/// <summary>Sums of counters.</summary>
public static class CounterExtension
{
    public static int GetCompletedLevelsCountWithoutTutorial(this EventsCounter counter) => throw new NotImplementedException();

    /// <summary>How often any level but the tutorial was begun; ads are paced by it.</summary>
    public static int GetLevelAttemptsForAds(this EventsCounter counter) => throw new NotImplementedException();
}

/// <summary>What is counted. The names are the keys under which the counts are saved.</summary>
public enum Counters
{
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
    Attempts,
    MissesCount,
    TimeInS,
    OpenSettingsCount,
    OpenPauseCount,
    TutorialActionCount,
    LevelComboPoints,
    PaintpairKey,
}
