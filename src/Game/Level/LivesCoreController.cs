namespace Twinsight.Game;

/// <summary>A miss costs a life; without lives the level is lost, and a second chance gives one.</summary>
public class LivesCoreController(
    GameplaySettingsProvider gameplaySettingsProvider,
    TimerManager timerManager,
    LevelProgressProvider levelProgressProvider) : BaseCoreController(levelProgressProvider), ICoreController
{
    private int _lives;

    public void MissClick()
    {
        GameWindow.SetLives(--_lives);
        if (_lives > 0) Progress.UpdateLives(_lives);
        else OnLose();
    }

    public void SecondChance()
    {
        GameWindow.SetLives(++_lives);
        Progress.UpdateLives(_lives);
    }

    public void CreateHintClick(int listCount) { }

    protected override void OnInit()
    {
        int all = gameplaySettingsProvider.LivesAtFirst;
        // Those that are left from a level begun earlier; there may be fewer to give by now.
        _lives = Progress.Lives > 0 ? Math.Min(Progress.Lives, all) : all;
        GameWindow.CreateLives(_lives, all);
        Progress.UpdateLives(_lives);
        GameWindow.SetMode(false);
        // It never ends, and stands still whenever something lies over the level.
        timerManager.AddNewTimer(new Timer(Actual.Id, Timer.Endless, (_, _) => OnTime(App.Current.Clock.Delta), static () => { }));
    }

    protected override void OnWinAction() => timerManager.Stop(Actual.Id);

    /// <summary>The player has had so many seconds more.</summary>
    protected virtual void OnTime(float seconds) { }
}
