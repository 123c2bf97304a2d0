/*
 * Shows a privacy notice as a toast in its own theme colours and passes on one response at most.
 * Put builds it; Show fills it, connects the controls and starts the slide-in, which ends with
 * ShowAction. Both ways out, ReportAndClose and Close, finish with BackAction, through which
 * PrivacyNotificationManager removes the toast.
 */
using static Twinsight.Game.PrivacyNotificationThemeColorsKey;

namespace Twinsight.Game;

/// <summary>The privacy notice as a toast. It slides in from the top and can be swiped away upwards.</summary>
public sealed class PrivacyNotificationToastContent(ToastController toast, SimpleButton accept) : Component, IDragListener
{
    private static readonly ThemeColor Link = privacy_notification_description_toast_link_text;

    private PrivacyNotificationData? _data;
    private bool _isLeaving;

    public static PrivacyNotificationToastContent Put(Node parent)
    {
        var toast = Toast.Put(parent, colors: new ToastColors
        {
            Card = privacy_notification_toast_background,
            Shadow = privacy_notification_toast_background_shadow,
            Title = privacy_notification_toast_title_text,
            Text = privacy_notification_toast_description_text,
            Cross = privacy_notification_toast_close_button,
        });
        var row = new Node("Accept", toast.Node);
        row.Add(new Row { Padding = new Padding(0, 6, 0, 2) });
        var accept = Buttons.Secondary(row, CommonTexts.Ok, size: new ButtonSize(34, 14, 20))
            .In(privacy_notification_toast_accept_button, ink: privacy_notification_toast_accept_text);
        return toast.Node.Add(new PrivacyNotificationToastContent(toast, accept));
    }

    public void Show(PrivacyNotificationData data)
    {
        _data = data;
        if (toast.IconOffline is Image icon) icon.ShowIcon(data.Icon);
        toast.OnInit(new ToastControllerSettings(PrivacyNotificationText.Title, PrivacyNotificationText.GetDescription(Link), Close, overrideColors: false));
        toast.CloseButton.Clicked += ClickSound.Play;
        toast.OnSubscribe();
        accept.Subscribe(() => ReportAndClose(data.AcceptAction));
        // The listener added here also rebuilds the description when the theme changes, because
        // the link's colour is part of the string.
        PrivacyNotificationText.MakeLinkClickable(toast.Description, Link, () => ReportAndClose(data.DescriptionAction));
        // The notice counts as seen only after it has slid in. An earlier response isn't reported, because the player can't have read the text.
        toast.PlayShow(data.ShowAction, needAnimation: true);
    }

    public void OnDragBegin(Pointer pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        // Mostly sideways drags leave the toast in place: for (-12, 10), 12 < 10 is false.
        if (way.Y > 0 && MathF.Abs(way.X) < way.Y) Close();
    }

    public void OnDrag(Pointer pointer) { }

    public void OnDragEnd(Pointer pointer) { }

    private void ReportAndClose(Action report)
    {
        if (_isLeaving) return;
        _isLeaving = true;
        report();
        // Runs without a hide animation, so the manager destroys the node at once.
        _data?.BackAction();
    }

    private void Close()
    {
        if (_isLeaving || _data == null) return;
        _isLeaving = true;
        // Reported before the animation, so the skip counts even if the node is destroyed while it
        // plays. During the slide-in the manager ignores this report, but the toast still leaves.
        _data.CloseAction();
        toast.PlayHide(_data.BackAction, needAnimation: true);
    }
}
