namespace Twinsight.Game;

/// <summary>Draws levels by chance, and each only once until all had their turn.</summary>
public sealed class RandomProgressManager(IDataService dataService, LevelsContent levelsContent, TutorialSettings tutorialSettings, EventsCounter eventsCounter)
{
    /// <summary>The level that was drawn.</summary>
    public Level? Actual { get; private set; }

    /// <summary>How often all levels had their turn.</summary>
    public int Cycle { get; private set; }

    /// <summary>Draws a level, or finds the one again that was drawn and not won.</summary>
    public void FindActualRandomLevel(DifficultySelectorState difficultySelectorState) => throw new NotImplementedException();

    public void SetProgress(Level? level) => throw new NotImplementedException();
}
