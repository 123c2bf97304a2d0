using System.Globalization;
using System.Text.Json;

namespace Twinsight.LiveOps;

/// <summary>The levels of an event: their stages, what the player has done of them, and what is given for that.</summary>
public abstract class LiveOpsStageBasedEvent(LiveOpsEvent parent, LiveOpsController controller)
{
    /// <summary>The smallest change of a progress that counts.</summary>
    internal const float Epsilon = 1e-6f;

    private const string SequenceEntry = "LiveOpsSequence";

    // A pack with a wrong number could otherwise ask for more memory than there is.
    private const int MostStages = 1000;

    private List<LiveOpsLevel>[] _stages = [];

    /// <summary>Null as long as the levels are not known.</summary>
    public LiveOpsStageBasedProgress? LevelsProgress { get; protected set; }

    public int StagesCount => _stages.Length;

    /// <summary>-1 as long as the levels are not known.</summary>
    public int IncompleteLevels => LevelsProgress?.Levels.Count(static level => level.State != LiveOpsLevelState.Complete) ?? -1;

    /// <summary>How much of the event is done, in whole percent.</summary>
    public int CompletePercent => _stages.Length == 0 || LevelsProgress is not { Levels.Count: > 0 and var count }
        ? 0
        : (count - IncompleteLevels) * 100 / count;

    /// <summary>Whether all levels are done.</summary>
    public bool CheckWinCondition() => IncompleteLevels == 0;

    protected LiveOpsEvent Parent => parent;

    protected LiveOpsController Controller => controller;

    /// <summary>The levels of a stage, in their order; null when there is no such stage.</summary>
    public IReadOnlyList<LiveOpsLevel>? GetLevels(int stage) => _stages.ElementAtOrDefault(stage);

    /// <summary>Reads the levels pack, and fits to it what is saved: which row of levels the player has, how far he is, and his way to the next one.</summary>
    internal bool Initialize(out string? error)
    {
        LevelsProgress ??= GetSavedProgress();
        int packId = parent.Config.level_pack?.id ?? 0;
        // Where the player's own row of levels is missing, he gets the common one.
        if (parent.SegmentId != 0 && LoadSequence(packId, parent.SegmentId).Length == 0 && LoadSequence(packId, 0).Length > 0) parent.SetSegment(0);
        if (GetSequenceData(packId, out error) is not { } sequence) return false;
        if (sequence is not { Levels: { Count: > 0 } levels, Rewards: { Count: > 0 } rewards }
            || !levels.TrueForAll(static level => level.S is >= 0 and < MostStages))
        {
            error = SequenceEntry;
            return false;
        }
        string version = controller.ResourceManager.GetResourceVersion(new PackId(LiveOpsResourceType.LevelsPack, packId)) ?? "";
        if (LevelsProgress?.Version != version || LevelsProgress.Levels.Count == 0)
        {
            if (LevelsProgress != null) controller.OnSequenceUpdated(LevelsProgress, sequence);
            List<LiveOpsLevel>? known = LevelsProgress == null ? null : [.. LevelsProgress.Levels, .. LevelsProgress.Former];
            LevelsProgress ??= CreateProgress();
            LevelsProgress.Levels = known == null ? CreateLevels(levels) : UpdateLevels(levels, known);
            if (LevelsProgress.Levels.Find(static level => level.State != LiveOpsLevelState.Complete) is { } next) OpenWay(next);
            LevelsProgress.Former = (known ?? []).FindAll(old => old.Progress > 0 && !LevelsProgress.Levels.Exists(level => level.LevelId == old.LevelId));
            (LevelsProgress.Rewards, LevelsProgress.Version) = (rewards, version);
            SaveEventProgress();
        }
        _stages = new List<LiveOpsLevel>[LevelsProgress.Levels.Max(level => level.Stage) + 1];
        for (int i = 0; i < _stages.Length; i++) _stages[i] = LevelsProgress.Levels.FindAll(level => level.Stage == i);
        return true;
    }

    /// <summary>Takes how far the player is with a level; whether the event itself is to be saved.</summary>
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

    /// <summary>The next award, and how far the player is on the way to it from the one before; null when there is none left.</summary>
    /// <param name="isJustDone">Whether a level was finished just now: an award that this has brought is still the next one.</param>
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

    /// <summary>What is due when exactly so many levels are finished; null when that is nothing.</summary>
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

    /// <summary>Joins the levels of another device with these; whether anything changed.</summary>
    internal abstract bool OnMerge(ILiveOpsProgressCollection syncCollection, bool syncLevelsInProgress);

    protected abstract LiveOpsStageBasedProgress CreateProgress();

    protected abstract LiveOpsStageBasedProgress? GetSavedProgress();

    protected abstract void SaveEventProgress();

    protected abstract LiveOpsRewardItem GetAwardItem(LiveOpsSequenceReward reward, int completeLevels);

    /// <summary>Lets the player get to the next level, wherever a new version of the pack has put it.</summary>
    protected abstract void OpenWay(LiveOpsLevel next);

    /// <summary>A level was finished just now.</summary>
    protected virtual void OnLevelComplete(List<LiveOpsLevel> levels, LiveOpsLevel level) { }

    /// <summary>The levels of a player who begins.</summary>
    protected virtual List<LiveOpsLevel> CreateLevels(List<LiveOpsSequenceLevel> sequence) => UpdateLevels(sequence, []);

    protected LiveOpsRewardItem ToItem(LiveOpsSequenceReward reward, LiveOpsRewardType type, int frameStyle, List<int>? idsToHide)
    {
        var award = parent.Config.GetAward(reward.value);
        if (award == null && type == LiveOpsRewardType.Medal) Log.Error($"[liveops] No award in config. Event: {parent.Id} Award: {reward.value}");
        return new LiveOpsRewardItem
        {
            Id = award?.id ?? -1,
            Type = type,
            Data = controller.Json.ToJson(new LiveOpsGraphicReward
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

    /// <summary>The levels of a new version of the pack: those that were there before stay as they are.</summary>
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

    private string LoadSequence(int packId, int segment) => controller.ResourceManager.LoadQvrString(
        segment == 0 ? SequenceEntry : $"{SequenceEntry}_{segment}", packId, LiveOpsResourceType.LevelsPack);

    private LiveOpsSequence? GetSequenceData(int packId, out string? error)
    {
        string text = LoadSequence(packId, parent.SegmentId);
        error = text.Length == 0 ? $"no_segment_{parent.SegmentId}_and_0" : null;
        if (error != null) return null;
        try
        {
            return controller.Json.FromJson<LiveOpsSequence>(text) ?? new LiveOpsSequence();
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            error = SequenceEntry + "_parsing";
            return null;
        }
    }
}

/// <summary>Keeps the levels' progress as a record of its own type.</summary>
public abstract class LiveOpsStageBasedEvent<T>(LiveOpsEvent parent, LiveOpsController controller) : LiveOpsStageBasedEvent(parent, controller)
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

/// <summary>An event with a path: each level opens the next one, and each medal takes the place of the last.</summary>
public sealed class MapGameEvent(LiveOpsEvent parent, LiveOpsController controller) : LiveOpsStageBasedEvent<MapProgress>(parent, controller)
{
    protected override List<LiveOpsLevel> CreateLevels(List<LiveOpsSequenceLevel> sequence)
    {
        var levels = base.CreateLevels(sequence);
        foreach (var level in levels.Skip(1)) level.State = LiveOpsLevelState.Locked;
        return levels;
    }

    protected override void OpenWay(LiveOpsLevel next)
    {
        // The pack may lack the level that the player had come to.
        if (next.State == LiveOpsLevelState.Locked) next.State = LiveOpsLevelState.Unlocked;
    }

    protected override void OnLevelComplete(List<LiveOpsLevel> levels, LiveOpsLevel level)
    {
        // A new version of the pack may have put this level before others that are done.
        if (levels.ElementAtOrDefault(levels.IndexOf(level) + 1) is { State: LiveOpsLevelState.Locked } next) next.State = LiveOpsLevelState.Unlocked;
    }

    protected override LiveOpsRewardItem GetAwardItem(LiveOpsSequenceReward reward, int completeLevels)
    {
        List<int> before = [.. (LevelsProgress?.Rewards ?? [])
            .Where(other => other.type == LiveOpsSequenceReward.Award && other.level < completeLevels)
            .Select(other => Parent.Config.GetAward(other.value)?.id).OfType<int>()];
        return ToItem(reward, LiveOpsRewardType.Medal, frameStyle: 0, before.Count == 0 ? null : before);
    }
}

/// <summary>An event with postcards, all levels of which can be played at any time.</summary>
public sealed class PostcardsGameEvent(LiveOpsEvent parent, LiveOpsController controller)
    : LiveOpsStageBasedEvent<LiveOpsPostcardLevelsProgress>(parent, controller)
{
    protected override void OpenWay(LiveOpsLevel next)
    {
        // A level that came to a finished card could not be reached, and the event not be won.
        if (next.Stage >= Parent.Progress.EventStage) return;
        Parent.Progress.EventStage = next.Stage;
        Parent.Save();
    }

    protected override LiveOpsRewardItem GetAwardItem(LiveOpsSequenceReward reward, int completeLevels) =>
        ToItem(reward, LiveOpsRewardType.Postcard, frameStyle: reward.value + 1, idsToHide: null);
}
