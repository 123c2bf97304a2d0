namespace Twinsight.Game;

/// <summary>Switches between the game's scenes: cleans up the current scene, then loads the next one after a short delay.</summary>
public sealed class SceneLoadHelper
{
    // In real seconds, so that a paused game can switch scenes too.
    private const double Delay = 0.1;

    private static readonly PerApp<SceneLoadHelper> Last = new();

    private readonly Action _hideBanner;
    private readonly Action _unloadWindows;
    private readonly Action _stopSounds;
    private Routine? _loading;

    /// <param name="hideBanner">Hides the advertising banner. Called unless the next scene is a level.</param>
    /// <param name="unloadWindows">Closes and unloads the windows of the current scene.</param>
    /// <param name="stopSounds">Stops the music and clears the queue of sounds.</param>
    public SceneLoadHelper(Action hideBanner, Action unloadWindows, Action stopSounds)
    {
        (_hideBanner, _unloadWindows, _stopSounds) = (hideBanner, unloadWindows, stopSounds);
        Last.Value = this;
    }

    /// <summary>Raised before the current scene is cleaned up.</summary>
    public event Action<Scenes>? LoadSceneRequest;

    /// <summary>The most recently created instance.</summary>
    public static SceneLoadHelper? Instance => Last.Value;

    public void LoadScene(Scenes scene)
    {
        LoadSceneRequest?.Invoke(scene);
        if (scene != Scenes.Game) _hideBanner();
        _unloadWindows();
        _stopSounds();
        // Another scene may be about to load already; only the last request counts.
        _loading?.Stop();
        _loading = RoutineManager.Instance.StartCor(LoadAfterDelay(scene));
    }

    private static IEnumerator<Wait> LoadAfterDelay(Scenes scene)
    {
        yield return Wait.RealSeconds(Delay);
        App.Current.Scenes.Load((int)scene);
    }
}

/// <summary>The game's scenes. The values are the scene numbers used by the engine.</summary>
public enum Scenes
{
    /// <summary>Asks the player for consent.</summary>
    Gdpr,
    Splash,
    Menu,
    /// <summary>Plays a level with its two pictures.</summary>
    Game,
    /// <summary>Plays the picture-pieces game.</summary>
    GamePictavo,
    /// <summary>Shows the popup that offers a reward for a video, on top of another scene.</summary>
    Rewarded,
}
