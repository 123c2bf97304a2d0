namespace Twinsight.Game;

/// <summary>The mode for the tutorial level.</summary>
public sealed class TutorialGameModeStrategy(ModeServices services, TutorialProgressManager tutorialProgressManager, AbTestsHelper abTestsHelper)
    : BaseGameModeStartegy(GameModeType.Tutorial, "tutorial", services)
{
    // Whether the player has started the tutorial again from the settings.
    private bool _isStartedFromSettings;

    public override string RoundKey => TutorialProgressManager.CycleNumberTutorialSaveKey;

    public override bool IsTutorial => true;

    public override int LevelFinishedCount => Services.EventsCounter.GetSingle(CompleteCounter);

    public override bool HasCoins => !_isStartedFromSettings && base.HasCoins;

    public override WinWindowKind WinWindow =>
        _isStartedFromSettings ? WinWindowKind.RepeatedTutorial : Services.Paintpair.IsEnabled ? WinWindowKind.Art : base.WinWindow;

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) => names.GetLadderNames(0);

    public override void PlayRequest(DifficultySelectorState state, GameStartSource gameStartSource)
    {
        _isStartedFromSettings = gameStartSource == GameStartSource.Settings;
        base.PlayRequest(state, gameStartSource);
    }

    public override Level GetActual(DifficultySelectorState state) => tutorialProgressManager.Actual;

    public override void OnLevelComplete()
    {
        tutorialProgressManager.SetProgress();
        CountWin();
    }

    /// <summary>The ladder only starts after the tutorial, so a tutorial that can't be played counts as won.</summary>
    public override void SkipLevel() => OnLevelComplete();

    protected override int GetCountToFind(int imagesToFind) =>
        DifferenceCounts.GetConfigured(RemoteValues.TutorialDifferences, abTestsHelper.GetTutorialObjToFind());
}
