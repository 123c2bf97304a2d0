namespace Twinsight.LiveOps;

/// <summary>Runs callbacks at a given date and time. If that time passes while the game is in the background, the callback runs on return.</summary>
public sealed class TimerBehaviour : Component
{
    private static readonly PerApp<TimerBehaviour> Existing = new();

    private readonly List<TimerData> _timers = [];

    public static TimerBehaviour Instance =>
        Existing.Value ??= new Node(nameof(TimerBehaviour), App.Current.Scenes.Persistent.Root).Add(new TimerBehaviour());

    /// <summary>
    /// Plans a callback. If the time has already come, runs it immediately and returns null. The same callback is planned only once for the same time.
    /// </summary>
    public TimerData? SetupTimer(DateTime targetTime, Action callback)
    {
        if (_timers.Find(timer => timer.TargetTime == targetTime && timer.Callback == callback) is { } planned) return planned;
        if (targetTime <= LiveOpsTimeManager.Now)
        {
            callback();
            return null;
        }
        var data = new TimerData(targetTime, callback);
        _timers.Add(data);
        Schedule(data);
        return data;
    }

    public void StopTimer(TimerData? data)
    {
        if (data == null || !_timers.Remove(data)) return;
        data.PendingCall?.Stop();
    }

    /// <summary>Checks all timers, because the frame clock stops in the background.</summary>
    protected override void OnFocus(bool focused)
    {
        for (int i = _timers.Count - 1; i >= 0; i--)
        {
            // A callback may have stopped other timers.
            if (i < _timers.Count) CallOrWait(_timers[i]);
        }
    }

    private void Schedule(TimerData data) =>
        data.PendingCall = Tween.Call((data.TargetTime - LiveOpsTimeManager.Now).TotalSeconds, () => CallOrWait(data), this).InRealTime();

    private void CallOrWait(TimerData data)
    {
        data.PendingCall?.Stop();
        if (data.TargetTime > LiveOpsTimeManager.Now)
        {
            Schedule(data);
            return;
        }
        _timers.Remove(data);
        data.Callback();
    }

    /// <summary>A planned callback. Pass it to <see cref="StopTimer"/> to cancel it.</summary>
    public sealed class TimerData(DateTime targetTime, Action callback)
    {
        public DateTime TargetTime => targetTime;

        internal Action Callback => callback;

        internal Tween? PendingCall { get; set; }
    }
}
