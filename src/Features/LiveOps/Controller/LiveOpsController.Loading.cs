namespace Twinsight.LiveOps;

public sealed partial class LiveOpsController
{
    private int _tries;
    private Tween? _nextTry;
    private bool _isLoading;

    /// <summary>Asks the server for its events, and again later when that fails.</summary>
    private void LoadConfig()
    {
        _isLoading = true;
        _nextTry = null;
        ResourceManager.RequestConfig(GetCurrentEventIdForBackend(), AppState.GetBannerType(), (config, fromCache) =>
        {
            (_isLoading, _tries) = (false, 0);
            OnConfigLoaded(config, fromCache);
        }, failure =>
        {
            _isLoading = false;
            if (_tries == 0) OnFallback(failure, "", -1);
            var delays = LiveOpsResourceManager.RetryDelays;
            if (_tries < delays.Length) _nextTry = Tween.Call(delays[_tries], LoadConfig, this).InRealTime();
            _tries++;
        });
    }

    /// <summary>A new session begins, and the count of the tries with it.</summary>
    private void OnSessionChangedLoader()
    {
        _tries = 0;
        if (_isLoading) return;
        _nextTry?.Stop();
        LoadConfig();
    }

    /// <summary>The event that the player has begun, or is about to, which the server must go on offering; -1 for none.</summary>
    private int GetCurrentEventIdForBackend()
    {
        int id = _commonProgress.CurrentEventId;
        if (id == -1) return -1;
        var progress = GetProgress(id);
        if (_currentEvent == null && progress is not { State: >= LiveOpsEventState.Started }) return -1;
        bool isOver = progress is { FinishTimeLong: not 0 } && IsUiTimeFinished(LiveOpsTimeManager.FromLiveopsLong(progress.FinishTimeLong));
        return isOver ? -1 : id;
    }
}
