using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>Interrupts a level with an interstitial when enough time has passed, and pauses the level meanwhile.</summary>
/// <remarks>Each scene with levels has its own instance. A break only starts after a find or a completed group of pieces.</remarks>
public sealed class GameScreenInterController(
    GameController? gameController,
    AdvertiseManager ads,
    UserInputHelper userInputHelper,
    EventsCounter eventsCounter,
    GameEventSystem gameEvents,
    AbControllerTws abController) : IDisposable
{
    private const string MusicMuteReason = "gsinter";
    private const double ParticlesCheck = 0.1, AfterParticles = 0.5, AfterGroup = 1;

    private GameType _gameType;
    private DateTime _startDateTime;
    private int _interDelay;
    private bool _hintUsed, _completedRequiredLevelsCount, _isDisposed;
    private Routine? _wait;

    /// <summary>Whether breaks are enabled in the normal game or in the picture-pieces game.</summary>
    public bool IsEnabled => RemoteValues.GsInterEnabled.IsOn || RemoteValues.GsInterEnabledPictavo.IsOn;

    /// <summary>Whether an animal is shown during a break.</summary>
    public bool IsNeedToShowEmotions => RemoteValues.GsInterEmotions.IsOn;

    /// <summary>The animation that covers the level's screen; null while no such screen exists.</summary>
    public GameScreenInterAnimation? GameScreenInterAnimation => _gameType == GameType.Pictavo
        ? PictavoLevel?.GameScreenInterAnimation
        : Window?.GameScreenInterAnimation;

    private static IPictavoLevel? PictavoLevel => ProjectContext.GetInstance<IPictavoLevel>();

    private static UI.GameWindowController? Window => ProjectContext.Require<WindowsManager>().GetController<UI.GameWindowController>();

    private GameModeType Mode => _gameType == GameType.Pictavo ? GameModeType.Pictavo : gameController?.Mode ?? GameModeType.Default;

    private bool IsTimeForInter => (DateHelper.Now - _startDateTime).TotalSeconds >= _interDelay;

    private bool CanShowInterstitial => ads.CanShowInter(Mode) && ads.IsInterstitialReady(nameof(AdsPlacements.gamescreen_progress));

    public void Initialize(GameType gameType)
    {
        _gameType = gameType;
        abController.AllTestsStarted.Then(SetUp);
    }

    /// <summary>Cancels a pending break and unmutes the music when the scene ends.</summary>
    public void Dispose()
    {
        _isDisposed = true;
        _wait?.Stop();
        gameEvents.UseHintEvent -= OnUseHint;
        gameEvents.CompletePictavoGroupEvent -= OnCompleteGroup;
        gameController?.FindObjectEvent -= OnFindObject;
        ads.InterstitialStateChanged -= OnInterstitialStateChanged;
        PlaybackController.RemoveMusicMuteReason(MusicMuteReason);
    }

    private void SetUp()
    {
        if (_isDisposed || !IsEnabled) return;
        _startDateTime = DateHelper.Now;
        if (_gameType == GameType.Pictavo)
        {
            var delays = new PictavoGsInterDelay();
            delays.Init(RemoteValues.GsInterDelayPictavo.Value);
            _interDelay = delays.GetDelay(ProjectContext.Require<PictavoProgressManager>().CompletedLevelsCount);
            gameEvents.CompletePictavoGroupEvent += OnCompleteGroup;
            return;
        }
        _interDelay = RemoteValues.GsInterDelay.Value;
        int required = RemoteValues.GsInterMinSolved.Value;
        _completedRequiredLevelsCount = required == 0 || eventsCounter.GetCompletedLevelsCountWithoutTutorial() >= required;
        gameEvents.UseHintEvent += OnUseHint;
        gameController?.FindObjectEvent += OnFindObject;
    }

    private void OnUseHint() => _hintUsed = true;

    private void OnFindObject(int count, int total)
    {
        if (count < total && GameModeHelper.IsLivesGameMode(Mode) && IsTimeForInter && !_hintUsed && _completedRequiredLevelsCount && CanShowInterstitial
            && RemoteValues.GsInterEnabled.IsOn)
        {
            Window?.SetPauseLevelTimer(true);
            StartBreak(WaitForParticles());
        }
        _hintUsed = false;
    }

    private void OnCompleteGroup()
    {
        if (IsTimeForInter && PictavoLevel is { GroupsCount: >= 2, IsTutorial: false } && CanShowInterstitial && RemoteValues.GsInterEnabledPictavo.IsOn)
            StartBreak(WaitForAnimation());
    }

    private void StartBreak(IEnumerator<Wait> wait)
    {
        userInputHelper.EnableUserActions(false);
        ads.HideBanner();
        // The routine belongs to the screen, so it ends together with the screen.
        _wait = GameScreenInterAnimation?.Run(wait);
    }

    private IEnumerator<Wait> WaitForParticles()
    {
        do yield return Wait.Seconds(ParticlesCheck);
        while (Window is { HasActiveParticles: true });
        yield return Wait.Seconds(AfterParticles);
        GameScreenInterAnimation?.HideUi(ShowInterstitial, IsNeedToShowEmotions);
    }

    private IEnumerator<Wait> WaitForAnimation()
    {
        yield return Wait.Seconds(AfterGroup);
        GameScreenInterAnimation?.HideUi(ShowInterstitial, IsNeedToShowEmotions);
    }

    private void ShowInterstitial()
    {
        bool isShown = ads.ShowInterstitial(AdsPlacements.gamescreen_progress, Mode);
        // The player needs input to close the ad.
        userInputHelper.EnableUserActions(true);
        if (!isShown)
        {
            OnInterstitialStateChanged(AdState.closed);
            return;
        }
        ads.InterstitialStateChanged += OnInterstitialStateChanged;
        PlaybackController.AddMusicMuteReason(MusicMuteReason);
    }

    private void OnInterstitialStateChanged(AdState state)
    {
        if (state != AdState.closed) return;
        _startDateTime = DateHelper.Now;
        userInputHelper.EnableUserActions(false);
        PlaybackController.RemoveMusicMuteReason(MusicMuteReason);
        ads.InterstitialStateChanged -= OnInterstitialStateChanged;
        GameScreenInterAnimation?.ShowUi(ResumeLevel, IsNeedToShowEmotions);
    }

    private void ResumeLevel()
    {
        ads.ShowBanner();
        userInputHelper.EnableUserActions(true);
        if (_gameType == GameType.Twinsight) Window?.SetPauseLevelTimer(false);
    }
}

/// <summary>What a break needs to know about the open picture of the picture-pieces game. The scene of that game registers it.</summary>
public interface IPictavoLevel
{
    /// <summary>The number of groups left, including the one just completed.</summary>
    int GroupsCount { get; }

    bool IsTutorial { get; }

    GameScreenInterAnimation GameScreenInterAnimation { get; }
}
