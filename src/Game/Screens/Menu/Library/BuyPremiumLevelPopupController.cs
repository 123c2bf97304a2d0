namespace Twinsight.Game;

/// <summary>Offers a premium level for coins, or for a video if the player has too few.</summary>
public sealed class BuyPremiumLevelPopupController : AbstractWindowController<BuyPremiumLevelPopupView>, IOpen<BuyPremiumLevelPopupSettings>
{
    private const string Screen = "premium_level_popup";

    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly PremiumProgressManager _premiumProgress = ProjectContext.Require<PremiumProgressManager>();
    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();

    // Set in Open, which is always called first.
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
        if (!CanPay || _premiumProgress.IsPurchased(_settings.Level)) return;
        Report("buy");
        // Taking the coins saves both changes at once, so a crash can't leave the player with only one of them.
        _premiumProgress.PurchaseLevel(_settings.Level);
        _inventory.Take(ProductsHelper.Coins, _settings.Price);
        _analytics.SendSpentGameCurrencyForPremiumLevelEvent(_settings.Price);
        CelebrateAndStart();
    }

    private void GetByAd()
    {
        Report("buy");
        // The offer of the video is shown directly over the menu.
        _view.Node.Active = false;
        ProjectContext.Require<TwinsightRewardedManager>().GetReward(RewardedType.premium_level, isFree: false, onShownAd: static () =>
        {
            SoundsManager.ClearQueue();
            SoundsManager.StopAll();
        }, onSuccess: () =>
        {
            _view.Node.Active = true;
            CelebrateAndStart();
        }, onCancel: () => _view.Node.Active = true, onEarned: () =>
        {
            _premiumProgress.PurchaseLevel(_settings.Level);
            App.Current.Preferences.Save();
        });
    }

    /// <summary>Celebrates the new level, then starts it.</summary>
    private void CelebrateAndStart()
    {
        _settings.Unlocked();
        Unsubscribe();
        SoundsManager.PlaySound(SoundType.GetTip);
        _view.Preview.PlayUnlock(_settings.Level, StartLevel);
    }

    private void StartLevel()
    {
        Afterimage.Show();
        _view.HideWithoutAnimation = true;
        // Called before closing, so that the menu opens the level and no other popup in between.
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

/// <summary>An offered premium level, and the callbacks for the player's choice.</summary>
/// <param name="Price">The price in coins.</param>
/// <param name="Unlocked">Called when the level belongs to the player.</param>
/// <param name="GetLevel">Called after the celebration. The level begins when the popup is closed, because an alert may refuse it.</param>
public sealed record BuyPremiumLevelPopupSettings(Level Level, int Price, Action Unlocked, Action<Level> GetLevel, Action Cancel);

/// <summary>The view of the popup that offers a premium level.</summary>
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
            Buttons.Reward(popup.Buttons, "premium_level_unlock"), Buttons.Text(popup.Buttons, "common_not_now"));
    }

    /// <param name="price">The price in coins; null if the player has too few. A video or an animal is offered then.</param>
    public void Setup(int? price)
    {
        HideWithoutAnimation = false;
        coin.SetPrice(price);
        ad.Node.Active = price == null;
    }

    public override void Hide(bool playAnimation, Action? onComplete) => base.Hide(playAnimation && !HideWithoutAnimation, onComplete);
}
