namespace Twinsight.Game;

/// <summary>The rules with lives: a miss costs a life, the level is lost when none is left, and a second chance gives one.</summary>
public class LivesCoreController(
    GameplaySettingsProvider gameplaySettings,
    TimerManager timers,
    LevelProgressProvider levelProgress) : BaseCoreController(levelProgress), ICoreController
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
        int all = gameplaySettings.InitialLives;
        // A resumed level keeps its remaining lives, unless the maximum has been lowered since.
        _lives = Progress.Lives > 0 ? Math.Min(Progress.Lives, all) : all;
        GameWindow.CreateLives(_lives, all);
        Progress.UpdateLives(_lives);
        GameWindow.SetMode(false);
        // An endless timer measures the play time, because timers are paused while a popup covers the level.
        timers.AddNewTimer(new Timer(Actual.Id, Timer.Endless, (_, _) => OnTimePassed(App.Current.Clock.Delta), static () => { }));
    }

    protected override void OnWinAction() => timers.Stop(Actual.Id);

    /// <summary>Called every frame with the play time that has passed since the last one, in seconds.</summary>
    protected virtual void OnTimePassed(float seconds) { }
}
