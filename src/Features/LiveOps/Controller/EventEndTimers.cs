namespace Twinsight.LiveOps;

/// <summary>Runs two timers for the started event: until its end, and until its screens can no longer be opened.</summary>
internal sealed class EventEndTimers(Action onFinishTime, Action onUiTimeFinished)
{
    private LiveOpsEvent? _event;
    private TimerBehaviour.TimerData? _finishTimer, _uiFinishTimer;

    /// <summary>Starts the timers for an event and stops those of the previous one.</summary>
    public void StartTimers(LiveOpsEvent ev)
    {
        StopTimers();
        _event = ev;
        _finishTimer = TimerBehaviour.Instance.SetupTimer(ev.FinishDate, onFinishTime);
        // The first timer may have elapsed immediately, and another event may have started.
        if (_event == ev) _uiFinishTimer = TimerBehaviour.Instance.SetupTimer(LiveOpsController.GetUiFinishTime(ev.FinishDate), onUiTimeFinished);
    }

    public void StopTimers()
    {
        TimerBehaviour.Instance.StopTimer(_finishTimer);
        TimerBehaviour.Instance.StopTimer(_uiFinishTimer);
        (_event, _finishTimer, _uiFinishTimer) = (null, null, null);
    }
}
