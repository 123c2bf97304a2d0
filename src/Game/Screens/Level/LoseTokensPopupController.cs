namespace Twinsight.Game;

/// <summary>Shows a player who gives up a level how many points would be lost, and offers to keep them for coins or a video.</summary>
public sealed class LoseTokensPopupController : AbstractWindowController<LoseTokensPopupView>, IOpen<LoseTokensPopupSettings>
{
    private const string Screen = "lose_tokens_popup";

    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();

    private LoseTokensPopupSettings _settings = new();

    public override string ScreenId => Screen;

    public static LoseTokensPopupView Build(Node window)
    {
        var popup = PopupFrame.Put(window, title: "lose_tokens_title", text: "lose_tokens_text");
        return new LoseTokensPopupView(popup, Buttons.Coin(popup.Buttons, "lose_tokens_keep", 0), Buttons.Reward(popup.Buttons, "lose_tokens_keep"),
            Buttons.Text(popup.Buttons, "lose_tokens_give_up"));
    }

    public void Open(LoseTokensPopupSettings value) => _settings = value;

    protected override void Fill()
    {
        _analytics.SendScreenShow(Screen, "game");
        bool canPay = ProjectContext.Require<MerchantInventory>().Count(ProductsHelper.Coins) >= _settings.Price;
        _view.ShowOffer(ComboHelper.GetTokenType(_settings.Tokens), _settings.Tokens, canPay ? _settings.Price : null);
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = static () => ProjectContext.Require<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _view.Coin.Subscribe(GetByCoin);
        _view.Ad.Subscribe(GetByAd);
        _view.Cancel.Subscribe(CancelBuy);
        // Quick clicks that began on the popup before must not give up the points.
        _view.Cancel.Button.IsCostly = true;
    }

    private void GetByCoin()
    {
        Report("second_chance");
        _manager.Back();
        _settings.CoinsAction?.Invoke();
    }

    private void GetByAd()
    {
        // Until the video is over, the player must not pay or give up as well.
        Unsubscribe();
        Report("second_chance");
        ProjectContext.Require<TwinsightRewardedManager>().GetReward(RewardedType.crown, false, SoundsManager.StopAll, onSuccess: () =>
        {
            _manager.Back();
            _settings.AdAction?.Invoke();
        }, onCancel: Subscribe, _settings.ContinueAction, onEarned: ProjectContext.Require<LevelProgressProvider>().Service.ResumeSaving);
    }

    private void CancelBuy()
    {
        Afterimage.Show();
        _view.NeedHideAnimation = false;
        Report("close");
        _manager.Back();
        _settings.RestartAction?.Invoke();
    }

    private void Report(string action) => _analytics.SendScreenAction(Screen, action, _settings.Level, _settings.Stage, _settings.GameMode);
}

/// <summary>The data of the popup and the callbacks for the player's choice.</summary>
public sealed record LoseTokensPopupSettings
{
    /// <summary>Called when the player pays with coins.</summary>
    public Action? CoinsAction { get; init; }

    /// <summary>Called when the video was watched to the end.</summary>
    public Action? AdAction { get; init; }

    /// <summary>Called after the video, when the level may continue.</summary>
    public Action? ContinueAction { get; init; }

    public Action? RestartAction { get; init; }

    public int Tokens { get; init; }

    public int Price { get; init; }

    public Level? Level { get; init; }

    public int Stage { get; init; }

    public GameModeType GameMode { get; init; }
}

/// <summary>The view of the popup that warns about lost points.</summary>
public sealed class LoseTokensPopupView(PopupBody popup, SimpleButton coin, SimpleButton ad, SimpleButton cancel) : AbstractWindowView
{
    public SimpleButton Coin => coin;

    public SimpleButton Ad => ad;

    public SimpleButton Cancel => cancel;

    public bool NeedHideAnimation { get; set; } = true;

    /// <param name="token">The medal that the points are worth.</param>
    /// <param name="price">The price in coins; null if the player has too few. A video or an animal is offered then.</param>
    public void ShowOffer(TokenType token, int tokens, int? price)
    {
        NeedHideAnimation = true;
        popup.Medallion = new Medallion(TokenIcons.Of(token), Tone.HoneySoft, Bonus: $"−{tokens}");
        coin.SetPrice(price);
        ad.Node.Active = price == null;
    }

    public override void Hide(bool playAnimation, Action? onComplete) => base.Hide(playAnimation && NeedHideAnimation, onComplete);
}
