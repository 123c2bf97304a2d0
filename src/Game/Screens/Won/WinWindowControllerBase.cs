namespace Twinsight.Game;

/// <summary>The base of the windows after a win. The back key does the same as the last button.</summary>
public abstract class WinWindowControllerBase<T> : AbstractWindowController<T>, IOpen<WinWindowSettings> where T : WinWindowViewBase
{
    protected const string Screen = "win_screen";

    /// <summary>The library mode in which the player can go directly to the next level.</summary>
    protected const int StagesMode = 2;

    private const double LeaveSeconds = 0.3, NextPrintSeconds = 0.35;

    private const string MusicMuteReasonKey = "winscreen.ad";

    private readonly AdvertiseManager _ads = ProjectContext.Require<AdvertiseManager>();
    private readonly QuorvaneUtils _utils = ProjectContext.Require<QuorvaneUtils>();
    private readonly WinProgressController _coins = ProjectContext.Require<WinProgressController>();

    private WinWindowSettings? _settings;
    private bool _hasCelebrated;

    /// <summary>The kind of level that was won, for analytics.</summary>
    protected virtual string Placement => "levels";

    /// <summary>The title that praises the player, depending on the medal if there is one.</summary>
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
        // The window may be shown again after a popup, which is not another win.
        if (_hasCelebrated) return;
        _hasCelebrated = true;
        Celebrate();
    }

    protected virtual void Celebrate()
    {
        _view.RunWinAnimation();
        ShowCoins();
    }

    /// <summary>Shows how the win counts towards the next coins, if the mode has coins, and then shows the buttons.</summary>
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

    /// <summary>Calls an action after the ad, or at once if there is none.</summary>
    protected void ShowInterstitial(AdsPlacements placement, Action next) => _ads.ShowInterstitial(placement, Modes.Mode, MusicMuteReasonKey, next);

    /// <summary>Stops taking input and fades out the window, then calls an action.</summary>
    /// <param name="action">The name of the choice in analytics.</param>
    protected void FadeAndLeave(string action, Action next)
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
        if (ProjectContext.Require<MainMenuHelper>().HasCell(Modes.GameStartSource)) FlyPrintAway(_ => FadeAndLeave("main", Go));
        else LeaveWithoutFade("main", Go);

        void Go() => ShowInterstitial(AdsPlacements.win_main, GoToMenu);
    }

    /// <summary>Stops taking input and calls an action at once. The old screen fades by itself into the next one.</summary>
    /// <param name="action">The name of the choice in analytics.</param>
    protected void LeaveWithoutFade(string action, Action next)
    {
        Unsubscribe();
        Report(action);
        next();
    }

    /// <summary>Replaces the picture by that of the next level, then leaves the page. The old picture stays until the new one is painted.</summary>
    /// <param name="next">The next level; null if it isn't known yet.</param>
    /// <param name="then">Opens the next level, after the rest of the page has faded.</param>
    protected void LeaveToNext(Level? next, Action then)
    {
        Texture? coming = null;
        if (next == null || !ProjectContext.Require<LevelReader>().TryDrawPrint(next, (picture, _) => Take(picture), () => Take(PicturePlaceholder.Paint())))
            coming = PicturePlaceholder.Paint();
        FlyPrintAway(won =>
        {
            won?.FlyAway(LeaveSeconds);
            Report("continue");
            using (coming)
                if (coming != null) won?.ShowNext(coming, NextPrintSeconds);
            _view.Fade(then);
        }, () => coming != null);

        void Take(Texture picture)
        {
            if (_view.IsAlive()) coming = picture;
            else picture.Dispose();
        }
    }

    /// <summary>Goes on to the next level. If it is missing or needs a network connection, the page stays, and an alert is shown over it.</summary>
    protected void LeaveToNextIfAny(Level? next, Action then)
    {
        if (next != null && ApplicationUtils.IsInternetConnection)
        {
            LeaveToNext(next, then);
            return;
        }
        Report("continue");
        then();
    }

    /// <summary>Stops taking input, and lets the picture fly ahead to where the level is shown next.</summary>
    /// <param name="canRise">The picture stays until this returns true; null to leave at once.</param>
    protected void FlyPrintAway(Action<FlyingPrint?> then, Func<bool>? canRise = null)
    {
        Unsubscribe();
        _view.FlyPrintAway(Modes.Actual?.ContentUrl ?? "", ProjectContext.Require<LevelReader>().Square, then, canRise);
    }

    protected void GoToMenu() => ProjectContext.Require<SceneLoadHelper>().LoadScene(Scenes.Menu);

    /// <summary>Shows where the level belongs, for example its stage in the library.</summary>
    protected virtual void ShowLevelPlace()
    {
        if (Modes.Actual is not { } level || !DevicePrefsManager.IsLibraryMode) return;
        if (level.IsPremium) _view.Page.LevelPlace.ShowIconAndText("crown-color", "unique_level_ribbon");
        else if (RemoteValues.LibraryMode.Value == StagesMode) ShowStage(Gameplay.GetStage(level.Index), level.Index + 1);
    }

    /// <param name="stage">The stage of the won level.</param>
    /// <param name="level">The number of the won level.</param>
    protected void ShowStage(int stage, int level) =>
        _view.Page.LevelPlace.ShowStage(stage, level, Math.Min(Gameplay.GetUnlockedLevels(stage), ProjectContext.Require<LevelsContent>().LadderLength));

    /// <summary>Shows the whole finished picture, without marks.</summary>
    private void ShowLevel()
    {
        var settings = ProjectContext.Require<CameraControllerSettings>();
        var node = new Node("Won picture") { Position = settings.CameraStartPosition };
        _view.Page.ShowLevel(
            node.Add(new Camera { Size = settings.GetMaxZoom(), VisibleLayers = RenderLayers.Mask(Layers.GetLayer(Layers.BG), Layers.SortLayerA) }));
    }
}
