using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Keeps the display awake while a level is played, and leads a player who was away for long to the menu instead of back into the level.</summary>
public sealed class GameScreenBackgroundTimeTracker(
    QuorvaneUtils utils,
    IDataService dataService,
    AdvertiseManager advertiseManager,
    TwinsightRewardedManager rewardedManager,
    GameModeController gameModeController)
{
    private const string LongestAbsenceKey = "ss_delay";
    private const int LongestAbsence = 900;

    private GameType _gameType;
    private Action? _onBack;
    private double? _leftAt;

    /// <summary>Whether the player was led out of the level that was tracked last. What waited in it must not go on then.</summary>
    public bool GameSceneUnloaded { get; private set; }

    /// <param name="onBack">Ends what runs in the level before it is left.</param>
    public void StartTracking(GameType gameType, Action? onBack)
    {
        StopTracking();
        utils.AppController.LumenFocusChanged += OnFocusChanged;
        App.Current.Device.KeepAwake = true;
        (_gameType, _onBack, GameSceneUnloaded) = (gameType, onBack, false);
    }

    public void StopTracking()
    {
        utils.AppController.LumenFocusChanged -= OnFocusChanged;
        App.Current.Device.KeepAwake = false;
        (_onBack, _leftAt) = (null, null);
    }

    private void OnFocusChanged(bool hasFocus)
    {
        if (!hasFocus)
        {
            _leftAt = App.Current.Clock.Uptime;
            return;
        }
        bool wasLong = App.Current.Clock.Uptime - _leftAt > dataService.GetInt(LongestAbsenceKey, LongestAbsence);
        _leftAt = null;
        if (wasLong) Leave();
    }

    private void Leave()
    {
        _onBack?.Invoke();
        StopTracking();
        advertiseManager.HideBanner();
        rewardedManager.Abort();
        GameSceneUnloaded = true;
        if (_gameType == GameType.Twinsight)
        {
            gameModeController.QuitGame("");
            ProjectContext.Instance.SceneContextInitialized += ShowOrigin;
        }
        SceneLoadHelper.Instance?.LoadScene(Scenes.Menu);
    }

    private void ShowOrigin()
    {
        ProjectContext.Instance.SceneContextInitialized -= ShowOrigin;
        gameModeController.Current.ShowOrigin();
    }
}
