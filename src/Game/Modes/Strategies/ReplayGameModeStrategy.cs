/*
 * Replays the level that was handed to SetNextLevel, which has to happen before PlayRequest,
 * because GetActual only returns what ReplayProgressManager holds. Wins go to a counter of their
 * own, so the position on the main ladder stays where it is.
 */
namespace Twinsight.Game;

/// <summary>The mode for replaying levels that are already won.</summary>
public sealed class ReplayGameModeStrategy(ModeServices services, ReplayProgressManager replayProgressManager)
    : BaseGameModeStartegy(GameModeType.Replay, "replay", services)
{
    public override string OpenCounter => nameof(Counters.ReplayedLevelOpenCount);

    public override string CompleteCounter => nameof(Counters.ReplayedLevelCompleteCount);

    public override bool IsRepeat => true;

    // There are no coins for winning a level again.
    public override bool HasCoins => false;

    public override WinWindowKind WinWindow => WinWindowKind.Replay;

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) =>
        level.IsPremium ? (names.Text("unique_level_ribbon"), names.GetStageName(level.Index)) : base.GetNames(level, names);

    public override void SetNextLevel(Level level) => replayProgressManager.SetCurrentLevel(level);

    public override Level? GetActual(DifficultySelectorState state) => replayProgressManager.Actual;

    public override void OnLevelComplete()
    {
        if (Actual == null) return;
        replayProgressManager.SetProgress(Actual);
        CountWin();
        // As MainProgress stands still here, the replay wins are added to let the attempt number
        // grow. CountWin has already run, so with 40 on the ladder and a third replay won, the ads
        // get 43.
        Services.Ads.SetLevelAttempt(Services.EventsCounter.GetSingle(Counters.MainProgress) + Services.EventsCounter.GetSingle(CompleteCounter));
    }

    protected override int GetCountToFind(int imagesToFind) => DifferenceCounts.GetForLadder(Actual, Services.Settings);
}
