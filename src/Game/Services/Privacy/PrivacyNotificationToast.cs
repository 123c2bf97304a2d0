/*
 * Builds a toast with an accept button under a parent node and passes the player's response to the
 * callbacks given to Show. Put only creates the component; Show has to follow, because Close does
 * nothing without data. Accepting or using the link goes through Answer, which calls BackAction at
 * once, while a dismissal goes through Close, which hides the toast with an animation first.
 */
namespace Twinsight.Game;

/// <summary>The small notice about privacy: it slides in from above, and an upward flick sends it back.</summary>
public sealed class PrivacyNotificationToast(ToastController toast, SimpleButton accept) : Component, IDragListener
{
    private PrivacyNotificationData? _data;
    /// <summary>
    /// Set by the first answer or dismissal and not reset, so a click during the hide animation
    /// reports nothing more.
    /// </summary>
    private bool _isLeaving;

    public static PrivacyNotificationToast Put(Node parent)
    {
        var toast = Toast.Put(parent);
        var row = new Node("Accept", toast.Node);
        row.Add(new Row { Padding = new Padding(0, 6, 0, 2) });
        return toast.Node.Add(new PrivacyNotificationToast(toast, Buttons.Secondary(row, CommonTexts.Ok, size: new ButtonSize(34, 14, 20))));
    }

    public void Show(PrivacyNotificationData data)
    {
        _data = data;
        if (toast.IconOffline is Image icon) icon.ShowIcon(data.Icon);
        toast.OnInit(new ToastControllerSettings(PrivacyNotificationText.Title, PrivacyNotificationText.Description, Close, overrideColors: false));
        toast.CloseButton.Clicked += ClickSound.Play;
        toast.OnSubscribe();
        accept.Subscribe(() => Answer(data.AcceptAction));
        PrivacyNotificationText.Follow(toast.Description, () => Answer(data.DescriptionAction));
        // Who answers before it stands there has not read it.
        toast.PlayShow(data.ShowAction, needAnimation: true);
    }

    public void OnDragBegin(Pointer pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        // Tested only as the drag begins: the movement must go more upwards than sideways. (3, 10)
        // closes the toast, (10, 10) does not.
        if (way.Y > 0 && MathF.Abs(way.X) < way.Y) Close();
    }

    public void OnDrag(Pointer pointer) { }

    public void OnDragEnd(Pointer pointer) { }

    private void Answer(Action report)
    {
        if (_isLeaving) return;
        _isLeaving = true;
        report();
        _data?.BackAction();
    }

    private void Close()
    {
        if (_isLeaving || _data == null) return;
        _isLeaving = true;
        _data.CloseAction();
        toast.PlayHide(_data.BackAction, needAnimation: true);
    }
}
