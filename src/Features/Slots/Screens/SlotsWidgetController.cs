using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>The card of the tournament after a won level, which has just brought a chip. Without a running tournament it hides.</summary>
public sealed class SlotsWidgetController : AbstractWidgetController
{
    private readonly Text _chips;
    private readonly SimpleButton _playButton;
    private readonly CountDownTimer _timer;
    private readonly bool _isAllowed;
    private bool _isSubscribed;

    private SlotsWidgetController(Group group, Text chips, CountDownTimer timer, SimpleButton playButton, bool isAllowed) =>
        (Group, _chips, _timer, _playButton, _isAllowed) = (group, chips, timer, playButton, isAllowed);

    public override event Action? OnShow;

    public override event Action? OnHide;

    /// <summary>Raised before the tournament opens.</summary>
    public event Action? PlayButtonClick;

    public override Group Group { get; }

    public override Node ContentParent => Node;

    private static SlotsController Slots => SlotsController.Instance;

    private SlotEvent? Running => _isAllowed && SlotsController.IsEnabled && Slots.EventController.CurrentEvent is { Silent: false, State: SlotEventState.Active } running ? running : null;

    /// <summary>Puts the card into a column, which makes it as wide as itself.</summary>
    /// <param name="isAllowed">Whether the game wants it now.</param>
    public static SlotsWidgetController Put(Node column, bool isAllowed = true)
    {
        var (first, last) = MenuBanner.Tournament;
        var card = new Node("Tournament", column);
        card.Add(new Plate { Radius = 24, Fill = new Gradient(first, last, Angle: 120), TopLine = new Line(2, SKColors.White.WithAlpha(64)) }).Themed(plate => plate.Shadows = Elevation.Low);
        card.Add(new LayoutItem { MinHeight = 74, PreferredHeight = 74 });
        card.Add(new Row { Padding = new Padding(16, 0), Spacing = 12, Align = new Vector2(0, 0.5f) });
        Pictures.Icon(card, "chip-color", 50);
        var words = new Node("Words", card);
        words.Add(new Column { Align = new Vector2(0, 0.5f) });
        words.Add(new LayoutItem { FlexibleWidth = 1 });
        var chips = Labels.Line(words, TypeStyle.H3.In(Tone.White), Words.Plain(""));
        var time = Labels.Line(words, TypeStyle.Caption.At(13).In(Tone.White), Words.Plain(""));
        var play = Buttons.Put(card, ButtonColors.White, "slots_spin", size: ButtonSize.Small);
        return card.Add(new SlotsWidgetController(card.Need<Group>(), chips, time.Node.Add(new CountDownTimer(time.Say)), play, isAllowed));
    }

    public override void Init() { }

    public override bool GetWidgetStateOnShow() => Running != null;

    public override void Subscribe()
    {
        if (_isSubscribed || !SlotsController.IsEnabled) return;
        _isSubscribed = true;
        _playButton.Subscribe(Play);
        Slots.EventController.SlotsEventUpdated += OnEventUpdated;
        Slots.BalanceController.ChipsCountChanged += ShowChips;
        // The player may come back from the machine.
        ShowChips(Slots.BalanceController.ChipsCount);
        OnEventUpdated();
    }

    public override void Unsubscribe()
    {
        if (!_isSubscribed) return;
        _isSubscribed = false;
        _playButton.Unsubscribe(Play);
        Slots.EventController.SlotsEventUpdated -= OnEventUpdated;
        Slots.BalanceController.ChipsCountChanged -= ShowChips;
    }

    public override void Show()
    {
        if (Running is not { } running)
        {
            Hide();
            return;
        }
        Node.Active = true;
        ShowChips(Slots.BalanceController.ChipsCount);
        _timer.StartTimer(running.FinishDate);
        OnShow?.Invoke();
    }

    public override void Hide()
    {
        Node.Active = false;
        OnHide?.Invoke();
    }

    protected override void OnDestroy() => Unsubscribe();

    private void ShowChips(int count) => _chips.Say(Words.With("slots_chips", Numbers.Text(count)));

    private void OnEventUpdated()
    {
        if (Slots.EventController.CurrentEvent == null) Hide();
    }

    private void Play()
    {
        PlayButtonClick?.Invoke();
        Slots.UiController.ReportAction(AnalyticsWindowType.sl_widget, Slots.EventController.CurrentEvent, AnalyticsAction.play);
        Slots.UiController.OpenSlots(SlotsOpenPlacement.g_winscreen, isModal: true, sendRequest: true);
    }
}
