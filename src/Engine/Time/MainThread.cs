using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Engine;

/// <summary>Runs actions from other threads on the main thread, in order, at the start of the next frame.</summary>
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

    /// <summary>Continues an async method after an await.</summary>
    public override void Post(SendOrPostCallback d, object? state)
    {
        // Wait for the next frame, because an async method that awaits in a loop would otherwise never let this frame end.
        if (_isRunning && IsCurrent) _yielded.Enqueue(() => d(state));
        else Post(() => d(state));
    }

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (IsCurrent) d(state);
        else throw new NotSupportedException("Waiting for the main thread could cause a deadlock; use Post instead.");
    }

    public void Dispose() => SetSynchronizationContext(_before);

    /// <summary>Runs queued actions while the frame has time left, but at least one.</summary>
    internal void RunAll(Clock clock)
    {
        _isRunning = true;
        // The action runs outside the lock, so that it can queue others, which still run in this frame.
        while (TryTake(out var action))
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Error("An action queued for the main thread failed; the rest of the queue still runs.", e);
            }
            if (!clock.HasTimeLeft) break;
        }
        _isRunning = false;
        while (_yielded.TryDequeue(out var action)) Post(action);
    }

    private bool TryTake([NotNullWhen(true)] out Action? action)
    {
        lock (_lock) return _queue.TryDequeue(out action);
    }
}
