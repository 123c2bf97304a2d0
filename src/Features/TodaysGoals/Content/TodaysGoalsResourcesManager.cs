using System.Globalization;

namespace Twinsight.TodaysGoals;

/// <summary>Downloads the balance and the packs of secret levels, and reads the versions that are in use.</summary>
/// <remarks>New versions are downloaded immediately, but used only after a later start, so that nothing changes while the player is in the game.</remarks>
/// <param name="hasTodaysGoals">Returns whether the goals of the current day have been selected.</param>
public sealed class TodaysGoalsResourcesManager(
    TodaysGoalsBackendApi backendApi,
    TodaysGoalsCacheManager cacheManager,
    IDataProvider dataProvider,
    TodaysGoalsTimeController timeController,
    TodaysGoalsAnalytics analytics,
    Func<int> getActualSequence,
    Func<bool> hasTodaysGoals)
{
    private const string Key = "TodaysGoalsResourceManager.Data";

    // The pack to request if the server doesn't know the player's current one.
    private const int FirstPack = 1;

    // The delays before the second, third and fourth attempt of a step, in seconds. After that, the step is not repeated until the next start.
    private static readonly double[] RetryDelays = [30, 60, 120];

    private readonly QvrResourceManager _packages = new();
    private readonly Dictionary<ContentUpdateStep, int> _failures = [];
    private ResourceManagerData _data = new();
    private Routine? _balanceDownload, _packsDownload;
    private bool _isCdnKnown, _isBalanceKnown, _arePacksKnown;

    /// <summary>Raised when a balance is available, possibly still the previous one.</summary>
    public event Action? BalanceLoaded;

    /// <summary>Raised when all packs of the list have been downloaded.</summary>
    public event Action? PackagesLoaded;

    /// <summary>Raised when earlier downloads come into use.</summary>
    public event Action? ApplyUpdates;

    /// <summary>Raised when the server has more packs than before. The downloads then wait until the list is requested again.</summary>
    public event Action<TodaysGoalsBackendContentModel>? PackagesMaxSequenceChanged;

    /// <summary>The list of packs that is in use.</summary>
    public TodaysGoalsBackendContentModel? Packages => _data.Packages;

    public bool IsBalancePackageExist { get; private set; }

    public bool IsActualLevelPackageExist { get; private set; }

    public void Initialize()
    {
        _data = dataProvider.GetValue(Key, new ResourceManagerData());
        ApplyDownloadedUpdates();
        IsBalancePackageExist = _data.Balance != null && cacheManager.IsBalanceExist();
        // The list may be older than the player's current pack, and its first pack may already be completed.
        if (_data.Packages?.content is [var first, ..] packs)
            UpdateActualPackageExistFlag((packs.FirstOrDefault(pack => pack.sequence == getActualSequence()) ?? first).sequence);
        RequestCdn();
        RequestBalance();
        RequestPackages(getActualSequence());
        DownloadBalance();
        DownloadPackages();
    }

    /// <summary>Requests the list of packs from the given number on, and downloads them.</summary>
    public void UpdatedPackagesContentList(int sequence)
    {
        _packsDownload?.Stop();
        RequestPackages(sequence);
        DownloadPackages();
    }

    /// <summary>Discards the known lists and requests a new one, after progress was taken over from another device.</summary>
    public void DownloadAndApplyPackagesAfterSync(int sequence)
    {
        (_data.Packages, _data.ApiPackages, _data.PackagesHash, _data.ApiPackagesHash) = (null, null, "", "");
        UpdatedPackagesContentList(sequence);
    }

    /// <summary>Starts to use the server's latest list if it has a later pack and the next one is on disk; returns whether it did.</summary>
    public bool TrySwitchToLatestPackages(int sequence)
    {
        var next = _data.ApiPackages?.content?.FirstOrDefault(pack => pack.sequence > sequence);
        if (next == null || !cacheManager.IsPackageExist(next.sequence)) return false;
        (_data.Packages, _data.PackagesHash) = (_data.ApiPackages, _data.ApiPackagesHash);
        Save();
        return true;
    }

    public bool UpdateActualPackageExistFlag(int sequence) => IsActualLevelPackageExist = cacheManager.IsPackageExist(sequence);

    /// <summary>Deletes an invalid balance, so that it is downloaded again at the next start.</summary>
    public void DeleteBalance() => cacheManager.DeleteBalance();

    public void DeleteContentPackage(int sequence) => cacheManager.DeletePackage(sequence);

    /// <summary>Returns a document of the balance; empty when it is missing.</summary>
    public string GetBalancePackageFile(BalancePackageFiles file) => Read(cacheManager.BalanceFile, file.ToString());

    /// <summary>Returns the list of levels in a pack; empty when it is missing.</summary>
    public string GetLevelPackageFile(TodaysGoalsBackendContent pack) => Read(cacheManager.FileOf(pack.sequence), "Content");

    private string Read(string? package, string document) => package != null ? _packages.GetResourceString(package, document) : "";

    private void ApplyDownloadedUpdates()
    {
        // With other numbers, goals that the player has already reached could become unreached.
        if (hasTodaysGoals()) return;
        cacheManager.ApplyUpdates();
        if (_data.ApiBalance is { } balance && (_data.Balance == null || cacheManager.HasVersion(balance)))
            (_data.Balance, _data.BalanceHash) = (balance, _data.ApiBalanceHash);
        if (_data.ApiPackages is { content: { Count: > 0 } packs } list)
        {
            // Packs that have not been downloaded yet can't be used.
            var usable = packs.Select(
                pack => cacheManager.HasVersion(pack) ? pack : _data.Packages?.content?.FirstOrDefault(old => old.sequence == pack.sequence) ?? pack).ToArray();
            if (_data.Packages == null || cacheManager.IsPackageExist(usable[0].sequence))
                (_data.Packages, _data.PackagesHash) = (list with { content = usable }, _data.ApiPackagesHash);
        }
        Save();
        ApplyUpdates?.Invoke();
    }

    private void RequestCdn()
    {
        _isCdnKnown = false;
        backendApi.RequestCdn(_ => OnError(ContentUpdateStep.Cdn), (addresses, tag) =>
        {
            _isCdnKnown = true;
            if (addresses == null) return;
            (_data.Cdn, _data.CdnHash) = (addresses, tag);
            Save();
        });
    }

    private void RequestBalance()
    {
        _isBalanceKnown = false;
        backendApi.RequestBalance(_data.BalanceHash, failure =>
        {
            analytics.SendRequestFinished("", TodaysGoalsContentType.balance, false, GetErrorString(failure));
            OnError(ContentUpdateStep.BalanceRequest);
        }, (balance, tag) =>
        {
            _isBalanceKnown = true;
            if (balance == null || IsKnown(tag, _data.BalanceHash, _data.ApiBalanceHash)) return;
            if (_data.Balance == null) (_data.Balance, _data.BalanceHash) = (balance, tag);
            (_data.ApiBalance, _data.ApiBalanceHash) = (balance, tag);
            analytics.SendRequestFinished("", TodaysGoalsContentType.balance, true, "");
            Save();
        });
    }

    private void RequestPackages(int sequence)
    {
        _arePacksKnown = false;
        backendApi.RequestPackages(sequence, _data.ApiPackagesHash, failure =>
        {
            analytics.SendRequestFinished(Text(sequence), TodaysGoalsContentType.levels, false, GetErrorString(failure));
            if (failure is ServerFallbackData { ServerCode: >= 400 and < 500 } && sequence != FirstPack) RequestPackages(FirstPack);
            else OnError(ContentUpdateStep.PackagesRequest);
        }, (packs, tag) =>
        {
            if (packs is { content: not { Count: > 0 } } && sequence != FirstPack)
            {
                RequestPackages(FirstPack);
                return;
            }
            if (packs == null || IsKnown(tag, _data.PackagesHash, _data.ApiPackagesHash))
            {
                // The list that is in use is needed again when its packs are repeated.
                if (packs != null) (_data.ApiPackages, _data.ApiPackagesHash) = (packs, tag);
                _arePacksKnown = true;
                return;
            }
            bool hasGrown = _data.ApiPackages is { } before && before.max_sequence < packs.max_sequence;
            if (_data.Packages == null) (_data.Packages, _data.PackagesHash) = (packs, tag);
            (_data.ApiPackages, _data.ApiPackagesHash) = (packs, tag);
            analytics.SendRequestFinished(string.Join(',', packs.content?.Select(pack => Text(pack.sequence)) ?? []), TodaysGoalsContentType.levels, true, "");
            Save();
            // If the player has no pack to play, the downloads must not wait.
            _arePacksKnown = !hasGrown || !IsActualLevelPackageExist;
            if (hasGrown) PackagesMaxSequenceChanged?.Invoke(packs);
        });
    }

    private static bool IsKnown(string tag, params ReadOnlySpan<string> known) => tag.Length > 0 && known.Contains(tag);

    private void DownloadBalance() => _balanceDownload = timeController.Run(DownloadingBalance());

    private void DownloadPackages() => _packsDownload = timeController.Run(DownloadingPackages());

    private IEnumerator<Wait> DownloadingBalance()
    {
        yield return Wait.Until(() => _isCdnKnown && _isBalanceKnown);
        if (_data.ApiBalance is not { } balance || _data.Cdn is not { } cdn)
        {
            OnError(ContentUpdateStep.BalancePackage);
            yield break;
        }
        bool hasFailed = false;
        using var load = cacheManager.LoadBalancePackage(balance, cdn, failure =>
        {
            hasFailed = true;
            analytics.SendDownloadPackFinished("", TodaysGoalsContentType.balance, false, GetErrorString(failure.InternalFallBackData));
        }, () => analytics.SendDownloadPackFinished("", TodaysGoalsContentType.balance, true, ""));
        while (load.MoveNext()) yield return load.Current;
        if (hasFailed)
        {
            OnError(ContentUpdateStep.BalancePackage);
            yield break;
        }
        // Reading the balance takes half a frame.
        yield return Wait.IfFrameIsFull;
        IsBalancePackageExist = true;
        BalanceLoaded?.Invoke();
    }

    private IEnumerator<Wait> DownloadingPackages()
    {
        yield return Wait.Until(() => _isCdnKnown && _arePacksKnown);
        if (_data.ApiPackages?.content is not { } packs || _data.Cdn is not { } cdn)
        {
            OnError(ContentUpdateStep.Packages);
            yield break;
        }
        bool hasFailed = false;
        foreach (var pack in packs)
        {
            string id = Text(pack.sequence);
            using var load = cacheManager.LoadContentPackage(pack, cdn, failure =>
            {
                hasFailed = true;
                analytics.SendDownloadPackFinished(id, TodaysGoalsContentType.levels, false, GetErrorString(failure.InternalFallBackData));
            }, () => analytics.SendDownloadPackFinished(id, TodaysGoalsContentType.levels, true, ""));
            while (load.MoveNext()) yield return load.Current;
        }
        if (hasFailed)
        {
            OnError(ContentUpdateStep.Packages);
            yield break;
        }
        if (_data.Packages?.content?.Any(pack => cacheManager.IsPackageExist(pack.sequence)) != true)
        {
            // No pack of the list in use is on disk, so use the latest list.
            (_data.Packages, _data.PackagesHash) = (_data.ApiPackages, _data.ApiPackagesHash);
            Save();
        }
        IsActualLevelPackageExist = true;
        PackagesLoaded?.Invoke();
    }

    private void OnError(ContentUpdateStep step)
    {
        int tries = _failures[step] = _failures.GetValueOrDefault(step) + 1;
        EDebug.LogD(TodaysGoalsController.LogTag, $"{step} has failed, attempt {tries} of {RetryDelays.Length + 1}");
        if (tries <= RetryDelays.Length) timeController.Run(RetryStep(step, RetryDelays[tries - 1]));
    }

    private IEnumerator<Wait> RetryStep(ContentUpdateStep step, double delay)
    {
        yield return Wait.RealSeconds(delay);
        switch (step)
        {
            case ContentUpdateStep.Cdn: RequestCdn(); break;
            case ContentUpdateStep.BalanceRequest: RequestBalance(); break;
            case ContentUpdateStep.PackagesRequest: RequestPackages(getActualSequence()); break;
            case ContentUpdateStep.BalancePackage:
                _balanceDownload?.Stop();
                DownloadBalance();
                break;
            case ContentUpdateStep.Packages:
                _packsDownload?.Stop();
                DownloadPackages();
                break;
        }
    }

    private static string GetErrorString(IFallbackData failure) => failure switch
    {
        ServerFallbackData { Message: var text } when text.Contains("Request timeout") => "timeout",
        ServerFallbackData { Message: var text } when text.Contains("Cannot connect to destination host") => "no_internet",
        ServerFallbackData server => Text(server.ServerCode),
        _ => Text(failure.Code),
    };

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    private void Save() => dataProvider.SetValue(Key, _data);

    private enum ContentUpdateStep { Cdn, BalanceRequest, BalancePackage, PackagesRequest, Packages }
}

/// <summary>The documents in a balance package, by name.</summary>
public enum BalancePackageFiles { Balance, Sequence, Settings }

/// <summary>The saved answers of the server: those in use, and the latest ones, whose names start with Api.</summary>
internal sealed class ResourceManagerData
{
    public string CdnHash { get; set; } = "";

    /// <summary>The download servers, in the order in which they are tried.</summary>
    public IReadOnlyList<string>? Cdn { get; set; }

    public string BalanceHash { get; set; } = "";

    public string PackagesHash { get; set; } = "";

    public TodaysGoalsBackendBalanceModel? Balance { get; set; }

    public TodaysGoalsBackendContentModel? Packages { get; set; }

    public string ApiBalanceHash { get; set; } = "";

    public string ApiPackagesHash { get; set; } = "";

    public TodaysGoalsBackendBalanceModel? ApiBalance { get; set; }

    public TodaysGoalsBackendContentModel? ApiPackages { get; set; }
}
