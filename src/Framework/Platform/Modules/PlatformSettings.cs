using System.Text.Json;
using System.Text.Json.Nodes;

namespace Twinsight.Framework.Platform;

/// <summary>The settings that phones get from a server. Here they are installed with the program; a file in the data folder can override them.</summary>
public sealed record PlatformSettings
{
    public const string FileName = "platform.json";

    /// <summary>The key of the remote value that turns off the question for a rating. It is always 0 without a <see cref="StorePage"/>.</summary>
    public const string RatingKey = "rate_us_enabled";

    private const string MenuKey = "chosen_menu";

    private static readonly PerApp<string> MenuOverride = new();

    /// <summary>The menu chosen by the player, used from the next start on; empty for the default menu.</summary>
    public static string ChosenMenu
    {
        get => MenuOverride.Value is { Length: > 0 } menu ? menu : App.Current.Preferences.GetText(MenuKey);
        set => App.Current.Preferences.SetText(MenuKey, value);
    }

    /// <summary>Sets the menu for this run only; empty to use the player's choice.</summary>
    public static string MenuForThisRun
    {
        set => MenuOverride.Value = value;
    }

    /// <summary>Whether the game shows ads. If not, there are no banners and interstitials, and errands replace the rewarded videos.</summary>
    public bool HasAds { get; init; } = true;

    /// <summary>The minimum time before the first interstitial and between two interstitials, in seconds.</summary>
    public double InterstitialPause { get; init; }

    /// <summary>The number of levels that a player starts before the first interstitial.</summary>
    public int CalmLevels { get; init; }

    /// <summary>The privacy notice to show: 0 for a notification, 1 for a popup, 2 for none.</summary>
    public int EPrivacy { get; init; } = 2;

    /// <summary>The region whose privacy law applies: 1 for the European Union, 2 for California, 0 for others.</summary>
    public int Region { get; init; }

    /// <summary>The web page where players can rate the game; empty to never ask for a rating.</summary>
    public string StorePage { get; init; } = "";

    /// <summary>The player's group in each A/B test.</summary>
    public IReadOnlyDictionary<string, string> AbGroups { get; init; } = new Dictionary<string, string>();

    /// <summary>The remote values that differ from their default, by key.</summary>
    public JsonObject Config { get; init; } = [];

    /// <summary>The remote values that differ for each menu, by the name of the menu.</summary>
    public IReadOnlyDictionary<string, JsonObject> Menus { get; init; } = new Dictionary<string, JsonObject>();

    /// <summary>Reads the installed settings and applies the tester's file to them. If that file can't be read, the installed settings are used.</summary>
    /// <param name="remoteValues">All remote values of the game. Other names in the tester's file are reported.</param>
    /// <param name="menu">A name from <see cref="Menus"/>; any other name for the default menu; empty for the player's choice.</param>
    public static PlatformSettings Load(IReadOnlyList<RemoteValue> remoteValues, string menu = "")
    {
        var shipped = ShippedSettings.Read<PlatformSettings>("platform");
        if (shipped.Menus.TryGetValue(menu.Length > 0 ? menu : ChosenMenu, out var own))
            foreach (var (name, value) in own) shipped.Config[name] = value?.DeepClone();
        string file = Path.Combine(App.Current.Files.Folder, FileName);
        if (File.Exists(file))
        {
            try
            {
                shipped = shipped.With(JsonSerializer.Deserialize<JsonObject>(File.ReadAllText(file), JsonFormat.Standard) ?? [], remoteValues, file);
            }
            // JsonObject throws an ArgumentException if a name occurs twice.
            catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException or ArgumentException)
            {
                Log.Error($"'{file}' can't be read; the program uses its default settings.", e);
            }
        }

        foreach (var (name, value) in shipped.Config.ToArray())
            if (value == null) shipped.Config.Remove(name);
        if (shipped.StorePage.Length == 0) shipped.Config[RatingKey] = 0;
        return shipped;
    }

    private PlatformSettings With(JsonObject changes, IReadOnlyList<RemoteValue> remoteValues, string file)
    {
        var all = JsonSerializer.SerializeToNode(this, JsonFormat.Standard)?.AsObject() ?? [];
        foreach (var (name, value) in changes)
        {
            if (all[name] is JsonObject group && value is JsonObject part)
                foreach (var (member, own) in part) Change(group, member, own);
            // Null means no change here. Only a single value in a group can be removed with null.
            else if (value != null) Change(all, name, value);
        }

        return all.Deserialize<PlatformSettings>(JsonFormat.Standard) ?? this;

        void Change(JsonObject settings, string name, JsonNode? value)
        {
            // The installed settings don't list the remote values that have their default.
            bool isKnown = settings.ContainsKey(name) || settings == all[nameof(Config)] && remoteValues.Any(remote => remote.Key == name);
            if (!isKnown) Log.Warn($"'{file}' sets '{name}', but there is no setting with this name. Is it misspelt?");
            settings[name] = value?.DeepClone();
        }
    }
}
