/*
 * Checks how scene settings find the blueprint for a type of view, with separate lists for phones
 * and tablets. Looking up one type falls back to the other device, and an aggregate goes on to its
 * next settings, but listing and replacing stay with the requested device. UiSceneSettings holds
 * blueprints directly, while UiSceneSettingsLazy loads them from the resources by name. Each
 * blueprint creates a view with a name of its own, so the Made functions create the view and
 * return that name to show which blueprint was found.
 */
namespace Twinsight.Extras.Tests;

public sealed class UiSceneSettingsTests
{
    [Fact]
    public void A_view_missing_for_one_device_or_setting_is_taken_from_the_next()
    {
        using var game = new Headless();
        UiSceneSettings first = new(), second = new();
        second.Phone.Add(Banner("phone"));
        var all = new UiSceneSettingsAggregate(first, second);
        // The first settings are empty and the second have no tablet view, so the search ends at
        // the phone view of the second.
        Assert.Equal("phone", Made(isTablet: true));

        // Replacing does not fall back: no tablet list has this view, so nothing changes and the
        // result is false.
        Assert.False(all.ReplaceView<NamedView>(Blueprint.Of(Banner("new")), isTablet: true));
        Assert.True(all.ReplaceView<NamedView>(Blueprint.Of(Banner("new")), isTablet: false));
        Assert.Equal("new", Made(isTablet: false));

        string? Made(bool isTablet) => all.GetView(typeof(NamedView), isTablet, QuorScreenOrientation.Landscape)?.Create<NamedView>(game.App.Root).Name;
    }

    [Fact]
    public void Blueprints_can_be_loaded_from_the_resources_by_name()
    {
        using var game = new Headless();
        game.App.Resources.Add("windows/gift", Blueprint.Of(Banner("gift")));
        // The first entry names a type that does not exist, and the search has to pass over it
        // without failing.
        var views = new List<ViewData> { new("windows/other", "No.Such.Type"), new("windows/gift", typeof(NamedView).FullName ?? "") };
        var settings = new UiSceneSettingsLazy { Phone = new DeviceBlueprintsLazy { Views = views } };
        Assert.Equal("gift", Made());
        // The type must match exactly, so the base class does not find the view derived from it.
        Assert.Null(settings.GetView(typeof(AbstractWindowView), true, QuorScreenOrientation.Portrait));
        Assert.False(settings.ReplaceView<NamedView>(Blueprint.Of(Banner("new")), isTablet: true));
        Assert.True(settings.ReplaceView<NamedView>(Blueprint.Of(Banner("new")), isTablet: false));
        Assert.Equal("new", Made());

        string? Made() => settings.GetView(typeof(NamedView), true, QuorScreenOrientation.Portrait)?.Create<NamedView>(game.App.Root).Name;
    }

    [Fact]
    public void Replacing_a_named_blueprint_affects_one_device_and_keeps_the_name_until_data_is_collected()
    {
        using var game = new Headless();
        game.App.Resources.Add("windows/gift", Blueprint.Of(Banner("gift")));
        // Both devices share this one entry, so replacing the blueprint for one of them must not
        // change the other through it.
        var gift = new ViewData("windows/gift", typeof(NamedView).FullName ?? "");
        var settings = new UiSceneSettingsLazy { Phone = new() { Views = [gift] }, Tablet = new() { Views = [gift] } };
        settings.ReplaceView<NamedView>(Blueprint.Of(Banner("phone")), isTablet: false);
        // The replacement creates a different type, but the entry is still listed under the name
        // of NamedView. That is why OtherView is not found at first.
        settings.ReplaceView<NamedView>(Blueprint.Of(_ => new OtherView()), isTablet: true);
        Assert.Equal("phone", Assert.Single(settings.GetAllView(isTablet: false)).Create<NamedView>(game.App.Root).Name);
        Assert.Null(settings.Tablet.GetView(typeof(OtherView)));
        // CollectData brings the listed types in line with the blueprints, and then OtherView can
        // be found.
        settings.Tablet.CollectData();
        Assert.NotNull(settings.Tablet.GetView(typeof(OtherView)));
        settings.Tablet.Clear();
        // The phone still has its view here, so an empty list shows that GetAllView does not fall
        // back to the other device.
        Assert.Empty(settings.GetAllView(isTablet: true));
    }

    [Fact]
    public void Settings_can_copy_the_blueprints_of_other_settings_for_each_device()
    {
        using var game = new Headless();
        UiSceneSettings first = new(), second = new(), direct = new();
        first.Phone.Add(Banner("phone"));
        // A button is neither a window view nor a window controller, so it may appear only in the
        // list of all blueprints.
        first.Tablet.Add(_ => new Button());
        second.Phone.Add(Banner("second"));
        second.Phone.Add(_ => new SingleWindow());
        var lazy = new UiSceneSettingsLazy();
        // The copies are chained: the lazy settings take the merged lists of the aggregate, and
        // the direct ones are copied from the lazy ones. Both must end up with the same content.
        lazy.CopyFrom(new UiSceneSettingsAggregate(first, second));
        direct.CopyFrom(lazy);
        foreach (var copy in new UiSceneSettingsBase[] { lazy, direct })
        {
            // The views keep the order of the settings in the aggregate, and the window controller
            // is listed separately by GetAllVc.
            Assert.Equal(["phone", "second"], copy.GetAllView(isTablet: false).Select(b => b.Create<NamedView>(game.App.Root).Name));
            Assert.Equal(typeof(SingleWindow), Assert.Single(copy.GetAllVc(isTablet: false)).Type);
            Assert.Equal(typeof(Button), Assert.Single(copy.GetAllBlueprints(isTablet: true)).Type);
            Assert.Empty(copy.GetAllView(isTablet: true));
            // The button was added for tablets only, so the fallback also works from phone to
            // tablet.
            Assert.NotNull(copy.GetBlueprint<Button>(isTablet: false));
        }
    }

    /// <summary>
    /// The factory ignores the node it is given and makes a new view on each call.
    /// </summary>
    private static Func<Node, NamedView> Banner(string name) => _ => new NamedView { Name = name };

    private sealed class SingleWindow : AbstractWindowViewController
    {
        public override string ScreenId => "single";
    }

    private sealed class OtherView : AbstractWindowView
    {
        protected override void OnUnsubscribe() { }
    }

    private sealed class NamedView : AbstractWindowView
    {
        public required string Name { get; init; }

        protected override void OnUnsubscribe() { }
    }
}
