/*
 * Shows an event's levels as a map and replays the player's latest progress on it. ShowEvent
 * builds the map, fills in the level states and sets the scroll position. If a reward has not been
 * visited, it shows the state before the last completion and opens the reward; closing that popup
 * starts a chain of callbacks that completes the level, unlocks a bridge or scrolls, and then
 * marks the current level and shows its preview. LevelNum counts from 1, while map indexes count
 * from 0.
 */
using Quorvane.Extensions;

namespace Twinsight.LiveOps;

/// <summary>The screen of an event with a path. After a level with a reward, it animates how that level is completed and the next one unlocked.</summary>
public sealed class LiveOpsMapScreenVc(EventScreenFrame frame, MapController map) : LiveOpsEventScreenBase(frame)
{
    /// <summary>
    /// Set by ShowEvent when a reward is waiting and cleared in OnUnlockAnimationFinished; until
    /// then ShowPreview does nothing.
    /// </summary>
    private bool _isAnimating;

    /// <summary>
    /// Null once all levels are complete, so callers need a case for a finished path.
    /// </summary>
    protected override LiveOpsLevel? CurrentLevel => Levels.FirstOrDefault(static level => level.State != LiveOpsLevelState.Complete);

    private IReadOnlyList<LiveOpsLevel> Levels => Event.GetAllLevels() ?? [];

    private LiveOpsLevel? LastCompletedLevel => Levels.LastOrDefault(static level => level.State == LiveOpsLevelState.Complete);

    public static LiveOpsMapScreenVc Build(Node window)
    {
        var map = MapController.Put(window);
        return new LiveOpsMapScreenVc(EventScreenFrame.Put(window), map);
    }

    protected override void ShowEvent()
    {
        var implementation = Event.Implementation;
        bool hasReward = Event.Progress.NotVisitedReward != null;
        var rewards = implementation.LevelsProgress?.Rewards ?? [];
        map.CreateMap(new MapBuildSettings
        {
            LevelsByStage = [.. Enumerable.Range(0, implementation.StagesCount).Select(stage => implementation.GetLevels(stage)?.Count ?? 0)],
            MedalsByIncreasing = [.. rewards.Where(static reward => reward.type == LiveOpsSequenceReward.Award).Select(static reward => reward.level)],
        }, Event.BundleData?.Map ?? new MapVisualSettings(), OnCellClick);
        (PreviewController, _isAnimating) = (null, hasReward);
        FillProgress(hasReward);
        MoveToLast(hasReward);
        // If the player comes from anywhere else, the walker has already arrived at the level.
        if (!hasReward && Settings.OpenPlacement == LiveOpsScreenPlacement.WinScreen && CurrentLevel is { Progress: 0 } next) map.HopToLevel(next.LevelNum - 1);
        if (hasReward) this.DelayFrames(() => OpenReward(OnRewardPopupClosed), 1);
    }

    protected override void ShowPreview()
    {
        if (_isAnimating || !Event.IsLevelPreview || CurrentLevel is not { } level || Controller.GetLevelPreview(level) is not { } picture) return;
        // ShowEvent resets the controller to null because CreateMap destroys the old overlay layer
        // that held it. On one map it is reused for later levels, so the click handler looks up
        // the current level when it is pressed.
        if (PreviewController == null)
        {
            PreviewController = LiveOpsLevelPreviewController.Put(map.OverlayLayer, map.GetCoverCost);
            // Clicked stays subscribed while a popup covers the screen.
            PreviewController.Button.Button.Clicked += () =>
            {
                if (CurrentLevel is { } shown) Play(shown);
            };
        }
        PreviewController.SetData(map.GetLevelNode(level.LevelNum - 1), picture);
        PreviewController.ShowAnimation(isAnimated: true);
    }

    /// <param name="isBefore">Whether to show the state before the last level was completed, so that the change can be animated.</param>
    private void FillProgress(bool isBefore)
    {
        // If level 3 was completed last, replayed is 2: index 2 is shown as current with no
        // progress and index 3 as locked. Without a replay, -2 keeps both replayed and replayed +
        // 1 below the first index.
        int replayed = isBefore && LastCompletedLevel is { } last ? last.LevelNum - 1 : -2, reference = -1;
        for (int i = 0; i < Levels.Count; i++)
        {
            var state = i == replayed ? MapLevelStateType.Current : i == replayed + 1 ? MapLevelStateType.Locked : ToMapType(Levels[i].State);
            map.SetLevelState(i, state);
            map.SetLevelProgress(i, i == replayed ? 0 : Levels[i].Progress);
            if (state == MapLevelStateType.Current) reference = i;
        }
        // With no current level on the map, the last level decides the stage. Stage 2 opens
        // bridges 0 and 1, the ones already crossed.
        int stage = (reference >= 0 ? Levels[reference] : Levels[^1]).Stage;
        for (int i = 0; i < Math.Min(stage, map.Bridges.Count); i++) map.Bridges[i].Unlock(isAnimated: false);
    }

    /// <summary>Scrolls to the player's level, or to the next bridge if it is close.</summary>
    private void MoveToLast(bool isBefore)
    {
        // With all levels complete, next is one past the end, and the clamp below brings it back
        // to the last level.
        int count = Levels.Count, next = CurrentLevel is { } current ? current.LevelNum - 1 : count;
        int at = Math.Clamp(isBefore ? next - 1 : next, 0, count - 1), after = Math.Min(at + 1, count - 1);
        if (Levels[at].Stage != Levels[after].Stage) map.GoToBridge(Levels[at].Stage);
        else map.GoToLevel(at, Levels[at].Stage);
    }

    private void OnRewardPopupClosed()
    {
        Pause();
        if (CheckEventLost(showMethod: true)) return;
        // The completed level is the one before the current: if level 4 is current, its index is 3
        // and the completed one is 2. With none left, this gives the last index.
        int done = (CurrentLevel?.LevelNum ?? Levels.Count + 1) - 2;
        if (done >= 0) map.SetLevelState(done, MapLevelStateType.Done, isAnimated: true, OnLevelAnimationFinished);
        else OnLevelAnimationFinished();
    }

    private void OnLevelAnimationFinished()
    {
        // Bridge n leads from stage n to n + 1, so this is the bridge into the event's stage;
        // stage 0 gives -1, which has none.
        int bridge = Event.Progress.EventStage - 1;
        if (Event.State == LiveOpsEventState.Won || CurrentLevel is not { } next) Resume();
        else if (bridge >= 0 && bridge < map.Bridges.Count && !map.Bridges[bridge].IsUnlocked) map.RunUnlockAnimation(bridge, OnUnlockAnimationFinished);
        else map.GoToLevel(next.LevelNum - 1, next.Stage, isAnimated: true, OnUnlockAnimationFinished);
    }

    private void OnUnlockAnimationFinished()
    {
        if (CurrentLevel is { } next) map.SetLevelState(next.LevelNum - 1, MapLevelStateType.Current, isAnimated: true);
        // Must be cleared before ShowPreview, which would otherwise return at once.
        _isAnimating = false;
        Resume();
        ShowPreview();
    }

    private void OnCellClick(int index) => Play(Levels[index]);

    private static MapLevelStateType ToMapType(LiveOpsLevelState state) => state switch
    {
        LiveOpsLevelState.Unlocked or LiveOpsLevelState.Played => MapLevelStateType.Current,
        LiveOpsLevelState.Complete => MapLevelStateType.Done,
        _ => MapLevelStateType.Locked,
    };
}
