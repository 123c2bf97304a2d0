using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>The scene of the main menu and of everything that is opened from it.</summary>
public sealed class MenuSceneContext : BaseSceneContext
{
    private PreviewPackManager? _previews;
    private LevelsButtonController? _levelButton;

    protected override UiSceneSettings Windows => CommonWindows
        .Add(MainMenuController.Build)
        .Add(MainMenuLibraryModeController.Build)
        .Add(MainMenuPaintpairController.Build)
        .Add(LoadLevelController.Build)
        .Add(DifficultySelectorController.Build)
        .Add(BuyPremiumLevelPopupController.Build)
        .Add(ReplayLevelPopupController.Build)
        .Add(NotEnoughKeysPopupController.Build)
        .Add(PaintpairWelcomePopupController.Build)
        .Add(GetHintsPopupController.Build)
        .Add(PrivacyNotificationPopupVc.Build);

    protected override void OnCreateContainer()
    {
        var levels = Require<LevelsContent>();
        var uids = Require<UidResolver>();
        var preload = Require<PreloadController>();
        var bus = Require<GameEventSystem>();
        var modes = Require<GameModeController>();
        var loader = new PreviewPackLoader(Require<FileSaverManager>(), Require<PriorityLoadManager>());
        _previews = new PreviewPackManager(loader, levels, Require<QuorvaneUtils>(), Require<DefaultProgressManager>(), Require<QvrResourceManager>(), uids,
            Require<TwinsightAnalytics>(), Require<PaintpairHelper>());
        var start = new MainMenuUIResolver(Require<Trash>(), WindowsManager, Require<DeepLinkManager>(), Require<MainMenuHelper>(), modes,
            Require<LiveOpsController>(), Require<LiveOpsUiAdapter>());
        _levelButton = Add(new LevelsButtonController(preload, bus, modes, Require<ZentHelper>(), Require<EventsCounter>(), Require<DefaultProgressManager>(),
            Require<DifficultySelectorProgressManager>(), Require<LiveOpsProgressManager>(), Require<DailyProgressManager>(), Require<LevelProgressProvider>()));
        Require<ZentHelper>().UpdateEvent += _levelButton.Tick;
        _levelButton.Initialize();
        _previews.Initialize();
        Add(_previews);
        start.Initialize();
        Add(start);
        Add(loader);
        Add(new ArtLevelLoader(Require<DownloadLevelController>(), uids, preload, bus, modes));
    }

    protected override void OnDestroyContainer()
    {
        if (_levelButton != null) Require<ZentHelper>().UpdateEvent -= _levelButton.Tick;
        _previews?.Dispose();
        _levelButton?.Dispose();
    }
}
