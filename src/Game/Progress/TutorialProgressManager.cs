namespace Twinsight.Game;

/// <summary>Holds the tutorial level, and advances the player to the main ladder after the tutorial is won.</summary>
public sealed class TutorialProgressManager(TutorialSettings tutorialSettings, EventsCounter eventsCounter, LevelsProgressManager levelsProgressManager)
{
    /// <summary>The key that stores whether the player has ever reached the first level.</summary>
    internal const string StartedKey = "IsTutorComplete";

    internal const string CycleNumberTutorialSaveKey = "TutorialGame.CycleNumber.";

    public event Action? TutorialCompleted;

    public Level Actual { get; } = new(tutorialSettings.LevelUrl, true, 4);

    public void SetProgress()
    {
        // The tutorial counts as the first level of the ladder, even if the player has already won later levels without it.
        if (eventsCounter.GetSingle(Counters.MainProgress) == 0 || eventsCounter.GetSingle(Counters.TutorialLevelCompleteCount) == 0)
            eventsCounter.IncrementSingle(Counters.MainProgress, 1);
        eventsCounter.StartRound(Actual, GameModeType.Tutorial);
        levelsProgressManager.SetComplete(Actual);
        TutorialCompleted?.Invoke();
    }
}
