using System.Globalization;

namespace Twinsight.TodaysGoals;

/// <summary>Keeps the balance and the secret levels up to date, and reads from what is in use today.</summary>
/// <remarks>What the server has new is fetched at once, and used from a later start on: nothing changes under the player's hands.</remarks>
public sealed class TodaysGoalsResourcesManager(
    TodaysGoalsDataController dataController,
    TodaysGoalsBackendApi backendApi,
    TodaysGoalsCacheManager cacheManager,
    IDataProvider dataProvider,
    TodaysGoalsTimeController timeController,
    TodaysGoalsAnalytics analytics,
    Func<int> getActualSequence)
{
    private const string Key = "TodaysGoalsResourceManager.Data";

    // Where to begin when the server does not know the pack that the player has come to.
    private const int FirstPack = 1;

    // Real seconds before the second, third and fourth try of a step. After that it rests until the next start.
    private static readonly double[] RetryDelays = [30, 60, 120];

    private readonly QvrResourceManager _reader = new();
    private readonly Dictionary<ContentUpdateStep, int> _failures = [];
    private ResourceManagerData _data = new();
    private Routine? _balanceDownload, _packsDownload;
    private bool _isCdnKnown, _isBalanceKnown, _arePacksKnown;

    /// <summary>Raised when a balance can be read, perhaps still the last one.</summary>
    public event Action? BalanceLoaded;

    /// <summary>Raised when all packs of the list are there.</summary>
    public event Action? PackagesLoaded;

    /// <summary>Raised when what was fetched before comes into use.</summary>
    public event Action? ApplyUpdates;

    /// <summary>Raised when the server has more packs than it had. The downloads then wait until somebody asks for a list again.</summary>
    public event Action<TodaysGoalsBackendContentModel>? PackagesMaxSequenceChanged;

    /// <summary>The list of packs that is in use.</summary>
    public TodaysGoalsBackendContentModel? Packages => _data.Packages;

    public bool IsBalancePackageExist { get; private set; }

    public bool IsActualLevelPackageExist { get; private set; }

    public void Initialize()
    {
        _data = dataProvider.GetValue(Key, new ResourceManagerData());
        UseWhatIsNew();
        IsBalancePackageExist = _data.Balance != null && cacheManager.IsBalanceExist();
        // The list may be older than the pack that the player has come to, and its first one used up.
        if (_data.Packages?.content is [var first, ..] packs)
            UpdateActualPackageExistFlag((packs.FirstOrDefault(pack => pack.sequence == getActualSequence()) ?? first).sequence);
        RequestCdn();
        RequestBalance();
        RequestPackages(getActualSequence());
        DownloadBalance();
        DownloadPackages();
    }

    /// <summary>Asks for the list of packs from another one on, and fetches them.</summary>
    public void UpdatedPackagesContentList(int sequence)
    {
        _packsDownload?.Stop();
        RequestPackages(sequence);
        DownloadPackages();
    }

    /// <summary>The same after another device has come further: what was known is of no use.</summary>
    public void DownloadAndApplyPackagesAfterSync(int sequence)
    {
        (_data.Packages, _data.ApiPackages, _data.PackagesHash, _data.ApiPackagesHash) = (null, null, "", "");
        UpdatedPackagesContentList(sequence);
    }

    /// <summary>Uses the server's last list from now on if it has a later pack, and the next one is there; whether it is so.</summary>
    public bool TakePackagesAfter(int sequence)
    {
        var next = _data.ApiPackages?.content?.FirstOrDefault(pack => pack.sequence > sequence);
        if (next == null || !cacheManager.IsPackageExist(next.sequence)) return false;
        (_data.Packages, _data.PackagesHash) = (_data.ApiPackages, _data.ApiPackagesHash);
        Save();
        return true;
    }

    public bool UpdateActualPackageExistFlag(int sequence) => IsActualLevelPackageExist = cacheManager.IsPackageExist(sequence);

    /// <summary>Fetches the balance anew with the next start, because it can't be used.</summary>
    public void DeleteBalance() => cacheManager.DeleteBalance();

    public void DeleteContentPackage(int sequence) => cacheManager.DeletePackage(sequence);

    /// <summary>A document of the balance; empty when it is missing.</summary>
    public string GetBalancePackageFile(BalancePackageFiles file) => Read(cacheManager.BalanceFile, file.ToString());

    /// <summary>The list of levels in a pack; empty when it is missing.</summary>
    public string GetLevelPackageFile(TodaysGoalsBackendContent pack) => Read(cacheManager.FileOf(pack.sequence), "Content");

    private string Read(string? package, string document) => package != null ? _reader.GetResourceString(package, document) : "";

    private void UseWhatIsNew()
    {
        // The goals of today were chosen already.
        if (dataController.Data.CalculateSegmentDate == timeController.TodayBinary) return;
        cacheManager.ApplyUpdates();
        if (_data.ApiBalance is { } balance && (_data.Balance == null || cacheManager.Holds(balance)))
            (_data.Balance, _data.BalanceHash) = (balance, _data.ApiBalanceHash);
        if (_data.ApiPackages is { content: { Count: > 0 } packs } list)
        {
            // What has not arrived yet can't be used yet.
            var usable = packs.Select(
                pack => cacheManager.Holds(pack) ? pack : _data.Packages?.content?.FirstOrDefault(old => old.sequence == pack.sequence) ?? pack).ToArray();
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
                // The list in use is wanted again when its packs are repeated.
                if (packs != null) (_data.ApiPackages, _data.ApiPackagesHash) = (packs, tag);
                _arePacksKnown = true;
                return;
            }
            bool hasGrown = _data.ApiPackages is { } before && before.max_sequence < packs.max_sequence;
            if (_data.Packages == null) (_data.Packages, _data.PackagesHash) = (packs, tag);
            (_data.ApiPackages, _data.ApiPackagesHash) = (packs, tag);
            analytics.SendRequestFinished(string.Join(',', packs.content?.Select(pack => Text(pack.sequence)) ?? []), TodaysGoalsContentType.levels, true, "");
            Save();
            // Whoever has no pack to play can't wait for that.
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
        // To read it takes half a frame.
        yield return Wait.Room;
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
            // Nothing came of what was to be used.
            (_data.Packages, _data.PackagesHash) = (_data.ApiPackages, _data.ApiPackagesHash);
            Save();
        }
        IsActualLevelPackageExist = true;
        PackagesLoaded?.Invoke();
    }

    private void OnError(ContentUpdateStep step)
    {
        int tries = _failures[step] = _failures.GetValueOrDefault(step) + 1;
        EDebug.LogD(TodaysGoalsController.LogTag, $"{step} has failed, {tries} of {RetryDelays.Length + 1} tries");
        if (tries <= RetryDelays.Length) timeController.Run(TryAgain(step, RetryDelays[tries - 1]));
    }

    private IEnumerator<Wait> TryAgain(ContentUpdateStep step, double delay)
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

/// <summary>The documents of a balance, by their names in its package.</summary>
public enum BalancePackageFiles { Balance, Sequence, Settings }

/// <summary>What the server has said, as it is saved: what is in use, and what it said last.</summary>
internal sealed class ResourceManagerData
{
    public string CdnHash { get; set; } = "";

    /// <summary>The file servers, in the order in which they are tried.</summary>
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
