namespace Twinsight.Game;

/// <summary>How one mode chooses its levels, counts them and celebrates them.</summary>
/// <param name="shortName">What statistics call it.</param>
public abstract class BaseGameModeStartegy(GameModeType mode, string shortName, ModeServices services) : GameMode(mode, shortName)
{
    /// <summary>The level being played, or the one played last.</summary>
    public Level? Actual { get; private set; }

    /// <summary>How many differences the level asks for.</summary>
    public int ObjToFind { get; private set; }

    /// <summary>Which of several levels that belong together is played; 0 where there are none.</summary>
    public virtual int Stage => 0;

    /// <summary>How often the level was won; some modes count otherwise.</summary>
    public virtual int LevelFinishedCount => Services.Counter.Get(Counters.LevelCompleteCount, Actual);

    /// <summary>Whether another level can take the place of one that can't be played.</summary>
    public virtual bool HasNext => false;

    /// <summary>The window that celebrates a win.</summary>
    public virtual WinWindowKind WinWindow => DevicePrefsManager.IsLibraryMode ? WinWindowKind.Library : WinWindowKind.Classic;

    /// <summary>Whether a win counts towards the next coins, and the window after it shows that.</summary>
    public virtual bool HasCoins => DevicePrefsManager.IsCoinsMode;

    /// <summary>Whether the player may be asked for a rating there, or reminded of today's challenge.</summary>
    public virtual bool AsksAfterWin => false;

    /// <summary>What the button there says that leads on; null when that is the next level of the ladder.</summary>
    public virtual Words? WinButton => IsBesideLadder ? (Words?)"win_main" : null;

    /// <summary>Which of the day's goals a win counts for, if it counts.</summary>
    public virtual TodaysGoalsEvents? Goal => IsLadder ? TodaysGoalsEvents.tg_regular_lvls : null;

    protected ModeServices Services => services;

    /// <summary>Whether what follows after a win waits until the combo's points are counted.</summary>
    public virtual bool WaitsForCombo => HasTokens;

    /// <summary>What the level's screen says in a large line, and in a small one over it.</summary>
    public virtual (string Level, string Stage) GetNames(Level level, LevelNames names) =>
        (names.Text("content_level", level.Index + 1), names.StageOf(level.Index));

    /// <summary>The player has chosen a level. That is for modes which don't choose for him.</summary>
    public virtual void Choose(Level level) { }

    /// <summary>Chooses a level and goes to the game scene with it.</summary>
    public virtual void PlayRequest(DifficultySelectorState state, GameStartSource gameStartSource)
    {
        Actual = GetActual(state);
        Services.Counter.Increment(Counters.Attempts, Actual, Mode, 1);
        SceneLoadHelper.Instance?.LoadScene(Scenes.Game);
    }

    /// <summary>The level that would be played now.</summary>
    public abstract Level? GetActual(DifficultySelectorState state);

    /// <param name="imagesToFind">How many differences the level has.</param>
    public void SetObjToFind(int imagesToFind) => ObjToFind = Math.Min(imagesToFind, CountToFind(imagesToFind));

    /// <summary>The level's pictures are there: shows as many differences as are asked for, and hides the others.</summary>
    public virtual void SelectDifForShow(IReadOnlyList<Sprite> clickableImages)
    {
        Services.Differences.Show(Mode, Actual, clickableImages, ObjToFind);
        // Not all that differs can be tapped, and nobody can find what is not there.
        ObjToFind = Math.Min(ObjToFind, clickableImages.Count(image => image.Node.Active));
    }

    public virtual void OnLevelStart() => Services.Counter.IncrementSingle(OpenCounter, 1);

    /// <summary>The level was won: the win counts, and its medal is kept.</summary>
    public virtual void OnLevelComplete()
    {
        CountWin();
        if (HasTokens && ComboHelper.IsEnabled && Actual != null) ComboHelper.UpdateLevelToken(Actual, Mode);
    }

    /// <summary>The level can't be played, and the player gets past it where another one follows. That is no win.</summary>
    public virtual void PassOver() { }

    /// <summary>The player comes back to the menu after so long that the level was ended: he finds there what he had begun it from.</summary>
    public virtual void ShowOrigin() { }

    /// <summary>Whether the player is told in the menu that the level can't be had now. If not, it is passed over.</summary>
    public virtual bool IsToldInMenu(WebRequestErrorType type, bool isDamaged) =>
        // Beside the ladder there is no other level to be played in its place.
        IsBesideLadder || type == WebRequestErrorType.DiskFull || !isDamaged && type != WebRequestErrorType.FileNotFound;

    /// <summary>What the menu says about a level whose file nobody has.</summary>
    public virtual LevelError MissingError => LevelError.SomethingWrong;

    /// <summary>Tells the player by itself why the level can't be had; false when it leaves that to the menu.</summary>
    /// <param name="leave">Leads to the menu.</param>
    public virtual bool TellError(WebRequestErrorType type, Action leave) => false;

    /// <summary>The number of differences that the mode wants, whether the level has them or not. Without a rule of its own it wants all.</summary>
    protected virtual int CountToFind(int imagesToFind) => imagesToFind;

    protected void CountWin() => Services.Counter.IncrementSingle(CompleteCounter, 1);
}
