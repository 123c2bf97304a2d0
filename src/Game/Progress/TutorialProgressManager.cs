namespace Twinsight.Game;

/// <summary>Holds the tutorial level, and lets the main ladder begin when it was won.</summary>
public sealed class TutorialProgressManager(TutorialSettings tutorialSettings, EventsCounter eventsCounter, LevelsProgressManager levelsProgressManager)
{
    /// <summary>Under which is saved whether the player ever came to the first level.</summary>
    internal const string BegunKey = "IsTutorComplete";

    internal const string CycleNumberTutorialSaveKey = "TutorialGame.CycleNumber.";

    public event Action? TutorialCompleted;

    public Level Actual { get; } = new(tutorialSettings.LevelUrl, true, 4);

    public void SetProgress()
    {
        // It has the ladder's first place, also for who had climbed on without it until now.
        if (eventsCounter.GetSingle(Counters.MainProgress) == 0 || eventsCounter.GetSingle(Counters.TutorialLevelCompleteCount) == 0)
            eventsCounter.IncrementSingle(Counters.MainProgress, 1);
        eventsCounter.BeginRound(Actual, GameModeType.Tutorial);
        levelsProgressManager.SetComplete(Actual);
        TutorialCompleted?.Invoke();
    }
}
