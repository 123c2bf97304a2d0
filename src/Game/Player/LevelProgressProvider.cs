namespace Twinsight.Game;

/// <summary>Gives out the service that keeps begun levels; while that is switched off, one that keeps nothing.</summary>
public sealed class LevelProgressProvider(
    ILevelProgressStorage levelProgressStorage,
    GameplaySettingsProvider settingsProvider,
    IQuorAbController abController,
    TutorialSettings tutorialSettings,
    EventsCounter eventsCounter)
{
    public bool IsEnabled => settingsProvider.LevelProgressEnabled;

    /// <summary>To be asked for at each use: it changes during the start, once it is known whether begun levels are kept.</summary>
    public ILevelProgressService Service { get; private set; } = new LevelProgressEmptyService(tutorialSettings, eventsCounter);

    public void Initialize() => abController.AllTestsStarted.Then(() =>
    {
        if (IsEnabled) Service = new LevelProgressService(levelProgressStorage, tutorialSettings, eventsCounter);
        Service.Initialize();
    });

    public void Dispose() => Service.Dispose();
}
