using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.LiveOps;

/// <summary>An event as offered by the server: its duration, its conditions and its packs.</summary>
public sealed class LiveOpsEventConfig : LiveOpsConfigEntry
{
    private List<LiveOpsCondition>? _conditions;

    /// <summary>The part of the text keys that identifies the event.</summary>
    public string? local_prefix { get; set; }

    public string? analytics_id { get; set; }

    /// <summary>Whether the event is for new players, who get it before any other event.</summary>
    public bool start_event { get; set; }

    /// <summary>The duration from the start, in seconds.</summary>
    public int duration { get; set; }

    /// <summary>How many seconds must be left for a new player to join the event.</summary>
    public int duration_min { get; set; }

    /// <summary>Whether the event's screen shows previews of the levels.</summary>
    public bool is_preview { get; set; }

    /// <summary>Whether the event has no theme of its own.</summary>
    public bool is_universal { get; set; }

    [JsonConverter(typeof(ConditionsConverter))]
    public Dictionary<string, string?>? conditions { get; set; }

    public LiveOpsEventType seasonal_type { get; set; }

    public LiveOpsCustomAwardMeta? custom_awards { get; set; }

    public LiveOpsConfigResource? level_pack { get; set; }

    public LiveOpsConfigResource? resource_pack { get; set; }

    public LiveOpsConfigResource? localization { get; set; }

    public LiveOpsConfigResource? banner_pack { get; set; }

    /// <summary>The packs that are needed to play the event, in reverse order of their download. The pictures of the awards are not needed.</summary>
    internal IEnumerable<(LiveOpsResourceType Type, LiveOpsConfigResource Resource)> Packs
    {
        get
        {
            if (localization != null) yield return (LiveOpsResourceType.Localization, localization);
            if (level_pack != null) yield return (LiveOpsResourceType.LevelsPack, level_pack);
            if (resource_pack != null) yield return (LiveOpsResourceType.ResourcePack, resource_pack);
            if (banner_pack != null) yield return (LiveOpsResourceType.Banner, banner_pack);
        }
    }

    /// <summary>Returns the conditions for taking part; parsed once.</summary>
    public IReadOnlyList<LiveOpsCondition> GetConditions() =>
        _conditions ??= [.. (conditions ?? []).Select(condition => new LiveOpsCondition(condition.Key, condition.Value))];

    /// <summary>Returns the conditions as a new <see cref="LiveopsEventConditionsMeta"/>.</summary>
    public LiveopsEventConditionsMeta GetConditionsMeta()
    {
        var meta = new LiveopsEventConditionsMeta();
        foreach (var condition in GetConditions()) condition.TryWriteTo(meta);
        return meta;
    }

    /// <summary>Returns the ids of all packs of the event.</summary>
    public List<PackId> GetPackIds()
    {
        List<PackId> packs = [.. Packs.Select(static pack => new PackId(pack.Type, pack.Resource.id))];
        if (custom_awards != null) packs.Add(new PackId(LiveOpsResourceType.CustomReward, custom_awards.id));
        return packs;
    }

    /// <summary>Reads the start date; returns false when it is missing or invalid.</summary>
    public bool GetStartDate(out DateTime date) => GetConditionsMeta().GetStartDate(out date);

    /// <summary>Whether the config is complete and valid.</summary>
    /// <param name="error">The name of the first invalid field; null when there is none.</param>
    public bool IsValid(out string? error)
    {
        error = id == 0 ? nameof(id)
            : duration < 1 || duration < duration_min ? nameof(duration)
            : !Enum.IsDefined(seasonal_type) ? nameof(seasonal_type)
            : string.IsNullOrEmpty(analytics_id) ? nameof(analytics_id)
            : string.IsNullOrEmpty(local_prefix) ? nameof(local_prefix)
            : resource_pack == null ? nameof(resource_pack)
            : localization == null ? nameof(localization)
            : level_pack == null ? nameof(level_pack)
            : !IsValidStartDate() ? "start_date"
            // A condition with an invalid value can't be checked.
            : !GetConditions().All(static condition => condition.TryWriteTo(new LiveopsEventConditionsMeta())) ? nameof(conditions)
            // A pack without a valid version would never be downloaded, and would block all other events.
            : !Packs.All(static pack => LiveOpsUtils.TryParseVersion(pack.Resource.updated_at, out _)) ? nameof(updated_at)
            : null;
        return error == null;
    }

    /// <summary>Whether a player who may join both events gets this one first.</summary>
    public bool HasPriorityOver(LiveOpsEventConfig best)
    {
        var (rank, highest) = (Rank, best.Rank);
        if (rank != highest || rank != LiveOpsConditionType.start_date) return rank > highest;
        return !best.GetStartDate(out var bestStart) || GetStartDate(out var start) && start < bestStart;
    }

    /// <summary>Returns an award by its index; null when there is none.</summary>
    public LiveOpsCustomAwardItemMeta? GetAward(int index) => custom_awards?.awards?.ElementAtOrDefault(index);

    /// <summary>Takes over the changed packs of a newer version. All other values stay as they were when the event began.</summary>
    public void Update(LiveOpsEventConfig? newVersion)
    {
        if (newVersion == null || newVersion.updated_at == updated_at) return;
        updated_at = newVersion.updated_at;
        banner_pack = Newer(banner_pack, newVersion.banner_pack);
        resource_pack = Newer(resource_pack, newVersion.resource_pack);
        level_pack = Newer(level_pack, newVersion.level_pack);
        localization = Newer(localization, newVersion.localization);

        static LiveOpsConfigResource? Newer(LiveOpsConfigResource? known, LiveOpsConfigResource? other) =>
            known?.updated_at == other?.updated_at ? known : other;
    }

    /// <summary>The highest type among the conditions that have an effect.</summary>
    private LiveOpsConditionType Rank => GetConditions().Where(static condition => condition.IsReal).Select(static condition => condition.ConditionType)
        .DefaultIfEmpty(LiveOpsConditionType.after_completing_tutorial).Max();

    private bool IsValidStartDate() =>
        conditions?.TryGetValue("start_date", out var text) != true || LiveopsEventConditionsMeta.TryParseDate(text, out _);

    /// <summary>Also reads numbers and booleans without quotes, because servers send both forms.</summary>
    private sealed class ConditionsConverter : JsonConverter<Dictionary<string, string?>>
    {
        public override Dictionary<string, string?>? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(ref reader, options)?
                .ToDictionary(static entry => entry.Key, static string? (entry) => entry.Value.ToString());

        public override void Write(Utf8JsonWriter writer, Dictionary<string, string?> value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value, options);
    }
}

/// <summary>The type of an event: levels along a path, or levels on postcards.</summary>
public enum LiveOpsEventType { map = 0, postcard = 1 }
