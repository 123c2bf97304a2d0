using System.Net.NetworkInformation;

namespace Twinsight.Engine;

/// <summary>Sends web requests. All network access of the program goes through this class.</summary>
/// <remarks>
/// Transfers run on other threads. <see cref="DeliverAnswers"/> delivers their answers on the main thread once per frame, so callers need no locks. Tests
/// can replace the network and get each answer in the next frame.
/// </remarks>
public sealed class Http : IDisposable
{
    /// <summary>The address of the game servers that run inside the program. The host name is treated as the local computer.</summary>
    public const string BuiltInServerAddress = "http://loopback";

    private readonly Clock _clock;
    private readonly HttpTransfer _transfer;
    private readonly List<Running> _running = [];
    private long _lastPoll;

    internal Http(Clock clock, HttpMessageHandler? standIn) => (_clock, _transfer) = (clock, new HttpTransfer(standIn));

    /// <summary>The function that answers requests to <see cref="BuiltInServerAddress"/> inside the program, without a connection. It is called on any thread.</summary>
    public Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>>? BuiltInServers
    {
        get => _transfer.BuiltInServers;
        set => _transfer.BuiltInServers = value;
    }

    /// <summary>Whether all servers run inside the program, so that they can be reached without a network.</summary>
    public bool HasBuiltInServers { get; set; }

    /// <summary>The result to report for <see cref="Reachability"/>, to test offline behaviour; null for the real state.</summary>
    public Reachability? ReachabilityOverride { get; set; }

    /// <summary>The kind of network through which servers can be reached. Mobile data isn't detected on a desktop.</summary>
    public Reachability Reachability =>
        ReachabilityOverride ?? (HasBuiltInServers || NetworkInterface.GetIsNetworkAvailable() ? Reachability.LocalNetwork : Reachability.None);

    /// <summary>Whether any request still waits for its answer.</summary>
    public bool IsBusy => _running.Count > 0;

    /// <summary>Starts a request. The callback is called once on the main thread, never during this call, and not at all after an abort.</summary>
    public void Send(HttpRequest request, Action<HttpAnswer>? answered = null)
    {
        double due = request.TimeOut > 0 ? _clock.RealNow + request.TimeOut : double.PositiveInfinity;
        _running.Add(new Running(request, _transfer.Run(request), due, answered));
    }

    public void Dispose()
    {
        foreach (var running in _running) running.Request.Abort();
        _transfer.Dispose();
    }

    /// <summary>Delivers the answers that have arrived since the last frame.</summary>
    internal void DeliverAnswers()
    {
        // Callbacks may take long, so skip this frame if it has no time left.
        if (!_clock.HasTimeLeftFor(_lastPoll)) return;
        _lastPoll = _clock.Frame;
        // Requests started by callbacks are checked in the next frame.
        int count = _running.Count;
        bool isHeld = false;
        for (int i = 0; i < count; i++)
        {
            var (request, transfer, due, answered) = _running[i];
            if (request.Answer != null || (isHeld && request.IsDeliveredInOrder)) continue;
            var answer = transfer.IsCompleted ? transfer.Result
                : _clock.RealNow >= due ? HttpAnswer.Failed(HttpFailure.TimedOut, "Request timeout")
                : null;
            isHeld |= answer == null && request.IsDeliveredInOrder;
            if (answer == null || !request.End(answer)) continue;
            try
            {
                answered?.Invoke(answer);
            }
            catch (Exception e)
            {
                Log.Error($"The callback for the answer to {request.Method} {request.Url} failed; other requests continue.", e);
            }
            // The other answers are delivered in the next frame.
            if (!_clock.HasTimeLeft) break;
        }

        _running.RemoveAll(static running => running.Request.Answer != null);
    }

    private sealed record Running(HttpRequest Request, Task<HttpAnswer> Transfer, double Due, Action<HttpAnswer>? Answered);
}
