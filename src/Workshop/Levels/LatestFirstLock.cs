namespace Twinsight.Workshop.Levels;

/// <summary>
/// Lets one thread work at a time. The thread that came last is next, because a player is waiting for the latest request, while earlier ones were made in
/// advance.
/// </summary>
internal sealed class LatestFirstLock
{
    private readonly Lock _lock = new();
    private readonly List<TaskCompletionSource> _waiting = [];
    private bool _isTaken;

    /// <summary>Waits for the turn. The caller must call <see cref="End"/> when its work is done.</summary>
    public void Begin(CancellationToken stop)
    {
        var turn = new TaskCompletionSource();
        lock (_lock)
        {
            if (_isTaken) _waiting.Add(turn);
            else turn.SetResult();
            _isTaken = true;
        }
        try
        {
            turn.Task.Wait(stop);
        }
        catch (OperationCanceledException)
        {
            bool wasWaiting;
            lock (_lock) wasWaiting = _waiting.Remove(turn);
            // The turn may have been given at the moment in which the wait was cancelled.
            if (!wasWaiting) End();
            throw;
        }
    }

    public void End()
    {
        lock (_lock)
        {
            _isTaken = _waiting.Count > 0;
            if (!_isTaken) return;
            _waiting[^1].SetResult();
            _waiting.RemoveAt(_waiting.Count - 1);
        }
    }
}
