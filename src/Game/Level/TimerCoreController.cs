/*
 * Runs a level against the clock with one timer, stored in the shared manager under the level's
 * id. OnInit has to register it first, because misses, bonuses and second chances find it by that
 * id. The timer then calls OnProgress, which updates the display, saved progress and warnings,
 * until it runs out and EndTime loses the level, or a win stops it.
 */
namespace Twinsight.Game;

/// <summary>The rules with a time limit: a miss costs time, and a second chance gives a minute.</summary>
public sealed class TimerCoreController(
    GameplaySettings gameplaySettings,
    TimerManager timers,
    LevelProgressProvider levelProgress,
    VibrationController vibration) : BaseCoreController(levelProgress), ICoreController
{
    public const int SecondChanceValue = GameplaySettings.SecondChanceSeconds;

    private const float SlowPulse = 0.5f, FastPulse = 0.25f;
    private const int LastSeconds = 10;

    private int _soundTimeAlertCount;
    private bool _vibrationAlert;

    public void MissClick()
    {
        // The penalty stops at the full duration, and the timer ends only once that is exceeded,
        // so the loss comes through EndTime in a later frame, not from here.
        timers.ChangeTimer(Actual.Id, gameplaySettings.Mulct);
        GameWindow.MissClick(gameplaySettings.Mulct);
    }

    public void SecondChance() => AddTime(SecondChanceValue);

    public void CreateHintClick(int listCount)
    {
        // The bonus needs a list count of exactly 1 and at most TimeToGetBonus seconds left.
        if (listCount != 1 || timers.Get(Actual.Id) is not { } timer || timer.Delay - timer.ActualDelay > gameplaySettings.TimeToGetBonus) return;
        GameWindow.AddTime(gameplaySettings.HintBonusSeconds);
        AddTime(gameplaySettings.HintBonusSeconds);
        GameWindow.TimerAnimation(false, 0);
    }

    protected override void OnInit()
    {
        GameWindow.SetMode(true);
        int seconds = Actual.t > 0 ? Actual.t : RemoteValues.Seconds.Value is var configured and >= 1 ? configured : RemoteValues.Seconds.Default;
        // A resumed level keeps its remaining time. If it was played with a combo, the saved value is the combo's and not a number of seconds.
        if (Progress is { Timer: >= 1, ComboData.Multiplier: 0 } && Progress.Timer < RemoteValues.Seconds.Default) seconds = Progress.Timer;
        Progress.UpdateComboCounters(0, 0);
        timers.AddNewTimer(new Timer(Actual.Id, seconds, OnProgress, EndTime));
    }

    protected override void OnWinAction() => timers.Stop(Actual.Id);

    /// <summary>
    /// Lowers the elapsed time and restarts the count, so it also revives an ended timer: 60
    /// seconds added at 120.01 of 120 leave 59.99.
    /// </summary>
    private void AddTime(int seconds)
    {
        timers.AddTime(Actual.Id, seconds);
        // After time was added, only the second warning sound is played again.
        (_soundTimeAlertCount, _vibrationAlert) = (1, false);
    }

    private void OnProgress(float actual, int delay)
    {
        // The last frame can overshoot the duration, so 120.01 of 120 shows 0.
        Show(Math.Max(0, delay - actual));
        // The fraction left, not seconds: 90 of 120 gives 0.25.
        float left = 1 - actual / delay;
        if (_soundTimeAlertCount == 0 && left < gameplaySettings.TimeAlertFirst || _soundTimeAlertCount == 1 && left < gameplaySettings.TimeAlertSecond)
        {
            SoundsManager.PlaySound(SoundType.TimeAlert);
            _soundTimeAlertCount++;
        }
        if (actual > delay - LastSeconds) GameWindow.TimerAnimation(true, FastPulse);
        else if (left < gameplaySettings.TimeAlertSecond)
        {
            if (!_vibrationAlert) vibration.Haptic(HapticKind.Failure);
            _vibrationAlert = true;
            GameWindow.TimerAnimation(true, SlowPulse);
        }
    }

    private void EndTime()
    {
        Show(0);
        OnLose();
    }

    private void Show(float seconds)
    {
        GameWindow.SetTime(seconds);
        Progress.UpdateTimer(seconds);
    }
}
