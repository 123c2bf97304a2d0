/*
 * Follows ads through AdsManager from the request to the closing and compares the complete list of
 * reported states, so a missing, doubled or misplaced state fails a test. Start creates and
 * initializes a manager and steps the game until it is ready. A test then shows an ad, steps the
 * game so that the states arrive, closes the ad through Panels and steps again. Tests that need
 * other settings call Restart before Start, and the version test installs a fake native module
 * instead.
 */
namespace Twinsight.Framework.Tests.Platform;

public sealed class AdsTests : DeviceTest
{
    /// <summary>
    /// Filled either by a state event of the manager or by the callback passed with a single
    /// request, depending on the test.
    /// </summary>
    private readonly List<AdState> _states = [];

    [Theory]
    [InlineData(true, "showing shown completed closed")]
    [InlineData(false, "showing shown closed")]
    public void A_rewarded_ad_counts_only_when_it_is_watched_to_the_end(bool watched, string states)
    {
        var ads = Start();
        ads.RewardedStateChanged += _states.Add;
        Assert.True(ads.IsRewardedReady("hint"));
        Assert.True(ads.ShowRewardedVideo("hint"));
        // The rewarded ad occupies the screen, so an interstitial is refused until it closes; the
        // last line of the test checks that it becomes ready again.
        Assert.False(ads.ShowInterstitial("win"));
        Game.Step(3);
        Panels.CloseAd(watched);
        // Closing twice must not report a second "closed" or a second reward, as the expected
        // states hold each only once.
        Panels.CloseAd(watched);
        Game.Step(3);
        Assert.Equal(states, string.Join(' ', _states));
        Assert.False(ads.IsRewardedShown);
        Assert.True(ads.IsInterstitialReady("win"));
    }

    [Fact]
    public void An_interstitial_is_shown_only_after_the_configured_pause()
    {
        Restart(new PlatformSettings { InterstitialPause = 60 });
        var ads = Start();
        // The pause also applies before the first interstitial: after 59 seconds it is refused,
        // one second later it is shown. Rewarded ads don't wait for it.
        Game.StepSeconds(59);
        Assert.False(ads.ShowInterstitial("win"));
        Assert.True(ads.IsRewardedReady("hint"));
        Game.StepSeconds(1);
        Assert.True(ads.ShowInterstitial("win"));
        // The ad stays open for 30 seconds and the pause counts from its closing. Counted from its
        // opening, 30 + 59 = 89 seconds would already be enough and the next check would fail.
        Game.StepSeconds(30);
        Panels.CloseAd(true);
        Game.StepSeconds(59);
        Assert.False(ads.ShowInterstitial("win"));
        Game.StepSeconds(1);
        Assert.True(ads.ShowInterstitial("win"));
    }

    [Fact]
    public void An_ad_that_fails_to_open_is_still_reported_as_closed()
    {
        using var log = new LogLines();
        var ads = Start();
        // The panel fails while opening. The caller must still get "closed", and the manager must
        // not believe that an ad is on screen, or the request at the end would be refused.
        Panels.IsBroken = true;
        ads.ShowInterstitial("win", _states.Add);
        Game.Step(3);
        Assert.Equal(AdState.closed, _states[^1]);
        Assert.Single(log.Errors);

        Panels.IsBroken = false;
        Assert.True(ads.ShowInterstitial("win"));
    }

    [Fact]
    public void A_second_ad_is_refused_while_one_is_shown_and_does_not_disturb_its_callbacks()
    {
        var ads = Start();
        var second = new List<AdState>();
        ads.ShowRewardedVideo("hint", _states.Add);
        ads.ShowInterstitial("win", second.Add);
        // The refusal arrives during the call, without a game step. The states of the first ad
        // later go only to its own callback, so this list stays the same.
        Assert.Equal([AdState.noads], second);
        Game.Step(3);
        Panels.CloseAd(true);
        Game.Step(3);
        Assert.Equal(AdState.closed, _states[^1]);
        Assert.Equal([AdState.noads], second);
    }

    [Fact]
    public void A_rewarded_ad_requested_when_another_ad_closes_still_gives_its_reward()
    {
        var ads = Start();
        // The handler asks for a new ad while the old one is still being closed, and then throws.
        // The interstitial's own callback must still get "closed", and the states of the two ads
        // must not mix.
        ads.InterstitialStateChanged += state =>
        {
            if (state != AdState.closed) return;
            ads.ShowRewardedVideo("hint", _states.Add);
            throw new InvalidOperationException("on purpose");
        };
        var first = new List<AdState>();
        ads.ShowInterstitial("win", first.Add);
        Game.Step(3);
        Panels.CloseAd(true);
        Game.Step(3);
        // The first call closed the interstitial; this one closes the rewarded ad that the handler
        // opened.
        Panels.CloseAd(true);
        Game.Step(3);
        Assert.Equal([AdState.showing, AdState.shown, AdState.closed], first);
        Assert.Equal([AdState.showing, AdState.shown, AdState.completed, AdState.closed], _states);
    }

    [Fact]
    public void A_closed_message_without_a_shown_ad_is_ignored()
    {
        var ads = Start();
        var events = new List<AdState>();
        ads.InterstitialStateChanged += events.Add;
        // A "closed" state needs a shown ad, and the two other spellings are dropped as well.
        // "cached" belongs to no shown ad and therefore passes.
        QuorDispatcherAndroid.OnMessage("EAInterstitialStateChanged", """{"state":"closed"}""");
        QuorDispatcherAndroid.OnMessage("EAInterstitialStateChanged", """{"state":"Closed"}""");
        QuorDispatcherAndroid.OnMessage("EAInterstitialStateChanged", """{"state":"finished"}""");
        Game.Step();
        Assert.Empty(events);
        QuorDispatcherAndroid.OnMessage("EAInterstitialStateChanged", """{"state":"cached"}""");
        Game.Step();
        Assert.Equal([AdState.cached], events);
    }

    [Fact]
    public void With_ads_switched_off_a_reward_still_comes_with_the_same_states()
    {
        Restart(new PlatformSettings { HasAds = false });
        var ads = Start();
        ads.ShowInterstitial("win", _states.Add);
        ads.ShowBanner(QuorBannerPosition.bottom, "game");
        Assert.Equal([AdState.noads], _states);
        Assert.Equal(0, ads.GetBannerHeight());
        Assert.Empty(Panels.Banners);

        _states.Clear();
        // Without ads the interstitial gets "noads" and the banner has no height, but a rewarded
        // request still runs through all four states, so game code that waits for the reward works
        // unchanged. This holds although IsRewardedReady returns false.
        ads.ShowRewardedVideo("hint", _states.Add);
        Assert.False(ads.IsRewardedReady("hint"));
        Game.Step(3);
        Panels.CloseAd(true);
        Game.Step(3);
        Assert.Equal([AdState.showing, AdState.shown, AdState.completed, AdState.closed], _states);
        Assert.Equal(["hint"], Panels.Brought);
    }

    [Fact]
    public void A_disabled_ad_format_is_reported_as_unavailable()
    {
        var ads = Start();
        // Start has switched both formats on, so this turns them off in a running manager. Each
        // request is answered at once with "noads".
        ads.IsInterstitialEnable = ads.IsRewardedEnable = false;
        ads.ShowInterstitial("win", _states.Add);
        ads.ShowRewardedVideo("hint", _states.Add);
        Assert.Equal([AdState.noads, AdState.noads], _states);
    }

    [Fact]
    public void A_banner_stays_outside_the_covered_screen_edge_and_fits_its_area()
    {
        var ads = Start();
        ScreenUtils.SafeAreaDetector = new SafeAreaDetectorLumen();
        Game.App.Screen.SetInsets(new Vector4(0, 0, 0, 33.2f));
        int usual = ads.GetBannerHeight();
        ads.ShowBanner(QuorBannerPosition.bottom, "game");
        ads.ShowBanner(QuorBannerPosition.top, "game");
        // The bottom inset of 33.2 is rounded up to 34, so that the banner doesn't reach into the
        // covered edge. The top has no inset and starts at 0.
        Assert.Equal([$"bottom 34 {usual}", $"top 0 {usual}"], Panels.Banners);
        // The area is 40.5 of 960 units high, and the banner height is rounded down to 40 so that
        // it fits. An area without height, as set below, brings back the usual height.
        ads.SetBannerNormalizedRect(new Box(Vector2.Zero, new Vector2(1, 40.5f / 960)), false);
        Assert.Equal(40, ads.GetBannerHeight());
        ads.SetBannerNormalizedRect(new Box(Vector2.Zero, new Vector2(1, 0)), false);
        Assert.Equal(usual, ads.GetBannerHeight());
    }

    /// <summary>
    /// The result counts y from the top, while the strip is placed from the bottom: a strip 96 high
    /// at the bottom of 960 gives y = 1 - 96 / 960 = 0.9. In the second row the strip covers only
    /// 256 / 1280 = 0.2 of the width, and the result is the full width instead; in the third row
    /// 1024 / 1280 = 0.8 is kept.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1280, 96, 0f, 0.9f, 1f, 0.1f)]
    [InlineData(768, 864, 256, 96, 0f, 0f, 1f, 0.1f)]
    [InlineData(128, 0, 1024, 480, 0.1f, 0.5f, 0.8f, 0.5f)]
    public void The_area_of_a_banner_is_given_as_parts_of_the_screen(float left, float bottom, float width, float height, float x, float y, float w, float h)
    {
        var node = new Node("Canvas");
        node.Add(new Canvas { ReferenceSize = new Vector2(1280, 960) });
        // With anchors and pivot at zero, the offset is the lower left corner of the strip and the
        // size is absolute, both in units of the canvas.
        var strip = new Node("Strip",
            node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero, Pivot = Vector2.Zero, Size = new(width, height), Offset = new(left, bottom) };
        var room = AdsManager.GetNativeAdPos(strip);
        Assert.Equal([x, y, w, h], new[] { room.Min.X, room.Min.Y, room.Size.X, room.Size.Y }.Select(v => MathF.Round(v, 4)));
    }

    /// <summary>
    /// The rows lie on both sides of each change: the third banner argument comes after 4.12,
    /// IsInterstitialReady replaces IsInterstitialCached at 4.12, and TrackUserAction is passed on
    /// in 4.5 but not in 4.4.1. Text that is no version gets the same calls as the oldest one here.
    /// </summary>
    [Theory]
    [InlineData("5.0", "IsInterstitialReady", 3, true)]
    [InlineData("4.12.1", "IsInterstitialReady", 3, true)]
    [InlineData("4.12", "IsInterstitialReady", 2, true)]
    [InlineData("4.11.9", "IsInterstitialCached", 2, true)]
    [InlineData("4.5", "IsInterstitialCached", 2, true)]
    [InlineData("4.4.1", "IsInterstitialCached", 2, false)]
    [InlineData("x", "IsInterstitialCached", 2, false)]
    public void Each_version_of_the_ads_module_gets_the_calls_that_it_supports(string version, string readiness, int bannerArguments, bool follows)
    {
        var calls = new List<string>();
        // The fake offers both names and both overloads and records each call, so the manager's
        // choice depends on the version alone.
        var module = new NativeModule();
        module.AddAction<string>("AdsInit", calls.Add);
        module.AddAction("EnableInterstitial", () => calls.Add("EnableInterstitial"));
        module.AddAction<string, string>("ShowBanner", (_, position) => calls.Add("ShowBanner 2 " + position));
        module.AddAction<string, string, int>("ShowBanner", (_, position, _) => calls.Add("ShowBanner 3 " + position));
        module.AddAction("TrackUserAction", () => calls.Add("TrackUserAction"));
        foreach (var name in new[] { "IsInterstitialReady", "IsInterstitialCached" })
            module.AddFunction<string, bool>(name, _ =>
            {
                calls.Add(name);
                return true;
            });
        InstallOther(version, (AndroidModule.Ads, module));
        var ads = new AdsManager();
        ads.Initialize(false);
        // Repeating Initialize or setting a format to the value it already has must not reach the
        // module again; the expected list holds each call once.
        ads.Initialize(false);
        ads.IsInterstitialEnable = true;
        ads.IsInterstitialEnable = true;
        ads.IsInterstitialReady("win");
        ads.ShowBanner(QuorBannerPosition.top, "game");
        ads.TrackUserAction();
        string[] expected = ["""{"logs":False}""", "EnableInterstitial", readiness, $"ShowBanner {bannerArguments} TOP",
            .. follows ? ["TrackUserAction"] : Array.Empty<string>()];
        Assert.Equal(expected, calls);
    }

    [Fact]
    public void A_game_can_decide_itself_when_ads_are_shown()
    {
        var ads = new PacedAds();
        Start(ads);
        ads.InterstitialStateChanged += _states.Add;
        Assert.True(ads.ShowFirst("win"));
        Game.Step(3);
        Panels.CloseAd(false);
        Game.Step(3);
        Assert.False(ads.ShowFirst("win"));
        Assert.Equal([AdState.showing, AdState.shown, AdState.closed], _states);
    }

    /// <summary>An ads manager that shows only one interstitial, and counts it before listeners are notified.</summary>
    private sealed class PacedAds : AdsManager
    {
        private int _shown;

        public bool ShowFirst(string placement)
        {
            // This asks the provider directly and not the manager's own ShowInterstitial, so the
            // state "showing" has to be reported here. The later states come through the manager
            // as usual.
            if (_shown > 0 || !Provider.ShowInterstitial(placement)) return false;
            _shown++;
            OnInterstitialStateChanged(AdState.showing);
            return true;
        }
    }

    /// <summary>
    /// Takes a manager made by the test, such as a subclass, or creates a plain one. It also checks
    /// that initialization finishes only in later frames and that cross promotion is refused even
    /// when enabled.
    /// </summary>
    private AdsManager Start(AdsManager? own = null)
    {
        var ads = own ?? new AdsManager();
        ads.Initialize(false);
        ads.IsInterstitialEnable = ads.IsRewardedEnable = ads.IsBannerEnable = ads.IsCrossPromoEnable = true;
        Assert.False(ads.IsInitialized);
        Game.Step(3);
        Assert.True(ads.IsInitialized);
        Assert.False(ads.ShowCrossPromo());
        return ads;
    }
}
