using System.Globalization;
using System.Text.Json.Serialization;

namespace Twinsight.Game;

/// <summary>One level of a catalogue. Two records are the same level when their ids are equal.</summary>
public class Level
{
    // What counts when a catalogue's numbers of differences can't be read.
    private const int UsualDiffCount = 5;

    private string _url = "";
    private int _loop;
    private int _hash;
    private int[]? _diffCount;

    public Level() { }

    /// <param name="isLocal">Whether the level's pictures come with the program.</param>
    public Level(string url, bool isLocal, int version) => (ContentUrl, l, v) = (url, isLocal ? 1 : 0, version);

    /// <summary>Where the level lies, below the content server's address and in the data folder; begins with "/".</summary>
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

    /// <summary>1 when the level comes with the program, 0 when the content server has it.</summary>
    public int l { get; set; }

    /// <summary>Its version: another number means other pictures.</summary>
    public int v { get; set; }

    /// <summary>Its difficulty: "e", "m" or "h".</summary>
    public string d { get; set; } = "";

    /// <summary>The same as what the player chooses from; none for any other text.</summary>
    [JsonIgnore]
    public DifficultySelectorState Difficulty => d switch
    {
        "e" => DifficultySelectorState.Easy,
        "m" => DifficultySelectorState.Medium,
        "h" => DifficultySelectorState.Hard,
        _ => DifficultySelectorState.None,
    };

    /// <summary>How many differences are to be found; below 1 the game's own number counts.</summary>
    public int o { get; set; }

    public bool s { get; set; }

    public bool n { get; set; }

    /// <summary>The seconds for those who play against the clock; below 1 the game's own number counts.</summary>
    public int t { get; set; }

    /// <summary>Three numbers of differences with commas between them; <see cref="DiffCount"/> reads them.</summary>
    public string? g { get; set; }

    /// <summary>What tells the level from all others: its address, and for a repeated one which time this is.</summary>
    [JsonIgnore]
    public string Id { get; private set; } = "";

    /// <summary>0 for a level as the catalogue has it; the ladder repeats levels with 1, 2 and so on.</summary>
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

    /// <summary>Its place in its catalogue; of a premium level, the place on the ladder before which it is offered.</summary>
    [JsonIgnore]
    public int Index { get; set; }

    [JsonIgnore]
    public bool IsPremium { get; set; }

    [JsonIgnore]
    public bool IsArt { get; set; }

    /// <summary>The key under which the player's finds in this level are saved; it stays what it was when it was first asked for.</summary>
    [JsonIgnore]
    public int Hash => _hash != 0 ? _hash : _hash = LegacyStringHash.Compute(Id);

    /// <summary>How many differences of each of three kinds are to be found; null when the catalogue does not say.</summary>
    [JsonIgnore]
    public IReadOnlyList<int>? DiffCount => g == null ? null : _diffCount ??= ReadDiffCount(g);

    public override bool Equals(object? obj) => obj is Level other && other.Id == Id;

    public override int GetHashCode() => Hash;

    /// <summary>A level like this one that is not repeated yet.</summary>
    public Level Clone() => new()
    {
        ContentUrl = ContentUrl, l = l, v = v, d = d, o = o, s = s, n = n, t = t, g = g, Index = Index, IsArt = IsArt, IsPremium = IsPremium,
    };

    private static int[] ReadDiffCount(string text)
    {
        var counts = text.Split(',')
            .Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out int count) && count >= 0 ? count : UsualDiffCount).ToArray();
        return counts.Length == 3 ? counts : [UsualDiffCount, UsualDiffCount, UsualDiffCount];
    }

    private void UpdateId() => Id = _loop == 0 ? _url : string.Create(CultureInfo.InvariantCulture, $"{_url}_({_loop})");
}

/// <summary>A catalogue of levels, as the content server gives it out.</summary>
public sealed class Levels
{
    /// <summary>Null until a catalogue was read. What has no address is no level, whatever a server sends.</summary>
    public List<Level>? levels { get; set => field = value?.FindAll(static level => level.ContentUrl is ['/', _, ..]); }
}
