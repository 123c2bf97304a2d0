namespace Twinsight.Game;

/// <summary>Picks levels at random. No level is repeated before all others have been played.</summary>
public sealed class RandomProgressManager(IDataService dataService, LevelsContent levelsContent, TutorialSettings tutorialSettings, EventsCounter eventsCounter)
{
    internal const string CycleNumberSaveKey = "RandomGame.CycleNumber.";

    /// <summary>The picked level.</summary>
    public Level? Actual { get; private set; }

    /// <summary>How often all levels have been played.</summary>
    public int Cycle { get; private set; } = dataService.GetInt(CycleNumberSaveKey);

    private string ActualKey => "RandomGame.Actual." + Cycle;

    /// <summary>Picks a level, or returns to the last one if it was not won.</summary>
    public void FindActualRandomLevel(DifficultySelectorState difficultySelectorState)
    {
        var source = GetLevels(difficultySelectorState);
        var available = GetUnplayedLevels(source);
        if (available.Count == 0)
        {
            dataService.SetInt(CycleNumberSaveKey, ++Cycle);
            available = GetUnplayedLevels(source);
            if (available.Count == 0) return;
        }
        string saved = dataService.GetString(ActualKey);
        // The saved level may have been removed from the catalogue, or may not have the difficulty that the player chose now.
        Actual = source.Find(level => level.Id == saved) ?? available[App.Current.Random.Next(available.Count)];
        dataService.SetString(ActualKey, Actual.Id);
    }

    public void SetProgress(Level? level)
    {
        if (level == null) return;
        dataService.SetInt(DoneKeyOf(level), 1);
        dataService.SetString(ActualKey, "");
        if (!DevicePrefsManager.IsAbDifficultSelector) return;
        eventsCounter.IncrementSingle(level.d switch
        {
            "e" => Counters.EasyCompleteLevels,
            "m" => Counters.MediumCompleteLevels,
            _ => Counters.HardCompleteLevels,
        }, 1);
    }

    private List<Level> GetLevels(DifficultySelectorState difficultySelectorState) => (difficultySelectorState switch
    {
        DifficultySelectorState.None => levelsContent.TwsLevels,
        DifficultySelectorState.Easy => levelsContent.EasyLevels,
        DifficultySelectorState.Medium => levelsContent.MediumLevels,
        DifficultySelectorState.Hard => levelsContent.HardLevels,
        _ => throw new ArgumentOutOfRangeException(nameof(difficultySelectorState), difficultySelectorState, "There are no levels of this difficulty."),
    })?.levels ?? [];

    private List<Level> GetUnplayedLevels(List<Level> source) =>
        source.FindAll(level => dataService.GetInt(DoneKeyOf(level)) <= 0 && !tutorialSettings.IsTutorial(level));

    private string DoneKeyOf(Level level) => $"RandomGame.Progress.{Cycle}{level.Id}";
}
