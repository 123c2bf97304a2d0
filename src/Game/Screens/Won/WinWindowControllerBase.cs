namespace Twinsight.Game;

/// <summary>The base of the windows that celebrate a won level. The back key leads to the menu, as its last button does.</summary>
public abstract class WinWindowControllerBase<T> : AbstractWindowController<T>, IOpen<WinWindowSettings> where T : WinWindowViewBase
{
    protected const string Screen = "win_screen";

    /// <summary>The kind of library in which the player can go on to the next level at once.</summary>
    protected const int WithStages = 2;

    private const double LeaveSeconds = 0.3, ComeSeconds = 0.35;

    private const string MusicMuteReasonKey = "winscreen.ad";

    private readonly AdvertiseManager _ads = ProjectContext.Require<AdvertiseManager>();
    private readonly QuorvaneUtils _utils = ProjectContext.Require<QuorvaneUtils>();
    private readonly WinProgressController _coins = ProjectContext.Require<WinProgressController>();

    private WinWindowSettings? _settings;
    private bool _hasBegun;

    /// <summary>What was won, for the statistics.</summary>
    protected virtual string Placement => "levels";

    /// <summary>Praises the player for the medal, where there are any.</summary>
    protected Words Praise => (_view.ComboWinProgressbarView.Node.Active && Modes.Actual is { } level
        ? ComboHelper.GetTokenType(ProjectContext.Require<EventsCounter>().Get(Counters.LevelComboPoints, level)) : TokenType.None) switch
    {
        TokenType.Gold => "win_title_gold",
        TokenType.Silver => "win_title_silver",
        _ => "dc_congrats",
    };

    protected GameModeController Modes { get; } = ProjectContext.Require<GameModeController>();

    protected GameplaySettingsProvider Gameplay { get; } = ProjectContext.Require<GameplaySettingsProvider>();

    protected TwinsightAnalytics Analytics { get; } = ProjectContext.Require<TwinsightAnalytics>();

    public void Open(WinWindowSettings value) => _settings = value;

    protected override void OnInit() => _view.SetGameModeType(Modes.Mode);

    protected override void Fill()
    {
        Analytics.SendScreenShow(Screen, Placement);
        ShowLevel();
        _view.SetButtons(false, false);
        _view.SetComboProgressActive(GameModeHelper.IsComboAllowedInGameMode(Modes.Mode));
        ProjectContext.Require<ComboWinProgressbarController>().ShowProgress(_view.ComboWinProgressbarView, Modes.Actual);
        _view.SetProgressBar(Modes.Current.HasCoins);
        if (Modes.Current.HasCoins) _coins.Init(_view, ShowButtons);
    }

    protected override void AfterShow()
    {
        // What was opened over the window and closed again is no second win.
        if (_hasBegun) return;
        _hasBegun = true;
        Celebrate();
    }

    protected virtual void Celebrate()
    {
        _view.RunWinAnimation();
        ShowCoins();
    }

    /// <summary>Shows how the win has counted towards the next coins, if there are any, and then offers to go on.</summary>
    protected void ShowCoins()
    {
        if (Modes.Current.HasCoins) _coins.ShowWin();
        else ShowButtons();
    }

    protected virtual void ShowButtons() => ShowButtons(true, true);

    protected void ShowButtons(bool isActiveLevelButton, bool isActiveMenuButton)
    {
        if (_settings == null) _view.SetButtons(isActiveLevelButton, isActiveMenuButton);
        else _settings.WidgetsAnimationComplete(() => _view.SetButtons(isActiveLevelButton, isActiveMenuButton));
    }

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

    protected void ShowAlert(AlertMessageType messageType) => Alert.Show(messageType);

    protected void Report(string action) => Analytics.SendScreenAction(Screen, action, Modes.Actual, Modes.Stage, Modes.Mode);

    /// <summary>Goes on when the player has closed the ad, or at once when there is none.</summary>
    protected void ShowInterstitial(AdsPlacements placement, Action next) => _ads.ShowInterstitial(placement, Modes.Mode, MusicMuteReasonKey, next);

    /// <summary>Takes no more input, lets the window fade, and then goes where the player chose to.</summary>
    /// <param name="action">The choice's name in the statistics.</param>
    protected void Leave(string action, Action next)
    {
        Unsubscribe();
        _view.Fade(() =>
        {
            Report(action);
            next();
        });
    }

    protected void LeaveToMenu()
    {
        if (ProjectContext.Require<MainMenuHelper>().HasCell(Modes.GameStartSource)) LetPrintRise(_ => Leave("main", Go));
        else LeaveAsItIs("main", Go);

        void Go() => ShowInterstitial(AdsPlacements.win_main, GoToMenu);
    }

    /// <summary>Takes no more input and goes where the player chose to. What was seen fades by itself into what comes.</summary>
    /// <param name="action">The choice's name in the statistics.</param>
    protected void LeaveAsItIs(string action, Action next)
    {
        Unsubscribe();
        Report(action);
        next();
    }

    /// <summary>The picture leaves, and that of the next level takes its place; until that is painted, it stays.</summary>
    /// <param name="next">Null when nobody knows it yet.</param>
    /// <param name="then">Goes there, when nothing else is seen of the page.</param>
    protected void LeaveToNext(Level? next, Action then)
    {
        Texture? coming = null;
        if (next == null || !ProjectContext.Require<LevelReader>().Paint(next, (picture, _) => Take(picture), () => Take(ComingPicture.Paint())))
            coming = ComingPicture.Paint();
        LetPrintRise(won =>
        {
            won?.Leave(LeaveSeconds);
            Report("continue");
            using (coming)
                if (coming != null) won?.LetFollow(coming, ComeSeconds);
            _view.Fade(then);
        }, () => coming != null);

        void Take(Texture picture)
        {
            if (_view.IsAlive()) coming = picture;
            else picture.Dispose();
        }
    }

    /// <summary>The same where the next level is refused without a network, or may not exist: then the page stays, below what is said about that.</summary>
    protected void LeaveToNextIfAny(Level? next, Action then)
    {
        if (next != null && ApplicationUtils.IsInternetConnection) LeaveToNext(next, then);
        else then();
    }

    /// <summary>Takes no more input, and lets the picture go ahead to where its level is seen next.</summary>
    /// <param name="canRise">It stays until this is so.</param>
    protected void LetPrintRise(Action<FlyingPrint?> then, Func<bool>? canRise = null)
    {
        Unsubscribe();
        _view.LetPrintRise(Modes.Actual?.ContentUrl ?? "", ProjectContext.Require<LevelReader>().Square, then, canRise);
    }

    protected void GoToMenu() => ProjectContext.Require<SceneLoadHelper>().LoadScene(Scenes.Menu);

    /// <summary>Says where the level belongs, such as to a stage of the library.</summary>
    protected virtual void ShowPlace()
    {
        if (Modes.Actual is not { } level || !DevicePrefsManager.IsLibraryMode) return;
        if (level.IsPremium) _view.Page.Place.Say("crown-color", "unique_level_ribbon");
        else if (Gameplay.LibraryMode == WithStages) ShowStage(Gameplay.GetStage(level.Index), level.Index + 1);
    }

    /// <param name="stage">That of the won level.</param>
    /// <param name="level">Its number.</param>
    /// <returns>Whether it was the stage's last one.</returns>
    protected bool ShowStage(int stage, int level)
    {
        int last = Math.Min(Gameplay.GetUnlockedLevels(stage), ProjectContext.Require<LevelsContent>().LadderLength);
        _view.Page.Place.SayStage(stage, level, last);
        return level == last;
    }

    /// <summary>Looks at the finished picture as a whole, and without the marks on what was found.</summary>
    private void ShowLevel()
    {
        var settings = ProjectContext.Require<CameraControllerSettings>();
        var node = new Node("Won picture") { Position = settings.CameraStartPosition };
        _view.Page.ShowLevel(node.Add(new Camera { Size = settings.GetMaxZoom(), Sees = RenderLayers.Mask(Layers.GetLayer(Layers.BG), Layers.SortLayerA) }));
    }
}
