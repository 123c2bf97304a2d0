using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Twinsight.Framework.Core;

namespace Twinsight.Workshop.Events;

/// <summary>One of the game's live events, as described in the file event.json beside its drawings.</summary>
public sealed class LiveEvent
{
    public const string FileName = "event.json";

    /// <summary>The name of the event's folder, which also appears in its text keys.</summary>
    [JsonIgnore]
    public string Name => Path.GetFileName(Folder);

    [JsonIgnore]
    public string Folder { get; private set; } = "";

    /// <summary>The event's id in players' saved data, from 1 to 99. It must never be changed or reused.</summary>
    public required int Number { get; init; }

    /// <summary>The event's position among the events of the same season, which take turns week by week.</summary>
    public required int Turn { get; init; }

    /// <summary>The seasons in which the event can run, such as "spring summer"; empty for all.</summary>
    public string Seasons { get; init; } = "";

    /// <summary>The pictures that fit the event's story in any season, in addition to those reserved for the event.</summary>
    public string[] Pictures { get; init; } = [];

    /// <summary>The title by language code.</summary>
    public required Dictionary<string, string> Title { get; init; }

    /// <summary>The number of levels of each island or postcard.</summary>
    public required int[] Stages { get; init; }

    /// <summary>The numbers of completed levels after which the player gets hints as a gift.</summary>
    public int[] Hints { get; init; } = [];

    public required string Icon { get; init; }

    public required string TopColor { get; init; }

    public required string BottomColor { get; init; }

    /// <summary>The pictures of the awards, one for each stage.</summary>
    public required string[] Awards { get; init; }

    /// <summary>The design of an event with a map, in the game's format.</summary>
    public JsonObject? Map { get; init; }

    /// <summary>The design of an event with postcards, in the game's format.</summary>
    public JsonObject? Postcards { get; init; }

    /// <summary>The total number of levels.</summary>
    [JsonIgnore]
    public int Levels => Stages.Sum();

    /// <summary>Whether the event's screen shows previews of its levels.</summary>
    [JsonIgnore]
    public bool HasPreviews => Map != null;

    /// <summary>The number of levels up to the end of each stage.</summary>
    [JsonIgnore]
    public IEnumerable<int> StageEnds => Stages.Select((_, stage) => Stages[..(stage + 1)].Sum());

    /// <summary>The time of the latest change in the event's folder.</summary>
    [JsonIgnore]
    public DateTime Changed => Directory.EnumerateFiles(Folder).Max(File.GetLastWriteTimeUtc);

    /// <summary>Returns all events in a folder, in order.</summary>
    public static List<LiveEvent> All(string eventsFolder) =>
        [.. Directory.GetDirectories(eventsFolder).Select(Read).OrderBy(static ev => ev.Turn).ThenBy(static ev => ev.Name, StringComparer.Ordinal)];

    private static LiveEvent Read(string folder)
    {
        string file = Path.Combine(folder, FileName);
        try
        {
            var ev = JsonSerializer.Deserialize<LiveEvent>(File.ReadAllText(file), JsonFormat.Standard) ?? throw new JsonException("the file is empty");
            ev.Folder = folder;
            return ev;
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"the event {file} can't be read: {e.Message}", e);
        }
    }
}
