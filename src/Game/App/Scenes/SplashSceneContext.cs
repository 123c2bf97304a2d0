namespace Twinsight.Game;

/// <summary>The scene that is shown while the game learns which levels there are.</summary>
public sealed class SplashSceneContext : BaseSceneContext
{
    protected override UiSceneSettings Windows => new UiSceneSettings().Add(SplashLoadWindowController.Build);

    protected override void OnCreateContainer()
    {
        var window = WindowsManager.Open<SplashLoadWindowController>();
        var paintpair = Require<PaintpairHelper>();
        var data = Require<DevicePrefsService>();
        var migration = new MigrationToPaintpairHelper(
            Require<MerchantInventory>(), Require<GameplaySettingsProvider>(), data, paintpair, Require<AppVersionHelper>());
        migration.Initialize();
        new SplashSceneHelper(window, migration, Require<QuorvaneUtils>(), Require<DownloadContentController>(), Require<LocalNotificationManager>(), data,
            Require<EventsCounter>(), Require<TwinsightAnalytics>(), Require<GameModeController>(), Require<SceneLoadHelper>()).Initialize();
    }
}

/// <summary>Leads from the splash to the menu, and a new player to the first level.</summary>
public sealed class SplashSceneHelper(
    SplashLoadWindowController window, MigrationToPaintpairHelper migration, QuorvaneUtils utils, DownloadContentController catalogues,
    LocalNotificationManager notifications, IDataService data, EventsCounter counter, TwinsightAnalytics analytics, GameModeController modes, SceneLoadHelper scenes)
{
    public void Initialize() => throw new NotImplementedException();

    public void OnContentJsonUpdated(LevelsContent levels) => throw new NotImplementedException();

    public void OnSplashAnimationFinished() => throw new NotImplementedException();

    public void LoadNextScene() => throw new NotImplementedException();
}
