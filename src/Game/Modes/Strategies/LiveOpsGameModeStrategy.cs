namespace Twinsight.Game;

/// <summary>The levels of a timed event.</summary>
public sealed class LiveOpsGameModeStrategy(ModeServices services, LiveOpsProgressManager liveOpsProgressManager)
    : BaseGameModeStartegy(GameModeType.LiveOps, "liveops", services)
{
    public override string OpenCounter => nameof(Counters.LiveopsLevelOpenCount);

    public override string CompleteCounter => nameof(Counters.LiveopsLevelCompleteCount);

    public override bool IsRegular => false;

    public override bool HasLives => DevicePrefsManager.IsLoLivesMode;

    public override int Stage => liveOpsProgressManager.Stage;

    public override int LevelFinishedCount => liveOpsProgressManager.GetLevelCompleteCount(Actual);

    public override WinWindowKind WinWindow => WinWindowKind.LiveOps;

    public override Words? WinButton => liveOpsProgressManager.Actual?.v + 1 < liveOpsProgressManager.CurrentTotal ? "win_nextstage" : "win_continue";

    public override TodaysGoalsEvents? Goal => TodaysGoalsEvents.tg_liveops_lvls;

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) => (names.Text("event_gamescrn_title"),
        ProjectContext.GetInstance<ILevelEvent>() is { LocalPrefix.Length: > 0 } running
            ? names.Text("game_screen_events_" + running.LocalPrefix).ReplaceLineEndings(" ")
            : "");

    /// <summary>The later levels of the event's stage.</summary>
    public override IEnumerable<Level> LevelsAhead => liveOpsProgressManager.Actual is { } actual
        ? liveOpsProgressManager.GetLevels(actual.ContentUrl.Split('_')[0])?.Where(level => level.v > actual.v) ?? []
        : [];

    public override Level? GetActual(DifficultySelectorState state) => liveOpsProgressManager.Actual;

    public override void OnLevelComplete()
    {
        if (Actual != null) liveOpsProgressManager.SetProgress(Actual);
        CountWin();
    }
}

/// <summary>The live event whose levels are played.</summary>
public interface ILevelEvent
{
    /// <summary>The part of its texts' keys that is its own; empty while there is no event.</summary>
    string LocalPrefix { get; }
}
