namespace Twinsight.LiveOps;

/// <summary>One event for this player: what the server offers, and how far the player is. Everything that changes is saved at once.</summary>
/// <remarks>This file has the player's way through the event; <c>LiveOpsEvent.Readiness.cs</c> has the way to its start.</remarks>
public sealed partial class LiveOpsEvent
{
    private readonly LiveOpsController _controller;

    internal LiveOpsEvent(
        LiveOpsEventConfig config, LiveOpsEventProgress progress, IReadOnlyList<LiveOpsConditionCheckerBase> checkers, LiveOpsController controller)
    {
        (Config, Progress, _controller) = (config, progress, controller);
        _checker = new AggregateConditionChecker(checkers);
        Implementation = config.seasonal_type == LiveOpsEventType.map ? new MapGameEvent(this, controller) : new PostcardsGameEvent(this, controller);
    }

    public LiveOpsEventConfig Config { get; }

    public LiveOpsEventProgress Progress { get; private set; }

    /// <summary>Its levels and their rules.</summary>
    public LiveOpsStageBasedEvent Implementation { get; }

    /// <summary>The level that the player has finished last since the program began; null when there is none.</summary>
    public LiveOpsLevel? LastFinished { get; private set; }

    public int Id => Config.id;

    public string AnalyticsId => Config.analytics_id ?? "";

    public LiveOpsEventType EventType => Config.seasonal_type;

    public int SegmentId => Progress.Segment;

    /// <summary>Whether its screen shows small pictures of the levels.</summary>
    public bool IsLevelPreview => Config.is_preview;

    public DateTime StartDate => LiveOpsTimeManager.FromLiveopsLong(Progress.StartTimeLong);

    public DateTime FinishDate => LiveOpsTimeManager.FromLiveopsLong(Progress.FinishTimeLong);

    public LiveOpsEventState State => Progress.State;

    /// <summary>Ends the event if all its levels are done or its time is over, which is saved and reported; false if it goes on, or was over before.</summary>
    /// <param name="allowFinish">Off: a player whose time has run out may still finish the level that was begun.</param>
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
        // Whoever comes back after the end is judged before the levels are read.
        bool hasBegun = Progress.EventStage != 0 || (IsInitialized ? Implementation.CompletePercent != 0 : IsCustomValue(LiveOpsEventProgress.HasDoneLevels));
        ChangeState(hasBegun ? LiveOpsEventState.Lost : LiveOpsEventState.Missed);
        return true;
    }

    /// <summary>Gives the player what is due for the levels finished so far; false when that is nothing.</summary>
    public bool ApplyReward()
    {
        int done = GetAllLevels()?.Count(static level => level.State == LiveOpsLevelState.Complete) ?? 0;
        // A reward that this program does not know is none.
        if (Implementation.GetAvailableReward(done) is not { Count: > 0 } rewards) return false;
        _controller.OnApplyEventReward(Id, rewards);
        Progress.NotVisitedReward = rewards;
        Save();
        return true;
    }

    /// <summary>The player has seen the last reward.</summary>
    public void VisitReward()
    {
        if (Progress.NotVisitedReward == null) return;
        Progress.NotVisitedReward = null;
        Save();
    }

    public bool IsCustomValue(string key) => Progress.IsCustomValue(key);

    public bool GetCustomValue(string key, out string? value) => Progress.GetCustomValue(key, out value);

    /// <summary>Whether that changes anything.</summary>
    public bool SetCustomValue(string key, string? value)
    {
        if (!Progress.SetCustomValue(key, value)) return false;
        Save();
        return true;
    }

    /// <summary>Notes one of the player's first steps, and reports it once.</summary>
    public void ReportFirstStep(string step)
    {
        if (Progress.CompletedOnBoardingSteps.Contains(step)) return;
        LiveOpsAnalytics.LiveOpsOnBoarding(this, step);
        Progress.CompletedOnBoardingSteps.Add(step);
        Save();
    }

    /// <summary>All levels; null as long as they are not known.</summary>
    public IReadOnlyList<LiveOpsLevel>? GetAllLevels() => Implementation.LevelsProgress?.Levels;

    public LiveOpsLevel? GetLevel(string levelId) => Implementation.LevelsProgress?.Levels.Find(level => level.LevelId == levelId);

    /// <summary>Where a level is found on the event's screen: its number on a path, column and row on a postcard, all from 1.</summary>
    public (int X, int Y) GetLevelLocation(LiveOpsLevel? level)
    {
        if (level == null) return (0, 0);
        if (EventType == LiveOpsEventType.map) return (1, level.LevelNum);
        var card = Implementation.GetLevels(level.Stage) ?? [];
        int index = card.TakeWhile(other => other != level).Count(), side = (int)Math.Round(Math.Sqrt(card.Count));
        return side == 0 ? (index + 1, 1) : (index % side + 1, index / side + 1);
    }

    /// <summary>Takes how far the player is with a level, from 0 to 1.</summary>
    public void SetLevelProgress(string levelId, float progress)
    {
        if (Implementation.SetLevelProgress(levelId, progress)) Save();
    }

    /// <summary>Finishes a level, and with the last one the event.</summary>
    public void SetLevelComplete(string levelId)
    {
        SetLevelProgress(levelId, 1);
        LastFinished = GetLevel(levelId);
        UpdateState(allowFinish: false);
    }

    /// <summary>Joins the progress of another device with this one; whether anything changed.</summary>
    internal bool Merge(ILiveOpsProgressCollection syncCollection, LiveOpsEventProgress syncProgress, bool syncLevelsInProgress)
    {
        bool isChanged = Progress.Merge(syncProgress);
        if (State > LiveOpsEventState.Idle)
        {
            StopChecking();
            _checker = null;
            GoOn(InitState.pass_conditions);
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

    /// <summary>The event's time begins on its date, or else now.</summary>
    internal void BeginTime()
    {
        if (!Config.GetStartDate(out var start))
        {
            var (now, offered) = (LiveOpsTimeManager.Now, LiveOpsTimeManager.FromLiveopsLong(_controller.ResourceManager.ConfigTimeLong));
            // A clock that was set back since then may be wrong now, and the event over as soon as it is right.
            start = offered > now ? offered : now;
        }
        Progress.StartTimeLong = LiveOpsTimeManager.ToLiveOpsLong(start);
        Progress.FinishTimeLong = LiveOpsTimeManager.ToLiveOpsLong(start.AddSeconds(Config.duration));
    }

    internal void Save() => _controller.ProgressCollection.SetProgress(Id, Progress);

    /// <summary>The event begins or ends: reports that, tells everybody and saves it.</summary>
    internal void ChangeState(LiveOpsEventState state)
    {
        Progress.State = state;
        if (state == LiveOpsEventState.Started) OnStarted();
        else LiveOpsAnalytics.LiveopsFinish(this, state == LiveOpsEventState.Won ? LiveOpsAnalytics.FinishReason.win : LiveOpsAnalytics.FinishReason.timeout);
        _controller.OnEventStateChanged(this, state);
        Save();
    }

    /// <summary>Whether a player who comes too late may still play on.</summary>
    private bool IsLastChance => !IsCustomValue(LiveOpsEventProgress.LastLevel) && !LiveOpsController.IsUiTimeFinished(FinishDate);

    private void OnStarted()
    {
        BeginTime();
        Progress.Segment = Math.Max(0, _controller.AppState.GetContentSegment());
        LiveOpsAnalytics.LiveOpsStarted(this);
    }
}
