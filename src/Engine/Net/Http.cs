using System.Net.NetworkInformation;

namespace Twinsight.Engine;

/// <summary>The one door to the network: nothing else in the program opens a connection.</summary>
/// <remarks>
/// Transfers run beside the main thread; <see cref="Poll"/> brings their answers to it once a frame, so callers never
/// meet another thread. A test puts a handler of its own into the door and gets each answer in the next frame.
/// </remarks>
public sealed class Http : IDisposable
{
    /// <summary>Where the program's own servers are. The system counts this name as the computer's own.</summary>
    public const string OwnAddress = "http://loopback";

    private readonly Clock _clock;
    private readonly HttpTransfer _transfer;
    private readonly List<Running> _running = [];
    private long _lastPoll;

    internal Http(Clock clock, HttpMessageHandler? standIn) => (_clock, _transfer) = (clock, new HttpTransfer(standIn));

    /// <summary>
    /// Answers what is asked of <see cref="OwnAddress"/>, within this program: no
    /// connection is opened, and nobody else can ask. Called on any thread.
    /// </summary>
    public Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>>? OwnServers
    {
        get => _transfer.OwnServers;
        set => _transfer.OwnServers = value;
    }

    /// <summary>Whether all servers run inside this program; they can be reached without any network.</summary>
    public bool HasOwnServers { get; set; }

    /// <summary>What <see cref="Reachability"/> says, whatever is true; for trying how the program behaves offline.</summary>
    public Reachability? Pretended { get; set; }

    /// <summary>Over what servers can be reached now. A desktop can't tell mobile data from any other network.</summary>
    public Reachability Reachability =>
        Pretended ?? (HasOwnServers || NetworkInterface.GetIsNetworkAvailable() ? Reachability.LocalNetwork : Reachability.None);

    /// <summary>Whether answers are still to come.</summary>
    public bool IsBusy => _running.Count > 0;

    /// <summary>Starts a request. Its answer comes once, on the main thread and never within this call; an aborted one gets none.</summary>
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

    /// <summary>Hands out the answers that have come since the last frame.</summary>
    internal void Poll()
    {
        // Answers are often long work.
        if (!_clock.HasRoomFor(_lastPoll)) return;
        _lastPoll = _clock.Frame;
        // Requests that a callback starts wait for the next frame.
        int count = _running.Count;
        bool isHeld = false;
        for (int i = 0; i < count; i++)
        {
            var (request, transfer, due, answered) = _running[i];
            if (request.Answer != null || (isHeld && request.InOrder)) continue;
            var answer = transfer.IsCompleted ? transfer.Result
                : _clock.RealNow >= due ? HttpAnswer.Failed(HttpFailure.TimedOut, "Request timeout")
                : null;
            isHeld |= answer == null && request.InOrder;
            if (answer == null || !request.End(answer)) continue;
            try
            {
                answered?.Invoke(answer);
            }
            catch (Exception e)
            {
                Log.Error($"The answer to {request.Method} {request.Url} could not be dealt with; other requests go on.", e);
            }
            // What the others have brought is dealt with in the next frame.
            if (!_clock.HasRoom) break;
        }

        _running.RemoveAll(static running => running.Request.Answer != null);
    }

    private sealed record Running(HttpRequest Request, Task<HttpAnswer> Transfer, double Due, Action<HttpAnswer>? Answered);
}
