namespace Twinsight.Game;

/// <summary>Hands the player the coins that a full bar is worth, or twice as many for a video.</summary>
public class CollectCoinsPopupController : AbstractWindowController<CollectCoinsPopupView>, IOpen<CollectCoinsPopupSettings>
{
    private const string Reason = "game_process";

    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();
    private readonly GameplaySettingsProvider _gameplay = ProjectContext.Require<GameplaySettingsProvider>();

    private CollectCoinsPopupSettings? _settings;

    // What the player has won and does not own yet.
    private int _coins;

    public override string ScreenId => "CollectCoinsFromBox";

    public void Open(CollectCoinsPopupSettings value) => (_settings, _coins) = (value, _gameplay.CoinsReward);

    protected override void OnInit() => _view.Quitting = GiveBeforeEnd;

    protected override void Fill() => _view.Say(_inventory.Count(ProductsHelper.Coins), _coins);

    protected override void OnSubscribe()
    {
        _manager.OnEscape = ApplicationUtils.GoToBackground;
        _view.CollectButton.Subscribe(Collect);
        _view.CollectX2Button.Subscribe(CollectX2);
    }

    private void Collect()
    {
        Unsubscribe();
        _view.Collect(Give(isDoubled: false), End);
    }

    private void CollectX2()
    {
        ProjectContext.Require<TwinsightRewardedManager>().GetReward(RewardedType.coins_x2, false, onShownAd: null, onSuccess: () =>
        {
            Unsubscribe();
            _coins *= 2;
            _view.CollectX2Part1(_coins);
        }, onCancel: null, onContinueGame: () => _view.CollectX2Part2(Give(isDoubled: true), End));
    }

    private int Give(bool isDoubled)
    {
        int coins = _coins;
        _coins = 0;
        _inventory.Give(ProductsHelper.Coins, coins);
        ProjectContext.Require<TwinsightAnalytics>().SendGotGameCurrencyEvent(coins, isDoubled, Reason);
        return coins;
    }

    private void End() => _settings?.Collect();

    // The full bar is saved already and won't come again.
    private void GiveBeforeEnd()
    {
        if (_coins > 0) Give(_coins > _gameplay.CoinsReward);
    }
}

/// <summary>The same with a chest that opens.</summary>
public sealed class CollectCoinsFromBoxPopupController : CollectCoinsPopupController
{
    public override Type ViewType => typeof(CollectCoinsFromBoxPopupView);
}

/// <param name="Collect">Called when the coins have landed.</param>
public sealed record CollectCoinsPopupSettings(Action Collect);
