namespace Twinsight.Game;

/// <summary>The rules of a level: what a miss costs, when it is lost, and what a second chance gives.</summary>
public interface ICoreController : IDisposable
{
    void Init(Level actual, int objToFind, IReadOnlyList<Sprite> clickableImages, GameModeType gameMode, IGameWindow gameWindow, Action onLose);

    void MissClick();

    void WinAction();

    /// <summary>The player has lost: the level begins anew, unless he takes a second chance now.</summary>
    void LoseAction();

    /// <param name="listCount">How many differences are not found yet, hidden ones included.</param>
    void CreateHintClick(int listCount);

    void SecondChance();

    /// <param name="isLast">Whether nothing is left to be found.</param>
    void FindObject(string imageName, bool isLast);

    /// <summary>The points of the combo; 0 without one.</summary>
    int ComboPoints { get; }
}

/// <summary>Keeps a record of the level, so that the player finds it as it was left.</summary>
public abstract class BaseCoreController(LevelProgressProvider levelProgressProvider)
{
    private IGameWindow? _gameWindow;
    private Level? _actual;
    private Action? _onLose;

    public virtual int ComboPoints => 0;

    protected ILevelProgressService Progress => levelProgressProvider.Service;

    protected IGameWindow GameWindow => _gameWindow ?? throw NotBegun();

    protected Level Actual => _actual ?? throw NotBegun();

    public void Init(Level actual, int objToFind, IReadOnlyList<Sprite> clickableImages, GameModeType gameMode, IGameWindow gameWindow, Action onLose)
    {
        (_actual, _gameWindow, _onLose) = (actual, gameWindow, onLose);
        var names = new List<string>();
        foreach (var image in clickableImages)
            if (image.Node.ActiveInTree) names.Add(image.Node.Name);
        Progress.SetLevel(actual, objToFind, names, gameMode);
        OnInit();
    }

    public virtual void FindObject(string imageName, bool isLast) => Progress.FindNewObject(imageName);

    public void WinAction()
    {
        Progress.WinOrLose();
        OnWinAction();
    }

    public void LoseAction() => Progress.WinOrLose();

    public void Dispose()
    {
        Progress.Reset();
        OnDispose();
    }

    protected abstract void OnInit();

    protected virtual void OnWinAction() { }

    protected virtual void OnDispose() { }

    protected void OnLose() => _onLose?.Invoke();

    protected static InvalidOperationException NotBegun() => new("The level has not begun: call Init first.");
}
