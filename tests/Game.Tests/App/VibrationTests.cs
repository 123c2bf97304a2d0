namespace Twinsight.Game.Tests;

public sealed class VibrationTests
{
    [Fact]
    public void Vibration_follows_the_player_s_setting()
    {
        var felt = new List<HapticKind>();
        using var game = new Headless();
        var settings = new NewPlayer().Settings();
        settings.Vibration = false;
        var vibration = new VibrationController(settings);
        vibration.Played += felt.Add;
        vibration.Haptic(HapticKind.Success);
        settings.Vibration = true;
        vibration.Haptic(HapticKind.LightImpact);
        Assert.Equal([HapticKind.LightImpact], felt);
    }
}
