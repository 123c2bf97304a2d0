namespace Twinsight.Game;

/// <summary>A miss costs a life; without lives the level is lost, and a second chance gives one.</summary>
public class LivesCoreController(
    GameplaySettingsProvider gameplaySettingsProvider,
    TimerManager timerManager,
    LevelProgressProvider levelProgressProvider) : BaseCoreController(levelProgressProvider), ICoreController
{
    private int _lives;

    protected int LivesLeft => _lives;

    protected int AllLives { get; } = gameplaySettingsProvider.LivesAtFirst;

    public virtual void MissClick()
    {
        GameWindow.SetLives(--_lives);
        if (_lives > 0)
        {
            Progress.UpdateLives(_lives);
            return;
        }
        // The level goes on with another one, be it now or when the player comes back to it. Either way it is a present.
        Progress.GiveLife();
        OnLose();
    }

    public void SecondChance() => GameWindow.SetLives(++_lives);

    public virtual void CreateHintClick(int listCount) { }

    protected override void OnInit()
    {
        // Those that are left from a level begun earlier; there may be fewer to give by now.
        _lives = Progress.Lives > 0 ? Math.Min(Progress.Lives, AllLives) : AllLives;
        GameWindow.CreateLives(_lives, AllLives);
        Progress.UpdateLives(_lives);
        GameWindow.SetMode(false);
        // It never ends, and stands still whenever something lies over the level.
        timerManager.AddNewTimer(new Timer(Actual.Id, Timer.Endless, (_, _) => OnTime(App.Current.Clock.Delta), static () => { }));
    }

    protected override void OnWinAction() => timerManager.Stop(Actual.Id);

    /// <summary>The player has had so many seconds more.</summary>
    protected virtual void OnTime(float seconds) { }
}
