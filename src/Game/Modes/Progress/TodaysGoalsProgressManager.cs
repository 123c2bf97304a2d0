namespace Twinsight.Game;

/// <summary>Holds the secret level of the day's goals, and counts those won on each day.</summary>
public sealed class TodaysGoalsProgressManager(IDataService dataService)
{
    public Level? Actual { get; private set; }

    public int Stage => 1;

    /// <summary>Chooses the level to play by its address.</summary>
    public void SetData(string levelId) => throw new NotImplementedException();

    public void SetProgress(DateTime date) => throw new NotImplementedException();

    public int GetLevelCompleteCount(DateTime date) => throw new NotImplementedException();

    public static string GetProgressKey(DateTime date) => throw new NotImplementedException();
}
