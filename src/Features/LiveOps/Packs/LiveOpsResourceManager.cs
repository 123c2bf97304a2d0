using System.Text;

namespace Twinsight.LiveOps;

/// <summary>Stores the server's list of events, and the packs of the events that are available to the player.</summary>
/// <remarks>This file handles the stored data; <c>LiveOpsResourceManager.Downloads.cs</c> downloads the packs.</remarks>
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
    private readonly ResourceManagerData _saved;
    private readonly string _folder = Path.Combine(App.Current.Files.DataFolder, Folder);
    private readonly CacheManager _cache;
    private readonly QvrResourceManager _packages = new();
    private readonly Dictionary<(PackId, string), Texture> _sprites = [];

    /// <param name="owner">The component that runs the retries. They stop when it is destroyed.</param>
    internal LiveOpsResourceManager(
        IDataProvider data, LiveOpsBackendApi server, LiveOpsSettings settings, IStorageInfoProvider storage, IQuorAbProvider ab, Component owner)
    {
        (_data, _server, _settings, _storage, _ab, _owner) = (data, server, settings, storage, ab, owner);
        _saved = data.GetValue(Key, new ResourceManagerData());
        _cache = CacheManagerData.Open(_folder, data);
        _cache.ApplyUpdates();
    }

    /// <summary>Raised when the banner of an event is on the disk, but other packs are still missing.</summary>
    internal event Action<EventToDownload>? ReadyToShow;

    /// <summary>Raised when all packs of an event have been downloaded.</summary>
    internal event Action<EventToDownload>? EventDownloaded;

    /// <summary>Requests the list of events from the server, and saves it for the next start.</summary>
    /// <param name="currentEventId">The player's current event, which the server keeps offering; -1 for none.</param>
    /// <param name="onComplete">Called with the list of events, and whether it is the saved one because nothing has changed.</param>
    public void RequestConfig(int currentEventId, string bannerType, Action<LiveOpsConfig, bool> onComplete, Action<IFallbackData> onError)
    {
        string url = new UrlBuilder(_settings.ConfigUrl)
            .AddParameter("cached", currentEventId == -1 ? null : $"{currentEventId}")
            .AddParameter("ab", _ab.GetGroup(AbTest))
            .AddParameter("banner_type", bannerType).Url;
        _server.RequestConfig(url, _saved.ConfigHash, _settings.AppVersion, onError, (config, hash) =>
        {
            onComplete(config ?? _saved.Config, config == null);
            if (config == null) return;
            // Saved after the callback, so that the next start doesn't load a list that caused an exception.
            (_saved.Config, _saved.ConfigHash, _saved.ConfigTimeLong) = (config, hash, LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now));
            SaveData();
        });
    }

    /// <summary>The time of the last answer by the system clock of that moment; 0 when there was none.</summary>
    public long ConfigTimeLong => _saved.ConfigTimeLong;

    /// <summary>Returns the events of the last answer; empty when there was none.</summary>
    public LiveOpsConfig GetCachedConfig() => _saved.Config;

    public void ClearSavedConfig()
    {
        (_saved.Config, _saved.ConfigHash, _saved.ConfigTimeLong) = (new LiveOpsConfig(), "", 0);
        SaveData();
    }

    /// <summary>Deletes the packs that no event needs any more.</summary>
    /// <param name="currentEvent">The player's current event, whose packs are always kept.</param>
    public void RemoveUnusedPackages(LiveOpsEventConfig? currentEvent, LiveOpsConfig config, IEnumerable<int> finished)
    {
        var needed = (config.content ?? []).ExceptBy(finished, static offered => offered.id).Append(currentEvent).OfType<LiveOpsEventConfig>();
        _cache.RemoveUnusedCache(needed.SelectMany(static offered => offered.GetPackIds()).Select(static pack => pack.FileName).ToHashSet());
    }

    /// <summary>Replaces some packs with their downloaded updates.</summary>
    public void ApplyUpdates(IEnumerable<PackId> packsToUpdate) => _cache.ApplyUpdates([.. packsToUpdate.Select(static pack => pack.FileName)]);

    /// <summary>Returns the version of a pack that is in use; null when the pack is not on disk.</summary>
    public string? GetResourceVersion(PackId packId) => _cache.Find(packId.FileName)?.Version;

    /// <summary>Returns the path of a pack's file, which may not exist.</summary>
    public string GetResourceFile(PackId packId) => Path.Combine(_folder, packId.FileName);

    /// <summary>Reads a text from a pack; returns an empty string when there is none.</summary>
    public string LoadQvrString(string assetName, int id, LiveOpsResourceType type) =>
        LoadQvrBytes(assetName, id, type) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";

    public byte[]? LoadQvrBytes(string assetName, int id, LiveOpsResourceType type) =>
        _packages.GetResourceBytes(GetResourceFile(new PackId(type, id)), assetName);

    /// <summary>Loads a picture from a pack; returns null when there is none. It is cached until the current event changes.</summary>
    public Texture? LoadQvrSprite(string assetName, int id, LiveOpsResourceType type, QvrTextureType textureType)
    {
        var key = (new PackId(type, id), assetName);
        if (_sprites.TryGetValue(key, out var known) && !known.IsReleased) return known;
        if (LoadQvrBytes(assetName, id, type)?.ToSprite(textureType == QvrTextureType.ETC, SpriteExtensions.FeaturePixels) is not { } sprite) return null;
        return _sprites[key] = sprite;
    }

    /// <summary>Loads the preview of a level from a levels pack.</summary>
    public Texture? LoadLevelPreviewQvrSprite(string levelId, int packId) =>
        LoadQvrSprite($"preview/{levelId.TrimStart('/')}", packId, LiveOpsResourceType.LevelsPack, QvrTextureType.Standard);

    /// <summary>Loads the first object of a type from a pack; returns null when it can't be read.</summary>
    public T? LoadResource<T>(int packId, LiveOpsResourceType type, string name = "") where T : class =>
        type is LiveOpsResourceType.ResourcePack or LiveOpsResourceType.Localization or LiveOpsResourceType.Banner
            ? AssetPackage.Load<T>(GetResourceFile(new PackId(type, packId)), name)
            : throw new ArgumentOutOfRangeException(nameof(type), type, "This type of pack contains no records.");

    /// <summary>Unloads the pictures of an event that is no longer the current one.</summary>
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

    private void SaveData() => _data.SetValue(Key, _saved);
}

/// <summary>The saved answers of the server.</summary>
public sealed class ResourceManagerData
{
    public string ConfigHash { get; set; } = "";

    public LiveOpsConfig Config { get; set; } = new();

    /// <summary>When the list of events was received, in the format of <see cref="LiveOpsTimeManager"/>; 0 when unknown.</summary>
    public long ConfigTimeLong { get; set; }

    public string CdnHash { get; set; } = "";

    /// <summary>The addresses of the download servers.</summary>
    public IReadOnlyList<string> Cdn { get; set; } = [];

    /// <summary>The index of the download server in use.</summary>
    public int CdnIndex { get; set; }
}
