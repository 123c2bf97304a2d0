using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>The card of the tournament after a won level, which has just brought a chip. Without a running tournament it hides.</summary>
public sealed class SlotsWidgetController : AbstractWidgetController
{
    private readonly LowBanner _card;
    private readonly CountDownTimer _timer;
    private readonly bool _isAllowed;
    private bool _isSubscribed;

    private SlotsWidgetController(LowBanner card, bool isAllowed)
    {
        (_card, _isAllowed) = (card, isAllowed);
        Group = card.Node.Need<Group>();
        _timer = card.Note.Node.Add(new CountDownTimer(card.Note.Say));
    }

    public override event Action? OnShow;

    public override event Action? OnHide;

    /// <summary>Raised before the tournament opens.</summary>
    public event Action? PlayButtonClick;

    public override Group Group { get; }

    public override Node ContentParent => Node;

    private static SlotsController Slots => SlotsController.Instance;

    private SlotEvent? Running => _isAllowed && SlotsController.IsEnabled
        && Slots.EventController.CurrentEvent is { Silent: false, State: SlotEventState.Active } running ? running : null;

    /// <summary>Puts the card into a column, which makes it as wide as itself.</summary>
    /// <param name="isAllowed">Whether the game wants it now.</param>
    public static SlotsWidgetController Put(Node column, bool isAllowed = true)
    {
        var card = LowBanner.Put(column, MenuBanner.Tournament, "chip-color", Words.Plain(""), Words.Plain(""), "slots_spin");
        card.Node.Name = "Tournament";
        return card.Node.Add(new SlotsWidgetController(card, isAllowed));
    }

    public override void Init() { }

    public override bool GetWidgetStateOnShow() => Running != null;

    public override void Subscribe()
    {
        if (_isSubscribed || !SlotsController.IsEnabled) return;
        _isSubscribed = true;
        _card.Button?.Subscribe(Play);
        Slots.EventController.SlotsEventUpdated += OnEventUpdated;
        Slots.BalanceController.ChipsCountChanged += ShowChips;
        // The player may come back from the machine.
        ShowChips(Slots.BalanceController.ChipsCount);
        ShowNote();
        OnEventUpdated();
    }

    public override void Unsubscribe()
    {
        if (!_isSubscribed) return;
        _isSubscribed = false;
        _card.Button?.Unsubscribe(Play);
        Slots.EventController.SlotsEventUpdated -= OnEventUpdated;
        Slots.BalanceController.ChipsCountChanged -= ShowChips;
    }

    public override void Show()
    {
        if (Running == null)
        {
            Hide();
            return;
        }
        Node.Active = true;
        ShowChips(Slots.BalanceController.ChipsCount);
        ShowNote();
        OnShow?.Invoke();
    }

    public override void Hide()
    {
        Node.Active = false;
        OnHide?.Invoke();
    }

    protected override void OnDestroy() => Unsubscribe();

    private void ShowChips(int count) => _card.Title.Say(Words.With("slots_chips", Numbers.Text(count)));

    /// <summary>Whoever has never seen the machine wonders what chips are, not how long they last.</summary>
    private void ShowNote()
    {
        if (!Slots.EventController.IsTutorialShown) _card.Note.Say("slots_chips_from");
        else if (Running is { } running) _timer.StartTimer(running.FinishDate);
    }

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
