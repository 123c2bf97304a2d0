using static Twinsight.Game.AbTests;

namespace Twinsight.Game;

/// <summary>The mode for levels of the main ladder.</summary>
public sealed class DefaultGameModeStrategy(ModeServices services, Ladders ladders, IQuorAbController abController)
    : BaseGameModeStartegy(GameModeType.Default, "default", services)
{
    public override bool IsLadder => true;

    public override bool HasNext => GetNextActual() != null;

    public override WinWindowKind WinWindow => Services.Paintpair.IsEnabled ? WinWindowKind.Art : base.WinWindow;

    public override bool CanAskAfterWin => true;

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) =>
        names.GetLadderNames(Services.EventsCounter.GetSingle(Counters.MainProgress));

    public override Level? GetActual(DifficultySelectorState state) => ladders.Current.FindActualLevel(state);

    public Level? GetNextActual() => ladders.Current.GetNextActual(Actual);

    public override void OnLevelComplete()
    {
        if (Actual == null) return;
        ladders.Current.SetProgress(Actual);
        CountWin();
        AdvanceOnLadder(Actual);
    }

    public override void SkipLevel()
    {
        if (Actual == null) return;
        ladders.Current.SkipLevel(Actual);
        AdvanceOnLadder(Actual);
    }

    /// <summary>After an unknown error the ladder continues with the next level instead of showing a message.</summary>
    public override bool ShowsErrorInMenu(WebRequestErrorType type, bool isDamaged) =>
        type != WebRequestErrorType.Other && base.ShowsErrorInMenu(type, isDamaged);

    /// <summary>Marks the next levels as won with gold. For developers.</summary>
    /// <returns>The index of the last of these levels; 0 if there are none left or the player chooses between several ladders.</returns>
    public int DebugForcedCompleteLevels(int count)
    {
        if (ladders.Current != ladders.Main || ladders.Main.DebugGetAllAvailableLevels().Take(count).ToList() is not [.., var last] levels)
            return 0;
        foreach (var level in levels)
        {
            ladders.Main.SetProgress(level);
            if (!ComboHelper.IsEnabled) continue;
            ComboHelper.SetLevelToken(level, TokenType.Gold);
            ComboHelper.TokenUpdateAnimationShown(level);
        }
        ladders.Main.DebugSetPosition(last.Index + 1);
        return last.Index;
    }

    protected override int GetCountToFind(int imagesToFind) =>
        Actual?.DiffCount is { Count: 3 } counts
            && abController.GetGroup<ab_dynamicdiff>() is ab_dynamicdiff.ab_dynamicdiff_1 or ab_dynamicdiff.ab_dynamicdiff_2
            ? counts.Sum()
            : DifferenceCounts.GetForLadder(Actual, Services.Settings);

    private void AdvanceOnLadder(Level from)
    {
        var eventsCounter = Services.EventsCounter;
        eventsCounter.IncrementSingle(Counters.MainProgress, 1);
        // A player who left the tutorial gets it again as the first level. If it weren't counted here, the ladder would skip a level.
        if (from.Index == 0) eventsCounter.IncrementSingle(Counters.TutorialLevelCompleteCount, 1);
        Services.Ads.SetLevelAttempt(eventsCounter.GetSingle(Counters.MainProgress));
    }
}
