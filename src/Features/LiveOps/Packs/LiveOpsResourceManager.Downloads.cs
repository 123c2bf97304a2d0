namespace Twinsight.LiveOps;

public sealed partial class LiveOpsResourceManager
{
    // The delays before the retries, in seconds. After the last one, a pack is given up until the next session.
    internal static readonly int[] RetryDelays = [30, 60, 120, 300];

    private readonly List<EventToDownload> _queue = [];
    private readonly HashSet<PackId> _downloadedPacks = [];
    private EventToDownload? _current;
    private Tween? _retry;
    private bool _isCdnUpdated;

    /// <summary>Whether a pack is being downloaded.</summary>
    public bool IsLoading { get; private set; }

    /// <summary>Whether the last download failed because the disk is full.</summary>
    public bool IsNoDiskSpace { get; private set; }

    /// <summary>The download server in use; null when none is known.</summary>
    public string? CdnUrl => _saved.Cdn.ElementAtOrDefault(_saved.CdnIndex);

    public long GetAvailableSpace() => (long)Math.Min(_storage.GetAvailableSpace(), long.MaxValue);

    /// <summary>
    /// Downloads the missing packs of some events, with priority for the first one. Events that need no download or only updates are reported immediately.
    /// </summary>
    public void DownloadDependencies(IReadOnlyList<LiveOpsEventConfig> events)
    {
        for (int i = 0; i < events.Count; i++) DownloadDependencies(events[i], isCurrent: i == 0);
    }

    /// <summary>Retries the packs that were given up.</summary>
    public void StartDownloadOnNewSession()
    {
        foreach (var job in _queue)
        {
            job.IsFailed = false;
            foreach (var pack in job.Packages) pack.Tries = 0;
        }
        StartDownload();
    }

    /// <summary>Clears the download queue. The next download requests the list of servers again.</summary>
    public void ClearDownloadQueue()
    {
        _isCdnUpdated = false;
        _queue.Clear();
    }

    /// <summary>
    /// Deletes a pack that can't be used. Downloads it again and returns true, unless
    /// it was downloaded undamaged in this run: then a new copy would be the same.
    /// </summary>
    public bool Discard(PackId packId, LiveOpsEventConfig config)
    {
        if (GetResourceVersion(packId) == null) return false;
        bool isAsItCame = _downloadedPacks.Contains(packId) && _packages.IsIntact(GetResourceFile(packId));
        _cache.RemoveFromCache(packId.FileName);
        if (isAsItCame) return false;
        DownloadDependencies(config, isCurrent: true);
        return true;
    }

    private void OnDownloadEventDepsSuccess(EventToDownload job)
    {
        if (job is { PackagesCount: > 0, IsUpdate: false }) LiveOpsAnalytics.LiveOpsDownloadSuccess(job, GetAvailableSpace());
        EventDownloaded?.Invoke(job);
    }

    private void OnDownloadEventDepsFailed(EventToDownload job, IFallbackData failure)
    {
        LiveOpsAnalytics.OnFallback(failure, job.AnalyticsId, job.Id);
        // Retry without limit while the player can fix the problem.
        Retry(isFixableReason: failure is NetworkFallbackData or StorageFallbackData);
    }

    /// <summary>Retries after a delay, or continues with the next event if a pack has failed too often.</summary>
    /// <param name="isFixableReason">Whether the player can fix the problem. Such failures are not counted.</param>
    private void Retry(bool isFixableReason)
    {
        if (_current is { IsFailed: false, Next: { } pack } job)
        {
            if (pack.Tries < RetryDelays.Length)
            {
                int delay = RetryDelays[pack.Tries];
                if (!isFixableReason) pack.Tries++;
                _retry = Tween.Call(delay, () => StartDownload(afterError: true), _owner).InRealTime();
                return;
            }
            job.IsFailed = true;
            _current = null;
        }
        StartDownload();
    }

    private void DownloadDependencies(LiveOpsEventConfig config, bool isCurrent)
    {
        var packages = new List<PackageData>();
        foreach (var (type, pack) in config.Packs)
        {
            string? cached = GetResourceVersion(new PackId(type, pack.id));
            // A version date in the future was a mistake. Replace the pack if another version is offered now.
            if (!LiveOpsUtils.TryParseVersion(cached, out var date) || (cached != pack.updated_at && date > App.Current.Clock.UtcNow.AddDays(1))) cached = null;
            if (LiveOpsUtils.TimeVersionCompare(cached, pack.updated_at) > 0) packages.Add(new PackageData(type, pack, IsUpdate: cached != null));
        }
        bool hasBanner = config.banner_pack != null && !packages.Exists(static pack => pack.ResourceType == LiveOpsResourceType.Banner);
        var job = new EventToDownload(config, packages, isReadyToShow: hasBanner);
        if (packages.Count == 0 || job.IsUpdate)
        {
            // The event can also continue with older versions of its packs.
            (job.IsReadyToShow, job.StartDownloadTime) = (true, LiveOpsTimeManager.Now);
            OnDownloadEventDepsSuccess(job);
            if (packages.Count == 0) return;
        }
        else if (job.IsReadyToShow) ReadyToShow?.Invoke(job);
        _queue.RemoveAll(other => other.Id == job.Id);
        _queue.Insert(isCurrent ? 0 : _queue.Count, job);
        StartDownload();
    }

    /// <summary>Starts the next download, unless one is running.</summary>
    private void StartDownload(bool afterError = false)
    {
        if (IsLoading) return;
        _retry?.Stop();
        if (!_isCdnUpdated) _current = null;
        if (!afterError) _current = _queue.Find(static job => !job.IsFailed);
        if (_current is not { Next: { } pack } job) return;
        IsLoading = true;
        IsNoDiskSpace = false;
        job.StartDownloadTime ??= LiveOpsTimeManager.Now;
        if (!_server.IsInternetConnection) HandleFailure(new NetworkFallbackData());
        else if (_isCdnUpdated) Download(job, pack);
        else
        {
            _server.RequestCdn(_settings.CdnUrl, _saved.CdnHash, HandleFailure, (servers, hash) =>
            {
                if (servers != null) UpdateServers(servers, hash);
                _isCdnUpdated = true;
                Download(job, pack);
            });
        }
    }

    private void UpdateServers(string[] servers, string hash)
    {
        // Keep using the same server if the new list contains it.
        int known = CdnUrl is { } used ? Array.IndexOf(servers, used) : -1;
        (_saved.Cdn, _saved.CdnHash, _saved.CdnIndex) = (servers, hash, Math.Max(0, known));
        SaveData();
    }

    private void Download(EventToDownload job, PackageData pack)
    {
        if (CdnUrl is not { } server)
        {
            HandleFailure(new ExceptionFallbackData(new InvalidOperationException("[liveops] no cdn url")));
            return;
        }
        if (GetAvailableSpace() <= pack.RequiredResource.size)
        {
            IsNoDiskSpace = true;
            HandleFailure(new StorageFallbackData { AvailableSpace = GetAvailableSpace(), RequiredStorageSpace = pack.RequiredResource.size });
            return;
        }
        pack.StartDownloadTime = LiveOpsTimeManager.Now;
        string url = $"{server.TrimEnd('/')}/{pack.RequiredResource.url?.TrimStart('/')}";
        _server.RequestResource(url, answer =>
        {
            // Other success codes don't deliver a pack.
            bool isDamaged = answer.Status == 200 && !_packages.IsIntact(answer.Body);
            if (answer.Status == 200 && !isDamaged) Store(job, pack, url, answer.Body);
            else
            {
                if (_server.IsInternetConnection && _saved.Cdn.Count > 0)
                {
                    _saved.CdnIndex = (_saved.CdnIndex + 1) % _saved.Cdn.Count;
                    SaveData();
                }
                var failure = LiveOpsBackendApi.CreateFailure(url, answer, pack.StartDownloadTime);
                if (isDamaged) failure.Message = "damaged";
                HandleFailure(new PackageFallbackData(pack.PackId.ToString(), failure));
            }
        });
    }

    private void Store(EventToDownload job, PackageData pack, string url, byte[] content)
    {
        string file = pack.PackId.FileName;
        var stored = new CachedPackage(file, pack.RequiredResource.updated_at ?? "");
        if (!(pack.IsUpdate ? _cache.AddToUpdate(file, stored, content) : _cache.SaveToCache(file, stored, content)))
        {
            HandleFailure(new MessageFallbackData($"The pack {pack.PackId} could not be saved."));
            return;
        }
        IsLoading = false;
        _downloadedPacks.Add(pack.PackId);
        LiveOpsAnalytics.LiveOpsPackageDownloadSuccess(job, pack, url, GetAvailableSpace());
        job.Packages.Remove(pack);
        if (pack.ResourceType == LiveOpsResourceType.Banner && !job.IsReadyToShow)
        {
            job.IsReadyToShow = true;
            ReadyToShow?.Invoke(job);
        }
        if (job.Next == null)
        {
            _queue.Remove(job);
            job.IsReadyToShow = true;
            OnDownloadEventDepsSuccess(job);
        }
        StartDownload();
    }

    private void HandleFailure(IFallbackData failure)
    {
        IsLoading = false;
        if (_current is not { } job) return;
        // A new list of events has been loaded in the meantime, and this pack is no longer needed.
        if (!_queue.Contains(job)) StartDownload();
        else OnDownloadEventDepsFailed(job, failure);
    }
}
