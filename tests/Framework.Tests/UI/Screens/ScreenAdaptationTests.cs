/*
 * Checks how canvases adapt to the size of the screen, to the kind of device and to covered screen
 * edges. The first test compares the canvas of a window manager with the expected size. The second
 * uses Start for a screen with insets and Canvas for a root node, then resizes the window and lets
 * two frames pass before it measures.
 */
namespace Twinsight.Framework.Tests.UI.Screens;

public sealed class ScreenAdaptationTests
{
    [Theory]
    [InlineData(false, 450, 800, 375, 667)]
    [InlineData(false, 800, 450, 1186, 667)]
    [InlineData(true, 900, 1200, 768, 1024)]
    [InlineData(true, 1600, 1200, 1024, 768)]
    public void The_canvas_size_fits_the_kind_of_device(bool isTablet, int width, int height, int canvasWidth, int canvasHeight)
    {
        // On a phone, a height of 450 pixels becomes 667 units, so 800 pixels become 800 * 667 /
        // 450 = 1186. The tolerance of one unit absorbs the rounding.
        using var game = new Headless(new Vector2(width, height));
        ChosenDevice.Use(isTablet ? DeviceForm.Tablet : DeviceForm.Phone);
        var size = WindowsManager.Create("Windows").Node.Size;
        Assert.Equal(canvasWidth, size.X, 1f);
        Assert.Equal(canvasHeight, size.Y, 1f);
    }

    [Fact]
    public void Content_stays_inside_the_safe_area_when_the_window_is_resized()
    {
        using var game = Start();
        var window = Canvas();
        var whole = new Node("Whole", window).Stretch();
        var content = whole.Add(new SafeAreaContent());
        var lower = new Node("Lower", window).Stretch();
        lower.Add(new SafeAreaContent { IgnoreTop = true });
        game.Step(2);
        Assert.Equal((40, 20), (content.TopSafeAreaSize, content.BottomSafeAreaSize));
        // From a height of 768, both insets leave 708. Ignoring the top one leaves 748.
        Assert.Equal((708, 748), (whole.Height, lower.Height));
        Assert.Equal(20, whole.ToScreen(whole.Rect.Min).Y);

        // At 1024 by 1000 a unit is one pixel: 1000 - 60 = 940. At 2048 by 1536 it is two pixels,
        // so the insets shrink to 30 units: 768 - 30 = 738.
        foreach (var (width, height, safe) in ((int, int, float)[])[(1024, 1000, 940), (2048, 1536, 738)])
        {
            game.App.Screen.Resize(new Vector2(width, height), 1);
            game.Step(2);
            Assert.Equal(safe, whole.Height, 0.01f);
        }
        game.App.Screen.SetInsets(Vector4.Zero);
        game.Step(2);
        Assert.Equal(768, whole.Height);
    }

    /// <summary>Starts a game whose screen is covered by 40 pixels at the top and 20 at the bottom.</summary>
    private static Headless Start()
    {
        var game = new Headless(new Vector2(1024, 768));
        ScreenUtils.SafeAreaDetector = new SafeAreaDetectorLumen();
        game.App.Screen.SetInsets(new Vector4(0, 40, 0, 20));
        return game;
    }

    private static Node Canvas()
    {
        var node = new Node("Canvas");
        node.Add(new Canvas());
        return node;
    }
}
