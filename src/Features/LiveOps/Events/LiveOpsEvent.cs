namespace Twinsight.LiveOps;

/// <summary>An event as this player has it: the server's config and the player's progress. Each change is saved immediately.</summary>
/// <remarks>This file handles the event while it runs; <c>LiveOpsEvent.Readiness.cs</c> handles its preparation.</remarks>
public sealed partial class LiveOpsEvent
{
    private readonly LiveOpsController _liveOps;

    internal LiveOpsEvent(
        LiveOpsEventConfig config, LiveOpsEventProgress progress, IReadOnlyList<LiveOpsConditionCheckerBase> checkers, LiveOpsController liveOps)
    {
        (Config, Progress, _liveOps) = (config, progress, liveOps);
        _checker = new AggregateConditionChecker(checkers);
        Implementation = config.seasonal_type == LiveOpsEventType.map ? new MapGameEvent(this, liveOps) : new PostcardsGameEvent(this, liveOps);
    }

    public LiveOpsEventConfig Config { get; }

    public LiveOpsEventProgress Progress { get; private set; }

    /// <summary>The levels of the event and their rules.</summary>
    public LiveOpsStageBasedEvent Implementation { get; }

    /// <summary>The last level that the player has completed since the program was started; null when there is none.</summary>
    public LiveOpsLevel? LastCompletedLevel { get; private set; }

    public int Id => Config.id;

    public string AnalyticsId => Config.analytics_id ?? "";

    public LiveOpsEventType EventType => Config.seasonal_type;

    public int SegmentId => Progress.Segment;

    /// <summary>Whether the event's screen shows previews of the levels.</summary>
    public bool IsLevelPreview => Config.is_preview;

    public DateTime StartDate => LiveOpsTimeManager.FromLiveopsLong(Progress.StartTimeLong);

    public DateTime FinishDate => LiveOpsTimeManager.FromLiveopsLong(Progress.FinishTimeLong);

    public LiveOpsEventState State => Progress.State;

    /// <summary>Ends the event if all levels are completed or its time is over. Returns false if it continues or had already ended.</summary>
    /// <param name="allowFinish">Whether to end the event even if the player could still finish a last level.</param>
    public bool UpdateState(bool allowFinish)
    {
        if (State != LiveOpsEventState.Started) return false;
        if (IsInitialized && Implementation.CheckWinCondition())
        {
            Progress.ActualFinishTimeLong = LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now);
            ChangeState(LiveOpsEventState.Won);
            return true;
        }
        if (LiveOpsTimeManager.Now < FinishDate || IsInitialized && IsLastChance && !allowFinish) return false;
        Progress.ActualFinishTimeLong = Progress.FinishTimeLong;
        // If the player returns after the end, this runs before the levels are loaded.
        bool hasBegun = Progress.EventStage != 0 || (IsInitialized ? Implementation.CompletePercent != 0 : IsCustomValue(LiveOpsEventProgress.HasDoneLevels));
        ChangeState(hasBegun ? LiveOpsEventState.Lost : LiveOpsEventState.Missed);
        return true;
    }

    /// <summary>Gives the player the rewards that belong to the current number of completed levels; returns false when there are none.</summary>
    public bool ApplyReward()
    {
        int done = GetAllLevels()?.Count(static level => level.State == LiveOpsLevelState.Complete) ?? 0;
        // Unknown types of rewards are left out, so the list can be empty.
        if (Implementation.GetAvailableReward(done) is not { Count: > 0 } rewards) return false;
        _liveOps.OnApplyEventReward(Id, rewards);
        Progress.NotVisitedReward = rewards;
        Save();
        return true;
    }

    /// <summary>Marks the last reward as seen.</summary>
    public void VisitReward()
    {
        if (Progress.NotVisitedReward == null) return;
        Progress.NotVisitedReward = null;
        Save();
    }

    public bool IsCustomValue(string key) => Progress.IsCustomValue(key);

    public bool GetCustomValue(string key, out string? value) => Progress.GetCustomValue(key, out value);

    /// <summary>Sets a custom value; returns false if it already had this value.</summary>
    public bool SetCustomValue(string key, string? value)
    {
        if (!Progress.SetCustomValue(key, value)) return false;
        Save();
        return true;
    }

    /// <summary>Saves one of the player's first steps in the event, and reports it once.</summary>
    public void ReportOnBoardingStep(string step)
    {
        if (Progress.CompletedOnBoardingSteps.Contains(step)) return;
        LiveOpsAnalytics.LiveOpsOnBoarding(this, step);
        Progress.CompletedOnBoardingSteps.Add(step);
        Save();
    }

    /// <summary>Returns all levels; null until they are loaded.</summary>
    public IReadOnlyList<LiveOpsLevel>? GetAllLevels() => Implementation.LevelsProgress?.Levels;

    public LiveOpsLevel? GetLevel(string levelId) => Implementation.LevelsProgress?.Levels.Find(level => level.LevelId == levelId);

    /// <summary>Returns the position of a level on the event's screen, from 1: its column and row on a postcard, or 1 and its number on a path.</summary>
    public (int X, int Y) GetLevelLocation(LiveOpsLevel? level)
    {
        if (level == null) return (0, 0);
        if (EventType == LiveOpsEventType.map) return (1, level.LevelNum);
        var card = Implementation.GetLevels(level.Stage) ?? [];
        int index = card.TakeWhile(other => other != level).Count(), side = (int)Math.Round(Math.Sqrt(card.Count));
        return side == 0 ? (index + 1, 1) : (index % side + 1, index / side + 1);
    }

    /// <summary>Sets the player's progress in a level, from 0 to 1.</summary>
    public void SetLevelProgress(string levelId, float progress)
    {
        if (Implementation.SetLevelProgress(levelId, progress)) Save();
    }

    /// <summary>Completes a level. The last one ends the event.</summary>
    public void SetLevelComplete(string levelId)
    {
        SetLevelProgress(levelId, 1);
        LastCompletedLevel = GetLevel(levelId);
        UpdateState(allowFinish: false);
    }

    /// <summary>Merges the progress of another device into this one; returns whether anything changed.</summary>
    internal bool Merge(ILiveOpsProgressCollection syncCollection, LiveOpsEventProgress syncProgress, bool syncLevelsInProgress)
    {
        bool isChanged = Progress.Merge(syncProgress);
        if (State > LiveOpsEventState.Idle)
        {
            StopChecking();
            _checker = null;
            CompleteSteps(InitState.pass_conditions);
        }
        isChanged |= Implementation.OnMerge(syncCollection, syncLevelsInProgress);
        if (!isChanged) return false;
        Save();
        UpdateState(allowFinish: false);
        return true;
    }

    internal void SetSegment(int segment)
    {
        LiveOpsAnalytics.LiveopsSegmentChanged(this);
        Progress.Segment = segment;
        Save();
    }

    /// <summary>Sets the start and end time of the event. It starts on its start date, or now if it has none.</summary>
    internal void SetStartAndFinishTime()
    {
        if (!Config.GetStartDate(out var start))
        {
            var (now, offered) = (LiveOpsTimeManager.Now, LiveOpsTimeManager.FromLiveopsLong(_liveOps.ResourceManager.ConfigTimeLong));
            // If the clock was set back since then, it may be wrong now, and the event would be over as soon as it is corrected.
            start = offered > now ? offered : now;
        }
        Progress.StartTimeLong = LiveOpsTimeManager.ToLiveOpsLong(start);
        Progress.FinishTimeLong = LiveOpsTimeManager.ToLiveOpsLong(start.AddSeconds(Config.duration));
    }

    internal void Save() => _liveOps.ProgressCollection.SetProgress(Id, Progress);

    /// <summary>Starts or ends the event, reports the change and saves it.</summary>
    internal void ChangeState(LiveOpsEventState state)
    {
        Progress.State = state;
        if (state == LiveOpsEventState.Started) OnStarted();
        else LiveOpsAnalytics.LiveopsFinish(this, state == LiveOpsEventState.Won ? LiveOpsAnalytics.FinishReason.win : LiveOpsAnalytics.FinishReason.timeout);
        _liveOps.OnEventStateChanged(this, state);
        Save();
    }

    /// <summary>Whether the player may still finish a last level after the end of the event.</summary>
    private bool IsLastChance => !IsCustomValue(LiveOpsEventProgress.LastLevel) && !LiveOpsController.IsUiTimeFinished(FinishDate);

    private void OnStarted()
    {
        SetStartAndFinishTime();
        Progress.Segment = Math.Max(0, _liveOps.AppState.GetContentSegment());
        LiveOpsAnalytics.LiveOpsStarted(this);
    }
}
