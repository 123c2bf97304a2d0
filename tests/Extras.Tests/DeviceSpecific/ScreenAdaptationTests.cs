/*
 * Lays out small node trees on simulated screens and reads the results after a frame or two,
 * because the components adapt their nodes while the game steps. Several tests then resize the
 * screen or replace the device detector to see whether the layout follows. Expected positions are
 * screen coordinates that grow upwards from the lower edge.
 */
namespace Twinsight.Extras.Tests;

public sealed class ScreenAdaptationTests
{
    [Fact]
    public void Nodes_keep_their_position_relative_to_the_safe_area_borders()
    {
        using var game = Start();
        var window = Canvas();
        Node top = new Node("Top", window).Inset(Edge.Top, 0, 0), bottom = new Node("Bottom", window).Inset(Edge.Bottom, 0, 0);
        var borders = window.Add(new SafeAreaBorders { Top = top, Bottom = bottom });
        borders.SetFullScreen(window);
        var middle = new Node("Percent", window);
        middle.Add(new PercentOfParentHeight { Percent = 50, SafeArea = borders });
        game.Step(2);
        // The border nodes take the heights of the covered strips, 40 at the top and 20 at the
        // bottom.
        Assert.Equal((40, 20), (top.Height, bottom.Height));
        // Half of the height of 768 is 384, and the node lies 20 above that, at 404.
        Assert.Equal(768 * 0.5f + 20, middle.ToScreen(Vector2.Zero).Y, 0.01f);

        game.App.Screen.Resize(new Vector2(1024, 1000), 1);
        game.Step(2);
        // The percentage is taken from the new height: 500 plus 20 is 520.
        Assert.Equal(520, middle.ToScreen(Vector2.Zero).Y, 0.01f);
    }

    [Fact]
    public void A_node_is_placed_halfway_between_two_borders()
    {
        using var game = Start();
        var window = Canvas();
        // The centre lies 50 below the upper edge, so the node spans 668 to 768 and its lower edge
        // is at 668.
        var top = new Node("Top", window) { Size = new(10, 100), Anchor = new(0.5f, 1), Offset = new(0, -50) };
        // The centre lies 100 above the lower edge, so the node spans 0 to 200.
        var bottom = new Node("Bottom", window) { Size = new(10, 200), Anchor = new(0.5f, 0), Offset = new(0, 100) };
        var between = new Node("Between", window) { Size = new(10, 10) };
        between.Add(new CenterRectNode { TopBorder = top, BottomBorder = bottom });
        game.Step(2);
        // Halfway between the facing edges at 200 and 668 is 434. The centres of the two nodes
        // would give 409 instead.
        Assert.Equal((200 + 668) / 2f, between.ToScreen(Vector2.Zero).Y, 0.01f);
    }

    [Theory]
    [InlineData(768, true)]
    [InlineData(769, false)]
    public void An_element_without_enough_height_is_hidden(int height, bool isSeen)
    {
        using var game = Start();
        var node = new Node("Advice", Canvas()).Stretch();
        node.Add(new SwitchableLayoutElement(height));
        game.Step(2);
        Assert.Equal(isSeen, node.Active);
    }

    [Fact]
    public void Sizes_depend_on_the_device_and_its_orientation()
    {
        using var game = new Headless();
        // The three values differ, so the value read back tells which device class was chosen.
        var gap = new DeviceSpecificFloat(phone: 1, tabletPortrait: 2, tabletLandscape: 3);
        var manager = WindowsManager.Create("Windows");
        manager.Initialize(new UiSceneSettings(), null);
        var row = new Node("Row", manager.Node).Add(new Row());
        var settings = new DeviceSpecificLayoutGroupSettings(default, new LayoutGroupSettings(2, new(1), true, true, false, false),
            new LayoutGroupSettings(3, new(1), true, true, true, false));
        row.Node.Add(new DeviceSpecificLayoutGroupComponent(settings));
        // The screen starts out as a tablet in landscape, so the third value and the second group
        // of settings apply.
        Assert.Equal((3, 3, true), (gap.Value, row.Spacing, row.ExpandWidth));

        // Now the screen is higher than wide, which selects the portrait values. The row needs
        // frames to take over its new settings.
        game.App.Screen.Resize(new Vector2(960, 1280), 1);
        game.Step(2);
        Assert.Equal((2, 2, false), (gap.Value, row.Spacing, row.ExpandWidth));
        ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorIos("phone");
        // No frame is stepped after the detector changes, so the value is worked out when it is
        // read.
        Assert.Equal(1, gap.Value);
    }

    [Fact]
    public void Heights_that_depend_on_the_resolution_stay_the_same_on_the_screen()
    {
        using var game = new Headless(new Vector2(2048, 1536));
        var item = new Node("Item", Canvas()) { Height = 80 };
        item.Add(new UiElementsResolutionDependedObject());
        game.Step();
        // The screen is twice as wide and high as 1024 by 768, so the height is halved from 80 to
        // 40.
        Assert.Equal(40, item.Height);
        game.App.Screen.Resize(new Vector2(1024, 768), 1);
        game.Step();
        Assert.Equal(80, item.Height);
    }

    /// <summary>
    /// The same height of 1000 hides the node on a phone but not on a tablet, and 1200 is enough on
    /// the phone.
    /// </summary>
    [Theory]
    [InlineData("iPhone", 1000, false)]
    [InlineData("iPhone", 1200, true)]
    [InlineData("iPad", 1000, true)]
    public void On_low_phones_an_element_without_enough_space_is_hidden(string device, float height, bool isThere)
    {
        using var game = new Headless();
        ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorIos(device);
        var place = new Node("Place", Canvas()) { Size = new Vector2(600, height) };
        var days = new Node("Days", place);
        days.Add(new DailyChallengeObjectStateController(place));
        game.Step(2);
        Assert.Equal(isThere, days.Active);
    }

    /// <summary>Starts a game whose screen is covered by 40 pixels at the top and 20 at the bottom.</summary>
    private static Headless Start()
    {
        var game = new Headless(new Vector2(1024, 768));
        // The detector is a static member of ScreenUtils, so it is not tied to this one game.
        ScreenUtils.SafeAreaDetector = new SafeAreaDetectorLumen();
        game.App.Screen.SetInsets(new Vector4(0, 40, 0, 20));
        return game;
    }

    /// <summary>
    /// Returns a root node with a canvas at its default settings, under which the tests place their
    /// own nodes.
    /// </summary>
    private static Node Canvas()
    {
        var node = new Node("Canvas");
        node.Add(new Canvas());
        return node;
    }
}
