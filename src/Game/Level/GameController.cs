namespace Twinsight.Game;

/// <summary>Who hears how a level ends.</summary>
public sealed record GameControllerSettings(Action Win, Action Lose);

/// <summary>Plays one level: turns taps into finds and misses, gives hints, and notices the win.</summary>
/// <param name="openWindow">Opens the screen on which the level is played.</param>
public sealed class GameController(
    GeneratorSettings generatorSettings,
    GameplaySettings gameplaySettings,
    CameraController cameraController,
    EventsCounter eventsCounter,
    Func<GameWindowSettings, IGameWindow> openWindow,
    HintDarkScreen hintDarkScreen,
    VibrationController vibrationController,
    TutorialController tutorialController,
    TwinsightAnalytics analytics,
    GameModeController gameModeController,
    TimerManager timerManager,
    LevelProgressProvider levelProgressProvider,
    GameplaySettingsProvider gameplaySettingsProvider,
    IComboEventsReciever comboEvents) : IDisposable
{
    /// <summary>Something was found: how many are, and how many there are to find.</summary>
    public event Action<int, int>? FindObjectEvent;

    /// <summary>Whether the level is played with lives, not against the clock.</summary>
    public bool IsLivesCore => throw new NotImplementedException();

    /// <summary>The marks of what was found.</summary>
    public IReadOnlyList<ClickItem> ClickObjects => throw new NotImplementedException();

    /// <summary>The screen, from <see cref="Init"/> on.</summary>
    public IGameWindow GameWindow => throw new NotImplementedException();

    /// <summary>What can be tapped: picture B's differences, then picture A's.</summary>
    public IReadOnlyList<Sprite> SceneImages => throw new NotImplementedException();

    /// <summary>The names of the differences, and whether they are found.</summary>
    public IReadOnlyDictionary<string, bool> ImageStatuses => throw new NotImplementedException();

    public GameModeType Mode => throw new NotImplementedException();

    public Level? Actual => throw new NotImplementedException();

    /// <summary>Opens the screen and lets the player begin, or go on.</summary>
    public void Init(GameControllerSettings controllerSettings, IReadOnlyList<Sprite> clickableImages) => throw new NotImplementedException();

    /// <summary>Goes on after a loss, with one life or a minute.</summary>
    public void SecondChance() => throw new NotImplementedException();

    /// <summary>Finds everything, for makers.</summary>
    public void DebugWin() => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}
