/*
 * Keeps requests that can't start yet and repeats those that failed. A waiting request leaves
 * _waitList when a slot becomes free, when file server addresses arrive, or when its timeout
 * passes. Retries run as one routine per asset id, which StopRetries ends on success or when a new
 * request replaces them.
 */
namespace Twinsight.Framework.Net.Qgas;

// The waiting requests: for a free slot, for the addresses of the file servers, or for a retry after a failure.
public sealed partial class ResourcesProvider
{
    private readonly int _requestsQueueSize;
    private readonly List<RequestResourceModel> _waitList = [];
    private readonly Dictionary<string, Routine> _retriesRoutines = [];
    private int _requestsInProcessNow;

    /// <summary>
    /// With a limit of 4, a fourth request may start but a fifth must wait; 0 or less means no
    /// limit.
    /// </summary>
    private bool HasFreeSlot => _requestsQueueSize <= 0 || _requestsInProcessNow < _requestsQueueSize;

    private void AddRequestToWaitList(RequestResourceModel request, bool isSilent)
    {
        _waitList.Add(request);
        if (_serverLink.GetTimeout() > 0) _requestHelper.Run(TimeoutForRequestInWaitList(request, _serverLink.GetTimeout(), isSilent));
    }

    private IEnumerator<Wait> TimeoutForRequestInWaitList(RequestResourceModel request, int timeoutSeconds, bool isSilent)
    {
        yield return Wait.RealSeconds(timeoutSeconds);
        // If the request has already left the list, it was started and the timeout no longer
        // applies.
        if (!_waitList.Remove(request)) yield break;
        if (!isSilent) StartRequestSilentRetries(request);
        request.Fail();
    }

    /// <summary>Starts the waiting request with the highest priority if a slot is free; the oldest one if several have the same priority.</summary>
    private void DoNextRequestInWaitList()
    {
        if (_waitList.Count == 0 || !HasFreeSlot) return;
        var next = _waitList[0];
        foreach (var request in _waitList)
            if (request.Priority > next.Priority) next = request;
        _waitList.Remove(next);
        RequestResourceUrl(next, isSilent: false);
    }

    private void HandleCdNsUpdated()
    {
        // Fixed beforehand because each start shortens the list. With 10 waiting and a limit of 4,
        // four starts are tried, and those without a free slot do nothing.
        int count = _requestsQueueSize > 0 ? Math.Min(_waitList.Count, _requestsQueueSize) : _waitList.Count;
        for (int i = 0; i < count; i++) DoNextRequestInWaitList();
    }

    private void OnRequestFinished()
    {
        _requestsInProcessNow--;
        DoNextRequestInWaitList();
    }

    private void StartRequestSilentRetries(RequestResourceModel request)
    {
        StopRetries(request.ResourceId);
        _retriesRoutines[request.ResourceId] = _requestHelper.Run(SilentRequestingResource(request.ResourceId, request.Priority, request.OnRetrySuccess));
    }

    private IEnumerator<Wait> SilentRequestingResource(string resourceId, int priority, Action<byte[]>? onRetrySuccess)
    {
        // The copy keeps the loop valid if the list changes during the long waits. Each delay
        // counts from the previous failure, so the default delays add up to 750 seconds plus the
        // requests' own time.
        foreach (int delay in _serverLink.GetRequestDelays().ToArray())
        {
            yield return Wait.RealSeconds(delay);
            bool hasFailed = false;
            RequestResource(new RequestResourceModel(resourceId, priority)
            {
                OnSuccess = onRetrySuccess,
                OnFailed = () => hasFailed = true,
                OnRetrySuccess = onRetrySuccess,
            }, isSilent: true);
            // If the request succeeds, this routine is stopped by StopRetries.
            yield return Wait.Until(() => hasFailed);
        }

        // Every attempt has failed; the routine is ending by itself, so only its entry is removed.
        _retriesRoutines.Remove(resourceId);
    }

    private void StopRetries(string resourceId)
    {
        if (_retriesRoutines.Remove(resourceId, out var routine)) routine.Stop();
    }
}
