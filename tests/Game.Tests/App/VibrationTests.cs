/*
 * Checks that the vibration setting decides whether haptics are played, and how its default comes
 * from the device and the configuration.
 */
namespace Twinsight.Game.Tests;

public sealed class VibrationTests
{
    [Fact]
    public void Vibration_follows_the_setting()
    {
        var felt = new List<HapticKind>();
        using var game = new Headless();
        var settingsManager = new NewPlayer().Settings();
        settingsManager.Vibration = false;
        var vibration = new VibrationController(settingsManager);
        vibration.Played += felt.Add;
        // Success is requested while vibration is off and must not be played later either, so only
        // LightImpact is in the list at the end.
        vibration.Haptic(HapticKind.Success);
        settingsManager.Vibration = true;
        vibration.Haptic(HapticKind.LightImpact);
        Assert.Equal([HapticKind.LightImpact], felt);
    }

    [Theory]
    [InlineData(true, 1, true)]
    [InlineData(true, 0, false)]
    [InlineData(false, 1, false)]
    public void Vibration_is_on_by_default_where_the_device_can_vibrate_and_the_configuration_allows_it(bool canVibrate, int configured, bool isOn)
    {
        using var game = new Headless(device: new Phone(canVibrate));
        var player = new NewPlayer();
        // The value is stored before the settings are made, so they find it when they work out the
        // default.
        player.Data.SetInt("ep_haptic_state", configured);
        var settingsManager = player.Settings();
        Assert.Equal(isOn, settingsManager.Vibration);
        // The player's own choice beats the default in both directions, even on a device that
        // can't vibrate.
        settingsManager.Vibration = !isOn;
        Assert.Equal(!isOn, settingsManager.Vibration);
    }

    private sealed class Phone(bool canVibrate) : Device
    {
        public override bool CanVibrate => canVibrate;
    }
}
