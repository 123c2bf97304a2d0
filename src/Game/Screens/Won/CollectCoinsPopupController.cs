namespace Twinsight.Game;

/// <summary>Gives the player the coins for a full progress bar, or twice as many for a video.</summary>
public class CollectCoinsPopupController : AbstractWindowController<CollectCoinsPopupView>, IOpen<CollectCoinsPopupSettings>
{
    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();
    private readonly WonCoins _won = ProjectContext.Require<WonCoins>();

    private CollectCoinsPopupSettings? _settings;

    private int _coins;

    public override string ScreenId => "CollectCoinsFromBox";

    public void Open(CollectCoinsPopupSettings value) => (_settings, _coins) = (value, RemoteValues.CoinsReward.Value);

    protected override void Fill() => _view.ShowReward(_inventory.Count(ProductsHelper.Coins), _coins);

    protected override void OnSubscribe()
    {
        _view.CollectButton.Subscribe(Collect);
        _view.CollectX2Button.Subscribe(CollectX2);
    }

    private void Collect()
    {
        Unsubscribe();
        _won.Give(_coins, isDoubled: false);
        _view.Collect(_coins, End);
    }

    private void CollectX2()
    {
        // The doubled coins come a moment after the animal's screen has closed. A click in between would collect the single coins too.
        Unsubscribe();
        ProjectContext.Require<TwinsightRewardedManager>().GetReward(RewardedType.coins_x2, false, onShownAd: null,
            onSuccess: () => _view.CollectX2Part1(_coins), onCancel: Subscribe, onContinueGame: () => _view.CollectX2Part2(_coins, End), onEarned: () =>
            {
                _coins *= 2;
                _won.Give(_coins, isDoubled: true);
            });
    }

    private void End() => _settings?.Collect();
}

/// <summary>The popup that gives the player coins from a chest.</summary>
public sealed class CollectCoinsFromBoxPopupController : CollectCoinsPopupController
{
    public override Type ViewType => typeof(CollectCoinsFromBoxPopupView);
}

/// <param name="Collect">Called when the coins have arrived at the counter.</param>
public sealed record CollectCoinsPopupSettings(Action Collect);
