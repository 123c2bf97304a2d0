using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Keeps the display awake while a level is played, and returns the player to the menu after a long absence.</summary>
public sealed class GameScreenBackgroundTimeTracker(
    QuorvaneUtils utils,
    AdvertiseManager ads,
    TwinsightRewardedManager rewardedManager,
    GameModeController modes)
{
    private GameType _gameType;
    private Action? _onBack;
    private double? _leftAt;

    /// <summary>Whether the level tracked last was closed after a long absence. Callbacks that were still pending in it must not run then.</summary>
    public bool GameSceneUnloaded { get; private set; }

    /// <param name="onBack">Called before the level is closed, to stop what is running in it.</param>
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
        bool wasLong = App.Current.Clock.Uptime - _leftAt > RemoteValues.MaxAbsenceSeconds.Value;
        _leftAt = null;
        if (wasLong) ReturnToMenu();
    }

    private void ReturnToMenu()
    {
        _onBack?.Invoke();
        StopTracking();
        ads.HideBanner();
        rewardedManager.Abort();
        GameSceneUnloaded = true;
        if (_gameType == GameType.Twinsight)
        {
            modes.QuitGame("");
            ProjectContext.Instance.SceneContextInitialized += ShowOrigin;
        }
        SceneLoadHelper.Instance?.LoadScene(Scenes.Menu);
    }

    private void ShowOrigin()
    {
        ProjectContext.Instance.SceneContextInitialized -= ShowOrigin;
        modes.Current.ShowOrigin();
    }
}
