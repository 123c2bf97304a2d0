namespace Twinsight.Game;

/// <summary>Finds the levels of a calendar day, and remembers how far the player got on it.</summary>
public sealed class DailyProgressManager(DailyContent dailyContent, IDataService dataService, LevelsProgressManager levelsProgressManager)
{
    /// <summary>The level to play, set by whoever starts a day.</summary>
    public Level? Actual { get; set; }

    /// <summary>Which of the day's levels that is, from 1.</summary>
    public int Stage { get; set; }

    /// <summary>Sorts the levels by days, once they are there.</summary>
    public void ManualInitialize() => throw new NotImplementedException();

    /// <summary>Day and month: the same levels come back every year.</summary>
    public static string GetLevelsKey(DateTime date) => throw new NotImplementedException();

    /// <summary>The levels of a day, or null when it has none.</summary>
    public IReadOnlyList<DailyLevel>? GetLevels(DateTime date) => throw new NotImplementedException();

    public DailyLevel? GetLevel(DateTime date, int index) => throw new NotImplementedException();

    public DailyLevelProgress GetProgress(DateTime date) => throw new NotImplementedException();

    public void SetProgress(DateTime date, DailyLevelProgress dcLevelProgress) => throw new NotImplementedException();

    public int GetLevelCompleteCount(Level? level) => throw new NotImplementedException();

    public void SetLevelComplete(Level level) => throw new NotImplementedException();
}
