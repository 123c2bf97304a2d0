using System.Text;

namespace Twinsight.LiveOps;

/// <summary>Keeps what the server offers, and the packs of the events that the player may take part in.</summary>
/// <remarks>This file has what is known and kept; <c>LiveOpsResourceManager.Downloads.cs</c> fetches the packs.</remarks>
public sealed partial class LiveOpsResourceManager : IDisposable
{
    private const string Key = "LiveOpsResourceManager.Data";
    private const string Folder = "LiveOps";
    private const string AbTest = "ab_liveops_event";

    private readonly IDataProvider _data;
    private readonly LiveOpsBackendApi _server;
    private readonly LiveOpsSettings _settings;
    private readonly IStorageInfoProvider _storage;
    private readonly IQuorAbProvider _ab;
    private readonly Component _owner;
    private readonly ResourceManagerData _known;
    private readonly string _folder = Path.Combine(App.Current.Files.DataFolder, Folder);
    private readonly CacheManager _cache;
    private readonly QvrResourceManager _packs = new();
    private readonly Dictionary<(PackId, string), Texture> _sprites = [];

    /// <param name="owner">As long as it lives, packs that failed are asked for again.</param>
    internal LiveOpsResourceManager(
        IDataProvider data, LiveOpsBackendApi server, LiveOpsSettings settings, IStorageInfoProvider storage, IQuorAbProvider ab, Component owner)
    {
        (_data, _server, _settings, _storage, _ab, _owner) = (data, server, settings, storage, ab, owner);
        _known = data.GetValue(Key, new ResourceManagerData());
        _cache = CacheManagerData.Open(_folder, data);
        _cache.ApplyUpdates();
    }

    /// <summary>Raised when the menu can show an event.</summary>
    internal event Action<EventToDownload>? ReadyToShow;

    /// <summary>Raised when all packs of an event are there.</summary>
    internal event Action<EventToDownload>? EventDownloaded;

    /// <summary>Asks the server for its events, and keeps them for the next start.</summary>
    /// <param name="currentEventId">The one that the player takes part in, which the server goes on offering; -1 for none.</param>
    /// <param name="onComplete">Gets the events, and whether they are still those of the last answer.</param>
    public void RequestConfig(int currentEventId, string bannerType, Action<LiveOpsConfig, bool> onComplete, Action<IFallbackData> onError)
    {
        string url = new UrlBuilder(_settings.ConfigUrl)
            .AddParameter("cached", currentEventId == -1 ? null : $"{currentEventId}")
            .AddParameter("ab", _ab.GetGroup(AbTest))
            .AddParameter("banner_type", bannerType).Url;
        _server.RequestConfig(url, _known.ConfigHash, _settings.AppVersion, onError, (config, hash) =>
        {
            onComplete(config ?? _known.Config, config == null);
            if (config == null) return;
            // Only what could be used is kept: the next start begins with it.
            (_known.Config, _known.ConfigHash, _known.ConfigTimeLong) = (config, hash, LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now));
            SaveKnown();
        });
    }

    /// <summary>When the last answer came, by the clock of then; 0 when there was none.</summary>
    public long ConfigTimeLong => _known.ConfigTimeLong;

    /// <summary>The events of the last answer; empty when there was none.</summary>
    public LiveOpsConfig GetCachedConfig() => _known.Config;

    public void ClearSavedConfig()
    {
        (_known.Config, _known.ConfigHash, _known.ConfigTimeLong) = (new LiveOpsConfig(), "", 0);
        SaveKnown();
    }

    /// <summary>Deletes the packs that no event needs any more.</summary>
    /// <param name="currentEvent">Keeps its packs, whatever the server offers.</param>
    public void RemoveUnusedPackages(LiveOpsEventConfig? currentEvent, LiveOpsConfig config, IEnumerable<int> finished)
    {
        var needed = (config.content ?? []).ExceptBy(finished, static offered => offered.id).Append(currentEvent).OfType<LiveOpsEventConfig>();
        _cache.RemoveUnusedCache(needed.SelectMany(static offered => offered.GetPackIds()).Select(static pack => pack.FileName).ToHashSet());
    }

    /// <summary>Puts newer versions of some packs into use.</summary>
    public void ApplyUpdates(IEnumerable<PackId> packsToUpdate) => _cache.ApplyUpdates([.. packsToUpdate.Select(static pack => pack.FileName)]);

    /// <summary>The version of the pack that is in use; null when there is none.</summary>
    public string? GetResourceVersion(PackId packId) => _cache.Find(packId.FileName)?.Version;

    /// <summary>The pack's file, whether it exists or not.</summary>
    public string GetResourceFile(PackId packId) => Path.Combine(_folder, packId.FileName);

    /// <summary>A text in a pack; empty when there is none.</summary>
    public string LoadQvrString(string assetName, int id, LiveOpsResourceType type) =>
        LoadQvrBytes(assetName, id, type) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";

    public byte[]? LoadQvrBytes(string assetName, int id, LiveOpsResourceType type) =>
        _packs.GetResourceBytes(GetResourceFile(new PackId(type, id)), assetName);

    /// <summary>A picture in a pack, which is kept as long as the current event; null when there is none.</summary>
    public Texture? LoadQvrSprite(string assetName, int id, LiveOpsResourceType type, QvrTextureType textureType)
    {
        var key = (new PackId(type, id), assetName);
        if (_sprites.TryGetValue(key, out var known) && !known.IsReleased) return known;
        if (LoadQvrBytes(assetName, id, type)?.ToSprite(textureType == QvrTextureType.ETC, SpriteExtensions.FeaturePixels) is not { } sprite) return null;
        return _sprites[key] = sprite;
    }

    /// <summary>The small picture of a level in a levels pack.</summary>
    public Texture? LoadLevelPreviewQvrSprite(string levelId, int packId) =>
        LoadQvrSprite($"preview/{levelId.TrimStart('/')}", packId, LiveOpsResourceType.LevelsPack, QvrTextureType.Standard);

    /// <summary>The first record of a class in a pack that holds such; null when it can't be read.</summary>
    public T? LoadResource<T>(int packId, LiveOpsResourceType type, string name = "") where T : class =>
        type is LiveOpsResourceType.ResourcePack or LiveOpsResourceType.Localization or LiveOpsResourceType.Banner
            ? AssetPackage.Load<T>(GetResourceFile(new PackId(type, packId)), name)
            : throw new ArgumentOutOfRangeException(nameof(type), type, "Such a pack holds no records.");

    /// <summary>Forgets the pictures of an event that is not current any more.</summary>
    public void UnloadResources()
    {
        foreach (var sprite in _sprites.Values) sprite.Dispose();
        _sprites.Clear();
    }

    public void Dispose()
    {
        UnloadResources();
        _server.Dispose();
    }

    private void SaveKnown() => _data.SetValue(Key, _known);
}

/// <summary>What the server said last.</summary>
public sealed class ResourceManagerData
{
    public string ConfigHash { get; set; } = "";

    public LiveOpsConfig Config { get; set; } = new();

    /// <summary>In the form of <see cref="LiveOpsTimeManager"/>; 0 when that is not known.</summary>
    public long ConfigTimeLong { get; set; }

    public string CdnHash { get; set; } = "";

    /// <summary>The addresses below which packs can be had.</summary>
    public IReadOnlyList<string> Cdn { get; set; } = [];

    /// <summary>The one that is in use.</summary>
    public int CdnIndex { get; set; }
}
