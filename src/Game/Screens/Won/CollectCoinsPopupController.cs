namespace Twinsight.Game;

/// <summary>Hands the player the coins that a full bar is worth, or twice as many for a video.</summary>
public class CollectCoinsPopupController : AbstractWindowController<CollectCoinsPopupView>, IOpen<CollectCoinsPopupSettings>
{
    private const string Reason = "game_process";

    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();
    private readonly GameplaySettingsProvider _gameplay = ProjectContext.Require<GameplaySettingsProvider>();

    private CollectCoinsPopupSettings? _settings;
    private bool _isGiven;

    public override string ScreenId => "CollectCoinsFromBox";

    public void Open(CollectCoinsPopupSettings value) => (_settings, _isGiven) = (value, false);

    protected override void OnInit() => _view.Quitting = GiveBeforeEnd;

    protected override void Fill() => _view.Say(_inventory.Count(ProductsHelper.Coins), _gameplay.CoinsReward);

    protected override void OnSubscribe()
    {
        _manager.OnEscape = ApplicationUtils.GoToBackground;
        _view.CollectButton.Subscribe(Collect);
        _view.CollectX2Button.Subscribe(CollectX2);
    }

    private void Collect()
    {
        Unsubscribe();
        Give(_gameplay.CoinsReward, isDoubled: false);
        _view.Collect(_gameplay.CoinsReward, End);
    }

    private void CollectX2()
    {
        int coins = 2 * _gameplay.CoinsReward;
        ProjectContext.Require<TwinsightRewardedManager>().GetReward(RewardedType.coins_x2, false, onShownAd: null, onSuccess: () =>
        {
            Unsubscribe();
            _view.CollectX2Part1(coins);
        }, onCancel: null, onContinueGame: () =>
        {
            Give(coins, isDoubled: true);
            _view.CollectX2Part2(coins, End);
        });
    }

    private void Give(int coins, bool isDoubled)
    {
        _isGiven = true;
        _inventory.Give(ProductsHelper.Coins, coins);
        ProjectContext.Require<TwinsightAnalytics>().SendGotGameCurrencyEvent(coins, isDoubled, Reason);
    }

    private void End() => _settings?.Collect();

    // The full bar is saved already and won't come again.
    private void GiveBeforeEnd()
    {
        if (IsShown && !_isGiven) Give(_gameplay.CoinsReward, isDoubled: false);
    }
}

/// <summary>The same with a chest that opens.</summary>
public sealed class CollectCoinsFromBoxPopupController : CollectCoinsPopupController
{
    public override Type ViewType => typeof(CollectCoinsFromBoxPopupView);
}

/// <param name="Collect">Called when the coins have landed.</param>
public sealed record CollectCoinsPopupSettings(Action Collect);
