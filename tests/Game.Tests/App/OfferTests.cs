namespace Twinsight.Game.Tests;

public sealed class OfferTests : IDisposable
{
    // Where coins buy help too, the player is asked how he wants his hint.
    private readonly GameStage _stage = new() { Config = { ["coins_choice"] = 1 } };

    public void Dispose() => _stage.Dispose();

    private RewardedPopupVc Popup => _stage.All<RewardedPopupVc>().Single();

    private bool HasHint => _stage.Get<HintDarkScreen>().State;

    [Fact]
    public void Who_waits_for_a_video_sees_the_seconds_go_and_then_gets_the_reward_without()
    {
        OpenLevel();
        HasVideos = false;
        AskForHint();
        _stage.Press(Popup.Watch.Button);
        for (int seconds = 7; seconds > 0; seconds--)
        {
            Assert.Contains(Popup.Watch.Node.AllBelow<Text>(), text => text.Content == $"{seconds}");
            Assert.False(HasHint);
            _stage.Game.StepSeconds(1);
        }
        _stage.Game.StepSeconds(1);
        Assert.True(HasHint);
        Assert.Equal("""{"placement":"rewarded_hint","type":"icon_based","state":1,"attempt":1}""", Status);
    }

    [Fact]
    public void A_video_that_comes_while_the_player_waits_is_shown()
    {
        OpenLevel();
        HasVideos = false;
        AskForHint();
        _stage.Press(Popup.Watch.Button);
        HasVideos = true;
        _stage.Game.StepSeconds(1);
        _stage.Panels.CloseAd(true);
        _stage.Game.StepSeconds(1);
        Assert.True(HasHint);
    }

    [Fact]
    public void Without_a_network_the_button_waits_for_it_and_the_back_key_declines()
    {
        OpenLevel();
        HasVideos = false;
        _stage.Game.App.Http.Pretended = Reachability.None;
        AskForHint();
        Assert.False(Popup.Watch.Button.Interactable);
        _stage.Game.App.Http.Pretended = Reachability.LocalNetwork;
        _stage.Game.StepSeconds(1.1);
        Assert.True(Popup.Watch.Button.Interactable);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Empty(_stage.All<RewardedPopupVc>());
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 1)]
    [InlineData(3, 2)]
    [InlineData(-1, 4)]
    public void Where_nobody_was_asked_first_the_popup_comes_only_without_a_video(int freeAfter, int tries)
    {
        Offer(new RewardedItem(nameof(RewardedType.coins_x2), 2) { FreeAfter = freeAfter });
        OpenLevel();
        HasVideos = false;
        bool isEarned = false;
        _stage.Get<TwinsightRewardedManager>().GetReward(RewardedType.coins_x2, false, null, () => isEarned = true, null);
        for (int i = 0; i < tries; i++)
        {
            Assert.False(isEarned);
            _stage.Game.StepSeconds(8.5);
            if (i < tries - 1) _stage.Press(Popup.Watch.Button);
        }
        Assert.Equal((freeAfter > 0, freeAfter > 0 ? 0 : 1), (isEarned, _stage.All<RewardedPopupVc>().Count));
    }

    [Fact]
    public void A_video_that_is_closed_early_brings_nothing()
    {
        _stage.HasAds = true;
        OpenLevel();
        bool isCancelled = false;
        _stage.Get<TwinsightRewardedManager>().GetReward(RewardedType.crown, false, null, () => Assert.Fail("Nothing was earned."), () => isCancelled = true);
        _stage.Game.Step(2);
        Assert.True(PlaybackController.MusicMute);
        _stage.Panels.CloseAd(false);
        _stage.Game.StepSeconds(1);
        Assert.Equal((true, false), (isCancelled, PlaybackController.MusicMute));
        Assert.Equal("""{"placement":"rewarded_crown","type":"no_popup","state":0,"attempt":1}""", Status);

        // Where a popup has asked, it asks again.
        AskForHint();
        _stage.Press(Popup.Watch.Button);
        _stage.Panels.CloseAd(false);
        _stage.Game.StepSeconds(1);
        _stage.Press(Popup.Cancel);
        Assert.Equal((false, 0), (HasHint, _stage.All<RewardedPopupVc>().Count));
        Assert.Equal("""{"placement":"rewarded_hint","type":"icon_based","state":0,"attempt":1}""", Status);
    }

    /// <summary>Whoever has coins may keep them, and wait for an animal as everybody else does.</summary>
    [Theory]
    [InlineData(8, false, false)]
    [InlineData(9, true, false)]
    [InlineData(9, true, true)]
    public void A_hint_costs_coins_only_for_whoever_has_them_and_does_not_want_to_wait(int coins, bool canPay, bool pays)
    {
        OpenLevel();
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, coins);
        AskForHint();
        var way = _stage.All<CoinsWay>();
        Assert.Equal(canPay, way.Count == 1);
        _stage.Press(pays ? way[0].Node.Need<SimpleButton>() : Popup.Watch.Button);
        if (!pays) _stage.Panels.CloseAd(true);
        _stage.Game.StepSeconds(1);
        Assert.Equal((true, pays ? 0 : coins), (HasHint, _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins)));
        Assert.Contains(pays ? "\"coins\"" : "\"ad\"", _stage.Events.Last(static e => e.StartsWith("g_hint_add", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(null, false, false)] // as shipped
    [InlineData(null, true, true)] // a video
    [InlineData(1, false, true)] // coins buy help too
    public void Where_only_an_animal_can_bring_the_hint_the_lamp_sends_it_without_a_question(int? choice, bool hasAds, bool isAsked)
    {
        _stage.Config.Remove("coins_choice");
        if (choice != null) _stage.Config["coins_choice"] = choice;
        _stage.HasAds = hasAds;
        OpenLevel();
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 99);
        AskForHint();
        Assert.Equal((isAsked ? 1 : 0, isAsked ? 0 : 1), (_stage.All<RewardedPopupVc>().Count, _stage.Panels.Brought.Count));
        if (isAsked) _stage.Press(Popup.Watch.Button);
        // Who presses twice gets one.
        else _stage.Game.Tap("Hint");
        Assert.False(HasHint);
        _stage.Panels.CloseAd(true);
        _stage.Game.StepSeconds(1);
        Assert.Equal((true, 99, hasAds ? 0 : 1), (HasHint, _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins), _stage.Panels.Brought.Count));
        Assert.Contains("\"state\":1", Status);
        foreach (string sent in new[] { "g_hint_needed", "g_hint_add", "g_hint_use" })
            Assert.Single(_stage.Events, e => e.StartsWith(sent, StringComparison.Ordinal));
    }

    [Fact]
    public void Who_has_paid_for_a_hint_has_that_or_his_coins_though_the_computer_goes_off_at_once()
    {
        OpenLevel();
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 9);
        AskForHint();
        var way = _stage.All<CoinsWay>().Single().Node;
        _stage.Game.TapAt(way.ToScreen(way.Rect.Middle));
        _stage.Kill();
        _stage.Start();
        _stage.OpenLevel();
        _stage.Game.StepSeconds(1);
        Assert.True(HasHint || _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins) == 9);
    }

    [Fact]
    public void A_life_for_coins_is_there_at_once()
    {
        _stage.Config["lives_count"] = 1;
        OpenLevel();
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 10);
        _stage.TapNothing();
        _stage.Game.StepSeconds(3);
        _stage.Press(_stage.All<CoinsWay>().Single().Node.Need<SimpleButton>());
        _stage.Game.StepSeconds(2);
        Assert.Equal(("GameScreen", 1), (_stage.Screen, _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins)));
        _stage.TapDifference();
        Assert.Equal(1, _stage.Get<GameModeController>().FindedObj);
        Assert.Equal("1", $"{_stage.All<Counter>()[0].Value}");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_declines_another_life_is_counted_once_wherever_he_goes(bool goesToMenu)
    {
        _stage.Config["lives_count"] = 1;
        OpenLevel();
        _stage.TapNothing();
        _stage.Game.StepSeconds(3);
        int before = _stage.Events.Count;
        var menu = Popup.Node.AllBelow<SimpleButton>().Single(button => button != Popup.Watch.Button && button != Popup.Cancel);
        _stage.Press(goesToMenu ? menu : Popup.Cancel);
        _stage.Game.StepSeconds(2);
        Assert.Equal(goesToMenu ? "MainScreenLibrary" : "GameScreen", _stage.Screen);
        string[] told = [.. _stage.Events.Skip(before).Where(static e => e.StartsWith("rewarded_popup", StringComparison.Ordinal))];
        Assert.Collection(told, static action => Assert.Contains("\"action\":\"close\"", action), static status => Assert.Contains("\"state\":0", status));
    }

    private string Status => _stage.Events.Last(e => e.StartsWith("rewarded_popup_status"))["rewarded_popup_status ".Length..];

    private bool HasVideos { set => _stage.Get<AdvertiseManager>().IsRewardedEnable = value; }

    private void Offer(RewardedItem item) => _stage.Settings = _stage.Settings with { Rewards = new RewardedManagerSettings { RewardedItems = [item] } };

    private void OpenLevel()
    {
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 3);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 0);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Hint, 0);
        _stage.OpenLevel();
    }

    private void AskForHint()
    {
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
    }
}
