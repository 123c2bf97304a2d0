/*
 * Follows an offer with its own button from the settings to the reward: the popup opens, the
 * button is pressed, and the reward and the reported events are checked.
 */
namespace Twinsight.Extras.Tests;

public sealed class SpecialButtonTests
{
    [Fact]
    public void An_offer_can_have_a_button_with_a_price()
    {
        var item = new RewardedItem(nameof(RewardedType.live), 1)
        {
            ShowPopup = true, SpecialButton = RewardedSpecialButtonSample.Put, SpecialCountReward = 5, SpecialPrice = 3,
        };
        using var stage = new GameStage();
        // The settings are replaced before the start, so that the game begins with this single
        // offer.
        stage.Settings = stage.Settings with { Rewards = new RewardedManagerSettings { RewardedItems = [item] } };
        stage.Start();
        bool isEarned = false;
        stage.Get<TwinsightRewardedManager>().GetReward(RewardedType.live, false, null, () => isEarned = true, null);
        stage.Game.StepSeconds(1);
        var button = stage.All<RewardedSpecialButtonSample>().Single().Node;
        // The button's text is made from the offer's price, 3, and its reward, 5.
        Assert.Contains(button.AllBelow<Text>(), static text => text.Content == "Price: 3 for 5");
        stage.Press(button.GetOrAdd<SimpleButton>());
        stage.Game.StepSeconds(1);
        Assert.True(isEarned);
        Assert.Contains(stage.Events, static e => e.StartsWith("rewarded_popup_action {\"action\":\"custom_button\"", StringComparison.Ordinal));
        // The last status event is the one that counts, since the popup can report its state more
        // than once.
        Assert.Contains("\"state\":2", stage.Events.Last(static e => e.StartsWith("rewarded_popup_status", StringComparison.Ordinal)));
    }
}
