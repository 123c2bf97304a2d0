namespace Twinsight.TodaysGoals;

/// <summary>Provides the data for showing today's goals, and starts the secret level.</summary>
public sealed class TodaysGoalsUiDataProvider(
    TodaysGoalsEventHandler eventHandler,
    TodaysGoalsSegmentController segmentController,
    TodaysGoalsDataController dataController,
    TodaysGoalsTimeController timeController,
    ITodaysGoalsAppStateSender appStateSender,
    TodaysGoalsLevelsProvider levelsProvider,
    Func<bool> isSilent,
    TodaysGoalsAnalytics analytics)
{
    /// <summary>Raised when the progress of a goal has changed, or a new hour or day has begun.</summary>
    public event Action? DataChanged;

    /// <summary>Occurs when goals and a secret level are available.</summary>
    public OneTimeEvent Initialized { get; } = new();

    public TodaysGoalsWidgetModel Data { get; private set; } = new([]);

    public bool IsSilentMode => isSilent();

    /// <summary>The time until today's goals end.</summary>
    public TimeSpan TimeLeft => EndTimeForGoals - timeController.Now;

    /// <summary>The time at which today's goals end.</summary>
    public DateTime EndTimeForGoals => timeController.Today.AddHours(segmentController.Settings.StartTime + segmentController.Settings.AllottedTime);

    public int SecretLevelsPerDayCount => appStateSender.SecretLevelsPerDayCount;

    public int CompletedLevelsForToday => appStateSender.CompletedSecretLevelsCountForToday;

    /// <summary>The player's progress in today's secret level, from 0 to 1.</summary>
    public float ProgressForToday => levelsProvider.ActualLevelProgress;

    /// <summary>Whether goals are available to this player at the current time.</summary>
    public bool IsWidgetAvailable
    {
        get
        {
            var (now, rules) = (timeController.Now, segmentController.Settings);
            return (now - dataController.ModuleInstallDate).TotalDays > rules.MinDays
                && now.Hour >= rules.StartTime && now.Hour < rules.StartTime + rules.AllottedTime
                && appStateSender.LevelsComplete >= rules.MinLevels;
        }
    }

    public TodaysGoalsWidgetState State =>
        !Initialized.HasHappened || IsSilentMode || !IsWidgetAvailable ? TodaysGoalsWidgetState.Hidden
        : levelsProvider.IsActualLevelCompleted ? TodaysGoalsWidgetState.Completed
        : Data.IsCompletedGoals ? TodaysGoalsWidgetState.SecretLevel
        : TodaysGoalsWidgetState.Goals;

    private TodaysGoalsAnalyticsModel AnalyticsModel => dataController.Data.AnalyticsModel;

    private int Segment => dataController.Data.ActualSegmentIndex + 1;

    private int SecondsSinceShown => (int)(timeController.NowBinary - (long)AnalyticsModel.BannerTaskGetTime);

    public void Initialize()
    {
        Initialized.Then(FeelData);
        segmentController.Initialized.Then(() => levelsProvider.Initialized.Then(LoadData));
    }

    /// <summary>Reports once a day which goals the player has, even if they are not shown.</summary>
    public void SendAnalyticsOnShowEvents()
    {
        if (!Initialized.HasHappened || AnalyticsModel.BannerShowSendingDate == timeController.TodayBinary || !IsWidgetAvailable) return;
        analytics.SendBannerShow(Segment);
        foreach (var goal in Data.Goals) analytics.SendTaskGet(goal.Id, goal.Goal, goal.IsAlt, Segment);
        (AnalyticsModel.BannerShowSendingDate, AnalyticsModel.BannerTaskGetTime) = (timeController.TodayBinary, timeController.NowBinary);
        dataController.SaveData();
    }

    /// <summary>Starts today's secret level, or shows the player why that is impossible.</summary>
    public void OnPlayClick()
    {
        string level = levelsProvider.GetActualLevel();
        if (level.Length > 0)
        {
            appStateSender.RequestLevelStart(level);
            return;
        }
        var popup = ApplicationUtils.IsInternetConnection ? TodaysGoalsPopupData.GetSmthWrongPopupData() : TodaysGoalsPopupData.GetNoInternetPopupData();
        appStateSender.RequestLevelStartError(popup);
        analytics.SendNoContent(popup.Reason);
    }

    private void LoadData()
    {
        eventHandler.EventHandled += OnEventHandled;
        eventHandler.SyncData += FeelData;
        timeController.DateChanged += FeelData;
        timeController.HourChanged += FeelData;
        Initialized.Raise();
    }

    private void FeelData()
    {
        dataController.ResetCountersOnNewDay();
        var counts = dataController.Data.ActualModel.EventsData;
        Data = new TodaysGoalsWidgetModel([.. segmentController.ActualGoals.Tasks.Select(task =>
            new TodaysGoalsUiGoalModel(task.Id, segmentController.TargetOf(task.Id), counts.GetValueOrDefault(task.Id), task.IsAlt))]);
        DataChanged?.Invoke();
    }

    private void OnEventHandled(string id, int total)
    {
        bool isReported = AnalyticsModel.BannerShowSendingDate == timeController.TodayBinary, wereCompleted = Data.IsCompletedGoals;
        foreach (var goal in Data.Goals)
        {
            if (goal.Id != id) continue;
            bool wasComplete = goal.IsComplete;
            goal.Value = total;
            if (isReported && !wasComplete && goal.IsComplete) analytics.SendTaskDone(goal.Id, goal.Value, goal.IsAlt, Segment, SecondsSinceShown);
        }
        if (isReported && !wereCompleted && Data.IsCompletedGoals) analytics.SendTaskDoneAll(Segment, SecondsSinceShown);
        DataChanged?.Invoke();
    }
}

/// <summary>What the widget shows.</summary>
public enum TodaysGoalsWidgetState { Hidden, Goals, SecretLevel, Completed }

/// <summary>The goals of today.</summary>
public sealed record TodaysGoalsWidgetModel(IReadOnlyList<TodaysGoalsUiGoalModel> Goals)
{
    public bool IsCompletedGoals => Goals.All(static goal => goal.IsComplete);

    /// <summary>Whether the latest progress has not been shown to the player yet.</summary>
    public bool IsNeedAnimation => Goals.Any(static goal => goal.IsNeedAnimation);

    /// <summary>Marks the latest progress as shown.</summary>
    public void MarkProgressAsShown()
    {
        foreach (var goal in Goals) goal.PreviousValue = goal.Value;
    }
}

/// <summary>A goal with the player's progress.</summary>
/// <param name="isAlt">Whether the goal replaces another one that the player can't reach.</param>
public sealed class TodaysGoalsUiGoalModel(string id, int goal, int value, bool isAlt)
{
    private int _value = value;

    public string Id => id;

    public int Goal => goal;

    public bool IsAlt => isAlt;

    public string LocalizationKey { get; } = "um_" + id;

    /// <summary>The progress, limited to the goal.</summary>
    public int Value
    {
        get => Math.Min(goal, _value);
        set => _value = value;
    }

    /// <summary>The progress that was last shown to the player. The next animation starts from it.</summary>
    public int PreviousValue { get; set; } = Math.Min(goal, value);

    public bool IsComplete => Value >= Goal;

    /// <summary>Whether the latest progress has not been shown to the player yet.</summary>
    public bool IsNeedAnimation => PreviousValue != Value;
}
