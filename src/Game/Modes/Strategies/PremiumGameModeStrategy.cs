namespace Twinsight.Game;

/// <summary>The mode for premium levels, which are unlocked with coins or a video.</summary>
public sealed class PremiumGameModeStrategy(ModeServices services, PremiumProgressManager premiumProgress)
    : BaseGameModeStartegy(GameModeType.Premium, "premium", services)
{
    public override bool IsPremium => true;

    public override WinWindowKind WinWindow => WinWindowKind.Library;

    public override bool CanAskAfterWin => true;

    public override TodaysGoalsEvents? Goal => TodaysGoalsEvents.tg_any_lvls;

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) => (names.Text("unique_level_ribbon"), names.GetStageName(level.Index));

    public override void SetNextLevel(Level level) => premiumProgress.SetCurrentLevel(level);

    public override Level? GetActual(DifficultySelectorState state) => premiumProgress.Actual;

    /// <summary>Marks all premium levels up to an index of the main ladder as won. For developers.</summary>
    public void CompleteLevelsBeforeIndex(int lastLevelIndex)
    {
        foreach (var level in premiumProgress.Levels?.levels ?? [])
        {
            if (level.Index > lastLevelIndex || premiumProgress.IsCompleted(level)) continue;
            Services.EventsCounter.IncrementSingle(CompleteCounter, 1);
            premiumProgress.CompleteLevel(level);
        }
    }

    public override void OnLevelComplete()
    {
        CountWin();
        if (Actual != null) premiumProgress.CompleteLevel(Actual);
    }
}
