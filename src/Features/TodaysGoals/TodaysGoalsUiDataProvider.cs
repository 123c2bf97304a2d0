namespace Twinsight.TodaysGoals;

/// <summary>Knows what there is to show of today's goals, and starts the secret level behind them.</summary>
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
    /// <summary>Raised when a goal or the day has changed.</summary>
    public event Action? DataChanged;

    /// <summary>There are goals and a secret level.</summary>
    public Moment Initialized { get; } = new();

    public TodaysGoalsWidgetModel Data { get; private set; } = new([]);

    public bool IsSilentMode => isSilent();

    /// <summary>Until today's goals end.</summary>
    public TimeSpan TimeLeft => EndTimeForGoals - timeController.Now;

    /// <summary>When today's goals are over.</summary>
    public DateTime EndTimeForGoals => timeController.Today.AddHours(segmentController.Settings.StartTime + segmentController.Settings.AllottedTime);

    public int SecretLevelsPerDayCount => appStateSender.SecretLevelsPerDayCount;

    public int CompletedLevelsForToday => appStateSender.CompletedSecretLevelsCountForToday;

    /// <summary>How much of today's secret level is found, from 0 to 1.</summary>
    public float ProgressForToday => levelsProvider.ActualLevelProgress;

    /// <summary>Whether this player has goals at this hour.</summary>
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
        !Initialized.HasCome || IsSilentMode || !IsWidgetAvailable ? TodaysGoalsWidgetState.Hidden
        : levelsProvider.IsActualLevelCompleted ? TodaysGoalsWidgetState.Completed
        : Data.IsCompletedGoals ? TodaysGoalsWidgetState.SecretLevel
        : TodaysGoalsWidgetState.Goals;

    private TodaysGoalsAnalyticsModel Shown => dataController.Data.AnalyticsModel;

    private int Segment => dataController.Data.ActualSegmentIndex + 1;

    private int SecondsSinceShown => (int)(timeController.NowBinary - (long)Shown.BannerTaskGetTime);

    public void Initialize()
    {
        Initialized.Then(FeelData);
        segmentController.Initialized.Then(() => levelsProvider.Initialized.Then(LoadData));
    }

    /// <summary>Reports once a day that the player has these goals.</summary>
    public void SendAnalyticsOnShowEvents()
    {
        if (!Initialized.HasCome || Shown.BannerShowSendingDate == timeController.TodayBinary || !IsWidgetAvailable) return;
        analytics.SendBannerShow(Segment);
        foreach (var goal in Data.Goals) analytics.SendTaskGet(goal.Id, goal.Goal, goal.IsAlt, Segment);
        (Shown.BannerShowSendingDate, Shown.BannerTaskGetTime) = (timeController.TodayBinary, timeController.NowBinary);
        dataController.SaveData();
    }

    /// <summary>Starts today's secret level, or says why that is impossible.</summary>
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
        Initialized.Come();
    }

    private void FeelData()
    {
        dataController.BeginDay();
        var counts = dataController.Data.ActualModel.EventsData;
        Data = new TodaysGoalsWidgetModel([.. segmentController.ActualGoals.Tasks.Select(task =>
            new TodaysGoalsUiGoalModel(task.Id, segmentController.TargetOf(task.Id), counts.GetValueOrDefault(task.Id), task.IsAlt))]);
        DataChanged?.Invoke();
    }

    private void OnEventHandled(string id, int total)
    {
        bool isReported = Shown.BannerShowSendingDate == timeController.TodayBinary, wereCompleted = Data.IsCompletedGoals;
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

/// <summary>What the goals' card shows.</summary>
public enum TodaysGoalsWidgetState { Hidden, Goals, SecretLevel, Completed }

/// <summary>The goals of today.</summary>
public sealed record TodaysGoalsWidgetModel(IReadOnlyList<TodaysGoalsUiGoalModel> Goals)
{
    public bool IsCompletedGoals => Goals.All(static goal => goal.IsComplete);

    /// <summary>Whether the player has not seen yet how far the goals are now.</summary>
    public bool IsNeedAnimation => Goals.Any(static goal => goal.IsNeedAnimation);

    /// <summary>Whatever is new counts as seen.</summary>
    public void ForgetAnimations()
    {
        foreach (var goal in Goals) goal.PreviousValue = goal.Value;
    }
}

/// <summary>One goal, and how far the player is.</summary>
/// <param name="isAlt">Whether it took the place of one that the player can't reach.</param>
public sealed class TodaysGoalsUiGoalModel(string id, int goal, int value, bool isAlt)
{
    private int _value = value;

    public string Id => id;

    public int Goal => goal;

    public bool IsAlt => isAlt;

    public string LocalizationKey { get; } = "um_" + id;

    /// <summary>Never more than the goal.</summary>
    public int Value
    {
        get => Math.Min(goal, _value);
        set => _value = value;
    }

    /// <summary>What the player has seen last, from which the card goes on.</summary>
    public int PreviousValue { get; set; } = Math.Min(goal, value);

    public bool IsComplete => Value >= Goal;

    /// <summary>Whether the player has not seen yet how far it is now.</summary>
    public bool IsNeedAnimation => PreviousValue != Value;
}
