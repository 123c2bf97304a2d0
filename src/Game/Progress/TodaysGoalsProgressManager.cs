namespace Twinsight.Game;

/// <summary>Holds the secret level of Today's Goals, and counts how many of these levels were won on each day.</summary>
public sealed class TodaysGoalsProgressManager(IDataService dataService)
{
    public Level? Actual { get; private set; }

    public int Stage => 1;

    public static string GetProgressKey(DateTime date) => $"tdg_progress_{date.Day}_{date.Month}_{date.Year}";

    /// <summary>Sets the level to play by its path.</summary>
    public void SetData(string levelId) => Actual = new Level(levelId, false, 1);

    public void SetProgress(DateTime date) => dataService.SetInt(GetProgressKey(date), GetLevelCompleteCount(date) + 1);

    public int GetLevelCompleteCount(DateTime date) => dataService.GetInt(GetProgressKey(date));
}
