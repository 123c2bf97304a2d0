/*
 * Runs web requests in a limited number of parallel slots and reports success or failure through
 * the model's callbacks. Request fails at once, starts the request or places it in _waitList,
 * which stays sorted by priority. The helper node's Updated event then drives OnUpdate, which
 * polls running requests for answers, counts down time limits and gives freed slots to waiting
 * requests and retries. Callbacks run inside these loops and may call Request or Abort, so the
 * loops use copies and recheck membership.
 */
namespace Twinsight.Framework.Net.Queue;

/// <summary>A queue of web requests: runs a limited number at the same time, in order of priority, and retries failed ones.</summary>
public sealed class ENetwork
{
    /// <summary>
    /// Compared with the attempt number after a failure: attempts 1 to 5 are followed by another,
    /// and a failed sixth one ends the request.
    /// </summary>
    private const int MaxRetries = 5;

    private readonly byte _concurrentRequestsAvailable;
    private readonly List<ENetworkRequest> _waitList = [];
    private readonly Dictionary<ulong, ENetworkRequest> _requestsInProcess = [];
    /// <summary>
    /// CopyOf reuses _copy, so it holds one snapshot at a time; a second CopyOf call inside a loop
    /// over the first would break that loop.
    /// </summary>
    private readonly List<ENetworkRequest> _copy = [], _requestsDone = [], _requestsToRetry = [];
    private ulong _requestsCreated;

    public ENetwork(byte concurrentRequestsAvailable)
    {
        _concurrentRequestsAvailable = concurrentRequestsAvailable;
        PersistentNode.CreateWith<ENetworkRequestHelper>("[ENetwork]RequestHelper").Updated += OnUpdate;
    }

    public int RequestsInProcessNow => _requestsInProcess.Count;

    public bool HasInternet => ApplicationUtils.IsInternetConnection;

    /// <inheritdoc cref="Request"/>
    public ulong Get(ENetworkRequestModel model) => Request(model, ENetworkRequestType.Get);

    /// <summary>Sends or queues a request and returns its id. Returns 0 if it failed at once, because there is no network or the address is invalid.</summary>
    public ulong Request(ENetworkRequestModel model, ENetworkRequestType type)
    {
        bool hasAddress = Uri.TryCreate(model.Url, UriKind.Absolute, out _);
        if (!hasAddress) Log.Error($"'{model.Url}' isn't a valid address; the request fails.");
        if (!hasAddress || !HasInternet)
        {
            model.OnFailed?.Invoke();
            return 0;
        }

        // Ids start at 1, which leaves 0 free as the failure result.
        var request = new ENetworkRequest(++_requestsCreated, type, model);
        TryExecuteRequest(request);
        return request.Id;
    }

    /// <summary>Cancels a request. None of its callbacks is called.</summary>
    public void Abort(ulong requestId)
    {
        // Removing a running request frees a slot, so a waiting one can start right away. An
        // unknown id changes nothing.
        if (_requestsInProcess.Remove(requestId, out var request))
        {
            request.LumenWebRequest?.Abort();
            OnRequestsInProcessRemoved();
        }
        else
        {
            int index = _waitList.FindIndex(waiting => waiting.Id == requestId);
            if (index >= 0) _waitList.RemoveAt(index);
        }
    }

    private void TryExecuteRequest(ENetworkRequest request)
    {
        if (_requestsInProcess.Count < _concurrentRequestsAvailable) ExecuteRequest(request);
        else AddRequestToWaitingList(request);
    }

    /// <summary>
    /// With waiting priorities 5, 3, 3, 1, a new 3 goes to index 1; a new 0 finds no match and goes
    /// to the end.
    /// </summary>
    private void AddRequestToWaitingList(ENetworkRequest request)
    {
        // Among requests with the same priority, the latest one comes first.
        int index = _waitList.FindIndex(waiting => waiting.Model.Priority <= request.Model.Priority);
        _waitList.Insert(index < 0 ? _waitList.Count : index, request);
    }

    private void ExecuteRequest(ENetworkRequest request)
    {
        var model = request.Model;
        request.AttemptNumber++;
        // The attempt's own limit is rounded up, so 2.3 seconds become 3, while TimeOutSecondsLast
        // counts down from the exact value. A negative limit becomes 0.
        request.LumenWebRequest = new HttpRequest(MethodOf(request.Type), model.Url)
        {
            Body = model.Data is { Length: > 0 } ? model.Data : null,
            SaveTo = model.DownloadHandler?.File,
            TimeOut = Math.Ceiling(Math.Max(0, model.TimeOutSeconds)),
        };
        foreach (var (name, value) in model.Headers ?? new Dictionary<string, string>())
            if (name.Length > 0 && value != null) request.LumenWebRequest.SetHeader(name, value);
        _requestsInProcess.Add(request.Id, request);
        App.Current.Http.Send(request.LumenWebRequest);
        // Set only on the first attempt, so that retries continue with the time that is left
        // instead of starting again.
        if (request.AttemptNumber == 1 && model.TimeOutSeconds > 0) request.TimeOutSecondsLast = model.TimeOutSeconds;
    }

    private static string MethodOf(ENetworkRequestType type) => type switch
    {
        ENetworkRequestType.Get => "GET",
        ENetworkRequestType.Post => "POST",
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "The request queue supports only Get and Post."),
    };

    private void OnUpdate()
    {
        CheckWaitListRequestsTimeOut();
        if (_requestsInProcess.Count > 0) ProcessRequests();
    }

    private void CheckWaitListRequestsTimeOut()
    {
        foreach (var request in CopyOf(_waitList))
        {
            // An earlier OnFailed in this loop may have taken the request out of the list through
            // Abort, so membership is checked again.
            if (request.AttemptNumber < 2 || !_waitList.Contains(request)) continue;
            TickRequestTimeOut(request);
            if (!IsOutOfTime(request)) continue;
            _waitList.Remove(request);
            InvokeSafely(request.Model.OnFailed);
        }
    }

    private void ProcessRequests()
    {
        _requestsDone.Clear();
        _requestsToRetry.Clear();
        // Finished requests keep their slots until this loop ends, so a request made by a callback
        // may have to wait at first, but it can still start in the same frame.
        foreach (var request in CopyOf(_requestsInProcess.Values))
            if (_requestsInProcess.ContainsKey(request.Id)) ProcessRequest(request);

        foreach (var request in _requestsDone)
            // A callback may have cancelled a request that is marked for a retry.
            if (!_requestsInProcess.Remove(request.Id)) _requestsToRetry.Remove(request);
        // Waiting requests get the freed slots first; retries then take what is left or join the
        // waiting list.
        if (_requestsDone.Count > 0) OnRequestsInProcessRemoved();
        foreach (var request in _requestsToRetry) TryExecuteRequest(request);
    }

    private void ProcessRequest(ENetworkRequest request)
    {
        TickRequestTimeOut(request);
        var answer = request.LumenWebRequest?.Answer;
        if (answer == null && !IsOutOfTime(request)) return;
        _requestsDone.Add(request);
        // Success is checked before the time limit, so a good answer found in the frame when time
        // runs out still counts.
        if (answer is { Succeeded: true })
        {
            if (request.Model.DownloadHandler is { } handler) handler.Data = answer.Body;
            InvokeSafely(() => request.Model.OnSuccess?.Invoke(new ENetworkRequestSucceedResult(answer.Headers)));
        }
        else if (IsOutOfTime(request) || request.AttemptNumber > MaxRetries)
        {
            request.LumenWebRequest?.Abort();
            InvokeSafely(request.Model.OnFailed);
        }
        else
        {
            _requestsToRetry.Add(request);
        }
    }

    /// <summary>Returns a copy of the requests, because callbacks can add and remove requests during the loop.</summary>
    private List<ENetworkRequest> CopyOf(ICollection<ENetworkRequest> requests)
    {
        _copy.Clear();
        _copy.AddRange(requests);
        return _copy;
    }

    private static void TickRequestTimeOut(ENetworkRequest request) => request.TimeOutSecondsLast -= App.Current.Clock.RealDelta;

    /// <summary>
    /// Without a limit the value is null: subtracting leaves it null and this comparison is false,
    /// so such a request never runs out of time.
    /// </summary>
    private static bool IsOutOfTime(ENetworkRequest request) => request.TimeOutSecondsLast < 0;

    private void OnRequestsInProcessRemoved()
    {
        // With 4 slots, 2 running and 5 waiting, this starts 2. The count is fixed before the loop
        // because ExecuteRequest changes the number of running requests.
        int count = Math.Min(_concurrentRequestsAvailable - _requestsInProcess.Count, _waitList.Count);
        for (int i = 0; i < count; i++)
        {
            var next = _waitList[0];
            _waitList.RemoveAt(0);
            ExecuteRequest(next);
        }
    }

    /// <summary>Calls a callback and logs its exceptions. Otherwise the request would stay in the queue and the callback would be called again.</summary>
    private static void InvokeSafely(Action? callback)
    {
        try
        {
            callback?.Invoke();
        }
        catch (Exception e)
        {
            Log.Error("The callback of a queued request failed; the queue continues.", e);
        }
    }
}
