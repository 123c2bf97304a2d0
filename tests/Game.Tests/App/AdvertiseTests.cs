/*
 * Checks when AdvertiseManager lets an interstitial or a banner appear, and which calls reach the
 * device's ad module. AdvertiseTests starts the app with TestPanels, which answers the consent
 * question, closes ads and lists banners; its Show and Consent helpers step the game so that each
 * answer takes effect. AdCallsTests installs modules that record their calls instead, so it needs
 * no panels.
 */
using static Twinsight.Game.AdsPlacements;

namespace Twinsight.Game.Tests;

/// <summary>Tests when the game shows ads, and when it does not.</summary>
public sealed class AdvertiseTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly TestPanels _panels = new();
    private readonly NewPlayer _player = new();
    private readonly AdvertiseManager _ads;
    private readonly List<AdState> _states = [];

    /// <summary>
    /// Runs before each test. The modules are installed before the app controller starts, and
    /// consent is given before the ad manager is made. The state handler comes last, so that the
    /// list holds only what the test causes.
    /// </summary>
    public AdvertiseTests()
    {
        DesktopModules.Install(new PlatformSettings(), _panels);
        QuorAppControllerTws.Instance.Initialize();
        QuorAppControllerTws.Instance.GameBuilt.Raise();
        _panels.Choose(PanelChoice.Accept);
        _game.Step(5);
        _ads = new AdvertiseManager(new AdvertiseSettings(), _player.Counter);
        _ads.Initialize();
        _ads.InterstitialStateChanged += _states.Add;
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_session_has_no_more_interstitials_than_its_limit()
    {
        _player.Data.SetInt("ep_inter_limit", 3);
        for (int i = 0; i < 3; i++) Assert.True(Show(game_start));
        // Drops the states of the three ads that were shown, so that only the refused attempt is
        // checked.
        _states.Clear();
        Assert.False(_ads.CanShowInter(GameModeType.Default));
        Assert.False(Show(win_game));
        // The attempt counts as completed, but no ad is reported as closed, because none was opened.
        Assert.Equal([AdState.completed], _states);

        _game.App.SetFocus(false);
        // The hour passes while the app is out of focus. Coming back after it counts as a new
        // session, and the limit starts over.
        _game.TimeShift = TimeSpan.FromHours(1);
        _game.App.SetFocus(true);
        _game.Step(5);
        Assert.True(Show(win_game));
    }

    [Fact]
    public void No_interstitial_comes_in_the_tutorial_or_before_the_menu_or_in_the_minute_after_a_rewarded_ad()
    {
        Assert.False(Show(game_start, GameModeType.Tutorial));
        Assert.False(Show(win_main));
        _ads.SetLastRewardedTime(DateHelper.Now);
        // After 59 seconds the ad is still refused, and one more second ends the minute. The same
        // placement is used both times, so time alone decides.
        _game.StepSeconds(59);
        Assert.False(Show(game_start));
        Assert.Empty(_states);
        _game.StepSeconds(1);
        Assert.True(Show(game_start));
        Assert.False(_game.App.Device.KeepAwake, "Outside a level, the ad must not keep the display on.");
    }

    [Fact]
    public void Withdrawing_consent_removes_the_banner_at_once()
    {
        int rooms = 0;
        _ads.BannerShowing += () => rooms++;
        // No banner is wanted yet, so withdrawing and renewing consent must not create one.
        _ads.HideBanner();
        Consent(false);
        Consent(true);
        Assert.Empty(_panels.Banners);
        _ads.ShowBanner();
        _ads.ShowBanner();
        Consent(false);
        Consent(true);
        // A level that starts without consent has no banner, and renewed consent doesn't bring the level's banner to the menu.
        Consent(false);
        _ads.HideBanner();
        _ads.ShowBanner();
        _ads.HideBanner();
        Consent(true);
        // The two calls to ShowBanner give one "bottom", withdrawal gives "hidden", renewal brings
        // "bottom" back and the next withdrawal hides it again. Nothing after that adds an entry.
        Assert.Equal(["bottom", "hidden", "bottom", "hidden"], _panels.Banners.Select(banner => banner.Split(' ')[0]));
        Assert.Equal(2, rooms);

        void Consent(bool isGiven)
        {
            QuorAppControllerTws.Instance.ShowPrivacyPreferences();
            _panels.Choose(isGiven ? PanelChoice.Accept : PanelChoice.Refuse);
            _game.Step(3);
        }
    }

    /// <summary>
    /// Returns the manager's immediate answer. The frames before and after CloseAd let an ad open
    /// and its closing be reported; the same steps run when the ad was refused.
    /// </summary>
    private bool Show(AdsPlacements placement, GameModeType mode = GameModeType.Default)
    {
        bool isShown = _ads.ShowInterstitial(placement, mode);
        _game.Step(3);
        _panels.CloseAd(true);
        _game.Step(3);
        return isShown;
    }
}

/// <summary>Tests the calls that the device's ad module gets.</summary>
public sealed class AdCallsTests
{
    [Theory]
    [InlineData(game_start, 13)]
    [InlineData(win_game, 12)]
    [InlineData(lose_crowns, 13)]
    [InlineData(gamescreen_exit, 12)]
    public void The_ad_module_gets_the_number_of_started_levels_including_the_next_one(AdsPlacements placement, int begun)
    {
        using var game = new Headless();
        var calls = new List<string>();
        NativeModule plugin = new(), module = new();
        plugin.AddFunction("GetModuleVersion", () => "4.18");
        // The handler is never called, so the start of the plugin gets no answer here.
        plugin.AddAction<string, JavaMessageHandler>("LumenInit", (_, _) => { });
        module.AddAction<string>("AdsInit", _ => { });
        foreach (string format in new[] { "EnableBanner", "EnableRewarded", "EnableInterstitial" }) module.AddAction(format, () => calls.Add(format));
        module.AddAction<int>("SetLevelAttempt", attempt => calls.Add($"attempt {attempt}"));
        module.AddFunction<string, bool>("ShowInterstitial", name =>
        {
            calls.Add(name);
            // The module reports that no ad was shown, which is why ShowInterstitial must return
            // false below.
            return false;
        });
        var nativeModules = NativeModules.Install();
        nativeModules.Add(nameof(AndroidModule.LumenPlugin), plugin);
        nativeModules.Add(nameof(AndroidModule.Ads), module);

        var player = new NewPlayer();
        // The premium and default counts add up to 5 + 7 = 12. A win or an exit sends 12, while
        // game_start and lose_crowns count the next level too and send 13.
        player.Counter.SetSingle(Counters.PremiumLevelOpenCount, 5);
        player.Counter.SetSingle(Counters.DefaultLevelOpenCount, 7);
        var ads = new AdvertiseManager(new AdvertiseSettings(), player.Counter);
        ads.Initialize();
        Assert.False(ads.ShowInterstitial(placement, GameModeType.Default));
        // The order matters: the formats are enabled by Initialize, and the attempt number must
        // arrive before the ad is requested.
        Assert.Equal(["EnableBanner", "EnableRewarded", "EnableInterstitial", $"attempt {begun}", $"{placement}"], calls);
    }
}
