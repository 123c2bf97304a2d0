namespace Twinsight.LiveOps;

/// <summary>Does steps one after the other, each of which tells when it is done. The first one that fails is the last.</summary>
public sealed class LiveOpsChain
{
    private readonly Queue<LiveOpsChainLinkDelegate> _links = [];
    private LiveOpsResultDelegate? _onEnd;

    public bool IsRunning { get; private set; }

    /// <summary>Once it is set, no further step begins, and nobody hears of the end. The next start takes it back.</summary>
    public bool IsInterrupted { get; set; }

    public void Add(LiveOpsChainLinkDelegate link)
    {
        CheckResting();
        _links.Enqueue(link);
    }

    /// <param name="onEnd">Gets what went wrong, or null.</param>
    public void Start(LiveOpsResultDelegate onEnd)
    {
        CheckResting();
        (_onEnd, IsInterrupted, IsRunning) = (onEnd, false, true);
        GoOn(null);
    }

    private void GoOn(IFallbackData? error)
    {
        if (!IsInterrupted && error == null && _links.TryDequeue(out var next))
        {
            next(GoOn);
            return;
        }
        // Whoever hears of the end may start it anew.
        var onEnd = IsInterrupted ? null : _onEnd;
        (_onEnd, IsRunning) = (null, false);
        onEnd?.Invoke(error);
    }

    private void CheckResting()
    {
        if (IsRunning) throw new InvalidOperationException("The chain is already running; it takes steps before its start or after its end.");
    }
}

/// <summary>Hears how a step or a whole chain has ended: what went wrong, or null.</summary>
public delegate void LiveOpsResultDelegate(IFallbackData? error);

/// <summary>One step of a chain.</summary>
/// <param name="callback">To be called once, at once or later.</param>
public delegate void LiveOpsChainLinkDelegate(LiveOpsResultDelegate callback);
