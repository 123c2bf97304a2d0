using Twinsight.DailyChallenge;
using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>The base class of scenes with windows. Creates the services that all these scenes need, then those of the derived class.</summary>
public abstract class BaseSceneContext : SceneContext
{
    private readonly List<IDisposable> _disposedWithScene = [];

    /// <summary>The windows that can be opened in the scene.</summary>
    protected abstract UiSceneSettings Windows { get; }

    /// <summary>The windows that can be opened in the menu as well as in a level.</summary>
    protected static UiSceneSettings CommonWindows => new UiSceneSettings()
        .Add(SettingsWindowController.Build)
        .Add(LanguageWindow.Build)
        .Add(WayToPlayWindow.Build)
        .Add(AboutWindowController.Build)
        .Add(BlurBackController.Build)
        .Add(AlertPopupController.Build)
        .Add(YesNoPopupController.Build);

    /// <summary>Whether a level is played in the scene.</summary>
    protected virtual bool HasLevel => false;

    /// <summary>Whether the scene is being left for a menu.</summary>
    protected bool IsLeftForMenu { get; private set; }

    protected WindowsManager WindowsManager { get; private set; } = null!; // set by InitContainer, before derived classes run

    protected sealed override void InitContainer()
    {
        WindowsManager = WindowsManager.Create("Windows", Node, hearsBackKey: false);
        WindowsManager.AddUiSceneSettings(Windows);
        Bind(WindowsManager);
        new Node(nameof(OnBackEscape), Node).Add(new OnBackEscape());
        var ads = Require<AdvertiseManager>();
        DisposeWithScene(Add(
            new DeepLinkController(Require<DeepLinkManager>(), WindowsManager, Require<MainMenuHelper>(), Require<DailyChallengeController>(), ads)))
            .Initialize();
        DisposeWithScene(Add(new QuorUiInitializer(WindowsManager, Require<LocalizationListener>(), Require<QuorUtils>(), Require<SettingsManager>())))
            .Initialize();
        Add(new SceneLoadHelper(ads.HideBanner, UnloadWindows, StopSounds)).LoadSceneRequest += PrepareNextScene;
        Require<WonCoins>().GiveReserved();
        OnCreateContainer();
    }

    protected sealed override void OnDestroy()
    {
        OnDestroyContainer();
        for (int i = _disposedWithScene.Count - 1; i >= 0; i--) _disposedWithScene[i].Dispose();
        base.OnDestroy();
    }

    /// <summary>Creates the services and windows of the derived scene.</summary>
    protected abstract void OnCreateContainer();

    /// <summary>Disposes what the derived scene has created. Some of it may not exist, if creating it failed.</summary>
    protected virtual void OnDestroyContainer() { }

    /// <summary>Disposes a service when the scene ends, after those that were handed over later.</summary>
    protected T DisposeWithScene<T>(T service) where T : IDisposable
    {
        _disposedWithScene.Add(service);
        return service;
    }

    /// <summary>Adds the controller of the button that begins the next level.</summary>
    protected void AddLevelButton() => DisposeWithScene(Add(new LevelsButtonController(Require<PreloadController>(), Require<GameEventSystem>(),
        Require<GameModeController>(), Require<ZentHelper>(), Require<EventsCounter>(), Require<Ladders>(), Require<LevelProgressProvider>()))).Initialize();

    /// <summary>Adds the loader of the picture-pieces game, for scenes from which that game can be started.</summary>
    protected void AddArtLevels() => Add(new Pictavo.ArtLevelLoader(
        new LevelFetcher(Require<DownloadLevelController>(), Require<PreloadController>(), Require<GameEventSystem>()), Require<UidResolver>(),
        Require<GameModeController>(), Require<PreloadController>()));

    protected static T Require<T>() where T : class => ProjectContext.Require<T>();

    protected T Add<T>(T service)
    {
        Bind(service);
        return service;
    }

    private void PrepareNextScene(Scenes next)
    {
        IsLeftForMenu = next == Scenes.Menu;
        // The scene change takes a moment, so start reading the pictures of the next scene now.
        if (IsLeftForMenu) Require<PreviewPackManager>().PrepareMenu(Require<ReplayProgressManager>().Actual);
        var (reader, level) = (Require<LevelReader>(), next == Scenes.Game ? Require<GameModeController>().Actual : null);
        reader.Prepare(level);
        SceneTransition.PrepareChange(Node, HasLevel, reader, level);
    }

    private void UnloadWindows()
    {
        WindowsManager.Unload();
        // Covers the remains of the old scene until the next one appears.
        GdprSceneContext.AddBackground(Node, ScreenBackground.CreateForTransition()).Order = 500;
    }

    private static void StopSounds()
    {
        PlaybackController.StopCurrentMusicPlaylist();
        SoundsManager.ClearQueue();
    }
}
