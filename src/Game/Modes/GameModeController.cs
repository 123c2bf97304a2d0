namespace Twinsight.Game;

/// <summary>The one way into a level, and the one place that hears how it ended.</summary>
/// <remarks>
/// While a level is played, a small record of it lies among the saved values. A start of the program that still finds it
/// there knows that the player left by closing the program.
/// </remarks>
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
    private const string RecordKey = "g_lose.close_app";

    private BaseGameModeStartegy _strategy = defaultStrategy;
    private int _findedObj;

    public GameModeType Mode => _strategy.Mode;

    public int Stage => _strategy.Stage;

    /// <summary>How often the level was won; some modes count otherwise.</summary>
    public int LevelFinishedCount => _strategy.LevelFinishedCount;

    /// <summary>The level being played, or the one played last.</summary>
    public Level? Actual => _strategy.Actual;

    /// <summary>How many differences the level asks for.</summary>
    public int ObjToFind => _strategy.ObjToFind;

    /// <summary>How many of them are found.</summary>
    public int FindedObj
    {
        get => _findedObj;
        set
        {
            dataService.SetInt(RecordKey + ".count", value);
            _findedObj = value;
        }
    }

    /// <summary>Whether a level has begun and was neither finished nor left.</summary>
    public bool IsPlayingLevel { get; private set; }

    /// <summary>Whether the last level was really won. Whoever celebrates that clears it.</summary>
    public bool IsCompletedJustNow { get; set; }

    /// <summary>The difficulty that the last request asked for.</summary>
    public DifficultySelectorState DifficultySelectorState { get; private set; }

    public GameStartSource GameStartSource { get; private set; }

    /// <summary>Lets a mode choose its level, and goes to the game scene with it.</summary>
    public void PlayRequest(GameModeType playMode, GameStartSource gameStartSource, DifficultySelectorState state)
    {
        SetPlayMode(playMode);
        (GameStartSource, DifficultySelectorState) = (gameStartSource, state);
        PlayRequest();
    }

    /// <summary>Asks for the same again: after a loss, or after a level that could not be loaded.</summary>
    public void PlayRequest() => _strategy.PlayRequest(DifficultySelectorState, GameStartSource);

    /// <summary>Gives the player chips for the tournament's slot machine, and says how many of them he really got.</summary>
    public Func<int, int>? EarnChips { private get; set; }

    /// <summary>Makes a mode the current one without playing.</summary>
    public void SetPlayMode(GameModeType mode) => _strategy = mode switch
    {
        GameModeType.Random => random,
        GameModeType.Tutorial => tutorial,
        GameModeType.Daily => daily,
        GameModeType.LiveOps => liveOps,
        GameModeType.TodaysGoals => todaysGoals,
        GameModeType.Premium => premium,
        GameModeType.Replay => replay,
        _ => defaultStrategy,
    };

    public void SetGameStartSource(GameStartSource source) => GameStartSource = source;

    /// <summary>The level that the current mode would play now.</summary>
    public Level? GetActual(DifficultySelectorState state) => _strategy.GetActual(state);

    /// <summary>The main ladder's next level, whatever mode is being played.</summary>
    public Level? GetNextActual() => defaultStrategy.GetNextActual();

    /// <summary>The level's pictures are being built.</summary>
    public void StartLevel()
    {
        IsCompletedJustNow = false;
        IsPlayingLevel = true;
        dataService.SetInt(RecordKey, 1);
        dataService.SetString(RecordKey + ".level", jsonProvider.ToJson(Actual));
        dataService.SetString(RecordKey + ".source", analytics.StartSource);
        dataService.SetInt(RecordKey + ".stage", Stage);
        dataService.SetInt(RecordKey + ".mode", (int)Mode);
        dataService.SetInt(RecordKey + ".count", FindedObj);
        dataService.SetInt(RecordKey + ".count_total", ObjToFind);
        dataService.SetInt(RecordKey + ".finished_count", LevelFinishedCount);

        _strategy.OnLevelStart();
        eventsCounter.Increment(Counters.LevelOpenCount, Actual, 1);
        if (Actual is not { } level) return;
        eventSystem.StartLevel(level);
        bool isContinue = levelProgressProvider.Service.LevelProgress(level) > 0;
        analytics.SendGameStartEvent(level, Mode, gameplaySettingsProvider.GetStage(level.Index), Stage, LevelFinishedCount, "", isContinue);
    }

    /// <param name="imagesToFind">How many differences the level has.</param>
    public void SetObjToFind(int imagesToFind) => _strategy.SetObjToFind(imagesToFind);

    /// <summary>Shows as many differences as are asked for, and hides the others.</summary>
    public void SelectDifForShow(IReadOnlyList<Sprite> clickableImages)
    {
        _strategy.SelectDifForShow(clickableImages);
        // The record of the level was begun before anybody knew how many there are.
        dataService.SetInt(RecordKey + ".count_total", ObjToFind);
    }

    /// <param name="result">On for a win, off for a loss without a second chance.</param>
    public void FinishGame(bool result)
    {
        if (result) Win();
        else Fail();
        int chips = result && Mode != GameModeType.Tutorial ? EarnChips?.Invoke(1) ?? 0 : 0;
        analytics.SendGameFinishEvent(Actual, Mode, Stage, LevelFinishedCount, result, FindedObj, ObjToFind, chips);
    }

    /// <summary>Counts a level as done that can't be played, so that the player gets past it.</summary>
    public void CompleteLevel(bool error)
    {
        EndLevel();
        IsCompletedJustNow = !error;
        _strategy.OnLevelComplete();
    }

    /// <param name="reason">For the statistics; an empty one is not reported.</param>
    public void QuitGame(string reason)
    {
        Fail();
        if (reason.Length > 0) analytics.SendGameQuitEvent(reason, Actual, Stage, LevelFinishedCount, Mode, FindedObj, ObjToFind, "");
    }

    /// <summary>Opens the window with which the current mode celebrates a win.</summary>
    public void OpenWinWindow()
    {
        Afterimage.Leave(0.25);
        _strategy.OpenWinWindow();
    }

    private void Win()
    {
        CompleteLevel(false);
        if (Actual is { } level)
        {
            eventSystem.CompleteLevel(level, false);
            eventSystem.WinGame(level, Mode);
        }
        eventsCounter.IncrementSingle(Counters.LevelCompleteCount, 1);
        eventsCounter.Increment(Counters.LevelCompleteCount, Actual, 1);
        // The begun level is gone from the disk by now, so the win must be there.
        dataService.Save();
        analytics.SendPictureCompletedEvent();
    }

    private void Fail()
    {
        EndLevel();
        if (Actual != null) eventSystem.FailedLevel(Actual);
    }

    private void EndLevel()
    {
        dataService.SetInt(RecordKey, 0);
        IsPlayingLevel = false;
    }
}
