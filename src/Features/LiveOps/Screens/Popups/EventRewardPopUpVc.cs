/*
 * Turns the list of rewards granted by an event into one celebratory popup. Open stores the
 * settings first, because Fill and Claim do nothing without them. Fill reduces the list to one
 * graphic reward and one number of hints and passes both to Show, which puts the award on top and,
 * if hints came with it, a line for them in the content. The claim button and the escape key both
 * lead to Claim, which closes the popup and informs the caller.
 */
using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>Shows the rewards that the player has received in an event: a medal, a postcard, hints, or several of them.</summary>
public sealed class EventRewardPopUpVc(PopupBody popup, SimpleButton claim) : AbstractWindowViewController, IOpen<EventRewardPopupSettings>
{
    private const float CounterDelay = 0.3f, CounterSeconds = 0.35f;

    private EventRewardPopupSettings? _settings;

    public override string ScreenId => "event_reward_popup";

    public static EventRewardPopUpVc Build(Node window)
    {
        var popup = PopupFrame.Put(window, title: nameof(LiveOpsLKeys.liveops_postcard_rewads_title), text: nameof(LiveOpsLKeys.liveops_postcard_rewads_text))
            .WithHeadline(ButtonColors.Coral).InEventLook().WithBackdrop(BackdropColors.Celebration);
        var claim = Buttons.Primary(popup.Buttons, nameof(LiveOpsLKeys.liveops_postcard_rewads_button_ok), size: ButtonSize.Large).InEventLook();
        return new EventRewardPopUpVc(popup, claim) { IsOneOff = true };
    }

    public void Open(EventRewardPopupSettings value)
    {
        _settings = value;
        LiveOpsAnalytics.LiveopsPopupOpen(value.Event, LiveOpsAnalytics.PopupType.g_event_reward, LiveOpsAnalytics.OpenPlacement.ge_screen);
    }

    /// <summary>Fills the popup with the rewards.</summary>
    /// <param name="award">The picture of the medal or postcard; null when there is none.</param>
    /// <param name="grade">The quality of the award, from 1.</param>
    /// <param name="hints">The number of hints; 0 for none.</param>
    public void Show(LiveOpsRewardType type, Picture? award, Picture? frame, int grade, int hints)
    {
        switch (type)
        {
            case LiveOpsRewardType.Postcard:
                float card = Measures.Of(264, phone: 210);
                EventAwards.PutPostcard(popup.PutOnTop(new Vector2(card), card / 2 + 8), award, frame, card, 4);
                break;
            case LiveOpsRewardType.Medal:
                EventAwards.PutMedallion(popup.PutOnTop(new Vector2(184)), award, 184, 9, 138, Tone.VioletSoft);
                break;
            default:
                // Hints alone become the main picture, with their number as its bonus. Setting the
                // number to 0 afterwards keeps PutHints from showing it a second time: 5 hints
                // give "+5" here and no extra line.
                popup.Medallion = new Medallion("bulb-color", Tone.HoneySoft, Bonus: $"+{hints}");
                hints = 0;
                break;
        }
        // Hints have no grade, so for them the title from Build stays and the text is hidden.
        if (type != LiveOpsRewardType.Hint)
        {
            popup.Title?.SetText(LiveOpsLocalization.GetGradedKey(LiveOpsLKeys.liveops_postcard_rewads_title, grade));
            popup.Text?.SetText(LiveOpsLocalization.GetGradedKey(LiveOpsLKeys.liveops_postcard_rewads_text, grade));
        }
        else popup.Text?.Node.Active = false;
        if (hints > 0) PutHints(hints);
        EventAwards.Celebrate(popup, 620);
    }

    protected override void Fill()
    {
        if (_settings is not { } settings) return;
        LiveOpsGraphicReward? graphic = null;
        var type = LiveOpsRewardType.Hint;
        int hints = 0;
        foreach (var reward in settings.Rewards)
        {
            // TryParse writes 0 if the data is not a number, and 0 adds no line beside an award.
            // The order of the two kinds doesn't matter: a postcard and a hint reward of "3" give
            // the type Postcard with 3 hints either way.
            if (reward.Type == LiveOpsRewardType.Hint) _ = int.TryParse(reward.Data, CultureInfo.InvariantCulture, out hints);
            else (type, graphic) = (reward.Type, reward.GetGraphicData());
        }
        var liveOps = LiveOpsContext.Require<LiveOpsController>();
        // An award without its own picture is shown with the event's icon.
        var picture = graphic?.GetSprite() ?? liveOps.GetIcon(withBack: false);
        // Without graphic data, frame style and grade are 0. For hints alone, Show uses neither of
        // them, nor the picture.
        Show(type, picture, liveOps.GetFrame(graphic?.FrameStyle ?? 0), (int)(graphic?.RewardValue ?? 0), hints);
        settings.Event.VisitReward();
        LiveOpsContext.Require<LiveOpsSoundManager>().RequestSound(AudioPlacement.WinSound);
    }

    protected override void OnSubscribe()
    {
        claim.Subscribe(Claim);
        // Escape presses the button instead of just closing, so that the analytics and the
        // callback in Claim are not skipped.
        _manager.OnEscape = claim.Button.Press;
    }

    private void Claim()
    {
        if (_settings is not { } settings) return;
        LiveOpsAnalytics.LiveopsPopupClose(settings.Event, LiveOpsAnalytics.PopupType.g_event_reward, LiveOpsAnalytics.CloseAction.claim);
        _manager.Close<EventRewardPopUpVc>();
        // Called last, so that the caller continues only after the popup has been told to close.
        settings.OnCloseCallback();
    }

    private void PutHints(int count)
    {
        var line = new Node("Line", popup.Content);
        line.Add(new LayoutItem { PreferredHeight = 68, MinHeight = 68 });
        var pill = Cards.Put(line, Tone.HoneySoft).Node;
        pill.Name = "Hints";
        pill.Add(new LayoutItem { MinHeight = 68, PreferredHeight = 68 });
        pill.AsRow(10, 22);
        Pictures.Icon(pill, "bulb-color", 52);
        Labels.Line(pill, TypeStyle.H1, Words.Plain($"+{Numbers.Text(count)}"));
        // The pill starts at size zero, begins to grow after 0.3 seconds and reaches full size at
        // 0.65.
        pill.Scale = Vector2.Zero;
        pill.ScaleTo(1, CounterSeconds).Ease(Easing.OutBack).After(CounterDelay).InRealTime();
    }
}

/// <summary>The rewards that the player has received in an event.</summary>
/// <param name="OnCloseCallback">Called when the player has closed the popup.</param>
public sealed record EventRewardPopupSettings(LiveOpsEvent Event, IReadOnlyList<LiveOpsRewardItem> Rewards, Action OnCloseCallback);
