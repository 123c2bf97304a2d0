namespace Twinsight.Game;

/// <summary>Leads through one level, from its loading to the window after the win, a second chance or the way back to the menu.</summary>
public sealed class GameManager(
    LevelLoader levelLoader,
    LevelGenerator levelGenerator,
    GameController gameController,
    UnplayableLevel unplayable,
    GameModeController gameModeController,
    SceneLoadHelper sceneLoadHelper,
    GameScreenBackgroundTimeTracker backgroundTimeTracker,
    AdvertiseManager advertiseManager,
    RateUsProjectController rateUs,
    TwinsightAnalytics analytics) : IDisposable
{
    private const string MusicMuteReason = "gamemanager.ad";

    private bool _isDisposed;

    /// <summary>Asks for the level.</summary>
    public void Initialize()
    {
        sceneLoadHelper.LoadSceneRequest += OnLoadSceneRequest;
        gameController.FindObjectEvent += OnFindObject;
        // The scene is still being built, which fills a frame.
        App.Current.MainThread.Post(() => _ = Begin());
        backgroundTimeTracker.StartTracking(GameType.Twinsight, null);
    }

    public void Dispose()
    {
        sceneLoadHelper.LoadSceneRequest -= OnLoadSceneRequest;
        gameController.FindObjectEvent -= OnFindObject;
        End();
        backgroundTimeTracker.StopTracking();
    }

    /// <summary>The way into the level: its file comes onto the disk and is read, its pictures are put into the world, and the screen opens.</summary>
    private async Task Begin()
    {
        if (_isDisposed) return;
        var level = gameModeController.Actual;
        try
        {
            if (level == null) throw new DownloadException(WebRequestErrorType.Other, "Level is null");
            var layout = await levelLoader.LoadLevel(level, gameModeController.Mode, isWanted: () => !_isDisposed);
            // The player may have left while it was read, too.
            if (layout == null || _isDisposed) return;
            var pictures = levelGenerator.ManualInitialize(level, layout);
            gameModeController.StartLevel();
            await pictures;
            var clickableImages = levelGenerator.Place();
            gameModeController.SetObjToFind(levelGenerator.CountAllImages - levelGenerator.CountBgImages);
            gameModeController.SelectDifForShow(clickableImages);
            gameController.Init(new GameControllerSettings(Win, Lose), clickableImages);
            unplayable.Forget();
        }
        catch (Exception e)
        {
            unplayable.GoOn(level, e);
        }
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
        gameController.GameWindow.OfferSecondChance(gameController.SecondChance, Restart);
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
    private void ShowInterstitial(AdsPlacements placement, Action next) =>
        advertiseManager.ShowInterstitial(placement, gameModeController.Mode, MusicMuteReason, () =>
        {
            if (!_isDisposed) next();
        });

    private void OnFindObject(int found, int total)
    {
        // Whoever stays away from a level that is won does not lose it.
        if (found == total) backgroundTimeTracker.StopTracking();
    }

    private void OnLoadSceneRequest(Scenes scene)
    {
        if (scene == Scenes.Game) return;
        End();
        // Whoever leaves while the pictures still come has begun the level, but there is no screen yet that would say that it is over.
        if (gameModeController.IsPlayingLevel) gameModeController.QuitGame("back");
    }

    private void End()
    {
        _isDisposed = true;
        unplayable.Dispose();
        levelGenerator.StopGenerateProcessing();
    }
}
