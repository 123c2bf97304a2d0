namespace Twinsight.Workshop.Levels;

/// <summary>
/// Lets one thread work at a time, and next the one that came last: whatever was asked for
/// earlier was asked for in advance, but a player waits for the latest.
/// </summary>
internal sealed class Turns
{
    private readonly Lock _lock = new();
    private readonly List<TaskCompletionSource> _waiting = [];
    private bool _isTaken;

    /// <summary>Waits for the turn; whoever got it gives it back with <see cref="End"/>.</summary>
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
            // It may have come in the very moment in which the wait was given up.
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
