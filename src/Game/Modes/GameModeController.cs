namespace Twinsight.Game;

/// <summary>Starts levels in all game modes, and handles how they end.</summary>
/// <remarks>
/// While a level is being played, a record of it is saved in the preferences. If the next start of the program finds the record,
/// the player has closed the program during the level.
/// </remarks>
public sealed class GameModeController(
    DefaultGameModeStrategy ladder,
    TwinsightAnalytics analytics,
    GameEventSystem gameEvents,
    EventsCounter eventsCounter,
    IDataService dataService,
    GameplaySettingsProvider gameplaySettings,
    IJsonProvider jsonProvider,
    LevelProgressProvider levelProgress)
{
    private int _findedObj;

    /// <summary>The current mode, or the last one played.</summary>
    public BaseGameModeStartegy Current { get; private set; } = ladder;

    public GameModeType Mode => Current.Mode;

    public int Stage => Current.Stage;

    /// <summary>How often the level was won; some modes return another count.</summary>
    public int LevelFinishedCount => Current.LevelFinishedCount;

    /// <summary>The level being played, or the last one played.</summary>
    public Level? Actual => Current.Actual;

    /// <summary>The number of differences to find in the level.</summary>
    public int ObjToFind => Current.ObjToFind;

    /// <summary>The number of differences found in the level.</summary>
    public int FindedObj
    {
        get => _findedObj;
        set
        {
            dataService.SetInt(PlayedLevelRecord.Count, value);
            _findedObj = value;
        }
    }

    /// <summary>Whether a level has started and was neither finished nor left.</summary>
    public bool IsPlayingLevel { get; private set; }

    /// <summary>Whether the last level ended with a win that has not been celebrated yet.</summary>
    public bool IsCompletedJustNow { get; set; }

    /// <summary>The difficulty of the last request.</summary>
    public DifficultySelectorState DifficultySelectorState { get; private set; }

    public GameStartSource GameStartSource { get; private set; }

    /// <summary>Starts a level that the mode chooses, and loads the game scene.</summary>
    public void PlayRequest(GameModeType playMode, GameStartSource gameStartSource, DifficultySelectorState state)
    {
        SetPlayMode(playMode);
        (GameStartSource, DifficultySelectorState) = (gameStartSource, state);
        PlayRequest();
    }

    /// <summary>Repeats the last request, for example after a loss or when the level could not be loaded.</summary>
    public void PlayRequest() => Current.PlayRequest(DifficultySelectorState, GameStartSource);

    /// <summary>Gives the player chips for the tournament's slot machine, and returns how many were really added.</summary>
    public Func<int, int>? EarnChips { private get; set; }

    /// <summary>Counts a win towards the next coin reward.</summary>
    public Action? CountWinForCoins { private get; set; }

    /// <summary>Opens the win window of the given mode. Set by the scene in which levels are played.</summary>
    public Action<BaseGameModeStartegy>? WinWindowOpener { private get; set; }

    /// <summary>Makes a mode the current one without starting a level. For modes without levels of their own, this is the main ladder.</summary>
    public void SetPlayMode(GameModeType mode) => Current = Find(mode);

    /// <summary>Sets the level that the mode plays next, as chosen by the player.</summary>
    public void SetNextLevel(GameModeType mode, Level level) => Find(mode).SetNextLevel(level);

    public void SetGameStartSource(GameStartSource source) => GameStartSource = source;

    /// <summary>Returns the next level of the main ladder, regardless of the current mode.</summary>
    public Level? GetNextActual() => ladder.GetNextActual();

    /// <summary>Called when the pictures of the level are being created: saves the record of the level and reports the start.</summary>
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
        gameEvents.StartLevel(level);
        bool isContinue = levelProgress.Service.LevelProgress(level, Mode) > 0;
        analytics.SendGameStartEvent(level, Mode, gameplaySettings.GetStage(level.Index), Stage, LevelFinishedCount, "", isContinue);
    }

    /// <param name="imagesToFind">The number of differences that the level has.</param>
    public void SetObjToFind(int imagesToFind) => Current.SetObjToFind(imagesToFind);

    /// <summary>Shows the differences that the player has to find, and hides the others.</summary>
    public void SelectDifForShow(IReadOnlyList<Sprite> clickableImages)
    {
        Current.SelectDifForShow(clickableImages);
        // When the record was created, the number of differences was not known yet.
        dataService.SetInt(PlayedLevelRecord.CountTotal, ObjToFind);
    }

    /// <param name="result">True for a win, false for a loss without a second chance.</param>
    public void FinishGame(bool result)
    {
        int chips = 0;
        if (result) chips = Win();
        else Fail();
        // Read the reward before this win is counted.
        int coins = result && Current.HasCoins ? gameplaySettings.NextCoinsReward : 0;
        analytics.SendGameFinishEvent(Actual, Mode, Stage, LevelFinishedCount, result, FindedObj, ObjToFind, chips, coins);
        if (!result) return;
        if (Current.HasCoins) CountWinForCoins?.Invoke();
        // Saves all changes from the win at once, before the progress in the level is deleted from the disk.
        dataService.Save();
    }

    /// <summary>Ends the level after a win, or skips a level that can't be played.</summary>
    public void CompleteLevel(bool error)
    {
        EndLevel();
        IsCompletedJustNow = !error;
        if (error) Current.SkipLevel();
        else Current.OnLevelComplete();
    }

    /// <param name="reason">The reason for analytics; empty to report nothing.</param>
    public void QuitGame(string reason)
    {
        Fail();
        if (reason.Length > 0) analytics.SendGameQuitEvent(reason, Actual, Stage, LevelFinishedCount, Mode, FindedObj, ObjToFind, "");
    }

    /// <summary>Opens the win window of the current mode.</summary>
    public void OpenWinWindow()
    {
        Afterimage.Show(0.25);
        WinWindowOpener?.Invoke(Current);
    }

    private BaseGameModeStartegy Find(GameModeType mode)
    {
        // An undefined value may come from files of a newer version.
        if (Enum.IsDefined(mode) && GameMode.Of(mode).Mode != mode)
            throw new InvalidOperationException($"The mode {mode} can't be played, because it has not been created; create it in TwinsightContext like the other modes.");
        return GameMode.Of(mode) as BaseGameModeStartegy ?? ladder;
    }

    /// <returns>The number of chips won.</returns>
    private int Win()
    {
        CompleteLevel(false);
        if (Actual is { } level)
        {
            gameEvents.CompleteLevel(level, false);
            gameEvents.WinGame(level, Mode);
        }
        eventsCounter.IncrementSingle(Counters.LevelCompleteCount, 1);
        eventsCounter.Increment(Counters.LevelCompleteCount, Actual, 1);
        analytics.SendPictureCompletedEvent();
        return Current.IsTutorial ? 0 : EarnChips?.Invoke(1) ?? 0;
    }

    private void Fail()
    {
        EndLevel();
        if (Actual != null) gameEvents.FailedLevel(Actual);
    }

    private void EndLevel()
    {
        dataService.SetInt(PlayedLevelRecord.IsPlaying, 0);
        IsPlayingLevel = false;
    }
}
