/*
 * Shows the tournament in a menu as a banner that offers a spin while it runs and the result
 * afterwards. Put builds the view and hands it to the banner, which derives its state from the
 * current event, its own visibility and the menu's permission. Changes of the event or the
 * permission run through OnEventUpdated, which picks the state in UpdateBannerState and then
 * refreshes chips and badge. OnStateUpdated carries the state over to the view's button and timer.
 * The view displays what it is told and doesn't look at the event itself.
 */
using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>The banner of the tournament in the main menus. After its end, the banner opens the result until the player has seen it.</summary>
public sealed class SlotsBanner : BaseBanner<SlotsBannerView>
{
    private bool _isBannerAllowed = true;

    /// <summary>Whether the menu allows the banner now.</summary>
    public bool IsBannerAllowed
    {
        get => _isBannerAllowed;
        set
        {
            _isBannerAllowed = value;
            // Takes effect at once, so a banner that is no longer allowed hides without an
            // animation. The view must exist by now, because the refresh writes to it.
            OnEventUpdated();
        }
    }

    private static SlotsController Slots => SlotsController.Instance;

    private static SlotEvent? Current => Slots.EventController.CurrentEvent;

    private SlotsBannerView View => BannerView ?? throw new InvalidOperationException("The tournament's banner was created without a view.");

    /// <summary>Adds the banner to a node in a menu. The node is inactive while there is no tournament to show.</summary>
    public static SlotsBanner Put(Node place)
    {
        var banner = place.Add(new SlotsBanner { BannerView = SlotsBannerView.Put(place), CanvasGroup = place.GetOrAdd<Group>() });
        banner.Initialize(new DefaultBannerAnimation(place, banner.CanvasGroup) { FirstScale = 0.85f });
        place.Active = false;
        return banner;
    }

    protected override void OnInitialize() { }

    protected override void OnBecomeVisible() { }

    protected override void OnSubscribe()
    {
        Slots.EventController.SlotsEventUpdated += OnEventUpdated;
        Slots.BalanceController.ChipsCountChanged += View.ShowChips;
        View.Button.Subscribe(Open);
        // Catches up with changes that happened while the banner wasn't subscribed.
        OnEventUpdated();
    }

    protected override void OnUnsubscribe()
    {
        StopListening();
        View.Button.Unsubscribe(Open);
    }

    protected override void OnFocused() => Tween.Call(0, UpdateBannerState, this);

    protected override void OnDestroy() => StopListening();

    protected override void UpdateBannerState()
    {
        switch (Current)
        {
            // The order of the cases matters: a banner that is not shown or not allowed is hidden
            // first, whatever the state of the event.
            case var _ when !IsShown || !_isBannerAllowed: SetBannerState(BannerState.Hidden, animated: false, null); break;
            // When the banner of the last tournament has disappeared, the next one may start.
            case null: SetBannerState(BannerState.Hidden, animated: true, () => Slots.EventController.TryUnloadResources(false)); break;
            case { State: SlotEventState.Finished, IsBannerShown: true }: SetBannerState(BannerState.ActiveStub, animated: false, null); break;
            // Animates the first appearance. If IsBannerShown is already true, the banner is there
            // at once.
            case { State: SlotEventState.Active, Silent: false } current: SetBannerState(BannerState.Active, animated: !current.IsBannerShown, null); break;
            // Catches the rest, such as a silent tournament or a finished one whose IsBannerShown
            // is false.
            default: SetBannerState(BannerState.Hidden, animated: false, null); break;
        }
    }

    protected override void OnStateUpdated()
    {
        // Written before the early return, so that hiding the banner also clears the flag.
        Slots.EventController.IsBannerActive = State != BannerState.Hidden;
        if (State == BannerState.Hidden) return;
        Refresh();
        View.EnableActiveState(State == BannerState.Active);
        if (State != BannerState.Active) return;
        if (Current is not { } current) return;
        // Reached in the Active state alone; for a finished tournament, EnableActiveState has just
        // stopped the timer.
        View.Timer.StartTimer(current.FinishDate);
        current.OnBannerShown();
    }

    private void OnEventUpdated()
    {
        UpdateBannerState();
        // Needed besides the state, because chips and news can change while the state stays the
        // same.
        Refresh();
    }

    private void Refresh()
    {
        View.ShowChips(Slots.BalanceController.ChipsCount);
        View.HasNews = Current?.LeaderboardProgressDiffers() == true;
    }

    private void StopListening()
    {
        // Runs on unsubscribing and on destruction; removing a handler that is no longer there
        // does nothing. The check comes before any use of the controller's instance.
        if (!SlotsController.IsEnabled) return;
        Slots.EventController.SlotsEventUpdated -= OnEventUpdated;
        Slots.BalanceController.ChipsCountChanged -= View.ShowChips;
    }

    private void Open()
    {
        Slots.UiController.ReportAction(AnalyticsWindowType.sl_banner, Current, AnalyticsAction.play);
        // Serves a running and a finished tournament alike, because OpenSlots picks the screen or
        // the result by the event's state.
        Slots.UiController.OpenSlots(SlotsOpenPlacement.g_slot_banner, isModal: false, sendRequest: true);
    }
}

/// <summary>The content of the banner: the number of chips, the remaining time, and a badge for news.</summary>
public sealed class SlotsBannerView : Component
{
    public static readonly BannerColors Colors = new(SlotsThemeKeyColor.slots_banner_top, SlotsThemeKeyColor.slots_banner_bottom)
    {
        Shadow = SlotsThemeKeyColor.slots_banner_shadow,
    };

    private readonly MenuBanner _banner;
    private readonly Text _chips;
    private readonly Badge _badge;

    private SlotsBannerView(MenuBanner banner, Text chips, Badge badge, CountDownTimer timer) =>
        (_banner, _chips, _badge, Timer) = (banner, chips, badge, timer);

    public SimpleButton Button => _banner.Button;

    public CountDownTimer Timer { get; }

    /// <summary>Whether the player's place has changed since the leaderboard was last opened.</summary>
    public bool HasNews
    {
        set => _badge.Text = value ? Words.Plain("!") : default(Words?);
    }

    internal static SlotsBannerView Put(Node place)
    {
        var banner = MenuBanner.Put(place, Colors, Constants.Title, Words.Plain(""), "clock", "slots_spin");
        banner.Node.Stretch().Name = "Slots";
        Pictures.Icon(banner.Art, "reel-gems", banner.Art.Width);
        var count = Cards.Put(banner.Art, Tone.White).Node;
        (count.Anchor, count.Pivot, count.Offset) = (new Vector2(1, 0), new Vector2(1, 0), new Vector2(8, 2));
        count.Add(new Row { Spacing = 3, Padding = new Padding(3, 3, 9, 3), Align = new Vector2(0.5f) });
        count.FitContent();
        banner.Count = count;
        Pictures.Icon(count, "ticket-color", 26);
        var chips = Labels.Line(count, TypeStyle.H3.WithSize(17).In(Tone.DarkInk), Words.Plain(""));
        // The timer writes the remaining time into the banner's chip, the same text that
        // EnableActiveState replaces at the end.
        return place.Add(
            new SlotsBannerView(banner, chips, Badge.Put(banner.Node), banner.Chip.Node.Add(new CountDownTimer(words => banner.Chip.Text = words))));
    }

    public void ShowChips(int count) => _chips.SetText(count);

    /// <param name="isActive">Whether the tournament is still running.</param>
    public void EnableActiveState(bool isActive)
    {
        _banner.Button.SetText(isActive ? "slots_spin" : "um_slots_result");
        if (isActive) return;
        // Stopped before the chip gets its final text, which a further tick would overwrite.
        Timer.StopTimer();
        _banner.Chip.Text = "um_slots_finished";
    }
}
