/*
 * Builds the nodes of the tournament's screen and returns its elements in one record, so that the
 * view controller can wire them up. Put chooses between a full screen and a centred panel, and
 * between a compact and a wide arrangement of timer, segments and tabs. It only builds: starting
 * the timer, initializing the tabs and subscribing the buttons are left to the caller.
 */
namespace Twinsight.Slots;

/// <summary>The elements of the tournament's screen, which fills the window or is a panel in its centre.</summary>
internal sealed record SlotsScreenParts
{
    private const float SegmentsHeight = 44;

    private static readonly Vector2 PanelSize = new(440, 720);

    /// <summary>The parent of all other elements.</summary>
    public required Node Root { get; init; }

    /// <summary>The node that slides in and out.</summary>
    public required Node Panel { get; init; }

    /// <summary>
    /// The value with which the parts were built. The view controller compares it with its new
    /// settings to decide whether to build them again.
    /// </summary>
    public required bool IsModal { get; init; }

    public required SimpleButton Back { get; init; }

    public required SimpleButton Tutorial { get; init; }

    public required SegmentedControlsV2 Segments { get; init; }

    public required CountDownTimer Timer { get; init; }

    public required SlotsTabsController Tabs { get; init; }

    /// <summary>
    /// The same object as the second tab in Tabs, kept here for the members that only the
    /// leaderboard has.
    /// </summary>
    public required SlotsTabLeaderboard Leaderboard { get; init; }

    /// <summary>The darkened background behind a panel; null for a full screen.</summary>
    public Group? Backdrop { get; init; }

    /// <summary>
    /// Null, like the backdrop, unless the screen is a panel.
    /// </summary>
    public OutsideClickListener? OutsideClick { get; init; }

    public static SlotsScreenParts Put(Node window, bool isModal)
    {
        // A phone is always compact but never a panel, even if the screen is modal. A larger
        // device is both when modal, and neither otherwise.
        bool isPanel = isModal && !Measures.IsPhone, isCompact = isPanel || Measures.IsPhone;
        var root = new Node("Slots", window).Stretch();
        var backdrop = isPanel ? PutBackdrop(root, window) : null;
        var panel = new Node("Panel", root).Stretch();
        if (isPanel)
        {
            (panel.Anchor, panel.Size) = (new Vector2(0.5f), PanelSize);
            Cards.Popup(panel).Node.Stretch();
        }
        var content = new Node("Content", new Node("Frame", panel).Stretch()).Stretch();
        // The mask is on the frame between panel and content, so that the content is cut to
        // rounded corners.
        if (isPanel) content.Parent?.Add(new Mask { Radius = 32 });
        var screen = ScreenFrame.Put(content, hasBack: false, light: BackgroundColors.Tournament);
        screen.Background.ColorConversion = SlotsColors.ReplacePink;
        SlotsTabLeaderboard leaderboard = new(isCompact);
        var safe = screen.Body.Parent ?? content;
        // The controls are below the round buttons, which are larger on large screens.
        float segmentsTop = Measures.Of(76, phone: 62);
        // Compact tabs start 4 below the segments: at 62 + 44 + 4 = 110 on a phone and at 76 + 44
        // + 4 = 124 in a panel. Index 0 puts them before their siblings.
        var place = new Node("Tabs", safe) { Index = 0 }.Stretch(0, isCompact ? segmentsTop + SegmentsHeight + 4 : 110);
        // The order must match the tab constants and the segment titles in SlotsScreenVc, which
        // address the tabs by index.
        var tabs = SlotsTabsController.Put(place, new SlotsTabSlotMachine(isCompact), leaderboard);
        // The timer and the segments swap places: when compact, the timer is in the bar and the
        // segments are below it.
        var chip = Chip.Put(isCompact ? screen.Bar : content, Words.Plain(""), "clock", Tone.Surface);
        if (!isCompact) chip.AtMiddle(80);
        var segments = Framework.UI.Elements.Segments.Put(isCompact ? safe : screen.Bar, new SegmentedControlsColorSetup
        {
            UseDefaultKeys = false,
            Background = SlotsThemeKeyColor.slots_segmented_controls_bg,
            Marker = SlotsThemeKeyColor.slots_segmented_controls_select_bg,
            TextSelectedKey = nameof(SlotsThemeKeyColor.slots_segmented_controls_select_text),
            TextDeselectedKey = nameof(SlotsThemeKeyColor.slots_segmented_controls_deselect_text),
            BadgeKey = nameof(SlotsThemeKeyColor.slots_segmented_controls_counter_bg),
            BadgeTextKey = nameof(SlotsThemeKeyColor.slots_segmented_controls_counter_text),
        });
        if (isCompact) segments.Node.Stretch(16, 0, 16).Inset(Edge.Top, segmentsTop, SegmentsHeight);
        return new SlotsScreenParts
        {
            Root = root,
            Panel = panel,
            IsModal = isModal,
            Back = Round(screen.Left, isModal ? "close" : "back"),
            Tutorial = Round(screen.Right, "help"),
            Segments = segments,
            Timer = chip.Node.Add(new CountDownTimer(words => chip.Text = words)),
            Tabs = tabs,
            Leaderboard = leaderboard,
            Backdrop = backdrop,
            OutsideClick = isPanel ? OutsideClickListener.Put(root, panel.GetOrAdd<Group>()) : null,
        };
    }

    private static SimpleButton Round(Node row, string icon) =>
        Buttons.Round(row, icon, SlotsThemeKeyColor.slots_title, SlotsThemeKeyColor.slots_title_pressed);

    private static Group PutBackdrop(Node root, Node window)
    {
        var node = new Node("Backdrop", root).Stretch();
        node.Add(new PopupBackdrop { IsAutomatic = true, Window = window });
        return node.Add(new Group());
    }
}
