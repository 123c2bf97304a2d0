namespace Twinsight.Game;

/// <summary>The base class of game modes: how a mode chooses its levels, counts wins and celebrates them.</summary>
/// <param name="shortName">The name of the mode in analytics.</param>
public abstract class BaseGameModeStartegy(GameModeType mode, string shortName, ModeServices services) : GameMode(mode, shortName)
{
    /// <summary>The level being played, or the last one played.</summary>
    public Level? Actual { get; private set; }

    /// <summary>The number of differences to find in the level.</summary>
    public int ObjToFind { get; private set; }

    /// <summary>The stage in analytics: the number of a daily level within its day, or the id of an event's level pack; 0 for modes without stages.</summary>
    public virtual int Stage => 0;

    /// <summary>How often the level was won; some modes return another count.</summary>
    public virtual int LevelFinishedCount => Services.EventsCounter.Get(Counters.LevelCompleteCount, Actual);

    /// <summary>Whether another level can be played instead of one that can't be loaded.</summary>
    public virtual bool HasNext => false;

    /// <summary>The window that opens after a win.</summary>
    public virtual WinWindowKind WinWindow => DevicePrefsManager.IsLibraryMode ? WinWindowKind.Library : WinWindowKind.Classic;

    /// <summary>Whether a win counts towards the next coin reward, and the win window shows the progress.</summary>
    public virtual bool HasCoins => DevicePrefsManager.IsCoinsMode;

    /// <summary>Whether the win window may ask the player for a rating, or remind of the daily challenge.</summary>
    public virtual bool CanAskAfterWin => false;

    /// <summary>The text of the main button in the win window; null if the button leads to the next level of the ladder.</summary>
    public virtual Words? WinButtonText => IsOutsideLadder ? (Words?)"win_main" : null;

    /// <summary>The task in Today's Goals that a win counts for; null for none.</summary>
    public virtual TodaysGoalsEvents? Goal => IsLadder ? TodaysGoalsEvents.tg_regular_lvls : null;

    protected ModeServices Services => services;

    /// <summary>Whether the animations after a win wait until the combo points have been counted.</summary>
    public virtual bool ShouldWaitForCombo => HasTokens;

    /// <summary>Returns the title on the level's screen, and the smaller line above it.</summary>
    public virtual (string Level, string Stage) GetNames(Level level, LevelNames names) =>
        (names.Text("content_level", level.Index + 1), names.GetStageName(level.Index));

    /// <summary>Called when the player has chosen a level. Modes that choose their levels themselves ignore it.</summary>
    public virtual void SetNextLevel(Level level) { }

    /// <summary>Chooses a level and loads the game scene.</summary>
    public virtual void PlayRequest(DifficultySelectorState state, GameStartSource gameStartSource)
    {
        Actual = GetActual(state);
        Services.EventsCounter.Increment(Counters.Attempts, Actual, Mode, 1);
        SceneLoadHelper.Instance?.LoadScene(Scenes.Game);
    }

    /// <summary>Returns the level to play now.</summary>
    public abstract Level? GetActual(DifficultySelectorState state);

    /// <param name="imagesToFind">The number of differences that the level has.</param>
    public void SetObjToFind(int imagesToFind) => ObjToFind = Math.Min(imagesToFind, GetCountToFind(imagesToFind));

    /// <summary>Called when the pictures are loaded: shows the differences that the player has to find, and hides the others.</summary>
    public virtual void SelectDifForShow(IReadOnlyList<Sprite> clickableImages)
    {
        Services.DifferenceSelection.Show(Mode, Actual, clickableImages, ObjToFind);
        // Some differences can't be tapped, so there may be fewer than requested.
        ObjToFind = Math.Min(ObjToFind, clickableImages.Count(image => image.Node.Active));
    }

    public virtual void OnLevelStart() => Services.EventsCounter.IncrementSingle(OpenCounter, 1);

    /// <summary>Called after a win: counts the win and saves the medal.</summary>
    public virtual void OnLevelComplete()
    {
        CountWin();
        if (HasTokens && ComboHelper.IsEnabled && Actual != null) ComboHelper.UpdateLevelToken(Actual, Mode);
    }

    /// <summary>Skips a level that can't be played and moves on to the next one, if the mode has one. This doesn't count as a win.</summary>
    public virtual void SkipLevel() { }

    /// <summary>Opens the screen from which the level was started. Called in the menu if the level was ended because of a long absence.</summary>
    public virtual void ShowOrigin() { }

    /// <summary>Whether the menu shows a message if the level can't be loaded. If not, the level is skipped.</summary>
    public virtual bool ShowsErrorInMenu(WebRequestErrorType type, bool isDamaged) =>
        // Only the ladder has another level to play instead.
        IsOutsideLadder || type == WebRequestErrorType.DiskFull || !isDamaged && type != WebRequestErrorType.FileNotFound;

    /// <summary>The message that the menu shows if the level's file doesn't exist.</summary>
    public virtual LevelError MissingFileError => LevelError.SomethingWrong;

    /// <summary>Shows the mode's own message if the level can't be loaded; returns false to show the message of the menu.</summary>
    /// <param name="leave">Returns to the menu.</param>
    public virtual bool TryShowError(WebRequestErrorType type, Action leave) => false;

    /// <summary>Returns the number of differences that the mode asks for, which may be more than the level has. By default all of them.</summary>
    protected virtual int GetCountToFind(int imagesToFind) => imagesToFind;

    protected void CountWin() => Services.EventsCounter.IncrementSingle(CompleteCounter, 1);
}
