namespace Twinsight.TodaysGoals;

/// <summary>Fetches packages and keeps them on the disk. One that replaces another lies beside it until <see cref="ApplyUpdates"/>.</summary>
/// <remarks>Paths and versions come from a server. One that leads out of the packages' folder counts as a failed package.</remarks>
public sealed class TodaysGoalsCacheManager(IDataProvider dataProvider, TodaysGoalsSettings settings)
{
    private const string Key = "TodaysGoalsCacheManager.Data";
    private const int NoPathCode = 1001, NoPackPathCode = 200, NoCdnCode = 1001;

    private readonly QvrResourceManager _reader = new();
    private readonly string _root = Path.Combine(App.Current.Files.DataFolder, "Quorvane", "todaysgoals");
    private CacheManagerData _data = new();

    /// <summary>Raised with the number of a pack of levels that can be read from now on.</summary>
    public event Action<int>? LevelPackageSaved;

    public void Initialize()
    {
        _data = dataProvider.GetValue(Key, new CacheManagerData());
        // a damaged record may have a null anywhere
        if (_data is
            { BalancePackageVersion: not null, BalancePackageToUpdate: not null, ContentPackagesVersions: { } packs, ContentPackagesToUpdates: { } updates }
            && !packs.ContainsValue(null!) && !updates.ContainsValue(null!)) return;
        _data = new CacheManagerData();
        SaveData();
    }

    /// <summary>Where the balance lies that is in use, which need not be the last one that the server has named.</summary>
    public string? BalanceFile => GetFilePath(_data.BalancePackageVersion.Key);

    /// <summary>The same for a pack of levels, by its number.</summary>
    public string? FileOf(int sequence) => _data.ContentPackagesVersions.TryGetValue(sequence, out var stored) ? GetFilePath(stored.Key) : null;

    public bool IsBalanceExist() => IsFileExists(_data.BalancePackageVersion.Key);

    public bool IsPackageExist(int sequence) => _data.ContentPackagesVersions.TryGetValue(sequence, out var stored) && IsFileExists(stored.Key);

    /// <summary>Whether exactly this version lies in its place.</summary>
    public bool Holds(TodaysGoalsBackendBalanceModel balance) =>
        IsBalanceExist() && _data.BalancePackageVersion == new PackVersion(balance.url, balance.updated_at);

    /// <inheritdoc cref="Holds(TodaysGoalsBackendBalanceModel)"/>
    public bool Holds(TodaysGoalsBackendContent pack) =>
        IsPackageExist(pack.sequence) && _data.ContentPackagesVersions[pack.sequence] == new PackVersion(pack.url, pack.updated_at);

    /// <summary>Fetches a balance from the first server that has it. Neither callback comes when it is there already.</summary>
    public IEnumerator<Wait> LoadBalancePackage(
        TodaysGoalsBackendBalanceModel balance, IReadOnlyList<string> cdn, Action<PackageFallbackData> onError, Action onComplete)
    {
        var wanted = new PackVersion(balance.url, balance.updated_at);
        var waiting = _data.BalancePackageToUpdate;
        if (Holds(balance) || waiting.IsFor(wanted) && IsFileExists(waiting.NewPackPathWithVersion)) return Nothing();
        var update = IsBalanceExist() ? PackToUpdate.Of(_data.BalancePackageVersion, wanted) : null;
        return Load(wanted, update, cdn, NoPathCode, NoCdnCode, onError, onComplete, () =>
        {
            if (update != null) _data.BalancePackageToUpdate = update;
            else _data.BalancePackageVersion = wanted;
        });
    }

    /// <inheritdoc cref="LoadBalancePackage"/>
    public IEnumerator<Wait> LoadContentPackage(
        TodaysGoalsBackendContent pack, IReadOnlyList<string> cdn, Action<PackageFallbackData> onError, Action onComplete)
    {
        var wanted = new PackVersion(pack.url, pack.updated_at);
        if (Holds(pack) || _data.ContentPackagesToUpdates.ContainsKey(pack.sequence)) return Nothing();
        var update = IsPackageExist(pack.sequence) ? PackToUpdate.Of(_data.ContentPackagesVersions[pack.sequence], wanted) : null;
        return Load(wanted, update, cdn, NoPackPathCode, 0, onError, onComplete, () =>
        {
            if (update != null) _data.ContentPackagesToUpdates[pack.sequence] = update;
            else
            {
                _data.ContentPackagesVersions[pack.sequence] = wanted;
                LevelPackageSaved?.Invoke(pack.sequence);
            }
        });
    }

    /// <summary>Puts what was fetched meanwhile into the place of the old packages. What can't be moved now waits on, and its old package stays.</summary>
    public void ApplyUpdates()
    {
        if (Apply(_data.BalancePackageToUpdate, version => _data.BalancePackageVersion = version)) _data.BalancePackageToUpdate = new PackToUpdate();
        foreach (var (sequence, update) in _data.ContentPackagesToUpdates.ToArray())
        {
            bool isDone = Apply(update, version =>
            {
                _data.ContentPackagesVersions[sequence] = version;
                LevelPackageSaved?.Invoke(sequence);
            });
            if (isDone) _data.ContentPackagesToUpdates.Remove(sequence);
        }
        SaveData();
    }

    /// <summary>Deletes the balance, so that it is fetched anew.</summary>
    public void DeleteBalance()
    {
        if (!Delete(_data.BalancePackageVersion.Key)) return;
        _data.BalancePackageVersion = new PackVersion("", "");
        SaveData();
    }

    /// <summary>Deletes a pack of levels and what was to replace it.</summary>
    public void DeletePackage(int sequence)
    {
        if (_data.ContentPackagesToUpdates.Remove(sequence, out var update)) Delete(update.NewPackPathWithVersion);
        if (_data.ContentPackagesVersions.TryGetValue(sequence, out var stored) && Delete(stored.Key)) _data.ContentPackagesVersions.Remove(sequence);
        SaveData();
    }

    private static IEnumerator<Wait> Nothing()
    {
        yield break;
    }

    /// <summary>The place of a package on the disk; null for a path that leads elsewhere.</summary>
    private string? GetFilePath(string? path) => path == null ? null : Files.Resolve(_root, path.StartsWith('/') ? path[1..] : path);

    /// <summary>Whether a package can be read: a damaged one is fetched again like a lost one.</summary>
    private bool IsFileExists(string? path) => GetFilePath(path) is { } file && _reader.IsWhole(file);

    private void SaveData() => dataProvider.SetValue(Key, _data);

    private IEnumerator<Wait> Load(PackVersion wanted, PackToUpdate? update, IReadOnlyList<string> cdn, int noPathCode, int noCdnCode,
        Action<PackageFallbackData> onError, Action onComplete, Action note)
    {
        var failure = new ServerFallbackData { Message = "no_cdn", ServerCode = noCdnCode };
        if (string.IsNullOrEmpty(wanted.Key)) (failure.Message, failure.ServerCode, cdn) = ("", noPathCode, []);
        else if (GetFilePath(update?.NewPackPathWithVersion ?? wanted.Key) is not { } target || GetFilePath(wanted.Key) == null)
        {
            Log.Warn($"The package '{wanted.Key}' of today's goals would lie outside their folder; it is not loaded.");
            (failure.Message, cdn) = ("unsafe_path", []);
        }
        else
        {
            foreach (string address in cdn)
            {
                string url = TodaysGoalsBackendApi.Join(address, wanted.Key);
                HttpAnswer? answer = null;
                var request = ServerQuestion.Send(url, settings.RequestTimeoutContent, [ServerQuestion.KeepAlive(settings.RequestTimeoutContent)],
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
                if (!TryWrite(target, answer.Body, failure)) continue;
                note();
                SaveData();
                onComplete();
                yield break;
            }
        }
        onError(new PackageFallbackData(wanted.Key ?? "", failure));
    }

    private static bool TryWrite(string file, byte[] content, ServerFallbackData failure)
    {
        try
        {
            Files.Replace(file, content);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{file}' can't be kept; it is fetched again later.", e);
            failure.Message = e.Message;
            return false;
        }
    }

    /// <summary>Whether nothing is left to do.</summary>
    private bool Apply(PackToUpdate update, Action<PackVersion> note)
    {
        if (!IsFileExists(update.NewPackPathWithVersion) || GetFilePath(update.NewPackPathWithVersion) is not { } side
            || GetFilePath(update.NewPackPath) is not { } place) return true;
        try
        {
            File.Move(side, place, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{side}' can't take the place of the old package, which is used until the next try.", e);
            return false;
        }
        note(new PackVersion(update.NewPackPath, update.NewPackVersion));
        if (GetFilePath(update.OldPackPath) != place) Delete(update.OldPackPath);
        return true;
    }

    /// <summary>Whether the file is gone.</summary>
    private bool Delete(string path) => GetFilePath(path) is not { } file || Files.TryDelete(file);
}

/// <summary>Which packages lie on the disk, as it is saved.</summary>
internal sealed class CacheManagerData
{
    public PackVersion BalancePackageVersion { get; set; } = new("", "");

    /// <summary>Empty when none waits.</summary>
    public PackToUpdate BalancePackageToUpdate { get; set; } = new();

    /// <summary>By the packs' numbers.</summary>
    public Dictionary<int, PackVersion> ContentPackagesVersions { get; set; } = [];

    public Dictionary<int, PackToUpdate> ContentPackagesToUpdates { get; set; } = [];
}

/// <summary>A package's path on the servers, and its version.</summary>
internal sealed record PackVersion(string Key, string Value);

/// <summary>A package that waits to take the place of an older one. All paths are those on the servers.</summary>
internal sealed record PackToUpdate
{
    public string OldPackPath { get; init; } = "";

    public string NewPackPath { get; init; } = "";

    /// <summary>Where it waits.</summary>
    public string NewPackPathWithVersion { get; init; } = "";

    public string NewPackVersion { get; init; } = "";

    public static PackToUpdate Of(PackVersion old, PackVersion next) => new()
    {
        OldPackPath = old.Key, NewPackPath = next.Key, NewPackVersion = next.Value, NewPackPathWithVersion = $"{next.Key}_{next.Value?.Replace(':', '_')}",
    };

    public bool IsFor(PackVersion version) => (NewPackPath, NewPackVersion) == (version.Key, version.Value);
}

/// <summary>A package could not be had from any server.</summary>
/// <param name="Id">Its path on the servers.</param>
/// <param name="InternalFallBackData">What went wrong at the last of them.</param>
public sealed record PackageFallbackData(string Id, ServerFallbackData InternalFallBackData) : IFallbackData
{
    public int Code => 0;
}
