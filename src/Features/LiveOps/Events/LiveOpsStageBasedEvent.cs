using System.Globalization;
using System.Text.Json;

namespace Twinsight.LiveOps;

/// <summary>The levels of an event: their stages, the player's progress in them, and the rewards.</summary>
public abstract class LiveOpsStageBasedEvent(LiveOpsEvent parent, LiveOpsController liveOps)
{
    /// <summary>The smallest change of progress that is saved.</summary>
    internal const float Epsilon = 1e-6f;

    private const string SequenceEntry = "LiveOpsSequence";

    // Otherwise a pack with a wrong stage number could request too much memory.
    private const int MaxStages = 1000;

    private List<LiveOpsLevel>[] _stages = [];

    /// <summary>The saved levels; null until they are loaded.</summary>
    public LiveOpsStageBasedProgress? LevelsProgress { get; protected set; }

    public int StagesCount => _stages.Length;

    /// <summary>The number of levels that are not completed yet; -1 until the levels are loaded.</summary>
    public int IncompleteLevels => LevelsProgress?.Levels.Count(static level => level.State != LiveOpsLevelState.Complete) ?? -1;

    /// <summary>How much of the event is completed, in whole percent.</summary>
    public int CompletePercent => _stages.Length == 0 || LevelsProgress is not { Levels.Count: > 0 and var count }
        ? 0
        : (count - IncompleteLevels) * 100 / count;

    /// <summary>Whether all levels are completed.</summary>
    public bool CheckWinCondition() => IncompleteLevels == 0;

    protected LiveOpsEvent Parent => parent;

    protected LiveOpsController Controller => liveOps;

    /// <summary>Returns the levels of a stage in their order; null when there is no such stage.</summary>
    public IReadOnlyList<LiveOpsLevel>? GetLevels(int stage) => _stages.ElementAtOrDefault(stage);

    /// <summary>Reads the levels pack and adapts the saved progress to it: the player's segment, the levels, and the next level to play.</summary>
    internal bool Initialize(out string? error)
    {
        LevelsProgress ??= GetSavedProgress();
        int packId = parent.Config.level_pack?.id ?? 0;
        // If the pack has no levels for the player's segment, use those of the default segment.
        if (parent.SegmentId != 0 && LoadSequence(packId, parent.SegmentId).Length == 0 && LoadSequence(packId, 0).Length > 0) parent.SetSegment(0);
        if (GetSequenceData(packId, out error) is not { } sequence) return false;
        if (sequence is not { Levels: { Count: > 0 } levels, Rewards: { Count: > 0 } rewards }
            || !levels.TrueForAll(static level => level.S is >= 0 and < MaxStages))
        {
            error = SequenceEntry;
            return false;
        }
        string version = liveOps.ResourceManager.GetResourceVersion(new PackId(LiveOpsResourceType.LevelsPack, packId)) ?? "";
        if (LevelsProgress?.Version != version || LevelsProgress.Levels.Count == 0)
        {
            if (LevelsProgress != null) liveOps.OnSequenceUpdated(LevelsProgress, sequence);
            List<LiveOpsLevel>? known = LevelsProgress == null ? null : [.. LevelsProgress.Levels, .. LevelsProgress.Former];
            LevelsProgress ??= CreateProgress();
            LevelsProgress.Levels = known == null ? CreateLevels(levels) : UpdateLevels(levels, known);
            if (LevelsProgress.Levels.Find(static level => level.State != LiveOpsLevelState.Complete) is { } next) EnsurePlayable(next);
            LevelsProgress.Former = (known ?? []).FindAll(old => old.Progress > 0 && !LevelsProgress.Levels.Exists(level => level.LevelId == old.LevelId));
            (LevelsProgress.Rewards, LevelsProgress.Version) = (rewards, version);
            SaveEventProgress();
        }
        _stages = new List<LiveOpsLevel>[LevelsProgress.Levels.Max(level => level.Stage) + 1];
        for (int i = 0; i < _stages.Length; i++) _stages[i] = LevelsProgress.Levels.FindAll(level => level.Stage == i);
        return true;
    }

    /// <summary>Sets the progress of a level; returns whether the caller must save the event.</summary>
    internal bool SetLevelProgress(string levelId, float progress)
    {
        if (LevelsProgress?.Levels.Find(level => level.LevelId == levelId) is not { } level)
        {
            Log.Warn($"[liveops] No level progress for levelId: {levelId}");
            return false;
        }
        progress = Math.Clamp(progress, 0, 1);
        if (Math.Abs(level.Progress - progress) < Epsilon) return false;
        level.Progress = progress;
        bool isDone = Math.Abs(progress - 1) < Epsilon;
        level.State = isDone ? LiveOpsLevelState.Complete : LiveOpsLevelState.Played;
        bool needsSave = false;
        if (isDone)
        {
            parent.Progress.SetCustomValue(LiveOpsEventProgress.HasDoneLevels, null);
            if (!LevelsProgress.Levels.Exists(other => other.Stage == level.Stage && other.State != LiveOpsLevelState.Complete))
            {
                LiveOpsAnalytics.LiveOpsStageFinish(parent);
                parent.Progress.EventStage = level.Stage + 1;
            }
            OnLevelComplete(LevelsProgress.Levels, level);
            needsSave = !parent.ApplyReward();
        }
        SaveEventProgress();
        return needsSave;
    }

    /// <summary>
    /// Returns the quality of the next award, with the number of completed levels and of all levels since the previous award; null when none is left.
    /// </summary>
    /// <param name="isJustDone">Whether a level was just completed. An award that it brought still counts as the next one.</param>
    public (int Grade, int Done, int Count)? FindAward(bool isJustDone)
    {
        if (LevelsProgress is not { } progress) return null;
        int done = progress.Levels.Count - IncompleteLevels, before = 0;
        foreach (var award in progress.Rewards.Where(static reward => reward.type == LiveOpsSequenceReward.Award).OrderBy(static reward => reward.level))
        {
            if (award.level > done || isJustDone && award.level == done) return (award.value + 1, done - before, award.level - before);
            before = award.level;
        }
        return null;
    }

    /// <summary>Returns the rewards for exactly this number of completed levels; null when there are none.</summary>
    public List<LiveOpsRewardItem>? GetAvailableReward(int completeLevels)
    {
        if (LevelsProgress?.Rewards.FindAll(reward => reward.level == completeLevels) is not { Count: > 0 } due) return null;
        var items = new List<LiveOpsRewardItem>();
        foreach (var reward in due)
        {
            if (reward.type == LiveOpsSequenceReward.Award) items.Add(GetAwardItem(reward, completeLevels));
            else if (Enum.TryParse(reward.type, ignoreCase: true, out LiveOpsRewardType type) && Enum.IsDefined(type))
                items.Add(new LiveOpsRewardItem { Id = -1, Type = type, Data = reward.value.ToString(CultureInfo.InvariantCulture) });
            else Log.Error($"[liveops] Wrong reward type. Event: {parent.Id} reward: {reward.type}");
        }
        return items;
    }

    /// <summary>Merges the levels of another device into these; returns whether anything changed.</summary>
    internal abstract bool OnMerge(ILiveOpsProgressCollection syncCollection, bool syncLevelsInProgress);

    protected abstract LiveOpsStageBasedProgress CreateProgress();

    protected abstract LiveOpsStageBasedProgress? GetSavedProgress();

    protected abstract void SaveEventProgress();

    protected abstract LiveOpsRewardItem GetAwardItem(LiveOpsSequenceReward reward, int completeLevels);

    /// <summary>Makes the next level playable, wherever a new version of the pack has moved it.</summary>
    protected abstract void EnsurePlayable(LiveOpsLevel next);

    /// <summary>Called when a level has been completed.</summary>
    protected virtual void OnLevelComplete(List<LiveOpsLevel> levels, LiveOpsLevel level) { }

    /// <summary>Creates the levels for a player who starts the event.</summary>
    protected virtual List<LiveOpsLevel> CreateLevels(List<LiveOpsSequenceLevel> sequence) => UpdateLevels(sequence, []);

    protected LiveOpsRewardItem CreateRewardItem(LiveOpsSequenceReward reward, LiveOpsRewardType type, int frameStyle, List<int>? idsToHide)
    {
        var award = parent.Config.GetAward(reward.value);
        if (award == null && type == LiveOpsRewardType.Medal) Log.Error($"[liveops] No award in config. Event: {parent.Id} Award: {reward.value}");
        return new LiveOpsRewardItem
        {
            Id = award?.id ?? -1,
            Type = type,
            Data = liveOps.Json.ToJson(new LiveOpsGraphicReward
            {
                FrameStyle = frameStyle,
                RewardValue = (RewardValue)(reward.value + 1),
                LocalPrefix = parent.Config.local_prefix ?? "",
                Name = award?.name ?? reward.value.ToString(CultureInfo.InvariantCulture),
                PackId = parent.Config.custom_awards?.id ?? -1,
                ResourceType = LiveOpsResourceType.CustomReward,
                InPackType = parent.Config.custom_awards?.in_pack_type ?? QvrTextureType.Standard,
                IdsToHide = idsToHide,
            }),
        };
    }

    /// <summary>Creates the levels of a new version of the pack. Levels that existed before keep their state.</summary>
    private static List<LiveOpsLevel> UpdateLevels(List<LiveOpsSequenceLevel> sequence, List<LiveOpsLevel> known) => [.. sequence.Select((entry, index) =>
    {
        var before = known.Find(level => level.LevelId == entry.Id);
        return new LiveOpsLevel
        {
            Stage = entry.S,
            Difficulty = entry.D,
            LevelId = entry.Id,
            LevelNum = index + 1,
            State = before?.State ?? LiveOpsLevelState.Unlocked,
            Progress = before?.Progress ?? 0,
            ProgressData = before?.ProgressData,
        };
    })];

    private string LoadSequence(int packId, int segment) => liveOps.ResourceManager.LoadQvrString(
        segment == 0 ? SequenceEntry : $"{SequenceEntry}_{segment}", packId, LiveOpsResourceType.LevelsPack);

    private LiveOpsSequence? GetSequenceData(int packId, out string? error)
    {
        string text = LoadSequence(packId, parent.SegmentId);
        error = text.Length == 0 ? $"no_segment_{parent.SegmentId}_and_0" : null;
        if (error != null) return null;
        try
        {
            return liveOps.Json.FromJson<LiveOpsSequence>(text) ?? new LiveOpsSequence();
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            error = SequenceEntry + "_parsing";
            return null;
        }
    }
}

/// <summary>Saves the levels as an object of type <typeparamref name="T"/>.</summary>
public abstract class LiveOpsStageBasedEvent<T>(LiveOpsEvent parent, LiveOpsController liveOps) : LiveOpsStageBasedEvent(parent, liveOps)
    where T : LiveOpsStageBasedProgress, new()
{
    internal sealed override bool OnMerge(ILiveOpsProgressCollection syncCollection, bool syncLevelsInProgress)
    {
        var other = syncCollection.GetProgress<T>(Parent.Id);
        if (!syncLevelsInProgress) other?.ResetProgressForIncompleteLevels();
        LevelsProgress ??= GetSavedProgress();
        if (LevelsProgress == null)
        {
            LevelsProgress = other;
            SaveEventProgress();
            return false;
        }
        if (!LevelsProgress.Merge(other)) return false;
        if (LevelsProgress.Levels.Find(static level => level.State != LiveOpsLevelState.Complete) is { } next && next.Stage != Parent.Progress.EventStage)
        {
            Parent.Progress.EventStage = next.Stage;
            Parent.ApplyReward();
        }
        SaveEventProgress();
        return true;
    }

    protected sealed override LiveOpsStageBasedProgress CreateProgress() => new T();

    protected sealed override LiveOpsStageBasedProgress? GetSavedProgress() => Controller.ProgressCollection.GetProgress<T>(Parent.Id);

    protected sealed override void SaveEventProgress()
    {
        if (LevelsProgress is T progress) Controller.ProgressCollection.SetProgress(Parent.Id, progress);
    }
}

/// <summary>An event with levels along a path. Each completed level unlocks the next one, and each medal replaces the previous one.</summary>
public sealed class MapGameEvent(LiveOpsEvent parent, LiveOpsController liveOps) : LiveOpsStageBasedEvent<MapProgress>(parent, liveOps)
{
    protected override List<LiveOpsLevel> CreateLevels(List<LiveOpsSequenceLevel> sequence)
    {
        var levels = base.CreateLevels(sequence);
        foreach (var level in levels.Skip(1)) level.State = LiveOpsLevelState.Locked;
        return levels;
    }

    protected override void EnsurePlayable(LiveOpsLevel next)
    {
        // The pack may no longer contain the level that the player had reached.
        if (next.State == LiveOpsLevelState.Locked) next.State = LiveOpsLevelState.Unlocked;
    }

    protected override void OnLevelComplete(List<LiveOpsLevel> levels, LiveOpsLevel level)
    {
        // A new version of the pack may have moved this level in front of levels that are already completed.
        if (levels.ElementAtOrDefault(levels.IndexOf(level) + 1) is { State: LiveOpsLevelState.Locked } next) next.State = LiveOpsLevelState.Unlocked;
    }

    protected override LiveOpsRewardItem GetAwardItem(LiveOpsSequenceReward reward, int completeLevels)
    {
        List<int> before = [.. (LevelsProgress?.Rewards ?? [])
            .Where(other => other.type == LiveOpsSequenceReward.Award && other.level < completeLevels)
            .Select(other => Parent.Config.GetAward(other.value)?.id).OfType<int>()];
        return CreateRewardItem(reward, LiveOpsRewardType.Medal, frameStyle: 0, before.Count == 0 ? null : before);
    }
}

/// <summary>An event with postcards. Its levels are never locked.</summary>
public sealed class PostcardsGameEvent(LiveOpsEvent parent, LiveOpsController liveOps)
    : LiveOpsStageBasedEvent<LiveOpsPostcardLevelsProgress>(parent, liveOps)
{
    protected override void EnsurePlayable(LiveOpsLevel next)
    {
        // The player could not reach a level that was added to a completed postcard, and could not win the event.
        if (next.Stage >= Parent.Progress.EventStage) return;
        Parent.Progress.EventStage = next.Stage;
        Parent.Save();
    }

    protected override LiveOpsRewardItem GetAwardItem(LiveOpsSequenceReward reward, int completeLevels) =>
        CreateRewardItem(reward, LiveOpsRewardType.Postcard, frameStyle: reward.value + 1, idsToHide: null);
}
