namespace Twinsight.Awards;

/// <summary>The trophy cabinet: which awards the player has, which of them are new, and their pictures.</summary>
/// <remarks>
/// What callers use is in this file. <c>AwardsManager.Inputs.cs</c> takes in what the daily challenge, the live events and the
/// tournament report. Everything happens on the main thread, and each change is saved at once.
/// </remarks>
[ELog(LogTag)]
public sealed partial class AwardsManager : IAwardPictures
{
    /// <summary>Of the saved record.</summary>
    public const string VersionStr = "1.6.5";

    public const string DataKey = "AwardsManager.Data";

    internal const string LogTag = "[Awards]";

    private const string DataFolder = "Awards";

    private static readonly PerApp<AwardsManager> Existing = new();

    // All of these are set by Init, before anybody can ask for an award.
    private AwardsManagerSetup _setup = null!;
    private AwardsManagerData _data = null!;
    private AwardDownloads _downloads = null!;
    private AwardSprites _sprites = null!;

    public AwardsManager() => Existing.Value = this;

    /// <summary>The number of new awards has changed.</summary>
    public event Action? UnwatchedCountChanged;

    /// <summary>An award (its id) has got another picture (the asset's id).</summary>
    public event Action<string, string>? AwardResourceIdUpdated;

    /// <summary>The picture of an award has arrived.</summary>
    public event Action<string>? AwardLoaded;

    /// <summary>The picture of an award could not be had. It may still come later.</summary>
    public event Action<AwardType, string>? AwardLoadFail;

    public static AwardsManager Instance => Existing.Value ?? throw new InvalidOperationException("There is no trophy cabinet yet.");

    public AwardsManagerSettings Settings { get; private set; } = new();

    public IAwardsAdapterChallenges? AdapterChallenges => _setup.AdapterChallenges;

    /// <summary>The kinds of awards that the cabinet shows when it is opened next.</summary>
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

    /// <summary>Opens the cabinet: reads what is saved, and hears from now on what is won.</summary>
    public void Init(AwardsManagerSetup setup, AwardsManagerSettings settings)
    {
        (_setup, Settings) = (setup, settings);
        _data = setup.DataProvider.GetValue(DataKey, new AwardsManagerData());
        var packages = new AwardPackages(_data.GraphicsPackages, Path.Combine(ApplicationUtils.PersistentDirectory, DataFolder, "Graphics"));
        _downloads = new AwardDownloads(settings, new BackEndApi(settings, setup.JsonProvider), packages, setup.QuorUtils);
        _downloads.Stored += OnPackageStored;
        _downloads.Failed += FailEvent;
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

    /// <summary>How many awards of a tab the player has not looked at yet.</summary>
    public int GetUnwatchedCountByTab(AwardsTabType tab) => Settings.ShowNewAwardsBadges ? GetAwards(tab).Count(IsNew) : 0;

    public int GetTotalUnwatched() => GetUnwatchedCountByTab(AwardsTabType.Challenges) + GetUnwatchedCountByTab(AwardsTabType.Events);

    /// <summary>The player has looked at a tab.</summary>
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

    /// <summary>The cups by their years.</summary>
    public Dictionary<int, List<AwardChallenge>> GetChallengesAwardsDictionary() =>
        ByYears(_data.MedalsChallenges.Where(static award => award.state != AwardState.Hidden && !IsToCome(award)), static award => award.Year);

    /// <summary>The medals and postcards by the years in which they were received, the newest first.</summary>
    public Dictionary<int, List<AwardEvent>> GetCollectedEventAwardsByYears() =>
        ByYears(GetCollectedEventAwards().AsEnumerable().Reverse(), static award => AwardTexts.DateOf(award.received_timestamp).Year);

    /// <summary>The medals and postcards that were received, the oldest first.</summary>
    public List<AwardEvent> GetCollectedEventAwards() =>
        [.. _data.MedalsEvents.Where(static award => award.state == AwardState.Accepted).OrderBy(static award => award.received_timestamp)];

    /// <summary>Takes the awards that came from some kinds of events out of the cabinet.</summary>
    public void ClearEventAwardsByType(params AwardEventType[] types)
    {
        if (_data.MedalsEvents.RemoveAll(award => types.Contains(award.EventType)) > 0) CheckUnwatched(forceSave: true);
    }

    /// <summary>Asks for the pictures that are missing.</summary>
    public void TryLoadAwards() =>
        _downloads.Load(_data.MedalsEvents.Where(award => !IsAwardGraphicExists(award)).OrderByDescending(static award => award.received_timestamp)
            .Select(static award => award.id));

    public void StopLoadingAwards() => _downloads.Stop();

    /// <summary>Whether the picture of an award is on its way.</summary>
    public bool AwardInLoadOrQueue(string id) => id.Length > 0 && _downloads.IsOnItsWay(id);

    /// <summary>Whether it is known from where the picture comes; that of a live event's award must be on the disk.</summary>
    public bool IsAwardGraphicExists(AwardMeta award) => award.IsLiveOpsAward() ? _sprites.IsStored(award) : !string.IsNullOrEmpty(award.resource_id);

    /// <summary>
    /// Gives the picture of an award, or null when it can't be had now. Whoever gets
    /// one gives it back with <see cref="ReleaseAwardSprite"/>.
    /// </summary>
    public void GetAwardSpriteAsync(AwardMeta award, Action<AwardMeta, Texture?> callback) => _sprites.Get(award, callback);

    public void ReleaseAwardSprite(AwardMeta award, Texture? sprite) => _sprites.Release(award, sprite);

    public void ProvideCupSprite(string cupQgasResourceID, Action<Texture>? callback, Action? onFailed = null, bool useAssetBundle = false) =>
        _setup.Pictures.ProvideCupSprite(cupQgasResourceID, callback, onFailed, useAssetBundle);

    public void CacheCupSprite(string cupQgasResourceID, bool useAssetBundle = false) => _setup.Pictures.CacheCupSprite(cupQgasResourceID, useAssetBundle);

    public void ReleaseCupSprite(Texture? sprite, bool useAssetBundle = false) => _setup.Pictures.ReleaseCupSprite(sprite, useAssetBundle);

    internal void Fail(AwardMeta award) => AwardLoadFail?.Invoke(award.award_type, award.id);

    // By hand: of what does this for all kinds of keys, a good part would be compiled while the cabinet opens.
    private static Dictionary<int, List<T>> ByYears<T>(IEnumerable<T> awards, Func<T, int> yearOf)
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

    /// <summary>Whether the cup was only begun because the clock was ahead.</summary>
    private static bool IsToCome(AwardChallenge cup) => cup.CurrentValue == 0 && (cup.Year, cup.Month).CompareTo((ETime.Now.Year, ETime.Now.Month)) > 0;

    private void FailEvent(string id) => AwardLoadFail?.Invoke(AwardType.Event, id);

    private void OnPackageStored(AwardsGraphicPackage package)
    {
        Save();
        foreach (var item in package.awards) AwardLoaded?.Invoke(item.id);
    }

    private void Save() => _setup.DataProvider.SetValue(DataKey, _data);
}
