using Twinsight.Engine;
using Twinsight.Framework.UI.Windows;

namespace Twinsight.Framework.Tests.UI.Windows;

public sealed class UiSceneSettingsTests
{
    [Theory]
    [InlineData(true, QuorScreenOrientation.Landscape, "tablet")]
    [InlineData(true, QuorScreenOrientation.Portrait, "upright tablet")]
    [InlineData(false, QuorScreenOrientation.Portrait, "phone")]
    // The orientation is a wish: the phone has nothing that lies on its side.
    [InlineData(false, QuorScreenOrientation.Landscape, "phone")]
    public void The_device_and_how_it_is_held_choose_the_view(bool isTablet, QuorScreenOrientation orientation, string chosen)
    {
        using var game = new Headless();
        var settings = new UiSceneSettings();
        settings.Tablet.Add(Banner("tablet"), QuorScreenOrientation.Landscape);
        settings.Tablet.Add(Banner("upright tablet"), QuorScreenOrientation.Portrait);
        settings.Phone.Add(Banner("phone"), QuorScreenOrientation.Portrait);
        Assert.Equal(chosen, settings.GetView(typeof(NamedView), isTablet, orientation)?.Create<NamedView>(game.App.Root).Name);
    }

    [Fact]
    public void What_one_device_or_setting_lacks_comes_from_the_next()
    {
        using var game = new Headless();
        UiSceneSettings first = new(), second = new();
        second.Phone.Add(Banner("phone"));
        var all = new UiSceneSettingsAggregate(first, second);
        Assert.Equal("phone", Made(isTablet: true));

        Assert.False(all.ReplaceView<NamedView>(Blueprint.Of(Banner("new")), isTablet: true));
        Assert.True(all.ReplaceView<NamedView>(Blueprint.Of(Banner("new")), isTablet: false));
        Assert.Equal("new", Made(isTablet: false));

        string? Made(bool isTablet) => all.GetView(typeof(NamedView), isTablet, QuorScreenOrientation.Landscape)?.Create<NamedView>(game.App.Root).Name;
    }

    [Fact]
    public void Blueprints_can_be_named_and_are_taken_from_the_resources()
    {
        using var game = new Headless();
        game.App.Resources.Add("windows/gift", Blueprint.Of(Banner("gift")));
        var views = new List<ViewData> { new("windows/other", "No.Such.Type"), new("windows/gift", typeof(NamedView).FullName ?? "") };
        var settings = new UiSceneSettingsLazy { Phone = new DeviceBlueprintsLazy { Views = views } };
        Assert.Equal("gift", Made());
        Assert.Null(settings.GetView(typeof(AbstractWindowView), true, QuorScreenOrientation.Portrait));
        Assert.False(settings.ReplaceView<NamedView>(Blueprint.Of(Banner("new")), isTablet: true));
        Assert.True(settings.ReplaceView<NamedView>(Blueprint.Of(Banner("new")), isTablet: false));
        Assert.Equal("new", Made());

        string? Made() => settings.GetView(typeof(NamedView), true, QuorScreenOrientation.Portrait)?.Create<NamedView>(game.App.Root).Name;
    }

    private static Func<Node, NamedView> Banner(string name) => _ => new NamedView { Name = name };

    private sealed class NamedView : AbstractWindowView
    {
        public required string Name { get; init; }

        protected override void OnUnsubscribe() { }
    }
}
