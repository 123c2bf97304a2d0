/*
 * Runs the play of one picture, from the moment it is loaded until the player wins or leaves. Fill
 * takes the picture from GamePlayController, has the view turn it into a LevelPlay, and ties that
 * play's events to sounds, vibration, counters and analytics. Guidance is either a tutorial or a
 * hint command, and OnSubscribe connects the hint button only if the command already exists. A win
 * goes through Complete, which records it, and later through OpenWinWindow. Back, OnHide and
 * OnFinalize meet in End, which must therefore bear being called more than once.
 */
namespace Twinsight.Game.Pictavo;

/// <summary>The screen on which a picture is put together. Saves and reports the progress, and opens the window after the win.</summary>
public sealed class GameWindowController : AbstractWindowController<GameWindowView>, IPictavoLevel
{
    /// <summary>
    /// Count starts the timer under this key, and Complete and End stop it by the same key.
    /// </summary>
    internal const string TimerKey = "anatytics_events_timer";

    private const string MusicMuteReason = "paintpair.ad";
    private const double ExitDelay = 0.3;
    private const GameModeType Mode = GameModeType.Pictavo;

    private readonly MainModel _model = ProjectContext.Require<MainModel>();
    private readonly PlayerData _player = ProjectContext.Require<PlayerData>();
    private readonly AdvertiseManager _ads = ProjectContext.Require<AdvertiseManager>();
    private readonly PictavoAnalytics _analytics = ProjectContext.Require<PictavoAnalytics>();
    private readonly EventsCounter _eventsCounter = ProjectContext.Require<EventsCounter>();
    private readonly TimerManager _timers = ProjectContext.Require<TimerManager>();
    private readonly VibrationController _vibration = ProjectContext.Require<VibrationController>();
    private readonly GameScreenBackgroundTimeTracker _backgroundTimeTracker = ProjectContext.Require<GameScreenBackgroundTimeTracker>();
    private readonly QuorvaneUtils _utils = ProjectContext.Require<QuorvaneUtils>();

    private OnHintCommand? _hint;
    private TutorialView? _tutorial;
    /// <summary>
    /// The clock's uptime when the focus was last lost, from which the length of the absence is
    /// computed.
    /// </summary>
    private double _leftAt;
    /// <summary>
    /// The whole seconds already added to the time counter.
    /// </summary>
    private int _seconds;
    /// <summary>
    /// Set by End and not reset, so an instance that has ended once no longer opens the win window.
    /// </summary>
    private bool _hasLeft;

    public override string ScreenId => "game_screen_pictavo";

    public GameScreenInterAnimation GameScreenInterAnimation => _view.GameScreenInterAnimation;

    public int GroupsCount => _view.LevelPlay?.LevelData.Groups.Count ?? 0;

    public bool IsTutorial => Level.Data.IsTutorial;

    private LevelModel Level =>
        _model.CurrentLevelModel ?? throw new InvalidOperationException("The screen of the picture pieces was opened without a picture.");

    /// <summary>
    /// Counts the pieces placed so far. OnMatch is attached to MatchPiece before the tutorial's
    /// handler and so runs first: if the count was 0, the first placed piece is reported as step_1.
    /// </summary>
    private string TutorialStep => $"step_{_model.MatchSuccessCount}";

    /// <summary>
    /// Throws until Fill has put a picture on the table, so Back, Complete and the reports of
    /// quitting depend on Fill having done so.
    /// </summary>
    private LevelPlay Play => _view.LevelPlay ?? throw new InvalidOperationException("The picture is not shown yet.");

    public static GameWindowView Build(Node window) => GameWindowView.Build(window);

    protected override void Fill()
    {
        var game = ProjectContext.Require<GamePlayController>();
        // The picture is taken only once: a repeated call finds a LevelPlay in the view and
        // returns, which keeps the handlers below from being attached twice. Without a loaded
        // picture nothing is set up.
        if (_view.LevelPlay != null || game.CurrentLevelObject is not { } picture) return;
        game.CurrentLevelObject = null;
        var level = Level;
        _view.SetBannerPanelState(_ads.HasAds && RemoteValues.BannerVisible.IsOn);
        var play = _view.Play(picture, level.Data);
        play.Events.PieceTaken += _ => _vibration.Haptic(HapticKind.Selection);
        play.Events.MatchPiece += _ => OnMatch();
        play.Events.PieceReturnedToDeck += _ => _model.MatchFailedCount++;
        play.Events.Reward += OnReward;
        play.GroupCompleted += ProjectContext.Require<GameEventSystem>().CompletePictavoGroup;
        play.Completed += Complete;
        play.CelebrationEnded += OpenWinWindow;
        _view.Deck.Swiped += () => _model.IsDeckSwiped = true;
        SetUpGuidance(play, level);
        Count(play, level);
        // Comes last, because it restores the saved state and starts the play, and by then the
        // handlers, the guidance and the counters are in place.
        _view.Start(play, FindPieces(play));
    }

    protected override void OnShow(bool playAnimation, Action? onComplete)
    {
        _analytics.SendScreenShow(ScreenId);
        _analytics.StartSource = ScreenId;
        _backgroundTimeTracker.StartTracking(GameType.Pictavo, _view.CancelIntro);
        _utils.AppController.LumenFocusChanged += OnFocusChanged;
        base.OnShow(playAnimation, onComplete);
    }

    protected override void OnHide(bool playAnimation, Action? onComplete)
    {
        End();
        base.OnHide(playAnimation, onComplete);
    }

    protected override void OnFinalize() => End();

    protected override void OnSubscribe()
    {
        _manager.OnEscape = () =>
        {
            // The first press puts a held piece back into the deck. Only if none was held does it
            // press the back button, and so leaves the same way as a click.
            if (!_view.ReturnPieceToDeck()) _view.Back.Button.Press();
        };
        _view.Back.Subscribe(Back);
        if (_hint != null) _view.Hint.Button.Subscribe(_hint.Execute);
        _player.OnAvailableHintsCount += ShowHintCount;
        // The event only tells of later changes, so the present count is shown once by hand.
        ShowHintCount(_player.HintsCount);
        _ads.ShowBanner();
        ProjectContext.Require<LoadingWindow>().Hide();
    }

    /// <summary>
    /// Without this the player's data would go on calling this controller and its view.
    /// </summary>
    protected override void OnUnsubscribe() => _player.OnAvailableHintsCount -= ShowHintCount;

    private static Func<IEnumerable<DraggablePiece>> FindPieces(LevelPlay play)
    {
        // The setting is read once, here, but the groups are only enumerated when the deck asks
        // for its pieces, after the intro. A value other than 1 gives the pieces of the first
        // group alone.
        bool all = RemoteValues.AllPieces.Get(ProjectContext.Require<QuorConfig>()) == 1;
        return () => (all ? play.LevelData.Groups : play.LevelData.Groups.Take(1)).SelectMany(static group => group.DraggablePieces);
    }

    /// <summary>Sets up the tutorial in the first picture, and hints in all others.</summary>
    private void SetUpGuidance(LevelPlay play, LevelModel level)
    {
        _view.Hint.Node.Active = !level.Data.IsTutorial;
        if (!level.Data.IsTutorial)
        {
            _hint = new OnHintCommand(_view, new HintView(play, _view.Deck, _view.Hand), level);
            return;
        }
        int delay = RemoteValues.TutorialHintDelay.Get(ProjectContext.Require<QuorConfig>());
        // A remote delay of zero or less is replaced by the default one, so 0 or -1 doesn't make
        // the tutorial's hint come at once.
        _tutorial = new TutorialView(play, _view.Deck, _view.Hand, delay > 0 ? delay : RemoteValues.TutorialHintDelay.Default);
        _tutorial.Displayed += () => _analytics.SendGameTutorialDisplay(TutorialStep);
        play.Events.MatchPiece += _ => _analytics.SendGameTutorialAction(TutorialStep, isContinue: true);
        play.Completed += _analytics.SendGameTutorialFinish;
    }

    private void Count(LevelPlay play, LevelModel level)
    {
        _eventsCounter.ResetAllCountersForLevel(level.TwsLevelData, Mode);
        if (level.Data.IsTutorial) _eventsCounter.IncrementSingle(Counters.TutorialPictavoLevelOpenCount, 1);
        _eventsCounter.IncrementSingle(Counters.PictavoLevelOpenCount, 1);
        _eventsCounter.Increment(Counters.LevelOpenCount, level.TwsLevelData, 1);
        _analytics.SendGameStartEvent(level.TwsLevelData, play.LevelData.PuzzleCount, level.Data.IsInProcess);
        _timers.AddNewTimer(new Timer(TimerKey, Timer.Endless, (passed, _) =>
        {
            // Adds at most one second per call and catches up in the following ones. With _seconds
            // at 0, a call with 3.5 counts the first second, the next two calls count the second
            // and third, and then nothing is added until the value exceeds 4.
            if (passed <= _seconds + 1) return;
            _seconds++;
            _eventsCounter.Increment(Counters.TimeInS, level.TwsLevelData, Mode, 1);
        }, static () => { }));
    }

    private void OnMatch()
    {
        _model.MatchSuccessCount++;
        SoundsManager.PlaySound(SoundType.PutPiece);
        _vibration.Haptic(HapticKind.LightImpact);
    }

    private void Complete()
    {
        _eventsCounter.IncrementSingle(Counters.PictavoLevelCompleteCount, 1);
        _analytics.SendGameFinishEvent(Level.TwsLevelData, Play.LevelData.PuzzleCount, _model.MatchSuccessCount, _model.MatchFailedCount);
        _analytics.SendPictureCompletedEvent();
        // The time of the celebration and of the win window isn't counted as play.
        _timers.Stop(TimerKey);
        new LevelCompletedCommand(withError: false).Execute(Level);
    }

    private void OnReward()
    {
        SoundsManager.PlaySound(SoundType.WinPictavo);
        _vibration.Haptic(HapticKind.LightImpact);
    }

    /// <summary>Opens the window after the win, unless the player has left in the last moment or during the ad.</summary>
    private void OpenWinWindow()
    {
        if (_hasLeft) return;
        _ads.ShowInterstitial(AdsPlacements.win_game, Mode, MusicMuteReason, () =>
        {
            if (!_hasLeft) _manager.Open<WinWindowPictavoController, GameWindowView>(_view);
        });
    }

    private void ShowHintCount(int count) => _view.Hint.SetState(count > 0 ? HintButtonState.Count : HintButtonState.Ads, count);

    private void Back()
    {
        // Comes first, so that the controls no longer react while the loading window is shown and
        // the exit is under way.
        Unsubscribe();
        _view.CancelIntro();
        ReportQuit("back", Play.LevelData.PuzzleCount);
        End();
        var loading = ProjectContext.Require<LoadingWindow>();
        loading.Show(showBackButton: false);
        // The menu is loaded only in the callback of the ad, and the loading window is handed on
        // to be hidden by the scene's loading.
        Tween.Call(ExitDelay,
            () => _ads.ShowInterstitial(AdsPlacements.gamescreen_exit, Mode, MusicMuteReason, () => SceneHelper.LoadScene(Scenes.Menu, loading.Hide)))
            .InRealTime();
    }

    /// <summary>Stops everything that runs, because the player has left the screen or is about to.</summary>
    private void End()
    {
        // Repeated calls do no harm here: removing an absent handler has no effect, and the
        // tutorial is forgotten after its first report, so an interrupted one is reported once.
        _hasLeft = true;
        _utils.AppController.LumenFocusChanged -= OnFocusChanged;
        _backgroundTimeTracker.StopTracking();
        _timers.Stop(TimerKey);
        _hint?.Stop();
        _ads.HideBanner();
        if (_tutorial is { IsRunning: true }) _analytics.SendGameTutorialAction(TutorialStep, isContinue: false);
        _tutorial = null;
    }

    private void OnFocusChanged(bool hasFocus)
    {
        if (!hasFocus)
        {
            _leftAt = App.Current.Clock.Uptime;
            // Going to the background is reported as quitting, and coming back as continuing. With
            // the focus lost at 100.0 and regained at 112.7, the continue event gets 12, as the
            // fraction is cut off.
            ReportQuit("background", Play.LevelData.Pieces.Count);
        }
        else if (Play.CurrentGroup != null) _analytics.SendGameContinueEvent(Level.TwsLevelData, (int)(App.Current.Clock.Uptime - _leftAt));
    }

    /// <summary>
    /// Can be sent more than once for a picture: a player who switches away, returns and then goes
    /// back causes a report for "background" and another for "back".
    /// </summary>
    private void ReportQuit(string placement, int pieces)
    {
        // A finished picture has already been reported.
        if (Play.CurrentGroup != null)
            _analytics.SendGameQuitEvent(placement, Level.TwsLevelData, pieces, _model.MatchSuccessCount, _model.MatchFailedCount, _model.IsDeckSwiped);
    }
}
