namespace Twinsight.Game;

/// <summary>Offers a player with enough coins to continue a lost level with one more life or more time.</summary>
public sealed class CoinsRewardedPopupController : AbstractWindowController<CoinsRewardedPopupView>, IOpen<CoinsRewardedPopupSettings>
{
    private CoinsRewardedPopupSettings? _settings;

    public override string ScreenId => "CoinsRewarded";

    public static CoinsRewardedPopupView Build(Node window)
    {
        var popup = PopupFrame.Put(window, title: Words.Plain(""));
        return new CoinsRewardedPopupView(popup, Buttons.Coin(popup.Buttons, Words.Plain(""), 0), Buttons.Text(popup.Buttons, Words.Plain("")));
    }

    public void Open(CoinsRewardedPopupSettings value) => _settings = value;

    protected override void Fill()
    {
        bool isLives = ProjectContext.Require<GameController>().IsLivesCore;
        int price = ProjectContext.Require<GameplaySettingsProvider>().GetSecondChanceCost(isLives);
        if (ProjectContext.Require<RewardedManagerSettings>().GetItemByKey(isLives ? "live" : "time") is { } item)
            _view.ShowOffer(isLives, item.TitleKey, item.ButtonOkKey, price, item.ButtonCancelKey, item.CountRewards);
    }

    protected override void OnSubscribe()
    {
        // Declining gives up the level, so neither the back key nor quick clicks on the pictures must do it by accident.
        _manager.OnEscape = static () => { };
        _view.Cancel.Button.IsCostly = true;
        _view.Ok.Subscribe(() => Close(hasAnimation: true, _settings?.Ok));
        _view.Cancel.Subscribe(() => Close(_settings?.NeedHideAnimation == true, _settings?.Cancel));
    }

    private void Close(bool hasAnimation, Action? then)
    {
        _view.NeedHideAnimation = hasAnimation;
        Unsubscribe();
        _manager.Back();
        then?.Invoke();
    }
}

/// <summary>The callbacks for the player's choice.</summary>
/// <param name="NeedHideAnimation">Whether a declined popup closes with an animation, because another popup follows.</param>
public sealed record CoinsRewardedPopupSettings(Action Ok, Action Cancel, bool NeedHideAnimation);

/// <summary>The view of the popup that offers a second chance for coins.</summary>
public sealed class CoinsRewardedPopupView(PopupBody popup, SimpleButton ok, SimpleButton cancel) : AbstractWindowView
{
    public SimpleButton Ok => ok;

    public SimpleButton Cancel => cancel;

    public bool NeedHideAnimation { get; set; } = true;

    /// <param name="count">The number of lives or seconds offered.</param>
    public void ShowOffer(bool isLives, string title, string okText, int price, string cancelText, int count)
    {
        popup.Medallion = isLives
            ? new Medallion("life-full", Tone.RoseSoft, Bonus: $"+{count}")
            : new Medallion("clock-color", Tone.HoneySoft, Bonus: $"+{count}");
        popup.Title?.SetText(title);
        ok.SetText(okText);
        ok.SetPrice(price);
        cancel.SetText(cancelText);
    }

    public override void Hide(bool playAnimation, Action? onComplete) => base.Hide(playAnimation && NeedHideAnimation, onComplete);
}
