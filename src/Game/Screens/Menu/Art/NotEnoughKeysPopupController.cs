namespace Twinsight.Game;

/// <summary>Says that a picture needs more keys, and offers to earn some.</summary>
public sealed class NotEnoughKeysPopupController : AbstractWindowController<NotEnoughKeysPopupView>, IOpen<NotEnoughKeysPopupSettings>
{
    private const string Screen = "not_enough_keys";

    private readonly PictavoAnalytics _analytics = ProjectContext.Require<PictavoAnalytics>();

    // Set in Open, which is always called first.
    private NotEnoughKeysPopupSettings _settings = null!;

    public override string ScreenId => Screen;

    public static NotEnoughKeysPopupView Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("key-gold", Tone.HoneySoft), "not_enough_keys_title", "not_enough_keys_text");
        return new NotEnoughKeysPopupView(Buttons.Primary(popup.Buttons, "art_earn_keys", "puzzle"), Buttons.Text(popup.Buttons, "common_not_now"));
    }

    public void Open(NotEnoughKeysPopupSettings value) => _settings = value;

    protected override void Fill()
    {
        _analytics.StartSource = "main";
        _analytics.SendScreenShow(Screen);
    }

    protected override void OnSubscribe()
    {
        _view.Play.Subscribe(Play);
        _view.Cancel.Subscribe(Cancel);
    }

    private void Play()
    {
        _analytics.SendScreenAction(Screen, "get_more_keys");
        _manager.Back();
        _settings.PlayCurrentLevel();
    }

    private void Cancel()
    {
        _analytics.SendScreenAction(Screen, "close");
        _manager.Back();
    }
}

/// <summary>The action that starts the game in which keys are earned.</summary>
public sealed record NotEnoughKeysPopupSettings(Action PlayCurrentLevel);

/// <summary>The view of the popup about missing keys.</summary>
public sealed class NotEnoughKeysPopupView(SimpleButton play, SimpleButton cancel) : AbstractWindowView
{
    public SimpleButton Play => play;

    public SimpleButton Cancel => cancel;
}
