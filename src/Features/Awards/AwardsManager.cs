namespace Twinsight.Awards;

/// <summary>The trophy cabinet: which awards the player has, which of them are new, and their pictures.</summary>
/// <remarks>
/// This file holds the public members. <c>AwardsManager.Inputs.cs</c> handles reports from the daily challenge,
/// live events and tournaments. Everything runs on the main thread, and each change is saved immediately.
/// </remarks>
[ELog(LogTag)]
public sealed partial class AwardsManager : IAwardPictures
{
    /// <summary>The version written into the saved data.</summary>
    public const string VersionStr = "1.6.5";

    public const string DataKey = "AwardsManager.Data";

    internal const string LogTag = "[Awards]";

    private const string DataFolder = "Awards";

    private static readonly PerApp<AwardsManager> Existing = new();

    // Set by Init, before any other member is used.
    private AwardsManagerSetup _setup = null!;
    private AwardsManagerData _data = null!;
    private AwardDownloads _downloads = null!;
    private AwardSprites _sprites = null!;

    public AwardsManager() => Existing.Value = this;

    /// <summary>Raised when the number of new awards has changed.</summary>
    public event Action? UnwatchedCountChanged;

    /// <summary>Raised when a month has begun and its cup has been added.</summary>
    public event Action? CupAdded;

    /// <summary>Raised with an award's id and the asset id of its new picture.</summary>
    public event Action<string, string>? AwardResourceIdUpdated;

    /// <summary>Raised with an award's id when its picture has been downloaded.</summary>
    public event Action<string>? AwardLoaded;

    /// <summary>Raised when the picture of an award could not be loaded. A later attempt may succeed.</summary>
    public event Action<AwardType, string>? AwardLoadFail;

    public static AwardsManager Instance => Existing.Value ?? throw new InvalidOperationException("The trophy cabinet doesn't exist yet.");

    public AwardsManagerSettings Settings { get; private set; } = new();

    public IAwardsAdapterChallenges? AdapterChallenges => _setup.AdapterChallenges;

    /// <summary>The kinds of awards that the cabinet shows the next time it is opened.</summary>
    public ActiveOptions Options
    {
        get => _data.Options;
        set
        {
            if (_data.Options == value) return;
            _data.Options = value;
            Save();
        }
    }

    /// <summary>Loads the saved awards and subscribes to new ones.</summary>
    public void Init(AwardsManagerSetup setup, AwardsManagerSettings settings)
    {
        (_setup, Settings) = (setup, settings);
        _data = setup.DataProvider.GetValue(DataKey, new AwardsManagerData());
        var packages = new AwardPackages(_data.GraphicsPackages, Path.Combine(ApplicationUtils.PersistentDirectory, DataFolder, "Graphics"));
        _downloads = new AwardDownloads(settings, new BackEndApi(settings, setup.JsonProvider), packages, setup.QuorUtils);
        _downloads.PackageStored += OnPackageStored;
        _downloads.Failed += ReportEventLoadFailure;
        _sprites = new AwardSprites(this, packages, setup.Pictures);

        MigrateVersion();
        if (Options == ActiveOptions.None) Options = settings.Options;
        ListenToChallenges();
        ListenToEvents();
        setup.QuorAppController.SessionStateChanged += OnSessionStateChanged;
        TryLoadAwards();
    }

    public IReadOnlyList<AwardsTabType> GetAllTabs()
    {
        var tabs = new List<AwardsTabType>();
        if (Options.HasFlag(ActiveOptions.Challenges)) tabs.Add(AwardsTabType.Challenges);
        if (Options.HasFlag(ActiveOptions.Events)) tabs.Add(AwardsTabType.Events);
        return tabs;
    }

    /// <summary>Returns how many awards of a tab the player has not seen yet; 0 when badges are turned off.</summary>
    public int GetUnwatchedCountByTab(AwardsTabType tab) => Settings.ShowNewAwardsBadges ? GetAwards(tab).Count(IsNew) : 0;

    public int GetTotalUnwatched() => GetUnwatchedCountByTab(AwardsTabType.Challenges) + GetUnwatchedCountByTab(AwardsTabType.Events);

    /// <summary>Marks all awards of a tab as seen.</summary>
    public void SetTabWatched(AwardsTabType tab)
    {
        bool isChanged = false;
        foreach (var award in GetAwards(tab))
        {
            if (!IsNew(award)) continue;
            award.is_watched = isChanged = true;
        }
        if (isChanged) CheckUnwatched(forceSave: true);
    }

    public IEnumerable<AwardMeta> GetAwards(AwardsTabType tab) => tab switch
    {
        AwardsTabType.Challenges => _data.MedalsChallenges,
        AwardsTabType.Events => _data.MedalsEvents,
        _ => [],
    };

    /// <summary>Returns the visible cups by year.</summary>
    public Dictionary<int, List<AwardChallenge>> GetChallengesAwardsDictionary() =>
        GroupByYear(_data.MedalsChallenges.Where(static award => award.state != AwardState.Hidden && !IsEmptyFutureCup(award)), static award => award.Year);

    /// <summary>Returns the received medals and postcards by year, newest first.</summary>
    public Dictionary<int, List<AwardEvent>> GetCollectedEventAwardsByYears() =>
        GroupByYear(GetCollectedEventAwards().AsEnumerable().Reverse(), static award => AwardTexts.DateOf(award.received_timestamp).Year);

    /// <summary>Returns the received medals and postcards, oldest first.</summary>
    public List<AwardEvent> GetCollectedEventAwards() =>
        [.. _data.MedalsEvents.Where(static award => award.state == AwardState.Accepted).OrderBy(static award => award.received_timestamp)];

    /// <summary>Removes all awards that come from the given types of events.</summary>
    public void ClearEventAwardsByType(params AwardEventType[] types)
    {
        if (_data.MedalsEvents.RemoveAll(award => types.Contains(award.EventType)) > 0) CheckUnwatched(forceSave: true);
    }

    /// <summary>Starts to download all missing pictures.</summary>
    public void TryLoadAwards() =>
        _downloads.Load(_data.MedalsEvents.Where(award => !IsAwardGraphicExists(award)).OrderByDescending(static award => award.received_timestamp)
            .Select(static award => award.id));

    public void StopLoadingAwards() => _downloads.Stop();

    /// <summary>Whether the picture of an award is being downloaded or queued.</summary>
    public bool AwardInLoadOrQueue(string id) => id.Length > 0 && _downloads.IsQueuedOrLoading(id);

    /// <summary>Whether the picture of an award can be loaded. For live events it must be on disk; all others only need an asset id.</summary>
    public bool IsAwardGraphicExists(AwardMeta award) => award.IsLiveOpsAward() ? _sprites.IsStored(award) : !string.IsNullOrEmpty(award.resource_id);

    /// <summary>
    /// Passes the picture of an award to the callback, or null when it is not available. Release the picture with <see cref="ReleaseAwardSprite"/>.
    /// </summary>
    public void GetAwardSpriteAsync(AwardMeta award, Action<AwardMeta, Texture?> callback) => _sprites.Get(award, callback);

    public void ReleaseAwardSprite(AwardMeta award, Texture? sprite) => _sprites.Release(award, sprite);

    public void ProvideCupSprite(string cupQgasResourceID, Action<Texture>? callback, Action? onFailed = null, bool useAssetBundle = false) =>
        _setup.Pictures.ProvideCupSprite(cupQgasResourceID, callback, onFailed, useAssetBundle);

    public void CacheCupSprite(string cupQgasResourceID, bool useAssetBundle = false) => _setup.Pictures.CacheCupSprite(cupQgasResourceID, useAssetBundle);

    public void ReleaseCupSprite(Texture? sprite, bool useAssetBundle = false) => _setup.Pictures.ReleaseCupSprite(sprite, useAssetBundle);

    internal void ReportLoadFailure(AwardMeta award) => AwardLoadFail?.Invoke(award.award_type, award.id);

    // A plain loop: compiling the generic code of GroupBy and ToDictionary would delay the first opening of the cabinet.
    private static Dictionary<int, List<T>> GroupByYear<T>(IEnumerable<T> awards, Func<T, int> yearOf)
    {
        var years = new Dictionary<int, List<T>>();
        foreach (var award in awards)
        {
            int year = yearOf(award);
            if (!years.TryGetValue(year, out var ofYear)) years[year] = ofYear = [];
            ofYear.Add(award);
        }
        return years;
    }

    private static bool IsNew(AwardMeta award) => award is { state: AwardState.Accepted, is_watched: false };

    /// <summary>Whether the cup is for a future month and has no progress: it was created while the system clock was ahead.</summary>
    private static bool IsEmptyFutureCup(AwardChallenge cup) => cup.CurrentValue == 0 && (cup.Year, cup.Month).CompareTo((ETime.Now.Year, ETime.Now.Month)) > 0;

    private void ReportEventLoadFailure(string id) => AwardLoadFail?.Invoke(AwardType.Event, id);

    private void OnPackageStored(AwardsGraphicPackage package)
    {
        Save();
        foreach (var item in package.awards) AwardLoaded?.Invoke(item.id);
    }

    private void Save() => _setup.DataProvider.SetValue(DataKey, _data);
}
