namespace Twinsight.Game;

/// <summary>The game's one way from scene to scene: it tidies up, and loads the next scene a moment later.</summary>
public sealed class SceneLoadHelper
{
    // In real seconds: a game that stands still can be left too.
    private const double Delay = 0.1;

    private static readonly PerApp<SceneLoadHelper> Last = new();

    private readonly Action _hideBanner;
    private readonly Action _unloadWindows;
    private readonly Action _stopSounds;
    private Routine? _loading;

    /// <param name="hideBanner">Takes the advertising banner off the screen, which only a level keeps.</param>
    /// <param name="unloadWindows">Closes the windows of the scene and forgets them.</param>
    /// <param name="stopSounds">Ends the music and the sounds that wait for their turn.</param>
    public SceneLoadHelper(Action hideBanner, Action unloadWindows, Action stopSounds)
    {
        (_hideBanner, _unloadWindows, _stopSounds) = (hideBanner, unloadWindows, stopSounds);
        Last.Value = this;
    }

    /// <summary>Raised before anything of the old scene goes.</summary>
    public event Action<Scenes>? LoadSceneRequest;

    /// <summary>The one that was made last.</summary>
    public static SceneLoadHelper? Instance => Last.Value;

    public void LoadScene(Scenes scene)
    {
        LoadSceneRequest?.Invoke(scene);
        if (scene != Scenes.Game) _hideBanner();
        _unloadWindows();
        _stopSounds();
        // The player may have been on his way elsewhere: only the last way counts.
        _loading?.Stop();
        _loading = RoutineManager.Instance.StartCor(LoadLater(scene));
    }

    private static IEnumerator<Wait> LoadLater(Scenes scene)
    {
        yield return Wait.RealSeconds(Delay);
        App.Current.Scenes.Load((int)scene);
    }
}

/// <summary>The game's scenes, by the numbers under which the engine knows them.</summary>
public enum Scenes
{
    /// <summary>Asks for consent.</summary>
    Gdpr,
    Splash,
    Menu,
    /// <summary>A level with its two pictures.</summary>
    Game,
    /// <summary>The game of picture pieces.</summary>
    GamePictavo,
    /// <summary>The popup that offers something for a video; it lies over another scene.</summary>
    Rewarded,
}
