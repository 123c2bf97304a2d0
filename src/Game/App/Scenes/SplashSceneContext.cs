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
        new SplashSceneHelper(window, migration, Require<QuorvaneUtils>(), Require<AbControllerTws>(), Require<DownloadContentController>(),
            Require<LocalNotificationManager>(), data, Require<EventsCounter>(), Require<TwinsightAnalytics>(), Require<GameModeController>(),
            Require<DeepLinkManager>(), Require<SceneLoadHelper>()).Initialize();
    }
}

/// <summary>Leads from the splash to the menu, and a new player to the first level.</summary>
public sealed class SplashSceneHelper(
    SplashLoadWindowController window, MigrationToPaintpairHelper migration, QuorvaneUtils utils, IQuorAbController tests,
    DownloadContentController catalogues, LocalNotificationManager notifications, IDataService data, EventsCounter counter, TwinsightAnalytics analytics,
    GameModeController modes, DeepLinkManager links, SceneLoadHelper scenes)
{
    // How many seconds the menu waits at most for what the features have to show there, and for an event to which a link leads.
    // It opens as soon as they know. Only a slow computer takes so long, and a server that doesn't answer.
    private const double Patience = 3, LinkPatience = 10;

    public void Initialize()
    {
        utils.Utils.RequestPermissionForNotifications();
        utils.SetStatusBarTheme();
        utils.SetCurrentScreen(window.ScreenId);
        // Everybody else has asked before, so all that the next scene needs has begun by then.
        tests.AllTestsStarted.Then(() => catalogues.AllLoaded.Then(() => window.CallOnAnimationFinished(() => App.Current.Routines.Run(GoOn()))));
    }

    private IEnumerator<Wait> GoOn()
    {
        bool isNew = !data.GetBool(TutorialProgressManager.BegunKey) && counter.GetSingle(Counters.SessionCount) <= 1;
        // Before it is played: whoever leaves the first level, or this splash, comes to the menu next time, and is no beginner for the events.
        data.SetBool(TutorialProgressManager.BegunKey, true);
        if (!isNew)
        {
            double last = App.Current.Clock.RealNow + (links.CachedDeepLink.Length > 0 ? LinkPatience : Patience);
            yield return Wait.Until(() => MenuFeatures.Find().AreKnown || App.Current.Clock.RealNow >= last);
        }
        notifications.ManualInitialize();
        migration.MigrateIfNeed();
        if (isNew) BeginFirstLevel();
        else scenes.LoadScene(Scenes.Menu);
    }

    private void BeginFirstLevel()
    {
        analytics.StartSource = "gamestart";
        var source = DevicePrefsManager.IsLibraryMode ? GameStartSource.Library : GameStartSource.Default;
        modes.PlayRequest(GameModeType.Tutorial, source, DifficultySelectorState.None);
    }
}
