namespace Twinsight.TodaysGoals;

/// <summary>Downloads and stores the packages of the goals. An update doesn't replace the old version until <see cref="ApplyUpdates"/> is called.</summary>
public sealed class TodaysGoalsCacheManager
{
    private const int NoPathCode = 1001, NoPackPathCode = 200, NoCdnCode = 1001;

    private readonly QvrResourceManager _reader = new();
    private readonly TodaysGoalsSettings _settings;
    private readonly CacheManager _packages;

    public TodaysGoalsCacheManager(IDataProvider dataProvider, TodaysGoalsSettings settings)
    {
        _settings = settings;
        _packages = GoalPackages.Open(Path.Combine(App.Current.Files.DataFolder, "Quorvane", "todaysgoals"), dataProvider);
        _packages.Stored += name =>
        {
            if (GoalPackages.NumberOf(name) is { } sequence) LevelPackageSaved?.Invoke(sequence);
        };
    }

    /// <summary>Raised with the number of a level pack when a new version of it has come into use.</summary>
    public event Action<int>? LevelPackageSaved;

    /// <summary>The file of the balance package in use, which may be older than the server's latest version; null when there is none.</summary>
    public string? BalanceFile => _packages.GetFileOf(GoalPackages.Balance);

    /// <summary>Returns the file of a level pack by its number; null when there is none.</summary>
    public string? FileOf(int sequence) => _packages.GetFileOf(GoalPackages.NameOf(sequence));

    public bool IsBalanceExist() => _packages.Find(GoalPackages.Balance) != null;

    public bool IsPackageExist(int sequence) => _packages.Find(GoalPackages.NameOf(sequence)) != null;

    /// <summary>Whether exactly this version of the package is in use.</summary>
    public bool HasVersion(TodaysGoalsBackendBalanceModel balance) => _packages.Find(GoalPackages.Balance) == Package(balance.url, balance.updated_at);

    /// <inheritdoc cref="HasVersion(TodaysGoalsBackendBalanceModel)"/>
    public bool HasVersion(TodaysGoalsBackendContent pack) => _packages.Find(GoalPackages.NameOf(pack.sequence)) == Package(pack.url, pack.updated_at);

    /// <summary>Downloads a package from the first server that has it. If it is already on disk, neither callback runs.</summary>
    public IEnumerator<Wait> LoadBalancePackage(
        TodaysGoalsBackendBalanceModel balance, IReadOnlyList<string> cdn, Action<PackageFallbackData> onError, Action onComplete)
    {
        var wanted = Package(balance.url, balance.updated_at);
        // An update comes into use only on another day, so it can't replace a missing package.
        return HasVersion(balance) || (IsBalanceExist() && _packages.FindUpdate(GoalPackages.Balance) == wanted)
            ? Nothing()
            : Load(GoalPackages.Balance, wanted, cdn, NoPathCode, NoCdnCode, onError, onComplete);
    }

    /// <inheritdoc cref="LoadBalancePackage"/>
    public IEnumerator<Wait> LoadContentPackage(
        TodaysGoalsBackendContent pack, IReadOnlyList<string> cdn, Action<PackageFallbackData> onError, Action onComplete)
    {
        string name = GoalPackages.NameOf(pack.sequence);
        return HasVersion(pack) || (IsPackageExist(pack.sequence) && _packages.FindUpdate(name) != null)
            ? Nothing()
            : Load(name, Package(pack.url, pack.updated_at), cdn, NoPackPathCode, 0, onError, onComplete);
    }

    /// <summary>Replaces packages by their downloaded updates. An update that can't be moved now is kept for later.</summary>
    public void ApplyUpdates() => _packages.ApplyUpdates();

    /// <summary>Deletes the balance package, so that it is downloaded again.</summary>
    public void DeleteBalance() => _packages.RemoveFromCache(GoalPackages.Balance);

    /// <summary>Deletes a level pack and its update.</summary>
    public void DeletePackage(int sequence)
    {
        _packages.RemoveUpdate(GoalPackages.NameOf(sequence));
        _packages.RemoveFromCache(GoalPackages.NameOf(sequence));
    }

    private static IEnumerator<Wait> Nothing()
    {
        yield break;
    }

    // Both values may be missing in the server's answer.
    private static CachedPackage Package(string? url, string? version) => new(url ?? "", version ?? "");

    private IEnumerator<Wait> Load(string name, CachedPackage wanted, IReadOnlyList<string> cdn, int noPathCode, int noCdnCode,
        Action<PackageFallbackData> onError, Action onComplete)
    {
        var failure = new ServerFallbackData { Message = "no_cdn", ServerCode = noCdnCode };
        if (wanted.Path.Length == 0) (failure.Message, failure.ServerCode, cdn) = ("", noPathCode, []);
        else if (!_packages.HasValidPaths(wanted))
        {
            Log.Warn($"The package '{wanted.Path}' of today's goals has a path outside their folder; it is not downloaded.");
            (failure.Message, cdn) = ("unsafe_path", []);
        }
        else
        {
            foreach (string address in cdn)
            {
                string url = TodaysGoalsBackendApi.Join(address, wanted.Path);
                HttpAnswer? answer = null;
                var request = ServerRequests.Send(url, _settings.RequestTimeoutContent, [ServerRequests.CreateKeepAliveHeader(_settings.RequestTimeoutContent)],
                    a => answer = a);
                try
                {
                    yield return Wait.Until(() => answer != null);
                }
                finally
                {
                    // If the routine was stopped, the download is no longer needed.
                    request?.Abort();
                }
                if (answer == null) continue;
                failure = TodaysGoalsBackendApi.CreateFailure(url, answer);
                if (!answer.Succeeded) continue;
                // Don't store incomplete files, or the login page of a public network.
                if (!_reader.IsIntact(answer.Body))
                {
                    failure.Message = "The package is incomplete.";
                    continue;
                }
                bool isNew = _packages.Find(name) == null;
                if (!(isNew ? _packages.SaveToCache(name, wanted, answer.Body) : _packages.AddToUpdate(name, wanted, answer.Body)))
                {
                    failure.Message = "The package can't be saved.";
                    continue;
                }
                onComplete();
                yield break;
            }
        }
        onError(new PackageFallbackData(wanted.Path, failure));
    }
}

/// <summary>The error when no server could provide a package.</summary>
/// <param name="Id">The path of the package on the servers.</param>
/// <param name="InternalFallBackData">The error of the last server.</param>
public sealed record PackageFallbackData(string Id, ServerFallbackData InternalFallBackData) : IFallbackData
{
    public int Code => 0;
}
