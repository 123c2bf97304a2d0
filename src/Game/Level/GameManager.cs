namespace Twinsight.Game;

/// <summary>Runs one level: loads it, starts play, and opens the result window or offers a second chance at the end.</summary>
public sealed class GameManager(
    LevelLoader levelLoader,
    LevelGenerator levelGenerator,
    GameController gameController,
    UnplayableLevelHandler unplayable,
    GameModeController modes,
    SceneLoadHelper sceneLoadHelper,
    GameScreenBackgroundTimeTracker backgroundTimeTracker,
    AdvertiseManager ads,
    RateUsProjectController rateUs,
    TwinsightAnalytics analytics) : IDisposable
{
    private const string MusicMuteReason = "gamemanager.ad";

    private bool _isDisposed;

    /// <summary>Starts loading the level.</summary>
    public void Initialize()
    {
        sceneLoadHelper.LoadSceneRequest += OnLoadSceneRequest;
        gameController.FindObjectEvent += OnFindObject;
        // Building the scene takes up the current frame, so loading starts in the next one.
        App.Current.MainThread.Post(() => _ = LoadAndStart());
        backgroundTimeTracker.StartTracking(GameType.Twinsight, null);
    }

    public void Dispose()
    {
        sceneLoadHelper.LoadSceneRequest -= OnLoadSceneRequest;
        gameController.FindObjectEvent -= OnFindObject;
        End();
        backgroundTimeTracker.StopTracking();
    }

    /// <summary>Loads the level's file and pictures, then opens the screen.</summary>
    private async Task LoadAndStart()
    {
        if (_isDisposed) return;
        var level = modes.Actual;
        try
        {
            if (level == null) throw new DownloadException(WebRequestErrorType.Other, "Level is null");
            var layout = await levelLoader.LoadLevel(level, modes.Mode, isWanted: () => !_isDisposed);
            // The player may have left the level while the file was loading.
            if (layout == null || _isDisposed) return;
            var pictures = levelGenerator.ManualInitialize(level, layout);
            modes.StartLevel();
            await pictures;
            var clickableImages = levelGenerator.CreateSprites();
            modes.SetObjToFind(levelGenerator.CountAllImages - levelGenerator.CountBgImages);
            modes.SelectDifForShow(clickableImages);
            gameController.Init(new GameControllerSettings(Win, Lose), clickableImages);
            unplayable.ClearErrors();
        }
        catch (Exception e)
        {
            unplayable.HandleFailure(level, e);
        }
    }

    private void Win()
    {
        SoundsManager.ClearQueue();
        PlaybackController.StopCurrentMusicPlaylist();
        backgroundTimeTracker.StopTracking();
        rateUs.RegisterEvent(RateEventType.Success, modes.Mode);
        // Skip the ad when the rating popup is going to be shown.
        if (rateUs.NeedShowRateUs(modes.Mode)) modes.OpenWinWindow();
        else ShowInterstitial(AdsPlacements.win_game, modes.OpenWinWindow);
    }

    private void Lose()
    {
        SoundsManager.ClearQueue();
        PlaybackController.StopCurrentMusicPlaylist();
        SoundsManager.PlaySound(SoundType.LoseScreen);
        analytics.SendScreenShow("lose_screen", "game");
        rateUs.RegisterEvent(RateEventType.Failure, modes.Mode);
        gameController.GameWindow.OfferSecondChance(gameController.SecondChance, Restart);
    }

    /// <summary>Restarts the level after the player has declined a second chance.</summary>
    private void Restart(AdsPlacements placement)
    {
        modes.FinishGame(false);
        analytics.SendScreenAction("lose_screen", "restart", modes.Actual, modes.Stage, modes.Mode);
        ShowInterstitial(placement, () =>
        {
            ads.HideBanner();
            analytics.StartSource = "restart";
            modes.PlayRequest();
        });
    }

    /// <summary>Shows an interstitial, then calls back unless the player has left the level.</summary>
    private void ShowInterstitial(AdsPlacements placement, Action next) =>
        ads.ShowInterstitial(placement, modes.Mode, MusicMuteReason, () =>
        {
            if (!_isDisposed) next();
        });

    private void OnFindObject(int found, int total)
    {
        // A level that is already won doesn't count as abandoned after a long absence.
        if (found == total) backgroundTimeTracker.StopTracking();
    }

    private void OnLoadSceneRequest(Scenes scene)
    {
        if (scene == Scenes.Game) return;
        End();
        // If the player leaves while the pictures are loading, there is no screen yet that would end the level.
        if (modes.IsPlayingLevel) modes.QuitGame("back");
    }

    private void End()
    {
        _isDisposed = true;
        unplayable.Dispose();
        levelGenerator.StopGenerateProcessing();
    }
}
