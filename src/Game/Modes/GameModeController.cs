namespace Twinsight.Game;

/// <summary>The one way into a level, and the one place that hears how it ended.</summary>
/// <remarks>
/// While a level is played, a small record of it lies among the saved values. A start of the program that still finds it
/// there knows that the player left by closing the program.
/// </remarks>
public sealed class GameModeController(
    DefaultGameModeStrategy ladder,
    TwinsightAnalytics analytics,
    GameEventSystem eventSystem,
    EventsCounter eventsCounter,
    IDataService dataService,
    GameplaySettingsProvider gameplaySettingsProvider,
    IJsonProvider jsonProvider,
    LevelProgressProvider levelProgressProvider)
{
    private int _findedObj;

    /// <summary>The mode that is played, or was played last.</summary>
    public BaseGameModeStartegy Current { get; private set; } = ladder;

    public GameModeType Mode => Current.Mode;

    public int Stage => Current.Stage;

    /// <summary>How often the level was won; some modes count otherwise.</summary>
    public int LevelFinishedCount => Current.LevelFinishedCount;

    /// <summary>The level being played, or the one played last.</summary>
    public Level? Actual => Current.Actual;

    /// <summary>How many differences the level asks for.</summary>
    public int ObjToFind => Current.ObjToFind;

    /// <summary>How many of them are found.</summary>
    public int FindedObj
    {
        get => _findedObj;
        set
        {
            dataService.SetInt(PlayedLevelRecord.Count, value);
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
    public void PlayRequest() => Current.PlayRequest(DifficultySelectorState, GameStartSource);

    /// <summary>Gives the player chips for the tournament's slot machine, and says how many of them he really got.</summary>
    public Func<int, int>? EarnChips { private get; set; }

    /// <summary>Counts a win on the way to the next coins.</summary>
    public Action? CountForCoins { private get; set; }

    /// <summary>Opens the window with which the current mode celebrates a win; the scene of the levels sets it.</summary>
    public Action<BaseGameModeStartegy>? CelebrateWin { private get; set; }

    /// <summary>Makes a mode the current one without playing. One without levels of its own plays the ladder.</summary>
    public void SetPlayMode(GameModeType mode) => Current = Find(mode);

    /// <summary>The player has chosen a level that a mode is to play next.</summary>
    public void Choose(GameModeType mode, Level level) => Find(mode).Choose(level);

    public void SetGameStartSource(GameStartSource source) => GameStartSource = source;

    /// <summary>The main ladder's next level, whatever mode is being played.</summary>
    public Level? GetNextActual() => ladder.GetNextActual();

    /// <summary>The level's pictures are being built.</summary>
    public void StartLevel()
    {
        IsCompletedJustNow = false;
        IsPlayingLevel = true;
        dataService.SetInt(PlayedLevelRecord.IsPlaying, 1);
        dataService.SetString(PlayedLevelRecord.Level, jsonProvider.ToJson(Actual));
        dataService.SetString(PlayedLevelRecord.Source, analytics.StartSource);
        dataService.SetInt(PlayedLevelRecord.Stage, Stage);
        dataService.SetInt(PlayedLevelRecord.Mode, (int)Mode);
        dataService.SetInt(PlayedLevelRecord.Count, FindedObj);
        dataService.SetInt(PlayedLevelRecord.CountTotal, ObjToFind);
        dataService.SetInt(PlayedLevelRecord.FinishedCount, LevelFinishedCount);

        Current.OnLevelStart();
        eventsCounter.Increment(Counters.LevelOpenCount, Actual, 1);
        if (Actual is not { } level) return;
        eventSystem.StartLevel(level);
        bool isContinue = levelProgressProvider.Service.LevelProgress(level, Mode) > 0;
        analytics.SendGameStartEvent(level, Mode, gameplaySettingsProvider.GetStage(level.Index), Stage, LevelFinishedCount, "", isContinue);
    }

    /// <param name="imagesToFind">How many differences the level has.</param>
    public void SetObjToFind(int imagesToFind) => Current.SetObjToFind(imagesToFind);

    /// <summary>Shows as many differences as are asked for, and hides the others.</summary>
    public void SelectDifForShow(IReadOnlyList<Sprite> clickableImages)
    {
        Current.SelectDifForShow(clickableImages);
        // The record of the level was begun before anybody knew how many there are.
        dataService.SetInt(PlayedLevelRecord.CountTotal, ObjToFind);
    }

    /// <param name="result">On for a win, off for a loss without a second chance.</param>
    public void FinishGame(bool result)
    {
        int chips = 0;
        if (result) chips = Win();
        else Fail();
        // Asked for before this win counts towards the next ones.
        int coins = result && Current.HasCoins ? gameplaySettingsProvider.NextCoinsReward : 0;
        analytics.SendGameFinishEvent(Actual, Mode, Stage, LevelFinishedCount, result, FindedObj, ObjToFind, chips, coins);
        if (!result) return;
        if (Current.HasCoins) CountForCoins?.Invoke();
        // All that the win has brought, in one piece and before the begun level goes from the disk.
        dataService.Save();
    }

    /// <summary>The level is done: it was won, or can't be played, and the player gets past it without a win.</summary>
    public void CompleteLevel(bool error)
    {
        EndLevel();
        IsCompletedJustNow = !error;
        if (error) Current.PassOver();
        else Current.OnLevelComplete();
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
        CelebrateWin?.Invoke(Current);
    }

    private BaseGameModeStartegy Find(GameModeType mode)
    {
        // A number that is no mode at all may come from a newer version's files.
        if (Enum.IsDefined(mode) && GameMode.Of(mode).Mode != mode)
            throw new InvalidOperationException($"Nobody has made the mode {mode}, so it can't be played: TwinsightContext adds it beside the others.");
        return GameMode.Of(mode) as BaseGameModeStartegy ?? ladder;
    }

    /// <returns>How many chips it has brought.</returns>
    private int Win()
    {
        CompleteLevel(false);
        if (Actual is { } level)
        {
            eventSystem.CompleteLevel(level, false);
            eventSystem.WinGame(level, Mode);
        }
        eventsCounter.IncrementSingle(Counters.LevelCompleteCount, 1);
        eventsCounter.Increment(Counters.LevelCompleteCount, Actual, 1);
        analytics.SendPictureCompletedEvent();
        return Current.IsLesson ? 0 : EarnChips?.Invoke(1) ?? 0;
    }

    private void Fail()
    {
        EndLevel();
        if (Actual != null) eventSystem.FailedLevel(Actual);
    }

    private void EndLevel()
    {
        dataService.SetInt(PlayedLevelRecord.IsPlaying, 0);
        IsPlayingLevel = false;
    }
}
