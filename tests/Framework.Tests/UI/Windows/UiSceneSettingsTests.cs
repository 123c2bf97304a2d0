/*
 * Checks which view UiSceneSettings picks for a window type when the device and the preferred
 * orientation vary. The test registers three factories for one view type, two for tablets and one
 * for phones, then builds the picked one. The Name on the built view tells which factory that was.
 */
namespace Twinsight.Framework.Tests.UI.Windows;

public sealed class UiSceneSettingsTests
{
    [Theory]
    [InlineData(true, QuorScreenOrientation.Landscape, "tablet")]
    [InlineData(true, QuorScreenOrientation.Portrait, "upright tablet")]
    [InlineData(false, QuorScreenOrientation.Portrait, "phone")]
    // The orientation is only a preference: phones have no landscape view.
    [InlineData(false, QuorScreenOrientation.Landscape, "phone")]
    public void The_device_and_its_orientation_choose_the_view(bool isTablet, QuorScreenOrientation orientation, string chosen)
    {
        using var game = new Headless();
        var settings = new UiSceneSettings();
        settings.Tablet.Add(Banner("tablet"), QuorScreenOrientation.Landscape);
        settings.Tablet.Add(Banner("upright tablet"), QuorScreenOrientation.Portrait);
        settings.Phone.Add(Banner("phone"), QuorScreenOrientation.Portrait);
        Assert.Equal(chosen, settings.GetView(typeof(NamedView), isTablet, orientation)?.Create<NamedView>(game.App.Root).Name);
    }

    /// <summary>
    /// The factory ignores its node, so the name alone tells views of the same type apart.
    /// </summary>
    private static Func<Node, NamedView> Banner(string name) => _ => new NamedView { Name = name };

    private sealed class NamedView : AbstractWindowView
    {
        public required string Name { get; init; }

        protected override void OnUnsubscribe() { }
    }
}
