namespace Twinsight.Game;

/// <summary>Offers a premium level for coins. Who has too few gets it for a video.</summary>
public sealed class BuyPremiumLevelPopupController : AbstractWindowController<BuyPremiumLevelPopupView>, IOpen<BuyPremiumLevelPopupSettings>
{
    private const string Screen = "premium_level_popup";

    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly PremiumProgressManager _progress = ProjectContext.Require<PremiumProgressManager>();
    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();

    // Opened with another value each time.
    private BuyPremiumLevelPopupSettings _settings = null!;

    public override string ScreenId => Screen;

    public static BuyPremiumLevelPopupView Build(Node window) => BuyPremiumLevelPopupView.Build(window, ProjectContext.Require<PreviewPackManager>());

    public void Open(BuyPremiumLevelPopupSettings value) => _settings = value;

    protected override void Fill()
    {
        _analytics.SendScreenShow(Screen, "menu");
        _view.Preview.Show(_settings.Level, color: false);
        _view.Setup(CanPay ? _settings.Price : null);
    }

    protected override void OnSubscribe()
    {
        _view.Coin.Subscribe(GetByCoin);
        _view.Ad.Subscribe(GetByAd);
        _view.Cancel.Subscribe(CancelBuy);
    }

    private bool CanPay => _inventory.Count(ProductsHelper.Coins) >= _settings.Price;

    private void GetByCoin()
    {
        if (!CanPay || _progress.IsPurchased(_settings.Level)) return;
        Report("buy");
        // First, since taking the coins saves both in one piece: whenever the computer goes off, nobody has paid for nothing or got it for nothing.
        _progress.PurchaseLevel(_settings.Level);
        _inventory.Take(ProductsHelper.Coins, _settings.Price);
        _analytics.SendSpentGameCurrencyForPremiumLevelEvent(_settings.Price);
        Unlock();
    }

    private void GetByAd()
    {
        Report("buy");
        // The offer of the video lies over the menu.
        _view.Node.Active = false;
        ProjectContext.Require<TwinsightRewardedManager>().GetReward(RewardedType.premium_level, isFree: false, onShownAd: static () =>
        {
            SoundsManager.ClearQueue();
            SoundsManager.StopAll();
        }, onSuccess: () =>
        {
            _view.Node.Active = true;
            Unlock();
        }, onCancel: () => _view.Node.Active = true, onEarned: () =>
        {
            _progress.PurchaseLevel(_settings.Level);
            App.Current.Preferences.Save();
        });
    }

    /// <summary>Something new is the player's: that is worth a moment.</summary>
    private void Unlock()
    {
        _settings.Unlocked();
        Unsubscribe();
        SoundsManager.PlaySound(SoundType.GetTip);
        _view.Preview.Unlock(_settings.Level, Begin);
    }

    private void Begin()
    {
        Afterimage.Leave();
        _view.HideWithoutAnimation = true;
        // First, so that the menu goes on to the level and lets nobody speak before.
        _settings.GetLevel(_settings.Level);
        _manager.Back();
    }

    private void CancelBuy()
    {
        Report("close");
        _manager.Back();
        _settings.Cancel();
    }

    private void Report(string action) => _analytics.SendScreenAction(Screen, action, _settings.Level, 0, GameModeType.Premium);
}

/// <summary>A premium level on offer, and what follows the player's choice.</summary>
/// <param name="Price">In coins.</param>
/// <param name="Unlocked">The level is the player's now.</param>
/// <param name="GetLevel">The player has seen that. The level begins when the popup is gone: it may be refused with an alert.</param>
public sealed record BuyPremiumLevelPopupSettings(Level Level, int Price, Action Unlocked, Action<Level> GetLevel, Action Cancel);

/// <summary>What a player sees of the offer.</summary>
public sealed class BuyPremiumLevelPopupView(LevelPrint preview, SimpleButton coin, SimpleButton ad, SimpleButton cancel) : AbstractWindowView
{
    public LevelPrint Preview => preview;

    public SimpleButton Coin => coin;

    public SimpleButton Ad => ad;

    public SimpleButton Cancel => cancel;

    public bool HideWithoutAnimation { get; set; }

    public static BuyPremiumLevelPopupView Build(Node window, ILevelPreviews previews)
    {
        var popup = PopupFrame.Put(window, title: "premium_level_title", text: "premium_level_text");
        var preview = LevelPrint.Put(popup, previews);
        preview.ShowMark("crown-color", 14);
        return new BuyPremiumLevelPopupView(preview, Buttons.Coin(popup.Buttons, "premium_level_unlock", 0),
            Buttons.Fetch(popup.Buttons, "premium_level_unlock"), Buttons.Text(popup.Buttons, "common_not_now"));
    }

    /// <param name="price">Null when the player has too few coins: then an animal or a video is offered for it.</param>
    public void Setup(int? price)
    {
        HideWithoutAnimation = false;
        coin.SayPrice(price);
        ad.Node.Active = price == null;
    }

    public override void Hide(bool playAnimation, Action? onComplete) => base.Hide(playAnimation && !HideWithoutAnimation, onComplete);
}
