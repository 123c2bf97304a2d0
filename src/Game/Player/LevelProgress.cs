using System.Globalization;
using System.Text.Json.Serialization;

namespace Twinsight.Game;

/// <summary>The saved progress of an interrupted level: the differences found, and the remaining lives, time or combo.</summary>
public sealed class LevelProgress
{
    private const string DayFormat = "ddMMyyyy";

    /// <summary>The number of lives left; 0 if not saved.</summary>
    [JsonPropertyName("l")]
    public int Lives { get; set; }

    /// <summary>The seconds left; in a level with combo points, the combo timer in percent.</summary>
    [JsonPropertyName("t")]
    public int Timer { get; set; }

    [JsonPropertyName("p")]
    public int ComboPoints { get; set; }

    [JsonPropertyName("m")]
    public int ComboMultiplier { get; set; }

    [JsonPropertyName("f")]
    public int ObjToFind { get; set; } = 1;

    /// <summary>The names of the level's differences, and whether each has been found.</summary>
    [JsonIgnore]
    public Dictionary<string, bool> Objects { get; private set; } = [];

    /// <summary>From this day on the progress is expired, and the level starts from the beginning.</summary>
    [JsonIgnore]
    public DateTime ExpirationDate { get; set; }

    internal int FoundCount
    {
        get
        {
            int count = 0;
            foreach (var (_, isFound) in Objects)
                if (isFound) count++;
            return count;
        }
    }

    [JsonInclude, JsonPropertyName("o")]
    private Dictionary<string, int> ObjectsSerialized
    {
        get => Objects.ToDictionary(o => o.Key, o => o.Value ? 1 : 0);
        set => Objects = value.ToDictionary(o => o.Key, o => o.Value == 1);
    }

    [JsonInclude, JsonPropertyName("x")]
    private string ExpirationDateSerialized
    {
        get => ExpirationDate.ToString(DayFormat, CultureInfo.InvariantCulture);
        // An unreadable date becomes the earliest possible date, so the progress counts as expired.
        set => ExpirationDate = DateTime.TryParseExact(value, DayFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? day : default;
    }

    /// <summary>Replaces the list of differences with the current one and keeps which of them were found.</summary>
    internal void Reconcile(IReadOnlyCollection<string> names) =>
        Objects = names.Distinct().ToDictionary(name => name, name => Objects.GetValueOrDefault(name));
}
