namespace Twinsight.Engine;

/// <summary>Brings work from other threads to the main thread, where it runs in order at the start of the next frame.</summary>
public sealed class MainThread : SynchronizationContext, IDisposable
{
    private readonly int _thread = Environment.CurrentManagedThreadId;
    private readonly SynchronizationContext? _before = Current;
    private readonly Lock _lock = new();
    private readonly Queue<Action> _queue = new();

    internal MainThread() => SetSynchronizationContext(this);

    public bool IsCurrent => Environment.CurrentManagedThreadId == _thread;

    public void Post(Action action)
    {
        lock (_lock) _queue.Enqueue(action);
    }

    public override void Post(SendOrPostCallback d, object? state) => Post(() => d(state));

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (IsCurrent) d(state);
        else throw new NotSupportedException("Waiting for the main thread could hang; post the work instead.");
    }

    public void Dispose() => SetSynchronizationContext(_before);

    internal void RunAll()
    {
        // Each action runs outside the lock, and what it queues in turn still runs now.
        while (true)
        {
            Action? action;
            lock (_lock)
                if (!_queue.TryDequeue(out action)) return;
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Error("Work queued for the main thread failed; the rest of the queue goes on.", e);
            }
        }
    }
}
