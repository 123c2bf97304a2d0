/*
 * Checks how ScreenUtils derives the device type from the screen, and the safe area from its
 * insets.
 */
using static Twinsight.Framework.Core.ScreenUtils;

namespace Twinsight.Framework.Tests.Core;

public sealed class ScreenTests
{
    [Theory]
    [InlineData(1080, 2400, 400, TypeOfMobileDevice.PhoneX)]
    [InlineData(1080, 1920, 420, TypeOfMobileDevice.Phone5)]
    [InlineData(1080, 2000, 400, TypeOfMobileDevice.Phone)]
    [InlineData(1200, 1920, 300, TypeOfMobileDevice.Phone5)]
    [InlineData(1536, 2048, 900, TypeOfMobileDevice.Tablet)]
    [InlineData(1920, 1080, 96, TypeOfMobileDevice.Tablet)]
    [InlineData(1080, 2400, 0, TypeOfMobileDevice.Tablet)]
    public void The_device_type_follows_from_screen_shape_and_size(int width, int height, float dotsPerInch, TypeOfMobileDevice kind)
    {
        // Both shape and density count: 1080 x 2400 is a PhoneX at 400 dots per inch but a Tablet
        // at 0, while 1536 x 2048 at 900 is a Tablet with a diagonal of only 2.8 inches.
        using var game = new Headless(new Vector2(width, height));
        DotsPerInch = dotsPerInch;
        Assert.Equal(kind, DeviceType);
        Assert.Equal(kind == TypeOfMobileDevice.Tablet, new DeviceTypeProvider().IsTablet());

        // The device type stays the same when the window is resized.
        game.App.Screen.Resize(new Vector2(500, 5000), 1);
        Assert.Equal(kind, DeviceType);
        // Unlike the device type, the orientation follows the new size, also for the case that
        // began as 1920 x 1080.
        Assert.False(IsLandscape);
    }

    [Fact]
    public void The_safe_area_is_converted_to_canvas_units()
    {
        using var game = new Headless(new Vector2(1000, 800));
        Assert.Equal(new Box(0, 0, 500, 400), ScaledSafeArea(new Box(0, 0, 500, 400)));
        game.App.Screen.SetInsets(new Vector4(10, 40, 0, 20));
        // The canvas has half the screen's size, so the inset of 40 takes 20 from the height; the
        // other insets are ignored here.
        Assert.Equal(new Box(0, 0, 500, 380), ScaledSafeArea(new Box(0, 0, 500, 400)));
        SafeAreaDetector = new SafeAreaDetectorLumen();
        // This detector also applies the insets 10 and 20: x is 5, y is 10, the width 500 - 5 and
        // the height 400 - 20 - 10.
        Assert.Equal(new Box(5, 10, 495, 370), ScaledSafeArea(new Box(0, 0, 500, 400)));
    }
}
