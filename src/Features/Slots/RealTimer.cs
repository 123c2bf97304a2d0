namespace Twinsight.Slots;

/// <summary>Calls back once after some real seconds, however fast the game runs.</summary>
internal sealed class RealTimer(Action due)
{
    private Routine? _running;

    public bool IsRunning => _running is { IsOver: false };

    /// <summary>Begins anew. What is due already comes within this call.</summary>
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
