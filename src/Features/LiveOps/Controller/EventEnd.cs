namespace Twinsight.LiveOps;

/// <summary>Waits for the end of the event that the player has begun, and of the time for which its screens stay after that.</summary>
internal sealed class EventEnd(Action onFinishTime, Action onUiTimeFinished)
{
    private LiveOpsEvent? _awaited;
    private TimerBehaviour.TimerData? _finishTimer, _uiFinishTimer;

    /// <summary>Waits for the end of this event from now on, and of no other.</summary>
    public void StartTimers(LiveOpsEvent ev)
    {
        StopTimers();
        _awaited = ev;
        _finishTimer = TimerBehaviour.Instance.SetupTimer(ev.FinishDate, onFinishTime);
        // The first one may have come at once, and with it another event.
        if (_awaited == ev) _uiFinishTimer = TimerBehaviour.Instance.SetupTimer(LiveOpsController.GetUiFinishTime(ev.FinishDate), onUiTimeFinished);
    }

    public void StopTimers()
    {
        TimerBehaviour.Instance.StopTimer(_finishTimer);
        TimerBehaviour.Instance.StopTimer(_uiFinishTimer);
        (_awaited, _finishTimer, _uiFinishTimer) = (null, null, null);
    }
}
