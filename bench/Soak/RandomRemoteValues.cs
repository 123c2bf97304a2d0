using System.Text.Json.Nodes;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Chooses random remote values and groups of A/B tests for a player.</summary>
internal static class RandomRemoteValues
{
    // With more changed values, players hardly get anywhere.
    private const int MaxValues = 8;

    private static readonly JsonNode[] Numbers = [-1, 0, 1, 2, 3, 5, 20, 30, 100, 0.5, -1000, int.MaxValue, 1e12, "many"];
    private static readonly JsonNode[] Texts = ["", "1=20", "1", "3,1,2", "many"];

    // Without these values, few players would lose a level, or have coins and something to buy.
    private static readonly (string Name, JsonNode[] Values)[] Offers =
    [
        ("lives_count", [1, 2, 3]), ("coins_mode", [1, 2]), ("coins_reward_levels", [1, 2, 3]),
    ];

    /// <summary>Chooses new values and groups, which apply from the next start on. Returns a description.</summary>
    public static string Choose(GameStage stage, Random random, bool hasAds)
    {
        stage.Config.Clear();
        for (int i = random.Next(MaxValues); i >= 0; i--)
        {
            var (name, value) = ChooseValue(random);
            stage.Config[name] = value;
        }
        stage.Config["rate_us_enabled"] = 1;
        if (hasAds) TurnOnAds(stage, random);
        foreach (var (name, values) in Offers) stage.Config[name] = random.Any(values).DeepClone();
        // Without these values, nobody would see within a day what needs coins and many wins.
        stage.Config["coins_start"] = random.Any<JsonNode>(15, 100);
        stage.Config["prem_lvls_order"] = random.Any<JsonNode>("", "1", "1,2");
        stage.Config["ep_dc_reminder"] = random.Any<JsonNode>(-1, 1);
        ChooseGroups(stage, random);
        // Write the values to the settings file too, as developers do.
        var file = new JsonObject { ["Region"] = random.Next(4), ["Config"] = stage.Config.DeepClone() };
        File.WriteAllText(Path.Combine(stage.Folder, PlatformSettings.FileName), file.ToJsonString());
        return $"{stage.Config.ToJsonString()} {string.Join(", ", stage.Groups.Values)}".TrimEnd();
    }

    /// <summary>Chooses a random remote value, which may be far out of range.</summary>
    public static (string Name, JsonNode Value) ChooseValue(Random random)
    {
        var chosen = RemoteValues.All[random.Next(RemoteValues.All.Count)];
        return (chosen.Key, random.Any(chosen switch
        {
            SavedText or RemoteValue<string> => Texts,
            RemoteValue<bool> => [true, false],
            _ => Numbers,
        }).DeepClone());
    }

    /// <summary>Turns on the ads for our own games. An interstitial within a level only appears if several values allow it.</summary>
    public static void TurnOnAds(GameStage stage, Random random)
    {
        stage.InterstitialPause = 30;
        var config = stage.Config;
        (config["gsinter_state"], config["gsinter_delay"], config["gsinter_min_solved"]) = (1, random.Any(0, 2, 20), random.Next(2));
        config["gsinter_delay_pictavo"] = random.Any("1=2", "1=0,2=20");
        config["gsinter_emotions"] = Math.Min(1, random.Next(4));
    }

    /// <summary>Puts the player into random groups of about half of the A/B tests.</summary>
    public static void ChooseGroups(GameStage stage, Random random)
    {
        stage.Groups.Clear();
        foreach (var test in typeof(AbTests).GetNestedTypes())
            if (random.Next(2) == 0) stage.Groups[test.Name] = random.Any(test.GetEnumNames());
    }
}
