/*
 * Runs errands in two ways: from the hint offer in a level, and directly through Errands.Run on a
 * bare page with a callback that counts or notes the reward. Time passes only when a test steps
 * the game, so the seconds between steps decide what must be visible. The tests own the page they
 * pass in and destroy it themselves, before or after the reward.
 */
namespace Twinsight.Game.Tests;

/// <summary>Tests the errands, in which animals bring rewards in place of video ads.</summary>
public sealed class ErrandTests : IDisposable
{
    private readonly GameStage _stage = new();

    private bool IsUnderWay => _stage.All<ErrandCard>().Count > 0;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("")]
    [InlineData("click")]
    [InlineData("Escape")]
    public void An_animal_brings_the_hint_and_a_click_or_Escape_brings_it_at_once(string hurry)
    {
        OpenLevel();
        Assert.DoesNotContain(_stage.All<AdaptiveBannerRect>(), room => room.Height > 0);

        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        _stage.Press(_stage.All<RewardedPopupVc>().Single().WatchButton.Button);
        Hurry();
        // The first hurry comes right after the press and must be ignored. The second comes after
        // these 0.6 seconds and must remove the card within the next 0.5, while an errand without
        // hurry is still running then.
        _stage.Game.StepSeconds(0.6);
        Assert.True(IsUnderWay, "A click in the first second must not end the errand, because it may belong to the press that started it.");
        Hurry();
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(hurry.Length == 0, IsUnderWay);
        _stage.Game.StepSeconds(3);
        Assert.Equal((false, true), (IsUnderWay, _stage.Get<HintDarkScreen>().State));

        void Hurry()
        {
            if (hurry == "click") _stage.Game.TapAt(new Vector2(30));
            else if (hurry.Length > 0) _stage.Game.Type(Key.Escape);
        }
    }

    [Fact]
    public void All_animals_take_turns_and_each_brings_its_reward_once()
    {
        _stage.Start();
        var places = new List<string>();
        // One round more than there are animals: with 4 animals, round 5 must show the place of
        // round 1 again.
        for (int i = 1; i <= Errands.All.Count + 1; i++)
        {
            int brought = 0;
            var page = new Node("Page") { Size = _stage.Game.App.Screen.Size };
            Errands.Run(page, "rewarded_live", () => brought++);
            places.Add(page.GetBelow<Mask>()!.Node.Children[0].Name);
            // The page may also be closed before the errand has ended.
            if (i % 2 == 0) page.Destroy();
            // In even rounds the page is already gone, yet the reward must still arrive. In odd
            // rounds the page goes afterwards, which must not bring a second reward.
            _stage.Game.StepSeconds(4);
            Assert.Equal(1, brought);
            if (i % 2 == 1) page.Destroy();
            _stage.Game.Step(2);
            Assert.Equal(1, brought);
        }
        Assert.Equal(Errands.All.Count, places.Distinct().Count());
        Assert.Equal(places[0], places[^1]);
    }

    [Fact]
    public void Each_animal_shows_its_reward_at_the_end()
    {
        _stage.Start();
        foreach (var animal in Errands.All)
        {
            bool isOver = false;
            float size = 0;
            var page = new Node("Page") { Size = _stage.Game.App.Screen.Size };
            Errands.Run(page, "rewarded_live", () => isOver = true);
            // The size is measured before the end is reported, so the last step counts too and the
            // final size remains.
            _stage.Game.StepUntil(() =>
            {
                // The layer in front of the card contains only the reward.
                if (page.Find("Place/Card/Over") is { Children: [var thing] }) size = thing.Width * thing.Scale.X;
                return isOver;
            });
            // The scale counts as well: a picture 200 wide at scale 0.4 gives 80 and fails.
            Assert.True(size > 100, $"{animal().GetType().Name} shows nothing.");
            page.Destroy();
        }
    }

    /// <summary>Starts a level for a player without coins, who can get hints only from the animals.</summary>
    private void OpenLevel()
    {
        _stage.Start();
        // The panels are set between two starts, so that the second start runs with them.
        _stage.OtherPanels = new PlayerPanels(bring: Errands.Run);
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 8);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 0);
        _stage.OpenLevel();
    }
}
