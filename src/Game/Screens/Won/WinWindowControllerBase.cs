namespace Twinsight.Game;

/// <summary>The base of the windows that celebrate a won level. The back key leads out of the last one of a day only.</summary>
public abstract class WinWindowControllerBase<T> : AbstractWindowController<T> where T : WinWindowViewBase
{
    protected const string Screen = "win_screen";

    private const string MusicMuteReasonKey = "winscreen.ad";

    private readonly AdvertiseManager _ads = ProjectContext.Require<AdvertiseManager>();
    private readonly QuorvaneUtils _utils = ProjectContext.Require<QuorvaneUtils>();

    /// <summary>What was won, for the statistics.</summary>
    protected virtual string Placement => "levels";

    protected GameModeController Modes { get; } = ProjectContext.Require<GameModeController>();

    protected GameplaySettingsProvider Gameplay { get; } = ProjectContext.Require<GameplaySettingsProvider>();

    protected WinProgressController WinProgress { get; } = ProjectContext.Require<WinProgressController>();

    protected TwinsightAnalytics Analytics { get; } = ProjectContext.Require<TwinsightAnalytics>();

    protected override void OnInit() => _view.SetGameModeType(Modes.Mode);

    protected override void Fill()
    {
        Analytics.SendScreenShow(Screen, Placement);
        ShowLevel();
        _view.SetComboProgressActive(GameModeHelper.IsComboAllowedInGameMode(Modes.Mode));
    }

    protected override void OnSubscribe() => _manager.OnEscape = ApplicationUtils.GoToBackground;

    protected override void OnShow(bool playAnimation, Action? onComplete)
    {
        if (_ads.IsBannerEnable) _ads.HideBanner();
        base.OnShow(playAnimation, onComplete);
    }

    protected override void OnHide(bool playAnimation, Action? onComplete)
    {
        _utils.SetStatusBarTheme();
        base.OnHide(playAnimation, onComplete);
    }

    /// <summary>Lets the coins that the player collects, and the stage of the library, be shown.</summary>
    /// <param name="onSetProgressComplete">Called when the coins have moved on by this win.</param>
    protected void InitWinProgress(bool needCoins, bool needLibraryInfo, Action? onSetProgressComplete)
    {
        WinProgress.Init(_view.WinProgress, onSetProgressComplete);
        WinProgress.SetCoinsMode(needCoins);
        if (needCoins)
        {
            WinProgress.SetCoinsCount(Gameplay.CoinsReward);
            WinProgress.SetBoxMode(Gameplay.CoinsMode == WinProgressController.ChestMode);
        }
        if (!needLibraryInfo || Modes.Actual is not { } level) return;
        int stage = Gameplay.GetStage(level.Index);
        int last = Math.Min(Gameplay.GetUnlockedLevels(stage), ProjectContext.Require<LevelsContent>().LadderLength);
        _view.Page.Progress = (Words.With("game_stage", stage), Words.Plain($"{level.Index + 1}/{last}"));
    }

    protected void ShowAlert(AlertMessageType messageType)
    {
        var settings = new AlertPopupSettings { AlertMessageType = messageType, ScreenId = ScreenId ?? "" };
        _manager.Open<BlurBackController, BlurBackSettings>(
            new BlurBackSettings { OnOpen = () => QuorUi.WindowsManager?.Open<AlertPopupController, AlertPopupSettings>(settings, isPopup: true) }, isPopup: true);
    }

    protected void Report(string action) => Analytics.SendScreenAction(Screen, action, Modes.Actual, Modes.Stage, Modes.Mode);

    /// <summary>Goes on when the player has closed the ad, or at once when there is none.</summary>
    protected void ShowInterstitial(AdsPlacements placement, Action next)
    {
        if (!_ads.ShowInterstitial(placement, Modes.Mode))
        {
            next();
            return;
        }
        PlaybackController.AddMusicMuteReason(MusicMuteReasonKey);
        _ads.InterstitialStateChanged += OnChange;

        void OnChange(AdState state)
        {
            if (state != AdState.closed) return;
            _ads.InterstitialStateChanged -= OnChange;
            PlaybackController.RemoveMusicMuteReason(MusicMuteReasonKey);
            next();
        }
    }

    protected void GoToMenu() => ProjectContext.Require<SceneLoadHelper>().LoadScene(Scenes.Menu);

    /// <summary>Looks at the finished picture as a whole, and without the marks on what was found.</summary>
    private void ShowLevel()
    {
        var settings = ProjectContext.Require<CameraControllerSettings>();
        var node = new Node("Won picture") { Position = settings.CameraStartPosition };
        _view.Page.ShowLevel(node.Add(new Camera { Size = settings.GetMaxZoom(), Sees = RenderLayers.Mask(Layers.GetLayer(Layers.BG), Layers.SortLayerA) }));
    }
}
