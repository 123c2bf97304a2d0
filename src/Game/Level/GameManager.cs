namespace Twinsight.Game;

/// <summary>Leads through one level, from its loading to the window after the win, a second chance or the way back to the menu.</summary>
public sealed class GameManager(
    AdvertiseManager advertiseManager,
    LevelLoader levelLoader,
    LevelGenerator levelGenerator,
    SceneLoadHelper sceneLoadHelper,
    GameController gameController,
    GameEventSystem eventSystem,
    IDataService dataService,
    GameModeController gameModeController,
    Trash trash,
    TwinsightAnalytics analytics,
    RateUsProjectController rateUs,
    TwinsightRewardedManager rewardedManager,
    GameScreenBackgroundTimeTracker backgroundTimeTracker,
    MerchantInventory merchantInventory,
    GameplaySettingsProvider gameplaySettingsProvider,
    QuorvaneUtils quorvaneUtils,
    UserInputHelper userInputHelper,
    WindowsManager windowsManager,
    PreloadController preloadController) : IDisposable
{
    private const string MusicMuteReason = "gamemanager.ad";
    private const double ErrorDelay = 0.1;

    // What waits on it ends with the session.
    private readonly Node _life = new("Level session");
    private DateTime _backgroundStartTime;
    private bool _isDisposed;

    /// <summary>Asks for the level.</summary>
    public void Initialize()
    {
        quorvaneUtils.AppController.LumenFocusChanged += OnLumenFocusChanged;
        sceneLoadHelper.LoadSceneRequest += OnLoadSceneRequest;
        gameController.FindObjectEvent += OnFindObject;
        dataService.SetInt("LastGameMode.FromEvent", (int)gameModeController.Mode);
        if (gameModeController.Actual == null) CrashlyticsHelper.AddLog($"[LoadZipFile] mode:{gameModeController.Mode},");
        levelLoader.LoadLevel(gameModeController.Actual, StartLevel, LevelError);
        backgroundTimeTracker.StartTracking(GameType.Twinsight, null);
    }

    public void Dispose()
    {
        quorvaneUtils.AppController.LumenFocusChanged -= OnLumenFocusChanged;
        sceneLoadHelper.LoadSceneRequest -= OnLoadSceneRequest;
        gameController.FindObjectEvent -= OnFindObject;
        End();
        backgroundTimeTracker.StopTracking();
    }

    private void StartLevel(PsdLevel levelPsd)
    {
        if (_isDisposed || gameModeController.Actual is not { } level) return;
        levelGenerator.ManualInitialize(level, levelPsd, clickableImages =>
        {
            gameModeController.SetObjToFind(levelGenerator.CountAllImages - levelGenerator.CountBgImages);
            gameModeController.SelectDifForShow(clickableImages);
            (trash.IsLevelPassedOver, trash.DamagedLevel) = (false, "");
            gameController.Init(new GameControllerSettings(Win, Lose), clickableImages);
        }, LevelError);
        gameModeController.StartLevel();
    }

    private void OnFindObject(int found, int total)
    {
        // Whoever stays away from a level that is won does not lose it.
        if (found == total) backgroundTimeTracker.StopTracking();
    }

    private void Win()
    {
        SoundsManager.ClearQueue();
        PlaybackController.StopCurrentMusicPlaylist();
        backgroundTimeTracker.StopTracking();
        rateUs.RegisterEvent(RateEventType.Success, gameModeController.Mode);
        // One interruption is enough.
        if (rateUs.NeedShowRateUs(gameModeController.Mode)) gameModeController.OpenWinWindow();
        else ShowInterstitial(AdsPlacements.win_game, gameModeController.OpenWinWindow);
    }

    private void Lose()
    {
        SoundsManager.ClearQueue();
        PlaybackController.StopCurrentMusicPlaylist();
        SoundsManager.PlaySound(SoundType.LoseScreen);
        analytics.SendScreenShow("lose_screen", "game");
        rateUs.RegisterEvent(RateEventType.Failure, gameModeController.Mode);
        new SecondChanceOffer(gameController, gameModeController, rewardedManager, merchantInventory, gameplaySettingsProvider, analytics, userInputHelper, windowsManager, _life, Restart).Begin();
    }

    /// <summary>The player gave up the level, and begins anew.</summary>
    private void Restart(AdsPlacements placement)
    {
        gameModeController.FinishGame(false);
        analytics.SendScreenAction("lose_screen", "restart", gameModeController.Actual, gameModeController.Stage, gameModeController.Mode);
        ShowInterstitial(placement, () =>
        {
            advertiseManager.HideBanner();
            analytics.StartSource = "restart";
            gameModeController.PlayRequest();
        });
    }

    /// <summary>Goes on after an ad, unless the player has left meanwhile.</summary>
    private void ShowInterstitial(AdsPlacements placement, Action next) => advertiseManager.ShowInterstitial(placement, gameModeController.Mode, MusicMuteReason, () =>
    {
        if (!_isDisposed) next();
    });

    private void LevelError(Exception exception, bool errorOnLoad, bool errorOnGenerate)
    {
        if (_isDisposed) return;
        // So that it is fetched anew the next time.
        if (errorOnGenerate && gameModeController.Actual is { } damaged) preloadController.DeleteLevelContent(damaged, true);
        // The player may leave meanwhile, and is then left alone.
        Tween.Call(ErrorDelay, () => GoOnAfterError(exception, errorOnLoad, errorOnGenerate), _life);
    }

    private void GoOnAfterError(Exception exception, bool errorOnLoad, bool errorOnGenerate)
    {
        var (mode, level) = (gameModeController.Mode, gameModeController.Actual);
        var type = WebRequestErrorHandler.GetErrorType(exception);
        analytics.GameDataError(level?.ContentUrl ?? "null", errorOnLoad ? "download_error" : "parse_error", "",
            $"Error on level start. {type}. {mode}. {gameModeController.GameStartSource}. {gameModeController.Stage}. {gameModeController.LevelFinishedCount}. {exception.Message}.", "game", "0");

        bool isTold = gameModeController.Current.IsToldInMenu(type, errorOnGenerate);
        // Only what lay on the disk may be damaged. It is deleted by now, so another try fetches the level anew.
        if (errorOnGenerate && !isTold && level != null && level.Id != trash.DamagedLevel)
        {
            trash.DamagedLevel = level.Id;
            gameModeController.PlayRequest();
            return;
        }

        // One level may be damaged everywhere. When the next can't be played either the fault lies elsewhere, and would take the whole ladder.
        if (isTold || trash.IsLevelPassedOver)
        {
            trash.IsLevelPassedOver = false;
            if (type == WebRequestErrorType.DiskFull) trash.IsDiskFull = true;
            else if (!isTold) trash.IsSomethingWrong = true;
            else if (gameModeController.Current.TellError(type, () => sceneLoadHelper.LoadScene(Scenes.Menu))) return;
            else if (type == WebRequestErrorType.FileNotFound) trash.Is404ErrorOnDaily = true;
            else trash.IsTimeoutErrorOnLoadZip = true;
            sceneLoadHelper.LoadScene(Scenes.Menu);
            return;
        }

        trash.IsLevelPassedOver = true;
        gameModeController.CompleteLevel(true);
        if (level != null) eventSystem.CompleteLevel(level, true);
        if (gameModeController.Current.HasNext) gameModeController.PlayRequest();
        else sceneLoadHelper.LoadScene(Scenes.Menu);
    }

    private void OnLumenFocusChanged(bool hasFocus)
    {
        var (mode, level) = (gameModeController.Mode, gameModeController.Actual);
        if (!hasFocus) _backgroundStartTime = DateHelper.Now;
        if (!gameModeController.IsPlayingLevel) return;
        if (hasFocus)
            analytics.SendGameContinueEvent(level, gameModeController.Stage, mode, (int)(DateHelper.Now - _backgroundStartTime).TotalSeconds, gameModeController.LevelFinishedCount);
        else
            analytics.SendGameQuitEvent("background", level, gameModeController.Stage, gameModeController.LevelFinishedCount, mode, gameModeController.FindedObj, gameModeController.ObjToFind, "");
    }

    private void OnLoadSceneRequest(Scenes scene)
    {
        if (scene != Scenes.Game) End();
    }

    private void End()
    {
        _isDisposed = true;
        _life.Destroy();
        levelGenerator.StopGenerateProcessing();
    }
}
