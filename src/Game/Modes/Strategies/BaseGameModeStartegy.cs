namespace Twinsight.Game;

/// <summary>How one mode chooses its levels, counts them and celebrates them.</summary>
public abstract class BaseGameModeStartegy(EventsCounter eventsCounter, DefaultShowImages defaultShowImages)
{
    /// <summary>The level being played, or the one played last.</summary>
    public Level? Actual { get; private set; }

    /// <summary>How many differences the level asks for.</summary>
    public int ObjToFind { get; private set; }

    public abstract GameModeType Mode { get; }

    /// <summary>Which of several levels that belong together is played; 0 where there are none.</summary>
    public virtual int Stage => 0;

    /// <summary>How often the level was won; some modes count otherwise.</summary>
    public virtual int LevelFinishedCount => EventsCounter.Get(Counters.LevelCompleteCount, Actual);

    protected EventsCounter EventsCounter => eventsCounter;

    protected static WindowsManager Windows => QuorUi.WindowsManager ?? throw new InvalidOperationException("The game has no scene with windows, so none can open.");

    /// <summary>Chooses a level and goes to the game scene with it.</summary>
    public virtual void PlayRequest(DifficultySelectorState state, GameStartSource gameStartSource)
    {
        Actual = GetActual(state);
        eventsCounter.Increment(Counters.Attempts, Actual, Mode, 1);
        SceneLoadHelper.Instance?.LoadScene(Scenes.Game);
    }

    /// <summary>The level that would be played now.</summary>
    public abstract Level? GetActual(DifficultySelectorState state);

    /// <param name="imagesToFind">How many differences the level has.</param>
    public void SetObjToFind(int imagesToFind) => ObjToFind = Math.Min(imagesToFind, CountToFind(imagesToFind));

    /// <summary>Shows as many differences as are asked for, and hides the others.</summary>
    public void SelectDifForShow(IReadOnlyList<Sprite> clickableImages)
    {
        defaultShowImages.Show(Mode, Actual, clickableImages, ObjToFind);
        // Not all that differs can be tapped, and nobody can find what is not there.
        ObjToFind = Math.Min(ObjToFind, clickableImages.Count(image => image.Node.Active));
    }

    public abstract void OnLevelStart();

    public abstract void OnLevelComplete();

    public abstract void OpenWinWindow();

    /// <summary>Opens the window that belongs to the menu: the library's or the classic one.</summary>
    protected static void OpenLadderWindow(WinWindowSettings settings)
    {
        if (DevicePrefsManager.IsLibraryMode) Windows.Open<WinWindowLibraryModeController, WinWindowSettings>(settings);
        else Windows.Open<WinWindowController, WinWindowSettings>(settings);
    }

    /// <summary>The number of differences that the mode wants, whether the level has them or not. Without a rule of its own it wants all.</summary>
    protected virtual int CountToFind(int imagesToFind) => imagesToFind;
}
