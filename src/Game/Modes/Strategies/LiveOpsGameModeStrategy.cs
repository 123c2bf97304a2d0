namespace Twinsight.Game;

/// <summary>The mode for levels of a timed event.</summary>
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

    public override Words? WinButtonText => liveOpsProgressManager.Actual?.v + 1 < liveOpsProgressManager.CurrentTotal ? "win_nextstage" : "win_continue";

    public override TodaysGoalsEvents? Goal => TodaysGoalsEvents.tg_liveops_lvls;

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) => (names.Text("event_gamescrn_title"),
        ProjectContext.GetInstance<ILevelEvent>() is { LocalPrefix.Length: > 0 } running
            ? names.Text("game_screen_events_" + running.LocalPrefix).ReplaceLineEndings(" ")
            : "");

    /// <summary>The later levels in the same group of the event.</summary>
    public override IEnumerable<Level> LevelsToPreload => liveOpsProgressManager.Actual is { } actual
        ? liveOpsProgressManager.GetLevels(actual.ContentUrl.Split('_')[0])?.Where(level => level.v > actual.v) ?? []
        : [];

    public override Level? GetActual(DifficultySelectorState state) => liveOpsProgressManager.Actual;

    public override void OnLevelComplete()
    {
        if (Actual != null) liveOpsProgressManager.SetProgress(Actual);
        CountWin();
    }
}

/// <summary>The running event whose levels are being played.</summary>
public interface ILevelEvent
{
    /// <summary>The part of the event's text keys that identifies the event; empty if no event is running.</summary>
    string LocalPrefix { get; }
}
