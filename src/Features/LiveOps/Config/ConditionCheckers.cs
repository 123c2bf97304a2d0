namespace Twinsight.LiveOps;

/// <summary>Waits until a player fulfils a condition, and says so once.</summary>
public abstract class LiveOpsConditionCheckerBase
{
    private Action? _conditionReached;

    /// <summary>Whether the condition is fulfilled.</summary>
    public bool IsReady { get; private set; }

    public bool IsStarted { get; private set; }

    /// <summary>Begins to wait; the callback may come within this call.</summary>
    /// <param name="conditions">What the event asks for.</param>
    /// <param name="progress">How far the player is, which is kept up to date here.</param>
    public void StartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress, Action conditionReached)
    {
        (_conditionReached, IsStarted) = (conditionReached, true);
        OnStartChecking(conditions, progress);
    }

    /// <summary>Gives up for good.</summary>
    public void StopChecking()
    {
        if (!IsStarted || IsReady) return;
        _conditionReached = null;
        OnStopChecking();
    }

    protected abstract void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress);

    protected abstract void OnStopChecking();

    protected void Reach()
    {
        IsReady = true;
        var reached = _conditionReached;
        _conditionReached = null;
        reached?.Invoke();
    }
}

/// <summary>Waits for several conditions.</summary>
public sealed class AggregateConditionChecker(IReadOnlyList<LiveOpsConditionCheckerBase> checkers) : LiveOpsConditionCheckerBase
{
    private int _left;

    protected override void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress)
    {
        _left = checkers.Count;
        if (_left == 0) Reach();
        for (int i = checkers.Count - 1; i >= 0; i--) checkers[i].StartChecking(conditions, progress, OnReached);
    }

    protected override void OnStopChecking()
    {
        foreach (var checker in checkers) checker.StopChecking();
    }

    private void OnReached()
    {
        if (--_left == 0) Reach();
    }
}

/// <summary>Waits for a moment.</summary>
public abstract class TimedConditionChecker : LiveOpsConditionCheckerBase
{
    private TimerBehaviour.TimerData? _timer;

    /// <summary>Null when the event may begin at any time.</summary>
    protected abstract DateTime? FindTime(LiveopsEventConditionsMeta conditions);

    protected sealed override void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress)
    {
        if (FindTime(conditions) is { } time) _timer = TimerBehaviour.Instance.SetupTimer(time, Reach);
        else Reach();
    }

    protected sealed override void OnStopChecking() => TimerBehaviour.Instance.StopTimer(_timer);
}

/// <summary>Waits for the day on which the event begins.</summary>
public sealed class LiveOpsTimeConditionChecker : TimedConditionChecker
{
    protected override DateTime? FindTime(LiveopsEventConditionsMeta conditions) => conditions.GetStartDate(out var date) ? date : null;
}

/// <summary>Waits until the player has had the game for some days.</summary>
/// <param name="hour">The hour from which on a day counts.</param>
public sealed class LiveOpsDayAfterInstallConditionChecker(DateTime installDate, int hour) : TimedConditionChecker
{
    // Nobody waits for longer, whatever a server asks for.
    private const int Century = 36500;

    protected override DateTime? FindTime(LiveopsEventConditionsMeta conditions) =>
        conditions.days_since_install > 0 ? installDate.Date.AddHours(hour).AddDays(Math.Min(conditions.days_since_install, Century)) : null;
}

/// <summary>Waits until the player has come back often enough.</summary>
public sealed class LiveOpsSessionConditionChecker(ILiveOpsAppStateSender appState) : LiveOpsConditionCheckerBase
{
    private LiveopsEventConditionsMeta _conditions = new(), _progress = new();

    protected override void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress)
    {
        (_conditions, _progress) = (conditions, progress);
        progress.sessions_since_install = appState.SessionNumber;
        if (progress.sessions_since_install >= conditions.sessions_since_install) Reach();
        else appState.SessionChanged += OnSessionChanged;
    }

    protected override void OnStopChecking() => appState.SessionChanged -= OnSessionChanged;

    private void OnSessionChanged()
    {
        _progress.sessions_since_install++;
        if (_progress.sessions_since_install < _conditions.sessions_since_install) return;
        appState.SessionChanged -= OnSessionChanged;
        Reach();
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
        Reach();
    }
}

/// <summary>Waits until the player knows how the game is played.</summary>
public sealed class LiveOpsTutorialConditionChecker(ILiveOpsAppStateSender appState) : LiveOpsConditionCheckerBase
{
    private LiveopsEventConditionsMeta _progress = new();

    protected override void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta progress)
    {
        _progress = progress;
        // It may have been finished in an earlier run, which nobody tells again.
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
        Reach();
    }
}
