using System.Globalization;
using System.Text.Json.Serialization;

namespace Twinsight.Game;

/// <summary>How a level was left: what was found in it, and what remained of lives, time or combo.</summary>
public sealed class LevelProgress
{
    private const string DayFormat = "ddMMyyyy";

    /// <summary>0 as long as none were noted.</summary>
    [JsonPropertyName("l")]
    public int Lives { get; set; }

    /// <summary>The seconds that are left, or with a combo how full its bar is, in percent.</summary>
    [JsonPropertyName("t")]
    public int Timer { get; set; }

    [JsonPropertyName("p")]
    public int ComboPoints { get; set; }

    [JsonPropertyName("m")]
    public int ComboMultiplier { get; set; }

    [JsonPropertyName("f")]
    public int ObjToFind { get; set; } = 1;

    /// <summary>The names of the level's differences, and whether they are found.</summary>
    [JsonIgnore]
    public Dictionary<string, bool> Objects { get; private set; } = [];

    /// <summary>From this day on the level begins anew.</summary>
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
        // A day that can't be read is the first of all days, so that the level counts as long gone.
        set => ExpirationDate = DateTime.TryParseExact(value, DayFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? day : default;
    }

    /// <summary>Takes over which differences are in play now. What was found stays found.</summary>
    internal void Reconcile(IReadOnlyCollection<string> names) =>
        Objects = names.Distinct().ToDictionary(name => name, name => Objects.GetValueOrDefault(name));
}
