using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Engine;

/// <summary>Brings work from other threads to the main thread, where it runs in order at the start of the next frame.</summary>
public sealed class MainThread : SynchronizationContext, IDisposable
{
    private readonly int _thread = Environment.CurrentManagedThreadId;
    private readonly SynchronizationContext? _before = Current;
    private readonly Lock _lock = new();
    private readonly Queue<Action> _queue = new();
    private readonly Queue<Action> _yielded = new();
    private bool _isRunning;

    internal MainThread() => SetSynchronizationContext(this);

    public bool IsCurrent => Environment.CurrentManagedThreadId == _thread;

    public void Post(Action action)
    {
        lock (_lock) _queue.Enqueue(action);
    }

    /// <summary>Continues a method that awaits something.</summary>
    public override void Post(SendOrPostCallback d, object? state)
    {
        // One that awaits its turn in a loop would otherwise never let the frame end.
        if (_isRunning && IsCurrent) _yielded.Enqueue(() => d(state));
        else Post(() => d(state));
    }

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (IsCurrent) d(state);
        else throw new NotSupportedException("Waiting for the main thread could hang; post the work instead.");
    }

    public void Dispose() => SetSynchronizationContext(_before);

    /// <summary>Runs the queue as far as the frame has room, one action at least.</summary>
    internal void RunAll(Clock clock)
    {
        _isRunning = true;
        // Each action runs outside the lock, and what it queues in turn still runs now.
        while (TryTake(out var action))
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Error("Work queued for the main thread failed; the rest of the queue goes on.", e);
            }
            if (!clock.HasRoom) break;
        }
        _isRunning = false;
        while (_yielded.TryDequeue(out var action)) Post(action);
    }

    private bool TryTake([NotNullWhen(true)] out Action? action)
    {
        lock (_lock) return _queue.TryDequeue(out action);
    }
}
