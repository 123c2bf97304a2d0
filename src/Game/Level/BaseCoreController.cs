namespace Twinsight.Game;

/// <summary>The rules of a level: what a miss costs, when it is lost, and what a second chance gives.</summary>
public interface ICoreController : IDisposable
{
    void Init(Level actual, int objToFind, IReadOnlyList<Sprite> clickableImages, GameModeType gameMode, IGameWindow gameWindow, Action onLose);

    void MissClick();

    void WinAction();

    /// <summary>Called when the player has lost. The level restarts from the beginning unless a second chance follows.</summary>
    void LoseAction();

    /// <param name="listCount">The number of differences not found yet, including hidden ones.</param>
    void CreateHintClick(int listCount);

    void SecondChance();

    /// <param name="isLast">Whether this was the last difference of the level.</param>
    void FindObject(string imageName, bool isLast);

    /// <summary>The points of the combo; 0 when the rules have none.</summary>
    int ComboPoints { get; }
}

/// <summary>The base of the level's rules. Saves the progress of the level, so that the player can resume it.</summary>
public abstract class BaseCoreController(LevelProgressProvider levelProgress)
{
    private IGameWindow? _gameWindow;
    private Level? _actual;
    private Action? _onLose;

    public virtual int ComboPoints => 0;

    protected ILevelProgressService Progress => levelProgress.Service;

    protected IGameWindow GameWindow => _gameWindow ?? throw CreateNotInitializedException();

    protected Level Actual => _actual ?? throw CreateNotInitializedException();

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

    protected static InvalidOperationException CreateNotInitializedException() => new("The level has not been started: call Init first.");
}
