using System.Text.Json;
using System.Text.Json.Nodes;

namespace Twinsight.Framework.Platform;

/// <summary>What a phone's modules would learn from their servers. Here it is a file that a maker or a tester may put into the data folder.</summary>
public sealed record PlatformSettings
{
    public const string FileName = "platform.json";

    /// <summary>Off: no ad is ever available.</summary>
    public bool HasAds { get; init; } = true;

    /// <summary>The privacy notice that is due: 0 a small one, 1 a popup, 2 none.</summary>
    public int EPrivacy { get; init; } = 2;

    /// <summary>Whose privacy law applies: 1 the European Union's, 2 California's, 0 another.</summary>
    public int Region { get; init; }

    /// <summary>The web page on which the game can be rated.</summary>
    public string StorePage { get; init; } = "https://twinsight.example/rate";

    /// <summary>The player's group in each A/B test.</summary>
    public IReadOnlyDictionary<string, string> AbGroups { get; init; } = new Dictionary<string, string>();

    /// <summary>The game's remote parameters by name.</summary>
    public JsonObject Config { get; init; } = [];

    /// <summary>Reads the file; without one, or with a damaged one, everything is as it is for players.</summary>
    public static PlatformSettings Load()
    {
        var file = Path.Combine(App.Current.Files.Folder, FileName);
        if (!File.Exists(file)) return new PlatformSettings();
        try
        {
            return JsonSerializer.Deserialize<PlatformSettings>(File.ReadAllBytes(file), JsonFormat.Standard) ?? new PlatformSettings();
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{file}' can't be read; the program runs with its usual settings.", e);
            return new PlatformSettings();
        }
    }
}
