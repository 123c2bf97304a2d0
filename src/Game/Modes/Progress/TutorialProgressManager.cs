namespace Twinsight.Game;

/// <summary>Holds the tutorial level, and lets the main ladder begin when it was won.</summary>
public sealed class TutorialProgressManager(TutorialSettings tutorialSettings, IDataService dataService, EventsCounter eventsCounter, LevelsProgressManager levelsProgressManager)
{
    public event Action? TutorialCompleted;

    public Level Actual => throw new NotImplementedException();

    public void SetProgress() => throw new NotImplementedException();
}
