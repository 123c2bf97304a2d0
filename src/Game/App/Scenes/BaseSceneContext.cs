using Twinsight.DailyChallenge;
using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>The base of a scene with windows: gives it what every screen relies on, and then lets the scene add its own.</summary>
public abstract class BaseSceneContext : SceneContext
{
    private DeepLinkController? _deepLinks;
    private QuorUiInitializer? _ui;

    /// <summary>The windows that can be opened in the scene.</summary>
    protected abstract UiSceneSettings Windows { get; }

    /// <summary>The windows that can be opened in the menu as well as in a level.</summary>
    protected static UiSceneSettings CommonWindows => new UiSceneSettings()
        .Add(SettingsWindowController.Build)
        .Add(LanguageWindow.Build)
        .Add(WaysWindow.Build)
        .Add(AboutWindowController.Build)
        .Add(BlurBackController.Build)
        .Add(AlertPopupController.Build)
        .Add(YesNoPopupController.Build);

    /// <summary>Whether a level is played in it.</summary>
    protected virtual bool HasLevel => false;

    /// <summary>Whether a menu comes after the scene.</summary>
    protected bool IsLeftForMenu { get; private set; }

    protected WindowsManager WindowsManager { get; private set; } = null!; // set before a scene does anything

    protected sealed override void InitContainer()
    {
        WindowsManager = WindowsManager.Create("Windows", Node, hearsBackKey: false);
        WindowsManager.AddUiSceneSettings(Windows);
        Bind(WindowsManager);
        new Node(nameof(OnBackEscape), Node).Add(new OnBackEscape());
        var ads = Require<AdvertiseManager>();
        _deepLinks = Add(
            new DeepLinkController(Require<DeepLinkManager>(), WindowsManager, Require<MainMenuHelper>(), Require<DailyChallengeController>(), ads));
        _deepLinks.Initialize();
        _ui = Add(new QuorUiInitializer(WindowsManager, Require<LocalizationListener>(), Require<QuorUtils>(), Require<SettingsManager>()));
        _ui.Initialize();
        Add(new SceneLoadHelper(ads.HideBanner, UnloadWindows, StopSounds)).LoadSceneRequest += Leave;
        Require<WonCoins>().GiveLeft();
        OnCreateContainer();
    }

    protected sealed override void OnDestroy()
    {
        _deepLinks?.Dispose();
        _ui?.Dispose();
        OnDestroyContainer();
        base.OnDestroy();
    }

    /// <summary>Builds what only this scene has.</summary>
    protected abstract void OnCreateContainer();

    /// <summary>Ends what the scene has built; not all of it exists if that failed.</summary>
    protected virtual void OnDestroyContainer() { }

    /// <summary>For scenes from which a picture in pieces can be begun.</summary>
    protected void AddArtLevels() => Add(new Pictavo.ArtLevelLoader(
        new LevelFetcher(Require<DownloadLevelController>(), Require<PreloadController>(), Require<GameEventSystem>()), Require<UidResolver>(),
        Require<GameModeController>(), Require<PreloadController>()));

    protected static T Require<T>() where T : class => ProjectContext.Require<T>();

    protected T Add<T>(T service)
    {
        Bind(service);
        return service;
    }

    private void Leave(Scenes next)
    {
        IsLeftForMenu = next == Scenes.Menu;
        // The scenes take a moment to change, in which the next one's pictures can be read.
        if (IsLeftForMenu) Require<PreviewPackManager>().PrepareMenu(Require<ReplayProgressManager>().Actual);
        var (reader, level) = (Require<LevelReader>(), next == Scenes.Game ? Require<GameModeController>().Actual : null);
        reader.Prepare(level);
        BetweenScenes.Leave(Node, HasLevel, reader, level);
    }

    private void UnloadWindows()
    {
        WindowsManager.Unload();
        // Until the next scene comes. Whatever else the old one still shows lies below.
        GdprSceneContext.PutGround(Node, Ground.Bare()).Order = 500;
    }

    private static void StopSounds()
    {
        PlaybackController.StopCurrentMusicPlaylist();
        SoundsManager.ClearQueue();
    }
}
