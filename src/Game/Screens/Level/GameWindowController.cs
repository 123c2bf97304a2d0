/*
 * Connects a running level with its view: the level pushes finds, lives, time and coins in through
 * the public methods, and hints, pauses and exits go back out to the level or to popups. Open has
 * to come first, because it stores the settings and creates the status bar that nearly everything
 * else reads. OnSubscribe and OnUnsubscribe switch input, timers and the banner on and off as a
 * pair, and actions that open a popup or play the win animation unsubscribe beforehand. Whether
 * the mode has lives decides both the kind of status bar and what the pause button opens.
 */
namespace Twinsight.Game.UI;

/// <summary>The screen on which a level is played. It shows the state of the level and passes on the player's taps.</summary>
public sealed class GameWindowController : AbstractWindowController<GameWindowView>, IOpen<GameWindowSettings>, IGameWindow
{
    /// <summary>
    /// How long the notices for lost and added seconds stay in flight over the clock.
    /// </summary>
    private const float NoticeSeconds = 1;

    private readonly SceneLoadHelper _scenes = ProjectContext.Require<SceneLoadHelper>();
    private readonly QuorvaneUtils _utils = ProjectContext.Require<QuorvaneUtils>();
    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();
    private readonly CameraController _cameras = ProjectContext.Require<CameraController>();
    private readonly AdvertiseManager _ads = ProjectContext.Require<AdvertiseManager>();
    private readonly TimerManager _timers = ProjectContext.Require<TimerManager>();
    private readonly EventsCounter _eventsCounter = ProjectContext.Require<EventsCounter>();
    private readonly HintDarkScreen _darkScreen = ProjectContext.Require<HintDarkScreen>();
    private readonly HintButtonController _hintButton = ProjectContext.Require<HintButtonController>();
    private readonly ZendeskHelper _support = ProjectContext.Require<ZendeskHelper>();
    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();

    /// <summary>
    /// Null until Open; code that can run earlier has to test this field, because the Settings
    /// property throws.
    /// </summary>
    private GameWindowSettings? _settings;

    public override string ScreenId => "GameScreen";

    public GameImagesController GameImagesController => _view.GameImagesController;

    /// <summary>The points of the combo; 0 without a combo.</summary>
    public int ComboPoints => Bar.ComboPoints;

    /// <summary>Whether a star or a medal is still flying.</summary>
    public bool HasActiveParticles => _view.FlyingStars.HasActiveParticles;

    public GameScreenInterAnimation GameScreenInterAnimation => _view.GameScreenInterAnimation;

    private BaseStatusBar Bar => _view.Bar;

    private GameWindowSettings Settings => _settings ?? throw new InvalidOperationException("The level's screen was opened without settings.");

    private bool HasLives => GameModeHelper.IsLivesGameMode(Settings.Mode);

    public static GameWindowView Build(Node window) => GameWindowView.Build(window);

    /// <summary>Creates the whole screen at once, because the level uses the screen before it is visible.</summary>
    public void Open(GameWindowSettings value)
    {
        _settings = value;
        _analytics.StartSource = "game";
        // Has to precede every use of Bar, which throws while no status bar exists. Opening again
        // replaces the previous bar.
        _view.ShowStatusBar(GetStatusBarKind(value.Mode), GetStatusBarInitData(value));
        Bar.SubscribeToCombo(ProjectContext.Require<ComboEvents>());
        _view.SetBannerPanelState(_ads.HasAds && RemoteValues.BannerVisible.IsOn);
        // The second argument is a function, so the button can ask for the hint's current state
        // whenever it needs it, not just the state at opening.
        _hintButton.Init(_view.HintButtonView, new HintButtonSettings(ShowHint, () => value.Game.HasActiveHint));
        _hintButton.SetState();
    }

    public void SetMode(bool isTimeMode)
    {
        ShowCoins();
        Bar.SetTimerMode(isTimeMode);
    }

    /// <summary>
    /// Timer is null on bars without a clock, so this call and the other clock methods below then
    /// do nothing.
    /// </summary>
    public void SetTime(float seconds) => Bar.Timer?.SetTime(seconds);

    public void TimerAnimation(bool state, float duration) => Bar.Timer?.TimerAnimation(state, duration);

    public void MissClick(int mulct) => Bar.Timer?.MissClickAnimation(mulct, NoticeSeconds);

    public void AddTime(int time) => Bar.Timer?.AddTimeAnimation(time, NoticeSeconds);

    public void CreateLives(int lives, int total) => Bar.SetLives(lives, total);

    public void SetLives(int lives)
    {
        // The status bar is hidden at the beginning of the first level, but the player has to see that a life is lost.
        _view.EnsureStatusBarVisible();
        Bar.SetLives(lives, lives);
    }

    /// <summary>
    /// EnsureStatusBarVisible returns true only when it has just revealed the bar, so later finds
    /// get no twin star. The count on the bar changes when the star lands, and the callback runs
    /// right after that; the points of the combo are sent off without waiting for the landing.
    /// </summary>
    public void SetActiveStarsWithParticle(int count, Vector2 trueClickPosition, Action? callback)
    {
        // The first star flies from both pictures, to show that a tap on either of them counts.
        Vector2? twin = _view.EnsureStatusBarVisible() ? GameImagesController.GetTwinPosition(trueClickPosition) : null;
        _view.FlyingStars.SetFindObjectsWithParticle(Bar, count, trueClickPosition, callback, twin);
        Bar.FlyNewPoints(_view.FlyingStars, trueClickPosition);
    }

    /// <summary>
    /// For finds that need no flight. On combo bars, turning the animation off also brings the
    /// shown score up to date.
    /// </summary>
    public void SetActiveStarsWithoutParticle(int count) => Bar.SetFindObjects(count, useAnimation: false);

    public void SetActiveHintButton(bool state, bool isDisableAnimation) => _hintButton.SetActive(state, isDisableAnimation);

    /// <summary>
    /// A level runs on two timers, one under its own id and one that counts seconds; they have to
    /// stop and go on together.
    /// </summary>
    public void SetPauseLevelTimer(bool pause)
    {
        _timers.Pause(Settings.Level.Id, pause);
        _timers.Pause(GameController.SecondsTimer, pause);
    }

    public void UpdateCoinsCounter()
    {
        ShowCoins();
        _hintButton.SetState();
    }

    public void SetCoinsCounterLayerOrder(int order) => Bar.SetCoinsCounterLayerOrder(order);

    public void OfferSecondChance(Action goOn, Action<AdsPlacements> giveUp) =>
        new SecondChanceOffer(this, _view, _manager, goOn, giveUp).Start();

    public void AnimateOnWin(Action onComplete, IReadOnlyList<ClickItem> items)
    {
        // A duration of 0 ends a running pulse, for example one of 0.5 seconds. GameWindowTimer
        // ignores durations less than 0.1 apart, so the same call from OnUnsubscribe then changes
        // nothing.
        TimerAnimation(false, 0);
        Unsubscribe();
        // Counts of 0 and 1 are both treated as the first win, so the result is the same whether
        // or not this win has been counted yet.
        _view.WinAnimationRoutine(items, isFirst: _eventsCounter.GetSingle(Counters.LevelCompleteCount) <= 1, onComplete);
    }

    protected override void OnLanguageChanged(string langCode)
    {
        // The language can change before a level has been opened, when there is neither a status
        // bar nor a level to name.
        if (_settings == null) return;
        var data = GetStatusBarInitData(_settings);
        // Only the names are replaced; initialising the bar again would set a combo bar's finds
        // back to 0.
        Bar.ShowNames(data.LevelText, data.StageText);
    }

    private static StatusBarData GetStatusBarInitData(GameWindowSettings settings)
    {
        var gameplaySettings = ProjectContext.Require<GameplaySettingsProvider>();
        var names = new LevelNames(ProjectContext.Require<LocalizationController>(), gameplaySettings);
        var (level, stage) = ProjectContext.Require<GameModeController>().Current.GetNames(settings.Level, names);
        return new StatusBarData
        {
            LevelText = level,
            StageText = stage,
            ObjToFind = settings.ObjToFind,
            IsCoinsMode = DevicePrefsManager.IsCoinsMode
        };
    }

    protected override void AfterShow() => _cameras.SetActiveCameras(true);

    protected override void AfterHide() => _cameras.SetActiveCameras(false);

    /// <summary>
    /// What is switched on here has to be switched off in OnUnsubscribe, or handlers would stay
    /// attached and run twice after the next subscription.
    /// </summary>
    protected override void OnSubscribe()
    {
        Bar.Subscribe(() => Pause(isMute: false), Back);
        _hintButton.Subscribe();
        // Only modes with lives show the count of unread support messages: first the present
        // number, then each change that is observed.
        if (HasLives)
        {
            Bar.SetZendeskUnreadMessageCount(_support.CountUnreadMessages);
            _support.ObserveUnreadMessages(Bar.SetZendeskUnreadMessageCount);
        }
        SetPauseLevelTimer(false);
        _ads.BannerClick += OnBannerClick;
        _utils.SetStatusBarTheme();
        _utils.AppController.ConsentAccepted += OnConsentAccepted;
        _manager.OnEscape = Back;
        GameImagesController.AddListener(Settings.Game, _cameras);
        _ads.ShowBanner();
        _darkScreen.CoversBanner = true;
    }

    protected override void OnUnsubscribe()
    {
        // Keeps the level's time from running on behind a popup or during the win animation;
        // OnSubscribe lets it continue.
        SetPauseLevelTimer(true);
        GameImagesController.RemoveListeners();
        _hintButton.Unsubscribe();
        TimerAnimation(false, 0);
        _ads.BannerClick -= OnBannerClick;
        _utils.AppController.ConsentAccepted -= OnConsentAccepted;
        _support.Reset();
        _ads.HideBanner();
        _darkScreen.CoversBanner = false;
    }

    /// <summary>
    /// Leaving ends the timers for good, while unsubscribing only pauses them. Settings are still
    /// needed here for the level's id.
    /// </summary>
    protected override void OnHide(bool playAnimation, Action? onComplete)
    {
        _view.Clear();
        _timers.Stop(Settings.Level.Id);
        _timers.Stop(GameController.SecondsTimer);
        _darkScreen.HideWithoutDelay();
        base.OnHide(playAnimation, onComplete);
    }

    /// <summary>
    /// Without the combo, lives alone decide. With it, tutorials and lives modes that are not
    /// regular get finds and lives without the combo's progress; a regular mode with lives gets all
    /// three, and a mode without lives gets the clock. The tutorial test comes first, so a tutorial
    /// without lives still gets the bar with lives.
    /// </summary>
    private static GameWindowStatusBar GetStatusBarKind(GameModeType mode)
    {
        bool hasLives = GameModeHelper.IsLivesGameMode(mode);
        if (!ComboHelper.IsEnabled) return hasLives ? GameWindowStatusBar.Lives : GameWindowStatusBar.Default;
        if (GameMode.Of(mode).IsTutorial || hasLives && !GameModeHelper.IsRegularGameMode(mode)) return GameWindowStatusBar.ComboWithoutCounter;
        return hasLives ? GameWindowStatusBar.ComboWithCounter : GameWindowStatusBar.ComboWithTimer;
    }

    private void ShowHint()
    {
        Settings.Game.SetActiveHint();
        // Comes after the hint has been activated, so that coins spent on it are already missing
        // from the number shown.
        ShowCoins();
        Settings.Game.CreateHintClick();
    }

    private void ShowCoins()
    {
        if (DevicePrefsManager.IsCoinsMode) Bar.SetCoins(_inventory.Count(ProductsHelper.Coins));
    }

    /// <summary>
    /// The argument is inverted: accepting resumes the timers, refusing pauses them.
    /// </summary>
    private void OnConsentAccepted(bool accepted) => SetPauseLevelTimer(!accepted);

    private void OnBannerClick(string placement) => Pause(isMute: true);

    /// <summary>Opens the pause window in levels with a clock. The others need no pause, so their button opens the settings.</summary>
    private void Pause(bool isMute)
    {
        Unsubscribe();
        if (!HasLives)
            _manager.OpenOverBlur(
                windows => windows.Open<PauseWindowController, PauseWindowSettings>(new PauseWindowSettings(isMute, LeaveLevel), isPopup: true));
        else if (Measures.IsPhone) OpenSettings(_manager, new WindowSwipeTransitionForward(ESwipeAnimationType.Down, 0.5f));
        else _manager.OpenOverBlur(static windows => OpenSettings(windows, null));
    }

    /// <summary>
    /// A null transition is used over the blur; phones pass a downward swipe of half a second
    /// instead.
    /// </summary>
    private static void OpenSettings(IWindowsManager windows, IWindowTransition? transition) =>
        windows.Open<SettingsWindowController, SettingsWindowSettings>(new SettingsWindowSettings(WindowSource.Game), transition, isPopup: true);

    private void Back()
    {
        Unsubscribe();
        // With saved progress nothing is lost, so the level is left without a question. Otherwise
        // "yes" means staying and closes the popup, and "no" leaves.
        if (Settings.SaveProgressMode) LeaveLevel();
        else _manager.OpenOverBlur(
            windows => windows.Open<YesNoPopupController, YesNoSettings>(ExitQuestion.CreateSettings(() => _manager.Back(), LeaveLevel), isPopup: true));
    }

    private void LeaveLevel()
    {
        // Must happen while the pictures still exist: one of them flies back to the menu, and the rest of the screen fades.
        if (_cameras.IsZoomedOut && ProjectContext.Require<MainMenuHelper>().HasCell(ProjectContext.Require<GameModeController>().GameStartSource))
            _view.FlyPrintToMenu(Settings.Level.ContentUrl, ProjectContext.Require<LevelReader>().Square);
        ProjectContext.Require<Trash>().IsFromGame = true;
        // The level quits while its screen still exists, before the menu scene is loaded.
        Settings.Game.Quit();
        _scenes.LoadScene(Scenes.Menu);
    }
}
