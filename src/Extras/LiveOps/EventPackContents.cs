namespace Twinsight.LiveOps;

/// <summary>Opens the packs of events to other parts of the game: where they lie, and what is in them. Nothing is downloaded for that.</summary>
public static class EventPackContents
{
    /// <summary>The file of a pack, whether it exists or not; null when the server offers no such event, or the event has no such pack.</summary>
    public static string? GetPackFileByEventId(this LiveOpsController events, int eventId, LiveOpsResourceType resourceType)
    {
        if (events.Config?.Find(eventId) is not { } config) return null;
        var pack = resourceType switch
        {
            LiveOpsResourceType.ResourcePack => config.resource_pack,
            LiveOpsResourceType.CustomReward => config.custom_awards,
            LiveOpsResourceType.LevelsPack => config.level_pack,
            LiveOpsResourceType.Localization => config.localization,
            _ => throw new ArgumentOutOfRangeException(nameof(resourceType), resourceType, "Such a pack is known by its own id only."),
        };
        return pack == null ? null : events.GetPackByPackId(pack.id, resourceType);
    }

    /// <inheritdoc cref="LiveOpsResourceManager.GetResourceFile"/>
    public static string GetPackByPackId(this LiveOpsController events, int packId, LiveOpsResourceType resourceType) =>
        events.ResourceManager.GetResourceFile(new PackId(resourceType, packId));

    /// <summary>Where the pictures of an event's awards are; null when the server offers no such event, or it has no awards.</summary>
    public static QvrLiveOpsPack? GetCustomAwardsPack(this LiveOpsController events, int eventId) =>
        events.Config?.Find(eventId) is { custom_awards: { awards: { } awards } pack } config
            ? new QvrLiveOpsPack(events.GetPackByPackId(pack.id, LiveOpsResourceType.CustomReward), config.updated_at, pack.id,
                awards.OfType<LiveOpsCustomAwardItemMeta>().ToDictionary(static award => award.id, static award => HashValue.Hash(award.name)))
            : null;

    /// <summary>The levels pack of the current event, for who reads much of it; the caller disposes it. Null when there is none that can be read.</summary>
    public static QVRPackageParser? GetCurrentLevelPackParser(this LiveOpsController events)
    {
        if (events.CurrentEvent?.Config.level_pack is not { } pack) return null;
        string file = events.GetPackByPackId(pack.id, LiveOpsResourceType.LevelsPack);
        var parser = new QVRPackageParser();
        if (File.Exists(file) && parser.Initialize(file)) return parser;
        parser.Dispose();
        return null;
    }

    /// <summary>The record in the current event's levels pack that is named after its class; null when there is none.</summary>
    public static T? GetFromLevelsPack<T>(this LiveOpsController events) where T : class =>
        events.GetLevelString(typeof(T).Name) is { Length: > 0 } text ? events.Json.FromJson<T>(text) : null;

    /// <summary>A picture in the current event's levels pack, which is kept as long as the event; null when there is none.</summary>
    public static Texture? GetSpriteFromLevelsPack(this LiveOpsController events, string spritePath) =>
        events.CurrentEvent?.Config.level_pack is { } pack
            ? events.ResourceManager.LoadQvrSprite(spritePath, pack.id, LiveOpsResourceType.LevelsPack, QvrTextureType.Standard)
            : null;

    /// <summary>The frames of all grades of the current event; null as long as its look is not known.</summary>
    public static List<RewardFrameAsset>? GetAllFrames(this LiveOpsController events) => events.CurrentEventBundleData is { } look
        ? [.. look.GetCustomAwards().Select(static award => new RewardFrameAsset { FrameStyle = award.Quality, FrameSprite = award.Frame })]
        : null;

    /// <summary>The pictures of all awards of the current event; empty as long as it can't be played.</summary>
    public static List<Picture?> GetCustomAwards(this LiveOpsController events) => events.CurrentEvent is { IsInitialized: true, BundleData: { } look }
        ? [.. look.GetCustomAwards().Select(static award => award.Sprite)]
        : [];

    /// <summary>What a window of the current event is made from; null without an event, or when its type has no such window.</summary>
    public static Blueprint? GetUiBlueprint<T>(this LiveOpsController events) where T : class, IWindowViewController =>
        events.CurrentEvent is { BundleData: not null } ev ? LiveOpsWindows.Of(ev.EventType).GetViewController(typeof(T), ScreenUtils.IsTablet) : null;

    /// <summary>Reads a record of a pack beside the game, pictures included.</summary>
    /// <param name="handle">Called on the main thread.</param>
    public static async Task LoadAssetAsync<T>(
        this LiveOpsResourceManager packs, int packId, LiveOpsResourceType type, string assetName, AsyncResultHandle<T> handle) where T : class
    {
        var pack = new PackId(type, packId);
        if (!File.Exists(packs.GetResourceFile(pack)))
        {
            handle(null, false, new FileNotFoundException($"The pack {pack} is not there.", pack.FileName));
            return;
        }
        var data = await App.Current.Workers.Ask(() => packs.LoadResource<T>(packId, type, assetName));
        handle(data, data != null, data == null ? new InvalidDataException($"The pack {pack} has no {typeof(T).Name} '{assetName}'.") : null);
    }
}

/// <summary>Takes what was read beside the game.</summary>
/// <param name="data">Null when it can't be had.</param>
/// <param name="exception">Why it can't.</param>
public delegate void AsyncResultHandle<in T>(T? data, bool isDone, Exception? exception) where T : class;

/// <summary>Tells whoever keeps an event's awards where their pictures are.</summary>
/// <param name="UpdatedAt">The version of the event, not that of the pack.</param>
/// <param name="InPackPaths">The pictures' keys in the pack, by the awards' ids.</param>
public sealed record QvrLiveOpsPack(string QvrFilePath, string? UpdatedAt, int PackId, IReadOnlyDictionary<int, uint> InPackPaths);
