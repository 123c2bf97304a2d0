/*
 * Presents a privacy notice in a popup and turns the player's answer into the callbacks of
 * PrivacyNotificationData. Build makes the controls, Open stores the data, and Fill, AfterShow and
 * OnSubscribe read it later. AfterShow calls ShowAction, and until that has run
 * PrivacyNotificationManager drops any response.
 */
using static Twinsight.Game.PrivacyNotificationThemeColorsKey;

namespace Twinsight.Game;

/// <summary>The privacy notice as a popup.</summary>
public sealed class PrivacyNotificationPopupVc(PopupBody popup, SimpleButton accept, SimpleButton close)
    : AbstractWindowViewController, IOpen<PrivacyNotificationData>
{
    private static readonly ThemeColor Disc = privacy_notification_popup_shadow_icon;
    private static readonly ThemeColor Link = privacy_notification_description_popup_link_text;

    private PrivacyNotificationData? _data;

    public override string ScreenId => "notification";

    public static PrivacyNotificationPopupVc Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("shield", Disc), PrivacyNotificationText.Title,
            PrivacyNotificationText.GetDescription(Link)).In(
            privacy_notification_popup_background, privacy_notification_popup_title_text,
            privacy_notification_popup_description_text);
        // The link's colour is written into the string as a hex tag, so a change of theme needs
        // the whole string built again.
        popup.Text?.Themed(static text => text.SetText(PrivacyNotificationText.GetDescription(Link)));
        var close = CloseButton.Put(popup.Node, privacy_notification_popup_close_button,
            privacy_notification_popup_close_cross).Node.Add(new SimpleButton());
        var accept = Buttons.Primary(popup.Buttons, CommonTexts.Ok).In(privacy_notification_popup_accept_button,
            privacy_notification_popup_accept_shadow_button, privacy_notification_popup_accept_text);
        return new PrivacyNotificationPopupVc(popup, accept, close);
    }

    public void Open(PrivacyNotificationData value) => _data = value;

    protected override void Fill()
    {
        // Replaces the shield from Build; without data the shield stays.
        if (_data != null) popup.Medallion = new Medallion(_data.Icon, Disc);
    }

    protected override void AfterShow() => _data?.ShowAction();

    protected override void OnSubscribe()
    {
        if (_data is not { } data) return;
        _manager.OnEscape = () => Answer(data.CloseAction);
        accept.Subscribe(() => Answer(data.AcceptAction));
        close.Subscribe(() => Answer(data.CloseAction));
        if (popup.Text is { } text) PrivacyNotificationText.MakeLinkClickable(text, Link, () => Answer(data.DescriptionAction));

        void Answer(Action report)
        {
            // The report must come before BackAction, which closes the popup and so leads to
            // CloseAction in OnUnsubscribe. By then the manager has cleared its flag and drops
            // that skip; in reverse order, an accept could be reported as a skip.
            report();
            data.BackAction();
        }
    }

    // If the popup closes in any other way, the notice counts as skipped.
    protected override void OnUnsubscribe() => _data?.CloseAction();
}
