using System.Globalization;
using System.Text.Json.Serialization;

namespace Twinsight.Game;

/// <summary>One level of a catalogue. Two instances are equal when their ids are equal.</summary>
public class Level
{
    // The number of differences to use when the numbers in the catalogue can't be parsed.
    private const int DefaultDiffCount = 5;

    private string _url = "";
    private int _loop;
    private int _hash;
    private int[]? _diffCount;

    public Level() { }

    /// <param name="isLocal">Whether the level's pictures are shipped with the program.</param>
    public Level(string url, bool isLocal, int version) => (ContentUrl, l, v) = (url, isLocal ? 1 : 0, version);

    /// <summary>The path of the level, relative to the content server's address and to the data folder; begins with "/".</summary>
    [JsonPropertyName("url")]
    public string ContentUrl
    {
        get => _url;
        set
        {
            _url = value;
            UpdateId();
        }
    }

    /// <summary>1 when the level is shipped with the program, 0 when it is downloaded from the content server.</summary>
    public int l { get; set; }

    /// <summary>The version of the level; it changes whenever the pictures change.</summary>
    public int v { get; set; }

    /// <summary>The difficulty as text: "e", "m" or "h".</summary>
    public string d { get; set; } = "";

    /// <summary>The difficulty, parsed from <see cref="d"/>; None for any other text.</summary>
    [JsonIgnore]
    public DifficultySelectorState Difficulty => d switch
    {
        "e" => DifficultySelectorState.Easy,
        "m" => DifficultySelectorState.Medium,
        "h" => DifficultySelectorState.Hard,
        _ => DifficultySelectorState.None,
    };

    /// <summary>The number of differences to find; below 1 the game's default applies.</summary>
    public int o { get; set; }

    public bool s { get; set; }

    public bool n { get; set; }

    /// <summary>The time limit in seconds when the level is played with a timer; below 1 the game's default applies.</summary>
    public int t { get; set; }

    /// <summary>Three numbers of differences, separated by commas. <see cref="DiffCount"/> returns them parsed.</summary>
    public string? g { get; set; }

    /// <summary>The unique id of the level: its path, followed by the loop number if the level is a repetition.</summary>
    [JsonIgnore]
    public string Id { get; private set; } = "";

    /// <summary>0 for the level as listed in the catalogue; 1, 2 and so on for its repetitions on the ladder.</summary>
    [JsonIgnore]
    public int Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            UpdateId();
        }
    }

    /// <summary>The index of the level in its catalogue. For a premium level, the position on the ladder before which it is offered.</summary>
    [JsonIgnore]
    public int Index { get; set; }

    [JsonIgnore]
    public bool IsPremium { get; set; }

    [JsonIgnore]
    public bool IsArt { get; set; }

    /// <summary>The key under which the differences found in this level are saved. It is computed on first use and doesn't change afterwards.</summary>
    [JsonIgnore]
    public int Hash => _hash != 0 ? _hash : _hash = LegacyStringHash.Compute(Id);

    /// <summary>Three numbers whose sum is the number of differences to find in the A/B test ab_dynamicdiff; null when the catalogue has none.</summary>
    [JsonIgnore]
    public IReadOnlyList<int>? DiffCount => g == null ? null : _diffCount ??= ParseDiffCount(g);

    public override bool Equals(object? obj) => obj is Level other && other.Id == Id;

    public override int GetHashCode() => Hash;

    /// <summary>Creates a copy of the level with a loop number of 0.</summary>
    public Level Clone() => new()
    {
        ContentUrl = ContentUrl, l = l, v = v, d = d, o = o, s = s, n = n, t = t, g = g, Index = Index, IsArt = IsArt, IsPremium = IsPremium,
    };

    private static int[] ParseDiffCount(string text)
    {
        var counts = text.Split(',')
            .Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out int count) && count >= 0 ? count : DefaultDiffCount).ToArray();
        return counts.Length == 3 ? counts : [DefaultDiffCount, DefaultDiffCount, DefaultDiffCount];
    }

    private void UpdateId() => Id = _loop == 0 ? _url : string.Create(CultureInfo.InvariantCulture, $"{_url}_({_loop})");
}

/// <summary>A catalogue of levels, as sent by the content server.</summary>
public sealed class Levels
{
    /// <summary>The levels; null until a catalogue has been parsed. Entries without a valid path are dropped.</summary>
    public List<Level>? levels { get; set => field = value?.FindAll(static level => level.ContentUrl is ['/', _, ..]); }
}
