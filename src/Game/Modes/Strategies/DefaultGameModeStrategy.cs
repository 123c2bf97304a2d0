using static Twinsight.Game.AbTests;

namespace Twinsight.Game;

/// <summary>The main ladder: one level after the other.</summary>
public sealed class DefaultGameModeStrategy(
    ModeServices services, DefaultProgressManager defaultProgressManager, DifficultySelectorProgressManager difficultySelectorManager,
    IQuorAbController abController)
    : BaseGameModeStartegy(GameModeType.Default, "default", services)
{
    private ProgressManager _progressManager = defaultProgressManager;

    public override bool IsLadder => true;

    public override bool HasNext => GetNextActual() != null;

    public override WinWindowKind WinWindow => Services.Paintpair.IsEnabled ? WinWindowKind.Art : base.WinWindow;

    public override bool AsksAfterWin => true;

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) => names.OfLadder(Services.Counter.GetSingle(Counters.MainProgress));

    /// <summary>Decides which ladder is climbed, once all A/B tests have started.</summary>
    public void Initialize() => abController.AllTestsStarted.Then(() =>
    {
        if (DevicePrefsManager.IsAbDifficultSelector) _progressManager = difficultySelectorManager;
    });

    public override Level? GetActual(DifficultySelectorState state) => _progressManager.FindActualLevel(state);

    public Level? GetNextActual() => _progressManager.GetNextActual(Actual);

    public override void OnLevelComplete()
    {
        if (Actual == null) return;
        _progressManager.SetProgress(Actual);
        CountWin();
        Climb(Actual);
    }

    public override void PassOver()
    {
        if (Actual == null) return;
        _progressManager.PassOver(Actual);
        Climb(Actual);
    }

    /// <summary>The ladder goes on also when nobody knows what was wrong.</summary>
    public override bool IsToldInMenu(WebRequestErrorType type, bool isDamaged) => type != WebRequestErrorType.Other && base.IsToldInMenu(type, isDamaged);

    /// <summary>Wins the next levels for a maker, each with gold.</summary>
    /// <returns>The place of the last one; 0 where the player chooses between ladders, and at the end of this one.</returns>
    public int DebugForcedCompleteLevels(int count)
    {
        if (_progressManager != defaultProgressManager || defaultProgressManager.DebugGetAllAvailableLevels().Take(count).ToList() is not [.., var last] levels)
            return 0;
        foreach (var level in levels)
        {
            defaultProgressManager.SetProgress(level);
            if (!ComboHelper.IsEnabled) continue;
            ComboHelper.SetLevelToken(level, TokenType.Gold);
            ComboHelper.TokenUpdateAnimationShown(level);
        }
        defaultProgressManager.DebugSetPlace(last.Index + 1);
        return last.Index;
    }

    protected override int CountToFind(int imagesToFind) =>
        Actual?.DiffCount is { Count: 3 } counts
            && abController.GetGroup<ab_dynamicdiff>() is ab_dynamicdiff.ab_dynamicdiff_1 or ab_dynamicdiff.ab_dynamicdiff_2
            ? counts.Sum()
            : DifferenceCounts.ForLadder(Actual, Services.Data, Services.Settings);

    private void Climb(Level from)
    {
        var counter = Services.Counter;
        counter.IncrementSingle(Counters.MainProgress, 1);
        // Who left the tutorial meets it again as the ladder's first level. Uncounted, its place would be skipped a second time.
        if (from.Index == 0) counter.IncrementSingle(Counters.TutorialLevelCompleteCount, 1);
        Services.Ads.SetLevelAttempt(counter.GetSingle(Counters.MainProgress));
    }
}
