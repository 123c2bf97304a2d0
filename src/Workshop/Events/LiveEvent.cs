using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Twinsight.Framework.Core;

namespace Twinsight.Workshop.Events;

/// <summary>One of the game's own live events, as its makers describe it: the file event.json beside its drawings.</summary>
public sealed class LiveEvent
{
    public const string FileName = "event.json";

    /// <summary>The folder's name, by which the game's texts know it too.</summary>
    [JsonIgnore]
    public string Name => Path.GetFileName(Folder);

    [JsonIgnore]
    public string Folder { get; private set; } = "";

    /// <summary>By which players' records know it: from 1 to 99, never changed, and never given to another.</summary>
    public required int Number { get; init; }

    /// <summary>Its place among the others of the same season, which take turns week by week.</summary>
    public required int Turn { get; init; }

    /// <summary>The seasons in which it comes, such as "spring summer"; empty for all.</summary>
    public string Seasons { get; init; } = "";

    /// <summary>The pictures of the levels that fit its story, at any season, besides those that only it shows.</summary>
    public string[] Pictures { get; init; } = [];

    /// <summary>By language.</summary>
    public required Dictionary<string, string> Title { get; init; }

    /// <summary>How many levels each island or postcard has.</summary>
    public required int[] Stages { get; init; }

    /// <summary>After how many levels there are hints as a gift.</summary>
    public int[] Hints { get; init; } = [];

    public required string Icon { get; init; }

    public required string TopColor { get; init; }

    public required string BottomColor { get; init; }

    /// <summary>The pictures of what can be won, one for each stage.</summary>
    public required string[] Awards { get; init; }

    /// <summary>The look of an event with a path, in the game's own words.</summary>
    public JsonObject? Map { get; init; }

    /// <summary>The look of an event with postcards, in the game's own words.</summary>
    public JsonObject? Postcards { get; init; }

    /// <summary>How many levels it has.</summary>
    [JsonIgnore]
    public int Levels => Stages.Sum();

    /// <summary>Whether its screen shows small pictures of its levels.</summary>
    [JsonIgnore]
    public bool HasPreviews => Map != null;

    /// <summary>After how many levels each stage is done.</summary>
    [JsonIgnore]
    public IEnumerable<int> StageEnds => Stages.Select((_, stage) => Stages[..(stage + 1)].Sum());

    /// <summary>When anything in the folder was changed last.</summary>
    [JsonIgnore]
    public DateTime Changed => Directory.EnumerateFiles(Folder).Max(File.GetLastWriteTimeUtc);

    /// <summary>All events below a folder, in their order.</summary>
    public static List<LiveEvent> All(string eventsFolder) =>
        [.. Directory.GetDirectories(eventsFolder).Select(Read).OrderBy(static ev => ev.Turn).ThenBy(static ev => ev.Name, StringComparer.Ordinal)];

    private static LiveEvent Read(string folder)
    {
        string file = Path.Combine(folder, FileName);
        try
        {
            var ev = JsonSerializer.Deserialize<LiveEvent>(File.ReadAllText(file), JsonFormat.Standard) ?? throw new JsonException("it is empty");
            ev.Folder = folder;
            return ev;
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"the event {file} cannot be read: {e.Message}", e);
        }
    }
}
