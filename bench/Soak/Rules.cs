using System.Text.Json;
using System.Text.Json.Nodes;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>By which rules a player plays: some of the remote values and groups of A/B tests that makers can choose.</summary>
internal static class Rules
{
    // Whoever plays by many new rules hardly gets anywhere.
    private const int MostValues = 8;

    private static readonly JsonNode[] Numbers = [-1, 0, 1, 2, 3, 5, 20, 30, 100, 0.5];
    private static readonly JsonNode[] Texts = ["", "1=20", "1", "3,1,2", "many"];

    /// <summary>Chooses other ones, which hold from the next start on, and says which.</summary>
    public static string Choose(GameStage stage, Random random)
    {
        var all = ShippedSettings.Read<PlatformSettings>("platform").Config;
        stage.Config.Clear();
        for (int i = random.Next(MostValues); i >= 0; i--)
        {
            var (name, shipped) = all.ElementAt(random.Next(all.Count));
            stage.Config[name] = Habits.Any(random, shipped?.GetValueKind() switch
            {
                JsonValueKind.String => Texts,
                JsonValueKind.True or JsonValueKind.False => [true, false],
                _ => Numbers,
            }).DeepClone();
        }
        stage.Config["rate_us_enabled"] = 1;
        // Else nobody would see the tournament in a day.
        stage.Config["slots_min_levels"] = random.Next(4);
        // Nor anything that only coins and many wins bring.
        stage.Config["coins_start"] = Habits.Any<JsonNode>(random, 15, 100);
        stage.Config["prem_lvls_order"] = Habits.Any<JsonNode>(random, "", "1", "1,2");
        stage.Config["prem_lvls_free"] = random.Next(2);
        stage.Config["ep_dc_reminder"] = Habits.Any<JsonNode>(random, -1, 1);
        ChooseGroups(stage, random);
        return $"{stage.Config.ToJsonString()} {string.Join(", ", stage.Groups.Values)}".TrimEnd();
    }

    /// <summary>Puts the player into groups of about half of the A/B tests.</summary>
    public static void ChooseGroups(GameStage stage, Random random)
    {
        stage.Groups.Clear();
        foreach (var test in typeof(AbTests).GetNestedTypes())
            if (random.Next(2) == 0) stage.Groups[test.Name] = Habits.Any(random, test.GetEnumNames());
    }
}
