namespace Twinsight.Game;

/// <summary>Lets a player who has the coins for it take an offer at once, and leave the animals where they are.</summary>
public sealed class CoinsWay(SimpleButton button) : RewardedSpecialButtonBase
{
    public static CoinsWay Put(Node parent)
    {
        var button = Buttons.Coin(parent, "rewarded_at_once", 0);
        // A key that is pressed by habit sends an animal, and spends nothing.
        button.Button.IsMain = false;
        return button.Node.Add(new CoinsWay(button));
    }

    public override void OnSubscribe() => button.Subscribe(Pay);

    public override void OnUnsubscribe() => button.UnsubscribeAll();

    public override void SetLockState(bool isLocked) => button.Interactable = !isLocked;

    /// <param name="price">Null when the player can't pay.</param>
    /// <param name="owned">The player's coins.</param>
    public void Say(int? price, int owned) => button.SayPrice(price, owned);

    protected override void OnShow() => Say(FindPrice(), ProjectContext.Require<MerchantInventory>().Count(ProductsHelper.Coins));

    private int? FindPrice()
    {
        var gameplay = ProjectContext.Require<GameplaySettingsProvider>();
        int price = Item.Key == nameof(RewardedType.hint) ? gameplay.HintCoinsCost : gameplay.GetSecondChanceCost(Item.Key == nameof(RewardedType.live));
        bool isOffered = gameplay is { HasChoiceOfCoins: true, HasHelpForCoins: true };
        return isOffered && ProjectContext.Require<MerchantInventory>().Count(ProductsHelper.Coins) >= price ? price : null;
    }

    private void Pay()
    {
        if (FindPrice() is not { } price) return;
        InvokeAnalyticAction();
        bool isHint = Item.Key == nameof(RewardedType.hint);
        RewardedManager.Pay = () =>
        {
            ProjectContext.Require<MerchantInventory>().Take(ProductsHelper.Coins, price);
            ProjectContext.Require<TwinsightAnalytics>().SendSpentGameCurrencyEvent(price, isHint);
        };
        InvokeAccepted();
    }
}
