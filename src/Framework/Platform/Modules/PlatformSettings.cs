using System.Text.Json;
using System.Text.Json.Nodes;

namespace Twinsight.Framework.Platform;

/// <summary>What a phone's modules would learn from their servers. Here it comes with the program, and a tester's file in the data folder adds to it.</summary>
public sealed record PlatformSettings
{
    public const string FileName = "platform.json";

    private const string MenuKey = "chosen_menu";

    private static readonly PerApp<string> ForOnce = new();

    /// <summary>The menu that the player has chosen, which holds from the next start; empty for the usual one.</summary>
    public static string ChosenMenu
    {
        get => ForOnce.Value is { Length: > 0 } menu ? menu : App.Current.Preferences.GetText(MenuKey);
        set => App.Current.Preferences.SetText(MenuKey, value);
    }

    /// <summary>Another choice for as long as the program runs; empty for none.</summary>
    public static string MenuForOnce
    {
        set => ForOnce.Value = value;
    }

    /// <summary>Off: there are no banners and interstitials, nor room for them, and what a video would give is brought without one.</summary>
    public bool HasAds { get; init; } = true;

    /// <summary>How many seconds of play lie before an interstitial, and between two of them.</summary>
    public double InterstitialPause { get; init; }

    /// <summary>How many levels a player has begun before the first interstitial.</summary>
    public int CalmLevels { get; init; }

    /// <summary>The privacy notice that is due: 0 a small one, 1 a popup, 2 none.</summary>
    public int EPrivacy { get; init; } = 2;

    /// <summary>Whose privacy law applies: 1 the European Union's, 2 California's, 0 another.</summary>
    public int Region { get; init; }

    /// <summary>The web page on which the game can be rated. While there is none, nobody is asked to.</summary>
    public string StorePage { get; init; } = "";

    /// <summary>The player's group in each A/B test.</summary>
    public IReadOnlyDictionary<string, string> AbGroups { get; init; } = new Dictionary<string, string>();

    /// <summary>The game's remote parameters by name.</summary>
    public JsonObject Config { get; init; } = [];

    /// <summary>What is different in them where the game begins with another menu, by the menu's name.</summary>
    public IReadOnlyDictionary<string, JsonObject> Menus { get; init; } = new Dictionary<string, JsonObject>();

    /// <summary>Reads the shipped settings, and over them the tester's. When those can't be read, everything is as it is for players.</summary>
    /// <param name="menu">One of the <see cref="Menus"/>; any other name stands for the usual one, and none for the player's choice.</param>
    public static PlatformSettings Load(string menu = "")
    {
        var shipped = ShippedSettings.Read<PlatformSettings>("platform");
        if (shipped.Menus.TryGetValue(menu.Length > 0 ? menu : ChosenMenu, out var own))
            foreach (var (name, value) in own) shipped.Config[name] = value?.DeepClone();
        string file = Path.Combine(App.Current.Files.Folder, FileName);
        if (File.Exists(file))
        {
            try
            {
                shipped = shipped.With(JsonSerializer.Deserialize<JsonObject>(File.ReadAllText(file), JsonFormat.Standard) ?? [], file);
            }
            // A name that stands there twice is an argument error.
            catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException or ArgumentException)
            {
                Log.Error($"'{file}' can't be read; the program runs with its usual settings.", e);
            }
        }

        foreach (var (name, value) in shipped.Config.ToArray())
            if (value == null) shipped.Config.Remove(name);
        if (shipped.StorePage.Length == 0) shipped.Config["rate_us_enabled"] = 0;
        return shipped;
    }

    private PlatformSettings With(JsonObject changes, string file)
    {
        var all = JsonSerializer.SerializeToNode(this, JsonFormat.Standard)?.AsObject() ?? [];
        foreach (var (name, value) in changes)
        {
            if (all[name] is JsonObject group && value is JsonObject part)
                foreach (var (member, own) in part) Change(group, member, own);
            // Nothing stands for no change; only a single parameter can be taken away.
            else if (value != null) Change(all, name, value);
        }

        return all.Deserialize<PlatformSettings>(JsonFormat.Standard) ?? this;

        void Change(JsonObject settings, string name, JsonNode? value)
        {
            if (!settings.ContainsKey(name)) Log.Warn($"'{file}' sets '{name}', and there is no setting of that name; is it misspelt?");
            settings[name] = value?.DeepClone();
        }
    }
}
