namespace Twinsight.LiveOps;

/// <summary>Runs asynchronous steps one after another and stops at the first error.</summary>
public sealed class LiveOpsChain
{
    private readonly Queue<LiveOpsChainLinkDelegate> _links = [];
    private LiveOpsResultDelegate? _onEnd;

    public bool IsRunning { get; private set; }

    /// <summary>Whether the chain was interrupted: no further step starts, and the end isn't reported. The next start resets this.</summary>
    public bool IsInterrupted { get; set; }

    public void Add(LiveOpsChainLinkDelegate link)
    {
        ThrowIfRunning();
        _links.Enqueue(link);
    }

    /// <param name="onEnd">Receives the error of the failed step, or null if all succeeded.</param>
    public void Start(LiveOpsResultDelegate onEnd)
    {
        ThrowIfRunning();
        (_onEnd, IsInterrupted, IsRunning) = (onEnd, false, true);
        Continue(null);
    }

    private void Continue(IFallbackData? error)
    {
        if (!IsInterrupted && error == null && _links.TryDequeue(out var next))
        {
            next(Continue);
            return;
        }
        // The callback may start the chain again, so the state is reset before the call.
        var onEnd = IsInterrupted ? null : _onEnd;
        (_onEnd, IsRunning) = (null, false);
        onEnd?.Invoke(error);
    }

    private void ThrowIfRunning()
    {
        if (IsRunning) throw new InvalidOperationException("The chain is already running; steps can only be added before its start or after its end.");
    }
}

/// <summary>Called when a step or the whole chain has ended, with the error or null.</summary>
public delegate void LiveOpsResultDelegate(IFallbackData? error);

/// <summary>A step of a <see cref="LiveOpsChain"/>.</summary>
/// <param name="callback">Must be called exactly once when the step has ended, during the step or later.</param>
public delegate void LiveOpsChainLinkDelegate(LiveOpsResultDelegate callback);
