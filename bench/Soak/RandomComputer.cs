/*
 * Draws a device for a stage, then window sizes that suit its pixel density.
 */
namespace Twinsight.Bench.Soak;

/// <summary>Chooses a random device for a simulated player: pixel density, language, theme and window size.</summary>
internal static class RandomComputer
{
    private static readonly Vector2[] Tablets = [new(1280, 960), new(960, 1280), new(1920, 1080), new(640, 480), new(1024, 768), new(3440, 1440)];
    private static readonly Vector2[] Phones = [new(450, 800), new(800, 450), new(375, 812), new(320, 568)];
    private static readonly string[] Languages = ["en", "de", "ar", "ja", "pt-BR", "ru", "xx"];

    public static void Choose(GameStage stage, Random random)
    {
        stage.DotsPerInch = random.Next(3) == 0 ? 200 : 0;
        // One time in three the theme stays null, which overrides nothing.
        stage.Device = new Device { LanguageOverride = random.Any(Languages), DarkOverride = random.Next(3) switch { 0 => true, 1 => false, _ => null } };
    }

    /// <summary>
    /// Needs the density from Choose: 200, one time in three, gives phone sizes, and 0 the larger
    /// ones.
    /// </summary>
    public static Vector2 ChooseSize(GameStage stage, Random random) => random.Any(stage.DotsPerInch > 0 ? Phones : Tablets);
}
