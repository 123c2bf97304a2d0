namespace Twinsight.LiveOps;

/// <summary>Asks the server which events there are: at the start, with each new session, and again later when that fails.</summary>
/// <param name="owner">As long as it lives, the server is asked again.</param>
internal sealed class EventListLoader(LiveOpsResourceManager resources, EventSelection selection, ILiveOpsAppStateSender game, Component owner)
{
    private int _tries;
    private Tween? _nextTry;

    /// <summary>Whether an answer is on its way.</summary>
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

    /// <summary>A new session begins, and the count of the tries with it.</summary>
    public void OnSessionChangedLoader()
    {
        _tries = 0;
        if (IsLoading) return;
        _nextTry?.Stop();
        LoadConfig();
    }
}
