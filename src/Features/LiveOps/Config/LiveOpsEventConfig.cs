using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.LiveOps;

/// <summary>One event as the server offers it: how long it lasts, who may take part, and the packs that it consists of.</summary>
public sealed class LiveOpsEventConfig : LiveOpsConfigEntry
{
    private List<LiveOpsCondition>? _conditions;

    /// <summary>The part of its texts' keys that is its own.</summary>
    public string? local_prefix { get; set; }

    public string? analytics_id { get; set; }

    /// <summary>Whether it is made for new players, who then get no other before it.</summary>
    public bool start_event { get; set; }

    /// <summary>In seconds, from its start.</summary>
    public int duration { get; set; }

    /// <summary>In seconds: a new player who would have less time left is not let in any more.</summary>
    public int duration_min { get; set; }

    /// <summary>Whether its screen shows small pictures of the levels.</summary>
    public bool is_preview { get; set; }

    /// <summary>Whether it has no theme of its own.</summary>
    public bool is_universal { get; set; }

    [JsonConverter(typeof(ConditionTexts))]
    public Dictionary<string, string?>? conditions { get; set; }

    public LiveOpsEventType seasonal_type { get; set; }

    public LiveOpsCustomAwardMeta? custom_awards { get; set; }

    public LiveOpsConfigResource? level_pack { get; set; }

    public LiveOpsConfigResource? resource_pack { get; set; }

    public LiveOpsConfigResource? localization { get; set; }

    public LiveOpsConfigResource? banner_pack { get; set; }

    /// <summary>The packs without which it can't be played, the first one last. The awards' pictures have time.</summary>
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

    /// <summary>What a player has to fulfil; read once.</summary>
    public IReadOnlyList<LiveOpsCondition> GetConditions() =>
        _conditions ??= [.. (conditions ?? []).Select(condition => new LiveOpsCondition(condition.Key, condition.Value))];

    /// <summary>The same as one new record.</summary>
    public LiveopsEventConditionsMeta GetConditionsMeta()
    {
        var meta = new LiveopsEventConditionsMeta();
        foreach (var condition in GetConditions()) condition.TryWriteTo(meta);
        return meta;
    }

    /// <summary>All packs that it consists of.</summary>
    public List<PackId> GetPackIds()
    {
        List<PackId> packs = [.. Packs.Select(static pack => new PackId(pack.Type, pack.Resource.id))];
        if (custom_awards != null) packs.Add(new PackId(LiveOpsResourceType.CustomReward, custom_awards.id));
        return packs;
    }

    /// <summary>False when it names no day, or one that can't be read.</summary>
    public bool GetStartDate(out DateTime date) => GetConditionsMeta().GetStartDate(out date);

    /// <summary>Whether the event can be used at all.</summary>
    /// <param name="error">The first part of it that is wrong.</param>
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
            // Nobody could be told whether he may take part.
            : !GetConditions().All(static condition => condition.TryWriteTo(new LiveopsEventConditionsMeta())) ? nameof(conditions)
            // Its packs would never be fetched, and it would keep all others waiting.
            : !Packs.All(static pack => LiveOpsUtils.TryParseVersion(pack.Resource.updated_at, out _)) ? nameof(updated_at)
            : null;
        return error == null;
    }

    /// <summary>Whether a player who may take part in both gets this one first.</summary>
    public bool IsBefore(LiveOpsEventConfig best)
    {
        var (rank, highest) = (Rank, best.Rank);
        if (rank != highest || rank != LiveOpsConditionType.start_date) return rank > highest;
        return !best.GetStartDate(out var bestStart) || GetStartDate(out var start) && start < bestStart;
    }

    /// <summary>An award by its place in the list; null when there is none.</summary>
    public LiveOpsCustomAwardItemMeta? GetAward(int index) => custom_awards?.awards?.ElementAtOrDefault(index);

    /// <summary>Takes the changed packs of a newer version. Everything else stays as it was when the event began.</summary>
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

    /// <summary>The condition that counts most.</summary>
    private LiveOpsConditionType Rank => GetConditions().Where(static condition => condition.IsReal).Select(static condition => condition.ConditionType)
        .DefaultIfEmpty(LiveOpsConditionType.after_completing_tutorial).Max();

    private bool IsValidStartDate() =>
        conditions?.TryGetValue("start_date", out var text) != true || LiveopsEventConditionsMeta.TryParseDate(text, out _);

    /// <summary>Reads numbers and flags without quotes too, because servers send both.</summary>
    private sealed class ConditionTexts : JsonConverter<Dictionary<string, string?>>
    {
        public override Dictionary<string, string?>? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(ref reader, options)?
                .ToDictionary(static entry => entry.Key, static string? (entry) => entry.Value.ToString());

        public override void Write(Utf8JsonWriter writer, Dictionary<string, string?> value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value, options);
    }
}

/// <summary>What an event looks like: levels along a path, or behind postcards.</summary>
public enum LiveOpsEventType { map = 0, postcard = 1 }
