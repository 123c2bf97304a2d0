namespace Twinsight.Slots;

/// <summary>Runs a callback once after some seconds of real time, independent of the game's speed.</summary>
internal sealed class RealTimer(Action due)
{
    private Routine? _running;

    public bool IsRunning => _running is { IsOver: false };

    /// <summary>Restarts the timer. If the time is already over, the callback runs immediately.</summary>
    public void Start(double seconds)
    {
        Stop();
        if (seconds < 0) due();
        else _running = RoutineManager.Instance.StartCor(WaitFor(seconds));
    }

    public void Stop() => _running?.Stop();

    private IEnumerator<Wait> WaitFor(double seconds)
    {
        yield return Wait.RealSeconds(seconds);
        due();
    }
}
