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

    /// <summary>What stays as it is for this player.</summary>
    public static void Configure(GameStage stage, Random random)
    {
        stage.Menu = Any(random, "library", "library", "classic", "art", "art");
        stage.OtherPanels = new PlayerPanels(bring: Errands.Run);
        stage.Notice = (EPrivacyState)random.Next(3);
        if (random.Next(3) == 0) stage.InterstitialPause = 30;
        // What is played when the lists can't be had.
        var lists = new GameGlobalSettings();
        foreach (string list in (ReadOnlySpan<string>)[lists.LevelsJson12Diff, lists.LevelsPremium])
            foreach (var level in new RuntimeJsonProvider().FromJson<Game.Levels>(list)?.levels ?? []) SmallLevels.Add(stage.Server, level.ContentUrl);
    }

    /// <summary>The computer on which he plays this time.</summary>
    public static void ChooseDevice(GameStage stage, Random random)
    {
        stage.DotsPerInch = random.Next(3) == 0 ? 200 : 0;
        stage.Device = new Device { OnlyLanguage = Any(random, Languages), OnlyDark = random.Next(3) switch { 0 => true, 1 => false, _ => null } };
    }

    public static string ChooseLink(Random random) => Any(
        random, "twinsight://liveops", "twinsight://liveops", "twinsight://liveops?eventtype=themed", "twinsight://dailychallenge", "twinsight://?", "other://x/y");

    public static Vector2 ChooseSize(GameStage stage, Random random) => Any(random, stage.DotsPerInch > 0 ? Phones : Tablets);

    public static T Any<T>(Random random, params T[] all) => all[random.Next(all.Length)];
}
