/*
 * Runs a tile that shows the player's chips and the time left in the running tournament, and opens
 * the slot machine on a click. Put builds the tile and attaches the controller to its node.
 * Subscribe connects the button, the tournament and the balance, then refreshes the texts;
 * Unsubscribe undoes this and also runs on destruction. Show refreshes the texts itself, so it
 * doesn't depend on Subscribe.
 */
using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>The tile of the tournament after a completed level, which has just earned a chip. Hidden if no tournament is running.</summary>
public sealed class SlotsWidgetController : AbstractWidgetController
{
    private readonly Tile _tile;
    private readonly CountDownTimer _timer;
    /// <summary>
    /// Keeps repeated Subscribe calls from adding the handlers twice, which would make one click
    /// open the slot machine twice.
    /// </summary>
    private bool _isSubscribed;

    private SlotsWidgetController(Tile tile)
    {
        _tile = tile;
        Group = tile.Node.GetOrAdd<Group>();
        _timer = tile.Note.Node.Add(new CountDownTimer(tile.Note.SetText));
    }

    public override event Action? OnShow;

    public override event Action? OnHide;

    /// <summary>Raised before the tournament opens.</summary>
    public event Action? PlayButtonClick;

    public override Group Group { get; }

    public override Node ContentParent => Node;

    private static SlotsController Slots => SlotsController.Instance;

    /// <summary>
    /// Checks IsEnabled first, so that Instance isn't used while the feature is off. Null also for
    /// a silent tournament or one that isn't active.
    /// </summary>
    private static SlotEvent? RunningEvent => SlotsController.IsEnabled
        && Slots.EventController.CurrentEvent is { Silent: false, State: SlotEventState.Active } running ? running : null;

    /// <summary>Adds the tile to a row, which determines its size.</summary>
    public static SlotsWidgetController Put(Node row)
    {
        var tile = Tile.Put(row, "Tournament", "ticket-color", ButtonColors.Honey);
        return tile.Node.Add(new SlotsWidgetController(tile));
    }

    public override void Init() { }

    public override bool GetWidgetStateOnShow() => RunningEvent != null;

    public override void Subscribe()
    {
        if (_isSubscribed || !SlotsController.IsEnabled) return;
        _isSubscribed = true;
        _tile.Button?.Subscribe(Play);
        Slots.EventController.SlotsEventUpdated += OnEventUpdated;
        Slots.BalanceController.ChipsCountChanged += ShowChips;
        // The number has changed if the player has just come back from the slot machine.
        ShowChips(Slots.BalanceController.ChipsCount);
        ShowTime();
        // Catches a tournament that disappeared before the handler was added. Must come after the
        // += above, or the handler's removal of itself would have no effect.
        OnEventUpdated();
    }

    public override void Unsubscribe()
    {
        if (!_isSubscribed) return;
        _isSubscribed = false;
        _tile.Button?.Unsubscribe(Play);
        Slots.EventController.SlotsEventUpdated -= OnEventUpdated;
        Slots.BalanceController.ChipsCountChanged -= ShowChips;
    }

    public override void Show()
    {
        // Without a running tournament, the caller gets OnHide instead of OnShow.
        if (RunningEvent == null)
        {
            Hide();
            return;
        }
        Node.Active = true;
        ShowChips(Slots.BalanceController.ChipsCount);
        ShowTime();
        OnShow?.Invoke();
    }

    public override void Hide()
    {
        Node.Active = false;
        OnHide?.Invoke();
    }

    protected override void OnDestroy() => Unsubscribe();

    private void ShowChips(int count) => _tile.Title.SetText(Words.Format("slots_chips", Numbers.Text(count)));

    private void ShowTime()
    {
        if (RunningEvent is { } running) _timer.StartTimer(running.FinishDate);
    }

    private void OnEventUpdated()
    {
        if (Slots.EventController.CurrentEvent != null) return;
        // Stops later updates from raising OnHide again. _isSubscribed stays true, so Unsubscribe
        // must run before Subscribe can listen again; its second removal of this handler does
        // nothing.
        Slots.EventController.SlotsEventUpdated -= OnEventUpdated;
        Hide();
    }

    private void Play()
    {
        PlayButtonClick?.Invoke();
        Slots.UiController.ReportAction(AnalyticsWindowType.sl_widget, Slots.EventController.CurrentEvent, AnalyticsAction.play);
        Slots.UiController.OpenSlots(SlotsOpenPlacement.g_winscreen, isModal: true, sendRequest: true);
    }
}
