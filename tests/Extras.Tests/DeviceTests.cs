namespace Twinsight.Extras.Tests;

public sealed class DeviceTests : DeviceTest
{
    [Fact]
    public void The_device_answers_before_anything_was_initialised()
    {
        Assert.False(QuorStaticUtils.IsDarkMode());
        Assert.Equal(1, QuorStaticUtils.GetDeviceScale());
        Assert.Contains("arguments", QuorStaticUtils.GetLaunchParametersDictionary().Keys);
    }

    [Fact]
    public void Small_screens_that_tell_of_no_status_bar_keep_room_for_one() =>
        Assert.Equal(Game.App.Screen.Size.Y - 32, new SafeAreaDetectorIos().SafeArea().Height);

    [Fact]
    public void The_support_desk_gets_its_colours_with_how_much_they_cover()
    {
        var theme = Assert.Single(ZendeskTheme.SetupThemes());
        Assert.Equal(("#FFFFFFFF", "#808080FF", "#000000FF"), (theme.navigationBar.textColor, theme.searchBar.tintColor, theme.searchBar.backgroundColor));
    }
}
