namespace Twinsight.Game;

/// <summary>The scene with the splash screen, shown while the catalogues of levels are loaded.</summary>
public sealed class SplashSceneContext : BaseSceneContext
{
    protected override UiSceneSettings Windows => new UiSceneSettings().Add(SplashLoadWindowController.Build);

    protected override void OnCreateContainer()
    {
        var window = WindowsManager.Open<SplashLoadWindowController>();
        var paintpair = Require<PaintpairHelper>();
        var data = Require<DevicePrefsService>();
        var migration = new MigrationToPaintpairHelper(Require<MerchantInventory>(), data, paintpair, Require<AppVersionHelper>());
        migration.Initialize();
        new SplashSceneHelper(window, migration, Require<QuorvaneUtils>(), Require<AbControllerTws>(), Require<DownloadContentController>(),
            Require<LocalNotificationManager>(), data, Require<EventsCounter>(), Require<TwinsightAnalytics>(), Require<GameModeController>(),
            Require<DeepLinkManager>(), Require<SceneLoadHelper>()).Initialize();
    }
}

/// <summary>Continues from the splash screen to the menu, or to the first level for a new player.</summary>
public sealed class SplashSceneHelper(
    SplashLoadWindowController window, MigrationToPaintpairHelper migration, QuorvaneUtils utils, IQuorAbController abController,
    DownloadContentController catalogues, LocalNotificationManager notifications, IDataService dataService, EventsCounter eventsCounter,
    TwinsightAnalytics analytics, GameModeController modes, DeepLinkManager deepLinks, SceneLoadHelper scenes)
{
    // The maximum number of seconds to wait until the features know what to show in the menu, and for the event that a link leads to.
    // The menu opens earlier if they are ready. Only slow computers and servers that don't respond need this long.
    private const double MaxWaitSeconds = 3, MaxLinkWaitSeconds = 10;

    public void Initialize()
    {
        utils.Utils.RequestPermissionForNotifications();
        utils.SetStatusBarTheme();
        utils.SetCurrentScreen(window.ScreenId);
        // All other handlers were added before this one, so everything that the next scene needs has already been started.
        abController.AllTestsStarted.Then(
            () => catalogues.AllLoaded.Then(() => window.CallOnAnimationFinished(() => App.Current.Routines.Run(ContinueToNextScene()))));
    }

    private IEnumerator<Wait> ContinueToNextScene()
    {
        bool isNew = !dataService.GetBool(TutorialProgressManager.StartedKey) && eventsCounter.GetSingle(Counters.SessionCount) <= 1;
        // Set before the level starts: a player who quits now gets the menu at the next start, and no longer counts as new for the events.
        dataService.SetBool(TutorialProgressManager.StartedKey, true);
        if (!isNew)
        {
            double began = App.Current.Clock.RealNow;
            // A link may still arrive while the splash waits.
            yield return Wait.Until(() => MenuFeatures.Find().AreReady
                || App.Current.Clock.RealNow >= began + (deepLinks.CachedDeepLink.Length > 0 ? MaxLinkWaitSeconds : MaxWaitSeconds));
        }
        notifications.ManualInitialize();
        migration.MigrateIfNeed();
        if (isNew) StartFirstLevel();
        else scenes.LoadScene(Scenes.Menu);
    }

    private void StartFirstLevel()
    {
        analytics.StartSource = "gamestart";
        var source = DevicePrefsManager.IsLibraryMode ? GameStartSource.Library : GameStartSource.Default;
        modes.PlayRequest(GameModeType.Tutorial, source, DifficultySelectorState.None);
    }
}
