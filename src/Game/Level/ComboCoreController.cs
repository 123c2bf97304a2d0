/*
 * Adds a ComboScore to the rules with lives. Finds, passing time and a restore change it, and
 * after each one the new state goes to the level's progress and then to the screen. Init creates
 * the score, so reading the points earlier throws.
 */
namespace Twinsight.Game;

/// <summary>The rules with lives and a combo, in which quick finds score more points. The score is saved with the level.</summary>
public sealed class ComboCoreController(
    GameplaySettingsProvider gameplaySettings,
    TimerManager timers,
    LevelProgressProvider levelProgress,
    IComboEventsDispatcher screen) : LivesCoreController(gameplaySettings, timers, levelProgress)
{
    private ComboScore? _score;

    public override int ComboPoints => Score.Points;

    private ComboScore Score => _score ?? throw CreateNotInitializedException();

    public override void FindObject(string imageName, bool isLast)
    {
        // Adds the multiplier to the points before raising it, so a find never profits from its
        // own raise.
        Score.Find(isLast);
        SaveAndShow();
        base.FindObject(imageName, isLast);
    }

    protected override void OnInit()
    {
        base.OnInit();
        // Assigned before the request, because its callback reads Score, which throws while this
        // is null.
        _score = new ComboScore(new ComboSettings(
            ComboHelper.MultiplierMin, ComboHelper.MultiplierMax, ComboHelper.MultiplierStep, ComboHelper.CounterDuration, ComboHelper.CounterStep));
        ComboHelper.RequestInitData((points, multiplier, percent) =>
        {
            // The time arrives as a percentage: 50 restores half the seconds that the restored
            // multiplier allows.
            Score.Restore(Math.Min(points, ComboHelper.GetMaxPointsForLevel()), multiplier, percent / 100f);
            SaveAndShow();
        });
    }

    protected override void OnTimePassed(float seconds)
    {
        Score.AdvanceTime(seconds);
        SaveAndShow();
    }

    /// <summary>Saves the combo's score with the level and shows it.</summary>
    private void SaveAndShow()
    {
        Progress.UpdateComboCounters(Score.Points, Score.Multiplier);
        Progress.UpdateComboTimer(Score.TimeLeft);
        ComboHelper.LastBestMultiplier = Score.BestMultiplier;
        screen.UpdateCounters(Score.Points, Score.Multiplier);
        screen.UpdateTimer(Score.TimeLeft);
    }
}
