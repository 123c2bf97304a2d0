namespace Twinsight.Game;

/// <summary>Leads through one level, from its loading to the window after the win, a second chance or the way back to the menu.</summary>
public sealed class GameManager(
    AdvertiseManager advertiseManager,
    LevelLoader levelLoader,
    LevelGenerator levelGenerator,
    SceneLoadHelper sceneLoadHelper,
    GameController gameController,
    GameEventSystem eventSystem,
    IDataService dataService,
    GameModeController gameModeController,
    Trash trash,
    TwinsightAnalytics analytics,
    RateUsProjectController rateUs,
    TwinsightRewardedManager rewardedManager,
    GameScreenBackgroundTimeTracker backgroundTimeTracker,
    MerchantInventory merchantInventory,
    GameplaySettingsProvider gameplaySettingsProvider,
    QuorvaneUtils quorvaneUtils,
    UserInputHelper userInputHelper,
    WindowsManager windowsManager,
    PreloadController preloadController) : IDisposable
{
    /// <summary>Asks for the level.</summary>
    public void Initialize() => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}
