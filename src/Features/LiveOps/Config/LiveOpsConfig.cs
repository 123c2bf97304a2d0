using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.LiveOps;

/// <summary>The list of events that the server offers. The properties of all records in it are named as in the server's JSON.</summary>
public sealed class LiveOpsConfig
{
    [JsonConverter(typeof(EventListConverter))]
    public List<LiveOpsEventConfig>? content { get; set; } = [];

    /// <summary>Whether two lists contain the same events in the same versions.</summary>
    public static bool Equals(LiveOpsConfig? config1, LiveOpsConfig? config2)
    {
        var (first, second) = (config1?.content, config2?.content);
        if (first == null || second == null) return first == second;
        return first.Count == second.Count && first.TrueForAll(one => second.Exists(other => other.id == one.id && other.updated_at == one.updated_at));
    }

    public LiveOpsEventConfig? Find(int id) => content?.Find(config => config.id == id);

    /// <summary>Reads each event separately, so that an invalid event doesn't affect the others.</summary>
    private sealed class EventListConverter : JsonConverter<List<LiveOpsEventConfig>>
    {
        public override List<LiveOpsEventConfig> Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var events = new List<LiveOpsEventConfig>();
            foreach (var entry in JsonSerializer.Deserialize<JsonElement[]>(ref reader, options) ?? [])
            {
                try
                {
                    if (entry.Deserialize<LiveOpsEventConfig>(options) is { } config) events.Add(config);
                }
                catch (JsonException e)
                {
                    Log.Warn($"[liveops] An event can't be read, so it is skipped: {e.Message}");
                }
            }
            return events;
        }

        public override void Write(Utf8JsonWriter writer, List<LiveOpsEventConfig> value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value, options);
    }
}

/// <summary>A part of the config with an id and a version.</summary>
public class LiveOpsConfigEntry
{
    public int id { get; set; }

    /// <summary>The version: a timestamp such as "2025-01-10T09:00:00Z".</summary>
    public string? updated_at { get; set; }
}

/// <summary>A pack that can be downloaded.</summary>
public class LiveOpsConfigResource : LiveOpsConfigEntry
{
    /// <summary>The path of the pack, relative to any of the download servers.</summary>
    public string? url { get; set; }

    /// <summary>The size in bytes.</summary>
    public int size { get; set; }
}

/// <summary>The awards that can be won in an event.</summary>
public sealed class LiveOpsCustomAwardMeta : LiveOpsConfigResource
{
    public QvrTextureType in_pack_type { get; set; } = QvrTextureType.ETC;

    /// <summary>The awards. Rewards refer to them by index.</summary>
    public LiveOpsCustomAwardItemMeta?[]? awards { get; set; }
}

/// <summary>One award of an event.</summary>
public sealed class LiveOpsCustomAwardItemMeta
{
    public int level_condition { get; set; }

    public int id { get; set; }

    public string name { get; set; } = "";
}
