using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>The tile of the tournament after a won level, which has just brought a chip. Without a running tournament it hides.</summary>
public sealed class SlotsWidgetController : AbstractWidgetController
{
    private readonly Tile _tile;
    private readonly CountDownTimer _timer;
    private readonly bool _isAllowed;
    private bool _isSubscribed;

    private SlotsWidgetController(Tile tile, bool isAllowed)
    {
        (_tile, _isAllowed) = (tile, isAllowed);
        Group = tile.Node.Need<Group>();
        _timer = tile.Note.Node.Add(new CountDownTimer(tile.Note.Say));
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

    /// <summary>Puts the tile into a row, which says how large it is.</summary>
    /// <param name="isAllowed">Whether the game wants it now.</param>
    public static SlotsWidgetController Put(Node row, bool isAllowed = true)
    {
        var tile = Tile.Put(row, "Tournament", "ticket-color", ButtonColors.Honey);
        return tile.Node.Add(new SlotsWidgetController(tile, isAllowed));
    }

    public override void Init() { }

    public override bool GetWidgetStateOnShow() => Running != null;

    public override void Subscribe()
    {
        if (_isSubscribed || !SlotsController.IsEnabled) return;
        _isSubscribed = true;
        _tile.Button?.Subscribe(Play);
        Slots.EventController.SlotsEventUpdated += OnEventUpdated;
        Slots.BalanceController.ChipsCountChanged += ShowChips;
        // The player may come back from the machine.
        ShowChips(Slots.BalanceController.ChipsCount);
        ShowTime();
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
        if (Running == null)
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

    /// <summary>Whoever has not been at the machine yet does not know what chips are; the tournament itself invites him.</summary>
    private void ShowChips(int count)
    {
        bool isKnown = Slots.EventController.IsTutorialShown;
        _tile.Icon.ShowIcon(isKnown ? "ticket-color" : "gem");
        _tile.Title.Say(isKnown ? Words.With("slots_chips", Numbers.Text(count)) : Constants.Title);
    }

    private void ShowTime()
    {
        if (Running is { } running) _timer.StartTimer(running.FinishDate);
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
