namespace Twinsight.LiveOps;

/// <summary>Waits until the player meets a condition of an event, then calls back once.</summary>
public abstract class LiveOpsConditionCheckerBase
{
    private Action? _conditionReached;

    /// <summary>Whether the condition is met.</summary>
    public bool IsReady { get; private set; }

    public bool IsStarted { get; private set; }

    /// <summary>Starts to wait. The callback may run during this call.</summary>
    /// <param name="conditions">The conditions of the event.</param>
    /// <param name="progress">The player's current values, which the checker updates.</param>
    public void StartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress, Action conditionReached)
    {
        (_conditionReached, IsStarted) = (conditionReached, true);
        OnStartChecking(conditions, progress);
    }

    /// <summary>Stops waiting and drops the callback.</summary>
    public void StopChecking()
    {
        if (!IsStarted || IsReady) return;
        _conditionReached = null;
        OnStopChecking();
    }

    protected abstract void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress);

    protected abstract void OnStopChecking();

    protected void CompleteCondition()
    {
        IsReady = true;
        var reached = _conditionReached;
        _conditionReached = null;
        reached?.Invoke();
    }
}

/// <summary>Waits until several conditions are met.</summary>
public sealed class AggregateConditionChecker(IReadOnlyList<LiveOpsConditionCheckerBase> checkers) : LiveOpsConditionCheckerBase
{
    private int _left;

    protected override void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress)
    {
        _left = checkers.Count;
        if (_left == 0) CompleteCondition();
        for (int i = checkers.Count - 1; i >= 0; i--) checkers[i].StartChecking(conditions, progress, OnReached);
    }

    protected override void OnStopChecking()
    {
        foreach (var checker in checkers) checker.StopChecking();
    }

    private void OnReached()
    {
        if (--_left == 0) CompleteCondition();
    }
}

/// <summary>Waits until a point in time.</summary>
public abstract class TimedConditionChecker : LiveOpsConditionCheckerBase
{
    private TimerBehaviour.TimerData? _timer;

    /// <summary>Returns the time to wait for; null when there is no need to wait.</summary>
    protected abstract DateTime? FindTime(LiveopsEventConditionsMeta conditions);

    protected sealed override void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress)
    {
        if (FindTime(conditions) is { } time) _timer = TimerBehaviour.Instance.SetupTimer(time, CompleteCondition);
        else CompleteCondition();
    }

    protected sealed override void OnStopChecking() => TimerBehaviour.Instance.StopTimer(_timer);
}

/// <summary>Waits until the start date of the event.</summary>
public sealed class LiveOpsTimeConditionChecker : TimedConditionChecker
{
    protected override DateTime? FindTime(LiveopsEventConditionsMeta conditions) => conditions.GetStartDate(out var date) ? date : null;
}

/// <summary>Waits until a number of days have passed since the install date.</summary>
/// <param name="hour">The hour of the last day at which the waiting ends.</param>
public sealed class LiveOpsDayAfterInstallConditionChecker(DateTime installDate, int hour) : TimedConditionChecker
{
    // A huge value from the server would exceed the range of DateTime.
    private const int Century = 36500;

    protected override DateTime? FindTime(LiveopsEventConditionsMeta conditions) =>
        conditions.days_since_install > 0 ? installDate.Date.AddHours(hour).AddDays(Math.Min(conditions.days_since_install, Century)) : null;
}

/// <summary>Waits until the player has had enough sessions.</summary>
public sealed class LiveOpsSessionConditionChecker(ILiveOpsAppStateSender appState) : LiveOpsConditionCheckerBase
{
    private LiveopsEventConditionsMeta _conditions = new(), _progress = new();

    protected override void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress)
    {
        (_conditions, _progress) = (conditions, progress);
        progress.sessions_since_install = appState.SessionNumber;
        if (progress.sessions_since_install >= conditions.sessions_since_install) CompleteCondition();
        else appState.SessionChanged += OnSessionChanged;
    }

    protected override void OnStopChecking() => appState.SessionChanged -= OnSessionChanged;

    private void OnSessionChanged()
    {
        _progress.sessions_since_install++;
        if (_progress.sessions_since_install < _conditions.sessions_since_install) return;
        appState.SessionChanged -= OnSessionChanged;
        CompleteCondition();
    }
}

/// <summary>Waits until the player has won enough levels.</summary>
public sealed class LiveOpsLevelsNeedConditionChecker(ILiveOpsAppStateSender appState) : LiveOpsConditionCheckerBase
{
    private LiveopsEventConditionsMeta _conditions = new(), _progress = new();

    protected override void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress)
    {
        (_conditions, _progress) = (conditions, progress);
        appState.NotLiveOpsLevelComplete += CountLevels;
        CountLevels();
    }

    protected override void OnStopChecking() => appState.NotLiveOpsLevelComplete -= CountLevels;

    private void CountLevels()
    {
        _progress.levels_need = appState.LevelsComplete;
        if (_progress.levels_need < _conditions.levels_need) return;
        appState.NotLiveOpsLevelComplete -= CountLevels;
        CompleteCondition();
    }
}

/// <summary>Waits until the player has completed the tutorial.</summary>
public sealed class LiveOpsTutorialConditionChecker(ILiveOpsAppStateSender appState) : LiveOpsConditionCheckerBase
{
    private LiveopsEventConditionsMeta _progress = new();

    protected override void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress)
    {
        _progress = progress;
        // No event is raised if the tutorial was completed in an earlier run.
        if (progress.after_completing_tutorial || appState.IsTutorialComplete) Finish();
        else appState.TutorialComplete += OnTutorialComplete;
    }

    protected override void OnStopChecking() => appState.TutorialComplete -= OnTutorialComplete;

    private void OnTutorialComplete()
    {
        appState.TutorialComplete -= OnTutorialComplete;
        Finish();
    }

    private void Finish()
    {
        _progress.after_completing_tutorial = true;
        CompleteCondition();
    }
}
