namespace Twinsight.Game;

/// <summary>Provides the service that saves progress in levels, or one that saves nothing if the feature is off.</summary>
public sealed class LevelProgressProvider(
    ILevelProgressStorage levelProgressStorage,
    IQuorAbController abController,
    TutorialSettings tutorialSettings,
    EventsCounter eventsCounter)
{
    public bool IsEnabled => RemoteValues.LevelProgressEnabled.IsOn;

    /// <summary>The current service. Don't store it: it is replaced during startup, after the A/B tests have started.</summary>
    public ILevelProgressService Service { get; private set; } = new LevelProgressEmptyService(tutorialSettings, eventsCounter);

    public void Initialize() => abController.AllTestsStarted.Then(() =>
    {
        if (IsEnabled) Service = new LevelProgressService(levelProgressStorage, tutorialSettings, eventsCounter);
        Service.Initialize();
    });

    public void Dispose() => Service.Dispose();
}
