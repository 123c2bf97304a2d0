namespace Twinsight.TodaysGoals;

/// <summary>Fetches the packages of the goals. One that replaces another waits beside it until <see cref="ApplyUpdates"/>.</summary>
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

    /// <summary>Raised with the number of a pack of levels that can be read from now on.</summary>
    public event Action<int>? LevelPackageSaved;

    /// <summary>Where the balance lies that is in use, which need not be the last one that the server has named.</summary>
    public string? BalanceFile => _packages.GetFileOf(GoalPackages.Balance);

    /// <summary>The same for a pack of levels, by its number.</summary>
    public string? FileOf(int sequence) => _packages.GetFileOf(GoalPackages.NameOf(sequence));

    public bool IsBalanceExist() => _packages.Find(GoalPackages.Balance) != null;

    public bool IsPackageExist(int sequence) => _packages.Find(GoalPackages.NameOf(sequence)) != null;

    /// <summary>Whether exactly this version lies in its place.</summary>
    public bool Holds(TodaysGoalsBackendBalanceModel balance) => _packages.Find(GoalPackages.Balance) == Package(balance.url, balance.updated_at);

    /// <inheritdoc cref="Holds(TodaysGoalsBackendBalanceModel)"/>
    public bool Holds(TodaysGoalsBackendContent pack) => _packages.Find(GoalPackages.NameOf(pack.sequence)) == Package(pack.url, pack.updated_at);

    /// <summary>Fetches a balance from the first server that has it. Neither callback comes when it is there already.</summary>
    public IEnumerator<Wait> LoadBalancePackage(
        TodaysGoalsBackendBalanceModel balance, IReadOnlyList<string> cdn, Action<PackageFallbackData> onError, Action onComplete)
    {
        var wanted = Package(balance.url, balance.updated_at);
        return Holds(balance) || _packages.FindUpdate(GoalPackages.Balance) == wanted
            ? Nothing()
            : Load(GoalPackages.Balance, wanted, cdn, NoPathCode, NoCdnCode, onError, onComplete);
    }

    /// <inheritdoc cref="LoadBalancePackage"/>
    public IEnumerator<Wait> LoadContentPackage(
        TodaysGoalsBackendContent pack, IReadOnlyList<string> cdn, Action<PackageFallbackData> onError, Action onComplete)
    {
        string name = GoalPackages.NameOf(pack.sequence);
        return Holds(pack) || _packages.FindUpdate(name) != null
            ? Nothing()
            : Load(name, Package(pack.url, pack.updated_at), cdn, NoPackPathCode, 0, onError, onComplete);
    }

    /// <summary>Puts what was fetched meanwhile into the place of the old packages. What can't be moved now waits on, and its old package stays.</summary>
    public void ApplyUpdates() => _packages.ApplyUpdates();

    /// <summary>Deletes the balance, so that it is fetched anew.</summary>
    public void DeleteBalance() => _packages.RemoveFromCache(GoalPackages.Balance);

    /// <summary>Deletes a pack of levels and what was to replace it.</summary>
    public void DeletePackage(int sequence)
    {
        _packages.RemoveUpdate(GoalPackages.NameOf(sequence));
        _packages.RemoveFromCache(GoalPackages.NameOf(sequence));
    }

    private static IEnumerator<Wait> Nothing()
    {
        yield break;
    }

    // The server may have left out either.
    private static CachedPackage Package(string? url, string? version) => new(url ?? "", version ?? "");

    private IEnumerator<Wait> Load(string name, CachedPackage wanted, IReadOnlyList<string> cdn, int noPathCode, int noCdnCode,
        Action<PackageFallbackData> onError, Action onComplete)
    {
        var failure = new ServerFallbackData { Message = "no_cdn", ServerCode = noCdnCode };
        if (wanted.Path.Length == 0) (failure.Message, failure.ServerCode, cdn) = ("", noPathCode, []);
        else if (!_packages.CanKeep(wanted))
        {
            Log.Warn($"The package '{wanted.Path}' of today's goals would lie outside their folder; it is not loaded.");
            (failure.Message, cdn) = ("unsafe_path", []);
        }
        else
        {
            foreach (string address in cdn)
            {
                string url = TodaysGoalsBackendApi.Join(address, wanted.Path);
                HttpAnswer? answer = null;
                var request = ServerQuestion.Send(url, _settings.RequestTimeoutContent, [ServerQuestion.KeepAlive(_settings.RequestTimeoutContent)],
                    a => answer = a);
                try
                {
                    yield return Wait.Until(() => answer != null);
                }
                finally
                {
                    // Whoever no longer waits for it needs it no longer.
                    request?.Abort();
                }
                if (answer == null) continue;
                failure = TodaysGoalsBackendApi.FailureOf(url, answer);
                if (!answer.Succeeded) continue;
                // What is cut, or a page of the network that wants a login first, would lie there for good.
                if (!_reader.IsWhole(answer.Body))
                {
                    failure.Message = "It is no whole package.";
                    continue;
                }
                bool isNew = _packages.Find(name) == null;
                if (!(isNew ? _packages.SaveToCache(name, wanted, answer.Body) : _packages.AddToUpdate(name, wanted, answer.Body)))
                {
                    failure.Message = "It can't be kept.";
                    continue;
                }
                onComplete();
                yield break;
            }
        }
        onError(new PackageFallbackData(wanted.Path, failure));
    }
}

/// <summary>A package could not be had from any server.</summary>
/// <param name="Id">Its path on the servers.</param>
/// <param name="InternalFallBackData">What went wrong at the last of them.</param>
public sealed record PackageFallbackData(string Id, ServerFallbackData InternalFallBackData) : IFallbackData
{
    public int Code => 0;
}
