namespace Twinsight.Game;

/// <summary>The notice about privacy as a popup.</summary>
public sealed class PrivacyNotificationPopupVc(PopupBody popup, SimpleButton accept, SimpleButton close)
    : AbstractWindowViewController, IOpen<PrivacyNotificationData>
{
    private PrivacyNotificationData? _data;

    public override string ScreenId => "notification";

    public static PrivacyNotificationPopupVc Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("shield"), PrivacyNotificationText.Title, PrivacyNotificationText.Description);
        var close = Cross.Put(popup.Node).Node.Add(new SimpleButton());
        return new PrivacyNotificationPopupVc(popup, Buttons.Primary(popup.Buttons, CommonTexts.Ok), close);
    }

    public void Open(PrivacyNotificationData value) => _data = value;

    protected override void Fill()
    {
        if (_data != null) popup.Medallion = new Medallion(_data.Icon);
    }

    protected override void AfterShow() => _data?.ShowAction();

    protected override void OnSubscribe()
    {
        if (_data is not { } data) return;
        _manager.OnEscape = () => Answer(data.CloseAction);
        accept.Subscribe(() => Answer(data.AcceptAction));
        close.Subscribe(() => Answer(data.CloseAction));
        if (popup.Text is { } text) PrivacyNotificationText.Follow(text, () => Answer(data.DescriptionAction));

        void Answer(Action report)
        {
            report();
            data.BackAction();
        }
    }

    // However it goes, it is answered then.
    protected override void OnUnsubscribe() => _data?.CloseAction();
}
