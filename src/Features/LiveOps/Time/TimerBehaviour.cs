namespace Twinsight.LiveOps;

/// <summary>Calls back at a time of day, also when that came while the player was away.</summary>
public sealed class TimerBehaviour : Component
{
    private static readonly PerApp<TimerBehaviour> Existing = new();

    private readonly List<TimerData> _timers = [];

    public static TimerBehaviour Instance =>
        Existing.Value ??= new Node(nameof(TimerBehaviour), App.Current.Scenes.Lasting.Root).Add(new TimerBehaviour());

    /// <summary>Calls at once when the time has come already, and then gives back null. The same call at the same time is planned once.</summary>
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
        Begin(data);
        return data;
    }

    public void StopTimer(TimerData? data)
    {
        if (data == null || !_timers.Remove(data)) return;
        data.Waiting?.Stop();
    }

    /// <summary>The clock of the frames stands still in the background, that of the day does not.</summary>
    protected override void OnFocus(bool focused)
    {
        for (int i = _timers.Count - 1; i >= 0; i--)
        {
            // A callback may have stopped others.
            if (i < _timers.Count) CallOrWait(_timers[i]);
        }
    }

    private void Begin(TimerData data) =>
        data.Waiting = Tween.Call((data.TargetTime - LiveOpsTimeManager.Now).TotalSeconds, () => CallOrWait(data), this).InRealTime();

    private void CallOrWait(TimerData data)
    {
        data.Waiting?.Stop();
        if (data.TargetTime > LiveOpsTimeManager.Now)
        {
            Begin(data);
            return;
        }
        _timers.Remove(data);
        data.Callback();
    }

    /// <summary>A call that is planned; the handle to call it off.</summary>
    public sealed class TimerData(DateTime targetTime, Action callback)
    {
        public DateTime TargetTime => targetTime;

        internal Action Callback => callback;

        internal Tween? Waiting { get; set; }
    }
}
