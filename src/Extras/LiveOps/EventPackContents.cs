namespace Twinsight.LiveOps;

/// <summary>Gives other parts of the game access to the packages of events. Nothing is downloaded.</summary>
public static class EventPackContents
{
    /// <summary>Returns the path of an event's package, whether or not the file exists; null if the server offers no such event or package.</summary>
    public static string? GetPackFileByEventId(this LiveOpsController liveOps, int eventId, LiveOpsResourceType resourceType)
    {
        if (liveOps.Config?.Find(eventId) is not { } config) return null;
        var pack = resourceType switch
        {
            LiveOpsResourceType.ResourcePack => config.resource_pack,
            LiveOpsResourceType.CustomReward => config.custom_awards,
            LiveOpsResourceType.LevelsPack => config.level_pack,
            LiveOpsResourceType.Localization => config.localization,
            _ => throw new ArgumentOutOfRangeException(nameof(resourceType), resourceType, "This type of pack can't be found by the id of an event."),
        };
        return pack == null ? null : liveOps.GetPackByPackId(pack.id, resourceType);
    }

    /// <inheritdoc cref="LiveOpsResourceManager.GetResourceFile"/>
    public static string GetPackByPackId(this LiveOpsController liveOps, int packId, LiveOpsResourceType resourceType) =>
        liveOps.ResourceManager.GetResourceFile(new PackId(resourceType, packId));

    /// <summary>Returns where the pictures of an event's awards are stored; null if the server offers no such event, or the event has no awards.</summary>
    public static QvrLiveOpsPack? GetCustomAwardsPack(this LiveOpsController liveOps, int eventId) =>
        liveOps.Config?.Find(eventId) is { custom_awards: { awards: { } awards } pack } config
            ? new QvrLiveOpsPack(liveOps.GetPackByPackId(pack.id, LiveOpsResourceType.CustomReward), config.updated_at, pack.id,
                awards.OfType<LiveOpsCustomAwardItemMeta>().ToDictionary(static award => award.id, static award => HashValue.Hash(award.name)))
            : null;

    /// <summary>
    /// Opens the levels package of the current event, for code that reads many entries. The caller disposes it. Null if the package is missing or unreadable.
    /// </summary>
    public static QVRPackageParser? GetCurrentLevelPackParser(this LiveOpsController liveOps)
    {
        if (liveOps.CurrentEvent?.Config.level_pack is not { } pack) return null;
        string file = liveOps.GetPackByPackId(pack.id, LiveOpsResourceType.LevelsPack);
        var parser = new QVRPackageParser();
        if (File.Exists(file) && parser.Initialize(file)) return parser;
        parser.Dispose();
        return null;
    }

    /// <summary>Reads the record named after its class from the current event's levels package; null if there is none.</summary>
    public static T? GetFromLevelsPack<T>(this LiveOpsController liveOps) where T : class =>
        liveOps.GetLevelString(typeof(T).Name) is { Length: > 0 } text ? liveOps.Json.FromJson<T>(text) : null;

    /// <summary>Returns a picture from the current event's levels package, which stays in memory until the event ends; null if there is none.</summary>
    public static Texture? GetSpriteFromLevelsPack(this LiveOpsController liveOps, string spritePath) =>
        liveOps.CurrentEvent?.Config.level_pack is { } pack
            ? liveOps.ResourceManager.LoadQvrSprite(spritePath, pack.id, LiveOpsResourceType.LevelsPack, QvrTextureType.Standard)
            : null;

    /// <summary>Returns the award frames of the current event, one for each quality; null until the event's design is loaded.</summary>
    public static List<RewardFrameAsset>? GetAllFrames(this LiveOpsController liveOps) => liveOps.CurrentEventBundleData is { } look
        ? [.. look.GetCustomAwards().Select(static award => new RewardFrameAsset { FrameStyle = award.Quality, FrameSprite = award.Frame })]
        : null;

    /// <summary>Returns the pictures of all awards of the current event; empty until the event is playable.</summary>
    public static List<Picture?> GetCustomAwards(this LiveOpsController liveOps) => liveOps.CurrentEvent is { IsInitialized: true, BundleData: { } look }
        ? [.. look.GetCustomAwards().Select(static award => award.Sprite)]
        : [];

    /// <summary>Returns the blueprint of a window of the current event; null if there is no event, or its type has no such window.</summary>
    public static Blueprint? GetUiBlueprint<T>(this LiveOpsController liveOps) where T : class, IWindowViewController =>
        liveOps.CurrentEvent is { BundleData: not null } ev
            ? LiveOpsWindows.CreateSettings(ev.EventType).GetViewController(typeof(T), ScreenUtils.IsTablet)
            : null;

    /// <summary>Reads a record, including its pictures, from a package on a worker thread.</summary>
    /// <param name="handle">Called on the main thread with the result.</param>
    public static async Task LoadAssetAsync<T>(
        this LiveOpsResourceManager packs, int packId, LiveOpsResourceType type, string assetName, AsyncResultHandle<T> handle) where T : class
    {
        var pack = new PackId(type, packId);
        if (!File.Exists(packs.GetResourceFile(pack)))
        {
            handle(null, false, new FileNotFoundException($"The pack {pack} doesn't exist.", pack.FileName));
            return;
        }
        var data = await App.Current.Workers.RunAsync(() => packs.LoadResource<T>(packId, type, assetName));
        handle(data, data != null, data == null ? new InvalidDataException($"The pack {pack} has no {typeof(T).Name} '{assetName}'.") : null);
    }
}

/// <summary>Receives the result of <see cref="EventPackContents.LoadAssetAsync"/>.</summary>
/// <param name="data">The loaded record; null if loading failed.</param>
/// <param name="exception">The reason if loading failed.</param>
public delegate void AsyncResultHandle<in T>(T? data, bool isDone, Exception? exception) where T : class;

/// <summary>The location of an event's award pictures in a package file.</summary>
/// <param name="UpdatedAt">The version of the event, not of the package.</param>
/// <param name="InPackPaths">The keys of the pictures in the package, by award id.</param>
public sealed record QvrLiveOpsPack(string QvrFilePath, string? UpdatedAt, int PackId, IReadOnlyDictionary<int, uint> InPackPaths);
