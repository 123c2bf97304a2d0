namespace Twinsight.Game;

/// <summary>Levels that are opened for coins or a video.</summary>
public sealed class PremiumGameModeStrategy(ModeServices services, PremiumProgressManager progressManager)
    : BaseGameModeStartegy(GameModeType.Premium, "premium", services)
{
    public override bool IsPremium => true;

    public override WinWindowKind WinWindow => WinWindowKind.Library;

    public override bool AsksAfterWin => true;

    public override TodaysGoalsEvents? Goal => TodaysGoalsEvents.tg_any_lvls;

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) => (names.Text("unique_level_ribbon"), names.StageOf(level.Index));

    public override void Choose(Level level) => progressManager.SetCurrentLevel(level);

    public override Level? GetActual(DifficultySelectorState state) => progressManager.Actual;

    public override void OnLevelComplete()
    {
        CountWin();
        if (Actual != null) progressManager.CompleteLevel(Actual);
    }
}
