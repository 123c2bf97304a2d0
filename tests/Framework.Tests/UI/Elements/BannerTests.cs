/*
 * Checks the state changes of a BaseBanner, the clicks and layout of a MenuBanner, and
 * DefaultBannerAnimation by itself. The hooks of TestBanner and the callbacks passed in by the
 * tests write to the same list, _stage.RecordedEvents, so its order shows what ran before what.
 * Animations advance only while _stage.Game is stepped.
 */
namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class BannerTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_banner_shows_and_hides_according_to_its_state()
    {
        var banner = new Node("Banner", _stage.Screen) { Size = new Vector2(300, 150) }.Add(new TestBanner(_stage.RecordedEvents) { BannerView = "view" });
        banner.Node.Add(new Group());
        banner.Initialize(null);
        banner.Subscribe();
        // The second call must do nothing: "subscribed" appears once in the expected list.
        banner.Subscribe();
        banner.Show();
        banner.SetBannerState(BannerState.Hidden, animated: true, () => _stage.RecordedEvents.Add("gone"));
        // The banner is already in this state, so neither the state hook nor the callback runs a
        // second time.
        banner.SetBannerState(BannerState.Hidden, animated: true, () => _stage.RecordedEvents.Add("never"));
        _stage.Game.StepSeconds(1);
        Assert.False(banner.Node.Active);
        banner.SetBannerState(BannerState.Active, animated: true, () => _stage.RecordedEvents.Add("there"));
        // Changes the state while the banner is still appearing. The hook runs, but the callback
        // is dropped and the running animation keeps the one that adds "there".
        banner.SetBannerState(BannerState.Loading, animated: true, () => _stage.RecordedEvents.Add("never"));
        banner.Hide();
        Assert.Equal((BannerState.Hidden, false), (banner.State, banner.Node.Active));
        // Hide ended the running show animation early, which called its callback.
        Assert.Equal(["initialized", "subscribed", "update", "state Hidden", "gone", "visible", "state Active", "state Loading", "there", "state Hidden"],
            _stage.RecordedEvents);
        // None is not a state that can be set, and the exception names the parameter.
        Assert.Throws<ArgumentOutOfRangeException>("state", () => banner.SetBannerState(BannerState.None, false, null));
    }

    [Fact]
    public void A_click_anywhere_on_a_menu_banner_counts_as_one_click_on_its_button()
    {
        var banner = MenuBanner.Put(_stage.Screen, MenuBanner.Daily, Words.Plain("Daily"), Words.Plain("15 May"), "calendar", Words.Plain("Play"))
            .At(300, 20, 300, 150);
        banner.Button.Subscribe(() => _stage.RecordedEvents.Add("play"));
        _stage.Game.Step(2);
        foreach (var part in (ReadOnlySpan<Node>)[banner.Node, _stage.Game.Find("Foot/Button")])
        {
            _stage.Game.TapAt(part.ToScreen(part.Rect.Middle));
            // The stage also records "click" entries, which are skipped here. Exactly one "play"
            // must remain, so a tap on the button must not be counted again by the banner around
            // it.
            Assert.Equal("play", Assert.Single(_stage.RecordedEvents, static heard => heard != "click"));
            _stage.RecordedEvents.Clear();
        }
    }

    [Fact]
    public void Changing_the_language_keeps_the_layout_of_a_banner_and_reformats_numbers()
    {
        var language = LocalizationController.Load();
        var fonts = new RichFontsController(language, RichFontsControllerSettings.Load(), new RichFontsControllerSetup(null));
        fonts.Initialize();
        var banner = MenuBanner.Put(_stage.Screen, MenuBanner.Daily, Words.Plain("Daily"), Words.Plain("15 May"), "calendar", Words.Plain("Play"))
            .At(300, 20, 300, 150);
        var coins = Counter.Put(_stage.Screen, "coin", 1250).At(20, 20);
        _stage.Game.Step();
        // Narrow is the starting state of the loop: at a width of 150 the title has size 16 and is
        // centred, at 300 it has size 18 and stands at the side.
        banner.Node.Width = 150;
        _stage.Game.Step();
        foreach (var (code, side, number) in new[] { ("de", HorizontalAlign.Left, "1.250"), ("ar", HorizontalAlign.Right, "1,250") })
        {
            language.SetLanguage(code);
            // Checked before any step, so SetLanguage must reformat the number at once, 1250 to
            // "1.250" in German, without disturbing the narrow layout.
            Assert.Equal((16, HorizontalAlign.Centre, number), (banner.Title.FontSize, banner.Title.Align.Horizontal, coins.Node.GetBelow<Text>()?.Content));
            banner.Node.Width = 300;
            _stage.Game.Step();
            // Only the wide layout follows the reading direction: left for German, right for
            // Arabic.
            Assert.Equal((18, side), (banner.Title.FontSize, banner.Title.Align.Horizontal));
            banner.Node.Width = 150;
            _stage.Game.Step();
        }
    }

    [Fact]
    public void A_banner_hidden_without_animation_while_it_appears_stays_hidden()
    {
        var node = new Node("Banner", _stage.Screen) { Active = false };
        var animation = new DefaultBannerAnimation(node, node.Add(new Group()));
        animation.Show(animated: true, () => _stage.RecordedEvents.Add("never"));
        // Stops part of the way through the animation, so that Hide meets one that is still
        // running.
        _stage.Game.StepSeconds(0.4);
        animation.Hide(animated: false, () => _stage.RecordedEvents.Add("gone"));
        // Gives the abandoned animation time to do harm: it must neither show the node again nor
        // call its callback.
        _stage.Game.StepSeconds(1);
        Assert.False(node.Active);
        Assert.Equal(["gone"], _stage.RecordedEvents);
    }

    /// <summary>
    /// Writes each hook to the list it is given. Hooks that a test does not expect, such as
    /// "focused", would show up as extra entries and fail the comparison.
    /// </summary>
    private sealed class TestBanner(List<string> heard) : BaseBanner<string>
    {
        protected override void OnInitialize() => heard.Add("initialized");
        protected override void OnBecomeVisible() => heard.Add("visible");
        protected override void OnSubscribe() => heard.Add("subscribed");
        protected override void OnUnsubscribe() => heard.Add("unsubscribed");
        protected override void OnFocused() => heard.Add("focused");
        protected override void UpdateBannerState() => heard.Add("update");
        protected override void OnStateUpdated() => heard.Add($"state {State}");
    }
}
