/*
 * Opens the desktop's panels and ads in a headless game and uses them as a player would. A test
 * opens a page, steps some frames so that it can appear, then taps nodes by name or path or types
 * keys. The outcome is read from the callback's list or from PlayerPanels.IsAnyOpen, which is
 * static and so covers panels opened through different PlayerPanels objects. Ad tests get their
 * manager from Start and collect the reported states in _states.
 */
namespace Twinsight.Framework.Tests.Platform;

/// <summary>Tests the device's own pages and ads with taps and keys.</summary>
public sealed class PanelTests : IDisposable
{
    private readonly Headless _game = new();
    /// <summary>
    /// Ad states in the order they were reported. xUnit creates a new object for each test, so the
    /// list starts empty.
    /// </summary>
    private readonly List<AdState> _states = [];

    /// <summary>
    /// Field initialisers run before the constructor body, so the headless game exists when the
    /// modules are installed.
    /// </summary>
    public PanelTests() => DesktopModules.Install(new PlatformSettings(), new PlayerPanels());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_new_player_can_read_the_terms_refuse_and_then_accept()
    {
        var answers = new List<bool>();
        var app = new QuorAppController();
        // Subscribed before Initialize, so that no answer can be missed.
        app.ConsentAccepted += answers.Add;
        app.Initialize();
        _game.StepSeconds(2);
        // Both linked pages are opened and closed before the player decides. Neither may count as
        // an answer, which is why the list checked below holds a single false.
        _game.Tap("shield");
        _game.Step(2);
        // The long path picks the button of the privacy page, as the short name Button does not
        // say which page is meant.
        _game.Tap("PrivacyPolicy/Content/Stage/Content/Popup/Buttons/Button");
        _game.Step(2);
        _game.Tap("document");
        _game.Step(2);
        // Escape closes only the page on top; the consent panel below stays open and Refuse can
        // still be tapped.
        _game.Type(Key.Escape);
        _game.Step(2);
        _game.Tap("Refuse");
        _game.Step(4);
        Assert.Equal([false], answers);
        Assert.True(_game.Find("Answer").ActiveInTree, "After a refusal, the panel must explain the consequences.");
        _game.Tap("Accept");
        _game.Step(4);
        Assert.Equal([false, true], answers);
        Assert.False(PlayerPanels.IsAnyOpen);
    }

    [Fact]
    public void Pressing_a_key_twice_accepts_only_once()
    {
        var choices = new List<PanelChoice>();
        new PlayerPanels().Open(PanelPage.Consent, choices.Add);
        _game.StepSeconds(2);
        _game.Type(Key.Enter);
        // The second Enter follows at once, without a step in between, and must not report the
        // choice again.
        _game.Type(Key.Enter);
        Assert.Equal([PanelChoice.Accept], choices);
    }

    [Fact]
    public void Withdrawing_or_renewing_consent_is_confirmed_with_a_message()
    {
        var choices = new List<PanelChoice>();
        // The answer is the position of the button: the second one withdraws consent and reports
        // Refuse, the first one on the other page renews it and reports Accept.
        Decide(PanelPage.WithdrawConsent, 1);
        Decide(PanelPage.RenewConsent, 0);
        Assert.Equal([PanelChoice.Refuse, PanelChoice.Accept], choices);

        void Decide(PanelPage page, int answer)
        {
            new PlayerPanels().Open(page, choices.Add);
            _game.Step(2);
            _game.Find("Popup/Buttons").Children[answer].Get<Button>()?.Press();
            _game.Step(2);
            // Something is still open after the answer: the message that confirms it. Its own
            // button has to be tapped before IsAnyOpen becomes false.
            Assert.True(PlayerPanels.IsAnyOpen);
            _game.StepSeconds(0.5); // time to read the message
            _game.Tap("Popup/Buttons/Button");
            _game.Step(2);
            Assert.False(PlayerPanels.IsAnyOpen);
        }
    }

    [Fact]
    public void Keyboard_focus_moves_to_an_opened_page_and_back_when_it_closes()
    {
        new PlayerPanels().Open(PanelPage.Consent, static _ => { });
        _game.StepSeconds(2);
        // The object stays the same while its Control changes, so it can be read again after every
        // key.
        var focus = _game.App.Input.Focus;
        while (focus.Control?.Node.Name != "document") _game.Type(Key.Tab);
        _game.Type(Key.Enter);
        _game.Step(2);
        // The page opened from "document" is Terms, and the focus must now lie inside it and not
        // on the panel below.
        Assert.True(PlayerPanels.IsAnyOpen && focus.Control?.Node.IsWithin(_game.Find("Terms")) == true);
        // Enter presses the page's close button.
        _game.Type(Key.Enter);
        _game.Step(2);
        Assert.Equal("document", focus.Control?.Node.Name);
    }

    [Fact]
    public void The_help_page_fits_on_the_screen_with_the_picture_on_its_upper_edge()
    {
        _game.App.Screen.Resize(new Vector2(1024, 768), 1);
        new PlayerPanels().Open(PanelPage.Support, static _ => { });
        _game.Step(3);
        var (top, card) = (_game.Find("Popup/Top"), _game.Find("Popup"));
        // The picture's Max corner and the card's Min corner mark the two ends of the popup's
        // height, so both on the screen means that all of it fits.
        Assert.InRange(top.ToScreen(top.Rect.Max).Y, 0, 768);
        Assert.InRange(card.ToScreen(card.Rect.Min).Y, 0, 768);
    }

    [Theory]
    [InlineData(PanelPage.Consent, "Sheet")]
    [InlineData(PanelPage.Terms, "Popup")]
    [InlineData(PanelPage.Support, "Popup")]
    public void A_page_stays_on_the_screen_when_the_window_becomes_narrow(PanelPage page, string card)
    {
        ChosenDevice.Use(DeviceForm.Phone);
        _game.App.Screen.Resize(new Vector2(800, 450), 1);
        new PlayerPanels().Open(page, static _ => { });
        _game.StepSeconds(2);
        // The resize comes after opening, so the page has to be laid out again for the new size.
        _game.App.Screen.Resize(new Vector2(450, 800), 1);
        _game.StepSeconds(1);
        var place = _game.Find(card).GetScreenArea();
        // 225 is half of the new width. The left edge must lie in the left half and the right edge
        // in the right half, so the page still covers the middle of the window.
        Assert.InRange(place.Left, 0, 225);
        Assert.InRange(place.Right, 225, 450);
        Assert.InRange(place.Bottom, 0, 800);
    }

    [Theory]
    [InlineData(960, 1280)]
    [InlineData(1280, 960)]
    public void A_page_has_the_same_size_whether_the_window_is_turned_before_or_after_opening(int width, int height)
    {
        // Starts with the sides swapped. For 960 and 1280 the first page opens at 1280 by 960 and
        // is then turned. The second opens when the screen already measures 960 by 1280, so the
        // resize in Open changes nothing.
        _game.App.Screen.Resize(new Vector2(height, width), 1);
        float turned = Open();
        // The first page must be gone before the second opens, or Find could return the wrong
        // popup.
        _game.Type(Key.Escape);
        _game.Step(2);
        Assert.Equal(Open(), turned, 1f);

        float Open()
        {
            new PlayerPanels().Open(PanelPage.PrivacyRights, static _ => { });
            _game.Step(2);
            _game.App.Screen.Resize(new Vector2(width, height), 1);
            _game.Step(2);
            return _game.Find("Popup").GetScreenArea().Width;
        }
    }

    [Fact]
    public void Data_is_deleted_only_after_the_player_confirms_it()
    {
        var choices = new List<PanelChoice>();
        var panels = new PlayerPanels();
        panels.Open(PanelPage.PrivacyRights, choices.Add);
        _game.Step(2);
        _game.Tap("Popup/Buttons/Button");
        _game.Step(2);
        Assert.False(PlayerPanels.IsAnyOpen, "The panel must close without asking again when the player deletes nothing.");
        Decide(0);
        // Still empty after closing the page with its first button and after answering "keep":
        // neither is reported as a choice.
        Assert.Empty(choices);
        Decide(1);
        Assert.Equal([PanelChoice.DeleteData], choices);

        // The last button of the first popup opens a second one with the buttons "keep" and "delete".
        void Decide(int answer)
        {
            panels.Open(PanelPage.PrivacyRights, choices.Add);
            _game.Step(2);
            Press(2);
            Press(answer);
            Assert.False(PlayerPanels.IsAnyOpen);

            // Both popups use the path Popup/Buttons. The two frames after a press let the second
            // popup take the place of the first, so the same search then finds its buttons.
            void Press(int button)
            {
                _game.Find("Popup/Buttons").Children[button].Get<Button>()?.Press();
                _game.Step(2);
            }
        }
    }

    /// <summary>
    /// The ad lasts about 9 seconds. After 8 seconds it is closed by hand and "completed" is
    /// missing; after 9.1 seconds it has ended by itself, with "completed" before "closed".
    /// </summary>
    [Theory]
    [InlineData(8, "showing shown closed")]
    [InlineData(9.1, "showing shown completed closed")]
    public void A_rewarded_ad_ends_by_itself_and_gives_no_reward_when_closed_earlier(double seconds, string states)
    {
        var ads = Start();
        ads.RewardedStateChanged += _states.Add;
        ads.ShowRewardedVideo("hint");
        // Stops the game's time. The ad must still run to its end, so it cannot depend on scaled
        // time.
        _game.App.Clock.Scale = 0;
        _game.StepSeconds(seconds);
        if (seconds < 9) _game.Tap("Close");
        _game.Step(4);
        Assert.Equal(states, string.Join(' ', _states));
        Assert.False(PlayerPanels.IsAnyOpen);
    }

    [Fact]
    public void An_interstitial_blocks_the_game_and_ends_by_itself_after_some_seconds()
    {
        var ads = Start();
        int clicks = 0;
        var below = new Node("Game");
        below.Add(new Canvas { ReferenceSize = new Vector2(1280, 960) });
        new Node("Play", below) { Size = new Vector2(300) }.Add(new PlainColor()).Node.Add(new Button()).Clicked += () => clicks++;
        _game.Step(2);
        // This tap, before the ad, reaches the button and makes clicks 1. The same tap during the
        // ad must leave it at 1.
        _game.TapAt(_game.App.Screen.Size / 2);
        ads.ShowInterstitial("win", _states.Add);
        _game.StepSeconds(1);
        _game.TapAt(_game.App.Screen.Size / 2);
        Assert.Equal(1, clicks);
        _game.StepSeconds(3.5);
        _game.Type(Key.Escape);
        // Tap throws when it finds no such node. At 4.5 seconds there is no Close button, Escape
        // has had no effect and the ad is still open; one second later it has closed itself.
        Assert.Throws<InvalidOperationException>(() => _game.Tap("Close"));
        Assert.True(PlayerPanels.IsAnyOpen);
        _game.StepSeconds(1);
        Assert.Equal([AdState.showing, AdState.shown, AdState.closed], _states);
    }

    [Fact]
    public void An_ad_whose_node_is_destroyed_is_reported_as_closed()
    {
        var ads = Start();
        ads.ShowInterstitial("win", _states.Add);
        _game.Step(3);
        // Removes the ad without going through its own closing, as clearing a scene might. The
        // caller must still hear that it is over.
        _game.Find("Panels").Children[0].DestroyNow();
        _game.Step(3);
        Assert.Equal(AdState.closed, _states[^1]);
    }

    [Fact]
    public void An_ad_that_cannot_be_drawn_ends_at_once()
    {
        using var log = new LogLines();
        var ends = new List<bool>();
        var place = new Node("Place");
        place.Add(new PlainColor());
        // The node already carries a PlainColor. With that in place the AdPanel logs one error and
        // reports false, so a caller is not left waiting.
        place.Add(new AdPanel(AdFormat.Interstitial, ends.Add));
        _game.Step(2);
        Assert.Single(log.Errors);
        Assert.Equal([false], ends);
    }

    [Fact]
    public void A_banner_is_a_strip_at_the_lower_edge_until_it_is_hidden()
    {
        var ads = Start();
        ads.ShowBanner(QuorBannerPosition.bottom, "game");
        _game.Step(2);
        // The position is given in fractions of the screen with 1 at the lower edge, so Max.Y must
        // be 1. Multiplied by 960, the strip's height must match GetBannerHeight, which therefore
        // counts in units of a screen 960 high.
        var strip = AdsManager.GetNativeAdPos(_game.Find("Strip"));
        Assert.Equal(1, strip.Max.Y, 3);
        Assert.Equal(ads.GetBannerHeight(), strip.Height * 960, 0.1f);
        ads.HideBanner();
        _game.Step(2);
        // Find throws once the strip has been removed.
        Assert.Throws<InvalidOperationException>(() => _game.Find("Strip"));
    }

    /// <summary>
    /// Relies on the modules installed by the constructor, and switches on all three kinds of ad so
    /// that each test can show the one it needs.
    /// </summary>
    private static AdsManager Start()
    {
        var ads = new AdsManager();
        ads.Initialize(false);
        ads.IsInterstitialEnable = ads.IsRewardedEnable = ads.IsBannerEnable = true;
        return ads;
    }
}
