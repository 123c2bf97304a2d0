namespace Twinsight.LiveOps;

/// <summary>Requests the list of events from the server: at the start, in each new session, after the end of an event, and again after a failure.</summary>
/// <param name="owner">The component that runs the retries. They stop when it is destroyed.</param>
internal sealed class EventListLoader(LiveOpsResourceManager resources, EventSelection selection, ILiveOpsAppStateSender game, Component owner)
{
    private int _tries;
    private Tween? _nextTry;

    /// <summary>Whether a request is running.</summary>
    public bool IsLoading { get; private set; }

    public void LoadConfig()
    {
        IsLoading = true;
        _nextTry = null;
        resources.RequestConfig(selection.GetCurrentEventIdForBackend(), game.GetBannerType(), (config, fromCache) =>
        {
            (IsLoading, _tries) = (false, 0);
            selection.OnConfigLoaded(config, fromCache);
        }, failure =>
        {
            IsLoading = false;
            if (_tries == 0) LiveOpsAnalytics.OnFallback(failure, "", -1);
            var delays = LiveOpsResourceManager.RetryDelays;
            if (_tries < delays.Length) _nextTry = Tween.Call(delays[_tries], LoadConfig, owner).InRealTime();
            _tries++;
        });
    }

    /// <summary>Requests the list again and resets the number of retries. Called when a new session begins, and when an event has ended.</summary>
    public void OnSessionChangedLoader()
    {
        _tries = 0;
        if (IsLoading) return;
        _nextTry?.Stop();
        LoadConfig();
    }
}
