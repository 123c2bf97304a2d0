/*
 * Builds the popup with empty texts, fills them from a VideoOffer, and runs the action that
 * belongs to the pressed button. Open just stores the offer; Fill hands its item to Say, which
 * replaces the texts and the medallion. Both buttons end in Close.
 */
namespace Twinsight.Game;

/// <summary>Asks whether the player wants to earn something with a video.</summary>
public sealed class VideoOfferPopup(PopupBody popup, SimpleButton watch, SimpleButton cancel) : AbstractWindowViewController, IOpen<VideoOffer>
{
    private VideoOffer? _offer;

    public override string ScreenId => "rewarded_popup";

    public SimpleButton Watch => watch;

    public static VideoOfferPopup Build(Node window)
    {
        var popup = PopupFrame.Put(window, title: Words.Plain(""));
        return new VideoOfferPopup(popup, Buttons.Video(popup.Buttons, Words.Plain("")), Buttons.Text(popup.Buttons, Words.Plain("")));
    }

    public void Open(VideoOffer value) => _offer = value;

    protected override void Fill()
    {
        if (_offer != null) Say(_offer.Item);
    }

    public void Say(RewardedItem item)
    {
        popup.Medallion = new Medallion(item.Icon, Tone.RoseSoft, Bonus: $"+{item.CountRewards}");
        popup.Title?.Say(item.TitleKey);
        watch.Node.GetBelow<Text>(inactive: true)?.Say(item.ButtonOkKey);
        cancel.Node.GetBelow<Text>(inactive: true)?.Say(item.ButtonCancelKey);
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = ApplicationUtils.GoToBackground;
        watch.Subscribe(() => Close(_offer?.Watch));
        cancel.Subscribe(() => Close(_offer?.Cancel));
    }

    /// <summary>
    /// Unsubscribes first, so that a second press can't answer again. Going back comes before the
    /// action, so that a window opened by the action isn't the one being closed. Without an offer
    /// the action is null and the popup simply closes.
    /// </summary>
    private void Close(Action? then)
    {
        Unsubscribe();
        _manager.Back();
        then?.Invoke();
    }
}

/// <summary>What is offered, and what follows the player's choice.</summary>
public sealed record VideoOffer(RewardedItem Item, Action Watch, Action Cancel);
