/*
 * Checks the values that the game takes from its device: appearance, scale, launch parameters,
 * safe area and the colours for the support desk.
 */
namespace Twinsight.Extras.Tests;

public sealed class DeviceTests : DeviceTest
{
    [Fact]
    public void Device_information_is_available_before_initialization()
    {
        Assert.False(QuorStaticUtils.IsDarkMode());
        Assert.Equal(1, QuorStaticUtils.GetDeviceScale());
        Assert.Contains("arguments", QuorStaticUtils.GetLaunchParametersDictionary().Keys);
    }

    /// <summary>
    /// Nothing is covered on this screen, yet the safe area must be 32 lower than the screen.
    /// </summary>
    [Fact]
    public void Small_screens_without_a_known_status_bar_reserve_space_for_one() =>
        Assert.Equal(Game.App.Screen.Size.Y - 32, new SafeAreaDetectorIos().SafeArea().Height);

    [Fact]
    public void The_support_desk_gets_colours_with_their_opacity()
    {
        var theme = Assert.Single(ZendeskTheme.SetupThemes());
        // The opacity is the last pair of digits, so an opaque grey ends in FF.
        Assert.Equal(("#FFFFFFFF", "#808080FF", "#000000FF"), (theme.navigationBar.textColor, theme.searchBar.tintColor, theme.searchBar.backgroundColor));
    }
}
