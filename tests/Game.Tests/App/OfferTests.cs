/*
 * Plays through the offers that trade a video for a hint, another life or coins. A test opens a
 * level, sets whether videos and a network are available, and triggers an offer by a tap on the
 * hint button, by a lost life or by a direct call of GetReward. It then answers the popup or
 * closes the ad through the stage and checks the reward, the open popups and the reported events.
 * OpenLevel starts the game, so settings and config must be changed before it, and the state of
 * running services after it.
 */
namespace Twinsight.Game.Tests;

public sealed class OfferTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Looks for the popup on each use. Single throws if none or more than one is open, so each
    /// access also checks that exactly one is there.
    /// </summary>
    private RewardedPopupVc Popup => _stage.All<RewardedPopupVc>().Single();

    private bool HasHint => _stage.Get<HintDarkScreen>().State;

    [Fact]
    public void A_player_who_waits_for_a_video_sees_a_countdown_and_then_gets_the_reward_without_it()
    {
        OpenLevel();
        HasVideos = false;
        AskForHint();
        _stage.Press(Popup.WatchButton.Button);
        // The button shows 7 down to 1, one second each, and there must be no hint during that
        // time. The extra second after the loop lets the countdown run out.
        for (int seconds = 7; seconds > 0; seconds--)
        {
            Assert.Contains(Popup.WatchButton.Node.AllBelow<Text>(), text => text.Content == $"{seconds}");
            Assert.False(HasHint);
            _stage.Game.StepSeconds(1);
        }
        _stage.Game.StepSeconds(1);
        Assert.True(HasHint);
        // State 1 stands in the report although no video was shown, because the player did get the
        // reward. A declined offer reports 0.
        Assert.Equal("""{"placement":"rewarded_hint","type":"icon_based","state":1,"attempt":1}""", Status);
    }

    [Fact]
    public void A_video_that_loads_during_the_countdown_is_shown()
    {
        OpenLevel();
        HasVideos = false;
        AskForHint();
        _stage.Press(Popup.WatchButton.Button);
        // The countdown is already running here. The next second gives the popup time to notice
        // the video and open it, so that there is an ad to close.
        HasVideos = true;
        _stage.Game.StepSeconds(1);
        _stage.Panels.CloseAd(true);
        _stage.Game.StepSeconds(1);
        Assert.True(HasHint);
    }

    [Fact]
    public void Without_a_network_the_watch_button_is_disabled_and_Escape_declines()
    {
        OpenLevel();
        HasVideos = false;
        _stage.Game.App.Http.ReachabilityOverride = Reachability.None;
        AskForHint();
        Assert.False(Popup.WatchButton.Button.Interactable);
        _stage.Game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        // There is still no video at this point, so the returned network alone must enable the
        // button again. The wait is a little over a second because the popup does not react at
        // once.
        _stage.Game.StepSeconds(1.1);
        Assert.True(Popup.WatchButton.Button.Interactable);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Empty(_stage.All<RewardedPopupVc>());
    }

    [Fact]
    public void Clicks_while_the_popup_opens_neither_find_a_difference_nor_cost_a_heart()
    {
        OpenLevel();
        _stage.Game.Tap("Hint");
        _stage.Game.StepUntil(() => _stage.All<RewardedPopupVc>().Count > 0);
        // With no wait, this click falls into the time when the popup exists but does not take
        // input yet. The loop goes on clicking until the popup is subscribed.
        _stage.TapDifference(wait: 0);
        while (!Popup.IsSubscribed) _stage.TapNothing(wait: 0);
        var modes = _stage.Get<GameModeController>();
        // A click that got through would raise one of the two numbers, either the differences
        // found or the misses.
        Assert.Equal((0, 0), (modes.FindedObj, _stage.Get<EventsCounter>().Get(Counters.MissesCount, modes.Actual, GameModeType.Default)));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 1)]
    [InlineData(3, 2)]
    [InlineData(-1, 4)]
    public void An_offer_without_a_popup_opens_one_only_when_no_video_is_available(int freeAfter, int tries)
    {
        // Has to come before OpenLevel, so that the game starts with this reward in its settings.
        Offer(new RewardedItem(nameof(RewardedType.coins_x2), 2) { FreeAfter = freeAfter });
        OpenLevel();
        HasVideos = false;
        bool isEarned = false;
        _stage.Get<TwinsightRewardedManager>().GetReward(RewardedType.coins_x2, false, null, () => isEarned = true, null);
        // Each round waits 8.5 seconds, which is longer than the countdown, and asks again unless
        // it is the last round. With FreeAfter 1 the reward comes at once, with 2 after one
        // countdown, and with 3 after two countdowns and one press. With -1 it has not come after
        // four rounds.
        for (int i = 0; i < tries; i++)
        {
            Assert.False(isEarned);
            _stage.Game.StepSeconds(8.5);
            if (i < tries - 1) _stage.Press(Popup.WatchButton.Button);
        }
        // For a positive FreeAfter the reward is given and no popup is left. For -1 there is no
        // reward and the popup is still open.
        Assert.Equal((freeAfter > 0, freeAfter > 0 ? 0 : 1), (isEarned, _stage.All<RewardedPopupVc>().Count));
    }

    [Fact]
    public void A_video_that_is_closed_early_gives_no_reward()
    {
        _stage.HasAds = true;
        OpenLevel();
        bool isCancelled = false;
        _stage.Get<TwinsightRewardedManager>().GetReward(RewardedType.crown, false, null, () => Assert.Fail("The player must not get a reward."), () => isCancelled = true);
        // Two frames are enough for the ad to open and mute the music. The mute must end when the
        // ad closes, even without a reward.
        _stage.Game.Step(2);
        Assert.True(PlaybackController.MusicMute);
        _stage.Panels.CloseAd(false);
        _stage.Game.StepSeconds(1);
        Assert.Equal((true, false), (isCancelled, PlaybackController.MusicMute));
        Assert.Equal("""{"placement":"rewarded_crown","type":"no_popup","state":0,"attempt":1}""", Status);

        // If the offer began with a popup, the popup opens again.
        AskForHint();
        _stage.Press(Popup.WatchButton.Button);
        _stage.Panels.CloseAd(false);
        _stage.Game.StepSeconds(1);
        // Popup throws if the early close had not brought the offer back, so this press checks
        // that as well.
        _stage.Press(Popup.Cancel);
        Assert.Equal((false, 0), (HasHint, _stage.All<RewardedPopupVc>().Count));
        Assert.Equal("""{"placement":"rewarded_hint","type":"icon_based","state":0,"attempt":1}""", Status);
    }

    /// <summary>A player with enough coins buys the hint at once. With fewer coins, the game offers an errand.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(9)]
    public void A_hint_costs_coins_or_a_video(int coins)
    {
        OpenLevel(coins);
        AskForHint();
        Assert.Equal((coins >= 9, coins < 9 ? 1 : 0), (HasHint, _stage.All<RewardedPopupVc>().Count));
        if (coins < 9)
        {
            _stage.Press(Popup.WatchButton.Button);
            _stage.Panels.CloseAd(true);
            _stage.Game.StepSeconds(1);
        }
        // The hint costs 9 coins. With 9 coins it is bought and 9 % 9 = 0 are left. With 8 coins
        // the video pays for it and 8 % 9 = 8 are left.
        Assert.Equal((true, coins % 9), (HasHint, _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins)));
        Assert.Contains(coins < 9 ? "\"ad\"" : "\"coins\"", _stage.Events.Last(static e => e.StartsWith("g_hint_add", StringComparison.Ordinal)));
    }

    [Fact]
    public void Another_life_is_declined_only_with_the_button_and_not_with_Escape()
    {
        _stage.Config["lives_count"] = 1;
        OpenLevel();
        _stage.TapNothing();
        _stage.Game.StepSeconds(3);
        // Remembers how many events there are, so that the report of the offer opening is not
        // counted below.
        int before = _stage.Events.Count;
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        // If Escape had closed the offer, Popup would throw here.
        _stage.Press(Popup.Cancel);
        _stage.Game.StepSeconds(2);
        Assert.Equal("GameScreen", _stage.Screen);
        string[] told = [.. _stage.Events.Skip(before).Where(static e => e.StartsWith("rewarded_popup", StringComparison.Ordinal))];
        // Requires exactly two events in this order, so an additional one caused by Escape would
        // fail the test.
        Assert.Collection(told, static action => Assert.Contains("\"action\":\"close\"", action), static status => Assert.Contains("\"state\":0", status));
    }

    [Fact]
    public void The_screen_behind_an_offer_is_not_darkened_again_when_the_window_is_resized()
    {
        _stage.Config["lives_count"] = 1;
        OpenLevel();
        // The offer is followed by a question about these points, for which the screen stays dark.
        _stage.TapDifference();
        _stage.TapNothing();
        _stage.Game.StepSeconds(3);
        var before = GetCorner();
        var size = _stage.Game.App.Screen.Size;
        _stage.Game.App.Screen.Resize(size + new Vector2(100, 0), 1);
        _stage.Game.Step(2);
        // Going back to the first size makes both pictures comparable, so a change of the colour
        // cannot come from the layout.
        _stage.Game.App.Screen.Resize(size, 1);
        _stage.Game.Step(2);
        var after = GetCorner();
        // A second dark layer would lower the green value by far more than the 3 steps allowed for
        // rounding.
        Assert.Equal(before.Green, after.Green, 3f);

        // Reads a pixel close to the corner, away from the popup in the middle. The colour is a
        // value, so it outlives the picture that is disposed here.
        SKColor GetCorner()
        {
            using var picture = _stage.Game.TakePicture();
            return picture.GetPixel(4, 4);
        }
    }

    /// <summary>
    /// The JSON part of the latest status event. Last throws if no status has been reported yet.
    /// </summary>
    private string Status => _stage.Events.Last(e => e.StartsWith("rewarded_popup_status"))["rewarded_popup_status ".Length..];

    private bool HasVideos { set => _stage.Get<AdvertiseManager>().IsRewardedEnable = value; }

    private void Offer(RewardedItem item) => _stage.Settings = _stage.Settings with { Rewards = new RewardedManagerSettings { RewardedItems = [item] } };

    /// <summary>
    /// Hints are set to 0, so that asking for one has to lead to a purchase or an offer. The
    /// inventory belongs to the running game, so it is filled after the start and before the level
    /// opens.
    /// </summary>
    private void OpenLevel(int coins = 0)
    {
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 3);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, coins);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Hint, 0);
        _stage.OpenLevel();
    }

    private void AskForHint()
    {
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
    }
}
