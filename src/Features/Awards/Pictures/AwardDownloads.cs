namespace Twinsight.Awards;

/// <summary>Downloads the picture packages of live event awards in small batches, and retries failed downloads.</summary>
/// <remarks>
/// An award is queued first. It is in progress from its request until its package is stored
/// or the last retry has failed. The next batch starts when nothing is in progress.
/// </remarks>
internal sealed class AwardDownloads(AwardsManagerSettings settings, BackEndApi server, AwardPackages packages, IQuorUtils device)
{
    private readonly List<string> _waiting = [], _loading = [];
    private readonly List<Tween> _retries = [];
    // The download server for packages; requested once.
    private string _cdn = "";
    private bool _isCdnRequested;
    // Incremented by Stop. Requests that were sent before the last stop are not retried.
    private int _stopCount;

    /// <summary>Raised when a package has been stored on disk.</summary>
    public event Action<AwardsGraphicPackage>? PackageStored;

    /// <summary>Raised with an award's id when an attempt to load its picture has failed.</summary>
    public event Action<string>? Failed;

    public bool IsQueuedOrLoading(string award) => _loading.Contains(award) || _waiting.Contains(award);

    public void Load(IEnumerable<string> awards)
    {
        foreach (string award in awards)
            if (!IsQueuedOrLoading(award)) _waiting.Add(award);
        RequestAwardsDownloading();
    }

    /// <summary>Clears the queue and cancels all retries.</summary>
    public void Stop()
    {
        _stopCount++;
        foreach (var retry in _retries) retry.Stop();
        _retries.Clear();
        _loading.Clear();
        _waiting.Clear();
        _isCdnRequested = false;
    }

    private void RequestAwardsDownloading()
    {
        if (_loading.Count > 0 || _waiting.Count == 0) return;
        if (_cdn.Length == 0)
        {
            if (_isCdnRequested) return;
            _isCdnRequested = true;
            RequestCdn(attempt: 0);
            return;
        }
        int count = Math.Min(settings.LiveOpsAwardsLimit, _waiting.Count);
        List<string> awards = _waiting.GetRange(0, count);
        _waiting.RemoveRange(0, count);
        _loading.AddRange(awards);
        RequestAwardsCatalog(awards, attempt: 0);
    }

    private void RequestCdn(int attempt)
    {
        int stops = _stopCount;
        server.RequestConfig<CdnResponse>(settings.GetCdnUrl(), Fail, answer =>
        {
            if (answer.content?.api is not [{ Length: > 0 } cdn, ..])
            {
                Fail(new AwardsConfigFallbackData { Url = settings.GetCdnUrl(), Message = "The answer contains no address." });
                return;
            }
            (_cdn, _isCdnRequested) = (cdn, false);
            RequestAwardsDownloading();
        });

        void Fail(IFallbackData failure)
        {
            if (attempt == 0) Analytics.DownloadError(failure);
            if (stops != _stopCount) return;
            if (attempt < settings.RequestDelays.Count)
            {
                Retry(attempt, () => RequestCdn(attempt + 1));
                return;
            }
            _isCdnRequested = false;
            List<string> awards = [.. _waiting];
            _waiting.Clear();
            foreach (string award in awards) Failed?.Invoke(award);
        }
    }

    private void RequestAwardsCatalog(List<string> awards, int attempt)
    {
        int stops = _stopCount;
        server.RequestConfig<AwardsGraphicCatalog>(settings.GetConfigUrl() + string.Join(',', awards), Fail, answer =>
        {
            var found = answer.content ?? [];
            // An award that the server doesn't know must not block the others.
            foreach (string award in awards)
                if (!found.Exists(package => ContainsAward(package, award)) && _loading.Remove(award)) Failed?.Invoke(award);
            foreach (var package in found) RequestAwardsQvrPack(package, attempt: 0);
            RequestAwardsDownloading();
        });

        void Fail(IFallbackData failure)
        {
            if (attempt == 0) Analytics.DownloadError(failure);
            if (stops != _stopCount) return;
            bool isLast = attempt == settings.RequestDelays.Count;
            if (isLast) _loading.RemoveAll(awards.Contains);
            foreach (string award in awards) Failed?.Invoke(award);
            if (isLast) RequestAwardsDownloading();
            else Retry(attempt, () => RequestAwardsCatalog(awards, attempt + 1));
        }
    }

    private void RequestAwardsQvrPack(AwardsGraphicPackage package, int attempt)
    {
        int stops = _stopCount;
        string url = $"{_cdn.TrimEnd('/')}/{package.url.TrimStart('/')}";
        server.RequestResource(url, (answer, seconds) =>
        {
            if (stops != _stopCount) return;
            if (!answer.Succeeded) Fail(answer.Error);
            else if (answer.Body.Length == 0) Fail("The package is empty.");
            else packages.SaveAwardsComboQvr(package, answer.Body, failure =>
            {
                if (failure != null)
                {
                    Fail(failure.Message);
                    return;
                }
                if (attempt > 0) Analytics.DownloadSuccess(package.id, seconds, device.GetAvailableDiskMemoryBytes());
                Leave();
                PackageStored?.Invoke(package);
                RequestAwardsDownloading();
            });

            void Fail(string message)
            {
                if (attempt == 0) Analytics.DownloadError(
                    new AwardsPackageFallbackData { Id = package.id, Message = message, Url = url, ServerCode = answer.Status, Time1s = seconds });
                List<string> awards = _loading.FindAll(award => ContainsAward(package, award));
                // Package downloads skip the first delay, so they have one retry fewer than other requests.
                bool isLast = attempt + 1 >= settings.RequestDelays.Count;
                if (isLast) Leave();
                foreach (string award in awards) Failed?.Invoke(award);
                if (isLast) RequestAwardsDownloading();
                else Retry(attempt + 1, () => RequestAwardsQvrPack(package, attempt + 1));
            }
        });

        void Leave()
        {
            foreach (var item in package.awards)
                if (!_loading.Remove(item.id)) _waiting.Remove(item.id);
        }
    }

    private void Retry(int delay, Action action)
    {
        _retries.RemoveAll(static retry => !retry.IsActive);
        _retries.Add(Tween.Call(settings.RequestDelays[delay], action).InRealTime());
    }

    private static bool ContainsAward(AwardsGraphicPackage package, string award) => package.awards.Exists(item => item.id == award);
}
