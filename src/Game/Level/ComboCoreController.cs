namespace Twinsight.Game;

/// <summary>The rules with lives, where quick finds are worth more, and lives that are left count at the end. The score is kept with the level.</summary>
public sealed class ComboCoreController(
    GameplaySettingsProvider gameplaySettingsProvider,
    TimerManager timerManager,
    LevelProgressProvider levelProgressProvider,
    IComboEventsDispatcher screen) : LivesCoreController(gameplaySettingsProvider, timerManager, levelProgressProvider)
{
    private readonly MedalInReach _medal = new();
    private ComboScore? _score;

    public override int ComboPoints => Score.Points;

    private ComboScore Score => _score ?? throw NotBegun();

    // One that was given to go on is no merit.
    private int[] LivesWorth => ComboHelper.GetPointsForLives(Math.Max(0, LivesLeft - Progress.LivesGiven), Progress.Shown.Count);

    public override void FindObject(string imageName, bool isLast)
    {
        Score.Find(isLast, wasShown: Progress.Shown.Contains(imageName));
        if (isLast)
        {
            int[] lives = LivesWorth;
            Score.KeepLives(lives);
            screen.KeepLives(lives);
        }
        base.FindObject(imageName, isLast);
        if (isLast) _medal.Keep();
        else LookForMedal();
        Tell();
    }

    public override void MissClick()
    {
        base.MissClick();
        LookForMedal();
    }

    public override void CreateHintClick(int listCount) => LookForMedal();

    protected override void OnInit()
    {
        base.OnInit();
        var steps = new ComboSteps(
            ComboHelper.MultiplierMin, ComboHelper.MultiplierMax, ComboHelper.MultiplierStep, ComboHelper.CounterDuration, ComboHelper.CounterStep);
        _score = new ComboScore(steps);
        ComboHelper.RequestInitData((points, multiplier, percent) =>
        {
            Score.Restore(Math.Min(points, ComboHelper.GetMaxPointsForLevel()), multiplier, percent / 100f, Progress.ComboLook);
            LookForMedal();
            Tell();
        });
    }

    protected override void OnTime(float seconds)
    {
        Score.Pass(seconds);
        if (_medal.Pass(seconds)) LookForMedal();
        Tell();
    }

    private void LookForMedal()
    {
        int lives = LivesWorth.Sum(), left = Math.Max(0, ObjToFind - Found.Count), shown = Progress.Shown.Count(name => !Found.Contains(name));
        _medal.Look(seconds => Score.Foresee(seconds, left, shown) + lives);
    }

    /// <summary>Writes the score down with the level, and shows it.</summary>
    private void Tell()
    {
        Progress.UpdateComboCounters(Score.Points, Score.Worth);
        Progress.UpdateComboTimer(Score.TimeLeft);
        Progress.ComboLook = Score.Look;
        ComboHelper.LastBestMultiplier = Score.BestMultiplier;
        // As long as a hint lies on the picture, that is the next find.
        screen.UpdateCounters(Score.Points, Progress.Hint == null ? Score.Multiplier : ComboHelper.MultiplierMin);
        screen.UpdateTimer(_medal.State);
    }
}
