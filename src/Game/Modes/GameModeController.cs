namespace Twinsight.Game;

/// <summary>The one way into a level, and the one place that hears how it ended.</summary>
public sealed class GameModeController(
    TutorialGameModeStrategy tutorial,
    DefaultGameModeStrategy defaultStrategy,
    RandomGameModeStrategy random,
    DailyChallengeGameModeStrategy daily,
    LiveOpsGameModeStrategy liveOps,
    TodaysGoalsGameModeStrategy todaysGoals,
    TwinsightAnalytics analytics,
    GameEventSystem eventSystem,
    EventsCounter eventsCounter,
    IDataService dataService,
    GameplaySettingsProvider gameplaySettingsProvider,
    IJsonProvider jsonProvider,
    PremiumGameModeStrategy premium,
    ReplayGameModeStrategy replay,
    LevelProgressProvider levelProgressProvider)
{
    public DefaultGameModeStrategy DefaultGameModeStrategy => defaultStrategy;

    public PremiumGameModeStrategy PremiumGameModeStrategy => premium;

    public GameModeType Mode => throw new NotImplementedException();

    public int Stage => throw new NotImplementedException();

    /// <summary>How often the current level was won; a few modes count otherwise.</summary>
    public int LevelFinishedCount => throw new NotImplementedException();

    /// <summary>The level being played, or the one played last.</summary>
    public Level? Actual => throw new NotImplementedException();

    /// <summary>How many differences the level asks for.</summary>
    public int ObjToFind => throw new NotImplementedException();

    /// <summary>How many of them are found.</summary>
    public int FindedObj { get; set; }

    /// <summary>Whether a level has begun and was neither finished nor left.</summary>
    public bool IsPlayingLevel { get; private set; }

    /// <summary>Whether the last level was really won. Whoever celebrates that clears it.</summary>
    public bool IsCompletedJustNow { get; set; }

    public DifficultySelectorState DifficultySelectorState { get; private set; }

    public GameStartSource GameStartSource { get; private set; }

    /// <summary>Lets a mode choose its level, and goes to the game scene with it.</summary>
    public void PlayRequest(GameModeType playMode, GameStartSource gameStartSource, DifficultySelectorState state) => throw new NotImplementedException();

    /// <summary>Asks for the same again: after a loss, or after a level that could not be loaded.</summary>
    public void PlayRequest() => throw new NotImplementedException();

    /// <summary>Makes a mode the current one without playing.</summary>
    public void SetPlayMode(GameModeType mode) => throw new NotImplementedException();

    public void SetGameStartSource(GameStartSource source) => throw new NotImplementedException();

    /// <summary>The level that the current mode would play now.</summary>
    public Level? GetActual(DifficultySelectorState state) => throw new NotImplementedException();

    /// <summary>The main ladder's next level, whatever mode is being played.</summary>
    public Level? GetNextActual() => throw new NotImplementedException();

    /// <summary>The level's pictures are being built.</summary>
    public void StartLevel() => throw new NotImplementedException();

    /// <param name="imagesToFind">How many differences the level has.</param>
    public void SetObjToFind(int imagesToFind) => throw new NotImplementedException();

    /// <summary>Shows as many differences as are asked for, and hides the others.</summary>
    public void SelectDifForShow(IReadOnlyList<Sprite> clickableImages) => throw new NotImplementedException();

    /// <param name="result">On for a win, off for a loss without a second chance.</param>
    public void FinishGame(bool result) => throw new NotImplementedException();

    /// <summary>Counts a level as done that can't be played, so that the player gets past it.</summary>
    public void CompleteLevel(bool error) => throw new NotImplementedException();

    /// <param name="reason">For the statistics; an empty one is not reported.</param>
    public void QuitGame(string reason) => throw new NotImplementedException();

    /// <summary>Opens the window with which the current mode celebrates a win.</summary>
    public void OpenWinWindow() => throw new NotImplementedException();
}
