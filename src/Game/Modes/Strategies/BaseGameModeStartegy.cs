namespace Twinsight.Game;

/// <summary>How one mode chooses its levels, counts them and celebrates them.</summary>
public abstract class BaseGameModeStartegy(EventsCounter eventsCounter, DefaultShowImages defaultShowImages)
{
    /// <summary>The level being played, or the one played last.</summary>
    public Level? Actual { get; private set; }

    /// <summary>How many differences the level asks for.</summary>
    public int ObjToFind { get; protected set; }

    public abstract GameModeType Mode { get; }

    public abstract int Stage { get; }

    public abstract int LevelFinishedCount { get; }

    public virtual void PlayRequest(DifficultySelectorState state, GameStartSource gameStartSource) => throw new NotImplementedException();

    public void SelectDifForShow(IReadOnlyList<Sprite> clickableImages) => throw new NotImplementedException();

    public abstract void OnLevelStart();

    public abstract void OnLevelComplete();

    /// <summary>The level that would be played now.</summary>
    public abstract Level? GetActual(DifficultySelectorState state);

    /// <param name="imagesToFind">How many differences the level has.</param>
    public abstract void SetObjToFind(int imagesToFind);

    public abstract void OpenWinWindow();
}
