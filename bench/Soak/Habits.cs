using System.Text.Json.Nodes;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>What kind of player a seed is, and on what he plays.</summary>
/// <param name="Skill">How often a tap on the pictures finds something, from 0 to 1.</param>
/// <param name="Pause">Seconds between two things that he does.</param>
/// <param name="Restlessness">How likely he is to fiddle with the window, the network and the keys instead of playing.</param>
internal sealed record Habits(double Skill, double Pause, int Restlessness)
{
    private static readonly Vector2[] Tablets = [new(1280, 960), new(960, 1280), new(1920, 1080), new(640, 480), new(1024, 768), new(3440, 1440)];
    private static readonly Vector2[] Phones = [new(450, 800), new(800, 450), new(375, 812), new(320, 568)];
    private static readonly string[] Languages = ["en", "de", "ar", "ja", "pt-BR", "ru", "xx"];

    public static Habits Choose(Random random) => new(1 - Math.Pow(random.NextDouble(), 3), Math.Pow(random.NextDouble(), 2) * 3 + 0.05, random.Next(1, 5));

    /// <summary>The parameters that the game's servers give this player; they stay what they are.</summary>
    public static void Configure(GameStage stage, Random random)
    {
        stage.Menu = Any(random, "library", "library", "classic", "art", "art");
        stage.OtherPanels = new PlayerPanels();
        stage.Notice = (EPrivacyState)random.Next(3);
        if (random.Next(3) == 0) stage.InterstitialPause = 30;
        // What is played when the lists can't be had.
        var lists = new GameGlobalSettings();
        foreach (string list in (ReadOnlySpan<string>)[lists.LevelsJson12Diff, lists.LevelsPremium])
            foreach (var level in new RuntimeJsonProvider().FromJson<Game.Levels>(list)?.levels ?? []) SmallLevels.Add(stage.Server, level.ContentUrl);
        var config = stage.Config;
        config["rate_us_enabled"] = 1;
        // Else nobody would see the tournament in a day.
        config["slots_min_levels"] = random.Next(4);
        Maybe("rate_us_impression", "1");
        Maybe("rate_us_interval", 1);
        Maybe("lives_count", 1);
        Maybe("combo_enabled", random.Next(2));
        Maybe("coins_mode", random.Next(4));
        Maybe("coins_choice", 0);
        Maybe("prem_lvls_free", 1);
        Maybe("game_diffcount", random.Next(2, 9));
        Maybe("level_progress_enabled", 0);
        Maybe("gsinter_state", 1);
        Maybe("gsinter_delay", 20);
        Maybe("gsinter_delay_pictavo", "1=20");
        Maybe("gsinter_emotions", 1);
        Maybe("timer_seconds", 20);
        Maybe("ss_delay", 30);

        void Maybe(string name, JsonNode value)
        {
            if (random.Next(4) == 0) config[name] = value;
        }
    }

    /// <summary>The computer on which he plays this time.</summary>
    public static void ChooseDevice(GameStage stage, Random random)
    {
        stage.DotsPerInch = random.Next(3) == 0 ? 200 : 0;
        stage.Device = new Device { OnlyLanguage = Any(random, Languages), OnlyDark = random.Next(3) switch { 0 => true, 1 => false, _ => null } };
    }

    public static Vector2 ChooseSize(GameStage stage, Random random) => Any(random, stage.DotsPerInch > 0 ? Phones : Tablets);

    public static T Any<T>(Random random, params T[] all) => all[random.Next(all.Length)];
}
