using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>Decides when a level is interrupted by an interstitial, and lets the level stand still around it.</summary>
/// <remarks>There is one for each scene in which levels are played. It only ever comes after something was found or put together.</remarks>
public sealed class GameScreenInterController(
    GameController? gameController,
    GameplaySettingsProvider gameplaySettingsProvider,
    AdvertiseManager advertiseManager,
    UserInputHelper userInputHelper,
    EventsCounter eventsCounter,
    GameEventSystem gameEventSystem,
    AbControllerTws abController) : IDisposable
{
    private const string MusicMuteReason = "gsinter";
    private const double ParticlesCheck = 0.1, AfterParticles = 0.5, AfterGroup = 1;

    private GameType _gameType;
    private DateTime _startDateTime;
    private int _interDelay;
    private bool _hintUsed, _completedRequiredLevelsCount, _isDisposed;
    private Routine? _wait;

    /// <summary>Whether any of the games has such breaks.</summary>
    public bool IsEnabled => gameplaySettingsProvider.GsInterEnabled || gameplaySettingsProvider.GsInterEnabledPictavo;

    /// <summary>Whether an animal says what happens.</summary>
    public bool IsNeedToShowEmotions => gameplaySettingsProvider.GsInterEmotions;

    /// <summary>What covers the level's screen; null as long as there is none.</summary>
    public GameScreenInterAnimation? GameScreenInterAnimation => _gameType == GameType.Pictavo
        ? PictavoLevel?.GameScreenInterAnimation
        : Window?.GameScreenInterAnimation;

    private static IPictavoLevel? PictavoLevel => ProjectContext.GetInstance<IPictavoLevel>();

    private static UI.GameWindowController? Window => ProjectContext.Require<WindowsManager>().GetController<UI.GameWindowController>();

    private GameModeType Mode => _gameType == GameType.Pictavo ? GameModeType.Pictavo : gameController?.Mode ?? GameModeType.Default;

    private bool IsTimeForInter => (DateHelper.Now - _startDateTime).TotalSeconds >= _interDelay;

    private bool HasInter => advertiseManager.CanShowInter(Mode) && advertiseManager.IsInterstitialReady(nameof(AdsPlacements.gamescreen_progress));

    public void Initialize(GameType gameType)
    {
        _gameType = gameType;
        abController.AllTestsStarted.Then(SetUp);
    }

    /// <summary>The scene ends: nothing that waits goes on, and the music is heard again.</summary>
    public void Dispose()
    {
        _isDisposed = true;
        _wait?.Stop();
        gameEventSystem.UseHintEvent -= OnUseHint;
        gameEventSystem.CompletePictavoGroupEvent -= OnCompleteGroup;
        gameController?.FindObjectEvent -= OnFindObject;
        advertiseManager.InterstitialStateChanged -= OnInterstitialStateChanged;
        PlaybackController.RemoveMusicMuteReason(MusicMuteReason);
    }

    private void SetUp()
    {
        if (_isDisposed || !IsEnabled) return;
        _startDateTime = DateHelper.Now;
        if (_gameType == GameType.Pictavo)
        {
            var delays = new PictavoGsInterDelay();
            delays.Init(gameplaySettingsProvider.GsInterDelayPictavo);
            _interDelay = delays.GetDelay(ProjectContext.Require<PictavoProgressManager>().CompletedLevelsCount);
            gameEventSystem.CompletePictavoGroupEvent += OnCompleteGroup;
            return;
        }
        _interDelay = gameplaySettingsProvider.GsInterDelay;
        int required = gameplaySettingsProvider.GsInterMinSolved;
        _completedRequiredLevelsCount = required == 0 || eventsCounter.GetCompletedLevelsCountWithoutTutorial() >= required;
        gameEventSystem.UseHintEvent += OnUseHint;
        gameController?.FindObjectEvent += OnFindObject;
    }

    private void OnUseHint() => _hintUsed = true;

    private void OnFindObject(int count, int total)
    {
        if (count < total && GameModeHelper.IsLivesGameMode(Mode) && IsTimeForInter && !_hintUsed && _completedRequiredLevelsCount && HasInter
            && gameplaySettingsProvider.GsInterEnabled)
        {
            Window?.SetPauseLevelTimer(true);
            Begin(WaitForParticles());
        }
        _hintUsed = false;
    }

    private void OnCompleteGroup()
    {
        if (IsTimeForInter && PictavoLevel is { GroupsCount: >= 2, IsTutorial: false } && HasInter && gameplaySettingsProvider.GsInterEnabledPictavo)
            Begin(WaitForAnimation());
    }

    private void Begin(IEnumerator<Wait> wait)
    {
        userInputHelper.EnableUserActions(false);
        advertiseManager.HideBanner();
        // It runs on the screen, and ends with it.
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
        bool isShown = advertiseManager.ShowInterstitial(AdsPlacements.gamescreen_progress, Mode);
        // The player closes it.
        userInputHelper.EnableUserActions(true);
        if (!isShown)
        {
            OnInterstitialStateChanged(AdState.closed);
            return;
        }
        advertiseManager.InterstitialStateChanged += OnInterstitialStateChanged;
        PlaybackController.AddMusicMuteReason(MusicMuteReason);
    }

    private void OnInterstitialStateChanged(AdState state)
    {
        if (state != AdState.closed) return;
        _startDateTime = DateHelper.Now;
        userInputHelper.EnableUserActions(false);
        PlaybackController.RemoveMusicMuteReason(MusicMuteReason);
        advertiseManager.InterstitialStateChanged -= OnInterstitialStateChanged;
        GameScreenInterAnimation?.ShowUi(GoOn, IsNeedToShowEmotions);
    }

    private void GoOn()
    {
        advertiseManager.ShowBanner();
        userInputHelper.EnableUserActions(true);
        if (_gameType == GameType.Twinsight) Window?.SetPauseLevelTimer(false);
    }
}

/// <summary>What a break has to know of the picture that is put together from pieces; the scene of that game binds it.</summary>
public interface IPictavoLevel
{
    /// <summary>How many groups are left, with the one that was finished just now.</summary>
    int GroupsCount { get; }

    bool IsTutorial { get; }

    GameScreenInterAnimation GameScreenInterAnimation { get; }
}
