namespace Twinsight.Game.Tests;

public sealed class VibrationTests
{
    [Fact]
    public void Vibration_follows_the_player_s_setting()
    {
        var felt = new List<HapticKind>();
        bool isWanted = false;
        var vibration = new VibrationController(() => isWanted);
        vibration.Played += felt.Add;
        vibration.Haptic(HapticKind.Success);
        isWanted = true;
        vibration.Haptic(HapticKind.LightImpact);
        Assert.Equal([HapticKind.LightImpact], felt);
    }
}
