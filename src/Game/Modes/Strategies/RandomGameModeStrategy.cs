/*
 * Plays levels drawn by RandomProgressManager and still moves the main ladder's counter forward
 * with each win. GetActual draws the level, the base class keeps it in Actual, and OnLevelComplete
 * or SkipLevel reports it back to the manager. Only a win changes the counters and the ad attempt.
 */
namespace Twinsight.Game;

/// <summary>The mode for random levels, which follow the last level of a ladder.</summary>
public sealed class RandomGameModeStrategy(ModeServices services, RandomProgressManager randomProgressManager)
    : BaseGameModeStartegy(GameModeType.Random, "random", services)
{
    public override string RoundKey => RandomProgressManager.CycleNumberSaveKey;

    public override bool IsLadder => true;

    public override bool IsRepeat => true;

    /// <summary>The number of the current round, from 1.</summary>
    public override int LevelFinishedCount => randomProgressManager.Cycle + 1;

    public override bool HasNext => true;

    public override WinWindowKind WinWindow => WinWindowKind.Classic;

    public override bool CanAskAfterWin => true;

    public override bool ShouldWaitForCombo => false;

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) => (names.Text("main_button_random"), "");

    public override Level? GetActual(DifficultySelectorState state)
    {
        // Must run before Actual is read, since this call makes the manager draw a level or find
        // the unfinished one again.
        randomProgressManager.FindActualRandomLevel(state);
        return randomProgressManager.Actual;
    }

    public override void OnLevelComplete()
    {
        if (Actual == null) return;
        randomProgressManager.SetProgress(Actual);
        if (ComboHelper.IsEnabled) ComboHelper.UpdateLevelToken(Actual);
        // Raised before the ads read it below, so a win at 41 passes 42 to them.
        Services.EventsCounter.IncrementSingle(Counters.MainProgress, 1);
        CountWin();
        Services.Ads.SetLevelAttempt(Services.EventsCounter.GetSingle(Counters.MainProgress));
    }

    /// <summary>
    /// Reports the level as a win would, but leaves MainProgress and the win counter unchanged.
    /// </summary>
    public override void SkipLevel() => randomProgressManager.SetProgress(Actual);

    protected override int GetCountToFind(int imagesToFind) => DifferenceCounts.GetConfigured(RemoteValues.Differences, Services.Settings.ObjToFind);
}
