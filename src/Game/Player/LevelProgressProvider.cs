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

    /// <summary>To be asked for at each use, since it changes once during the start.</summary>
    public ILevelProgressService Service => throw new NotImplementedException();

    public void Initialize() => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}
