namespace Twinsight.Game;

/// <summary>Holds the tutorial level, and lets the main ladder begin when it was won.</summary>
public sealed class TutorialProgressManager(TutorialSettings tutorialSettings, EventsCounter eventsCounter, LevelsProgressManager levelsProgressManager)
{
    internal const string CycleKey = "TutorialGame.CycleNumber.";

    public event Action? TutorialCompleted;

    public Level Actual { get; } = new(tutorialSettings.LevelUrl, true, 4);

    public void SetProgress()
    {
        if (eventsCounter.GetSingle(Counters.MainProgress) == 0) eventsCounter.SetSingle(Counters.MainProgress, 1);
        eventsCounter.BeginTutorialRound(Actual);
        levelsProgressManager.SetComplete(Actual);
        // It is played without a combo, so everybody gets gold for it.
        if (ComboHelper.IsEnabled) ComboHelper.SetLevelToken(Actual, TokenType.Gold);
        TutorialCompleted?.Invoke();
    }
}
