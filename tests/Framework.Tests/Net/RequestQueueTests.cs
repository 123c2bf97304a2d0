using System.Net;

namespace Twinsight.Framework.Tests.Net;

public sealed class RequestQueueTests : IDisposable
{
    private readonly Headless _game;
    private readonly ENetwork _queue;
    private readonly List<string> _log = [];
    /// <summary>
    /// Requests with these names are never answered, so they hold their place in the queue until
    /// they are aborted or time out.
    /// </summary>
    private readonly HashSet<string> _silent = [];
    private HttpStatusCode _status = HttpStatusCode.OK;

    public RequestQueueTests()
    {
        _game = new Headless(network: new StandInNetwork((request, _) =>
        {
            string name = request.RequestUri!.AbsolutePath[1..];
            _log.Add(name);
            return _silent.Contains(name) ? new TaskCompletionSource<HttpResponseMessage>().Task : Task.FromResult(new HttpResponseMessage(_status));
        }));
        _game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        _queue = new ENetwork(2);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_request_with_the_highest_priority_starts_first_and_the_latest_one_among_equals()
    {
        // Two silent requests fill both places, so the rest must wait. Aborting busy2 frees one
        // place, through which they pass one by one: C before B, as both have priority 3 and C
        // came later, and then A. "unwanted" would go first with priority 9, but it is aborted
        // while waiting.
        _silent.UnionWith(["busy1", "busy2"]);
        Ask("busy1");
        ulong busy = Ask("busy2");
        Ask("A", priority: 1);
        Ask("B", priority: 3);
        ulong unwanted = Ask("unwanted", priority: 9);
        Ask("C", priority: 3);
        _queue.Abort(unwanted);
        _game.Step(3);
        Assert.Equal(2, _queue.RequestsInProcessNow);
        _queue.Abort(busy);
        _game.Step(5);
        Assert.Equal(["busy1", "busy2", "C", "C done", "B", "B done", "A", "A done"], _log);
    }

    [Fact]
    public void A_failing_request_is_sent_six_times()
    {
        _status = HttpStatusCode.InternalServerError;
        Ask("a");
        _game.Step(20);
        // One first attempt and five repeats lead to a single failure callback, after which the
        // place is free again.
        Assert.Equal(["a", "a", "a", "a", "a", "a", "a failed"], _log);
        Assert.Equal(0, _queue.RequestsInProcessNow);
    }

    /// <summary>
    /// After 9.8 + 10.1 = 19.9 seconds a limit of 10 has passed and is reported once. A limit of 0
    /// means none, so nothing fails even after 1009.8 seconds.
    /// </summary>
    [Theory]
    [InlineData(10, 10.1, 1)]
    [InlineData(0, 1000, 0)]
    public void The_timeout_applies_to_all_attempts_together(float timeOut, double seconds, int failures)
    {
        _silent.Add("a");
        Ask("a", timeOut: timeOut);
        _game.StepSeconds(9.8);
        Assert.Single(_log);
        _game.StepSeconds(seconds);
        Assert.Equal(failures, _log.Count(line => line == "a failed"));
    }

    [Fact]
    public void Without_a_network_or_with_an_invalid_address_a_request_fails_at_once()
    {
        // An id of 0 means that the request was not accepted. The failure callback runs inside
        // Get, as the log is checked without a step.
        Assert.Equal(0ul, _queue.Get(new ENetworkRequestModel("no address", OnFailed: () => _log.Add("no address"))));
        _game.App.Http.ReachabilityOverride = Reachability.None;
        Assert.Equal(0ul, Ask("a"));
        Assert.Equal(["no address", "a failed"], _log);
    }

    [Fact]
    public void Callbacks_may_abort_other_requests_and_may_throw()
    {
        _status = HttpStatusCode.InternalServerError;
        ulong[] ids = new ulong[2];
        for (int i = 0; i < 2; i++)
        {
            // The callbacks run only after both ids are stored. Whichever request fails first
            // aborts the other, so "failed" appears once, and the exception must not keep a place
            // occupied.
            int other = 1 - i;
            ids[i] = _queue.Get(new ENetworkRequestModel("http://game/a", OnFailed: () =>
            {
                _log.Add("failed");
                _queue.Abort(ids[other]);
                throw new InvalidOperationException("on purpose");
            }));
        }

        _game.Step(20);
        Assert.Equal(0, _queue.RequestsInProcessNow);
        Assert.Single(_log, "failed");
    }

    private ulong Ask(string name, int priority = 0, float timeOut = 0) => _queue.Get(new ENetworkRequestModel("http://game/" + name, Priority: priority,
        TimeOutSeconds: timeOut, OnSuccess: _ => _log.Add(name + " done"), OnFailed: () => _log.Add(name + " failed")));
}
