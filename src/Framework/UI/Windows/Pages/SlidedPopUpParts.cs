namespace Twinsight.Framework.UI.Windows;

/// <summary>The parts of a popup with several pages: a strip with all pages, the page indicator, and a button.</summary>
public sealed class SlidedPopUpParts
{
    /// <summary>The space between two pages.</summary>
    internal const float PageGap = 2 * PopupBody.Edge;

    private readonly Words _next, _ok;

    private SlidedPopUpParts(PopupBody popup, Vector2 page, Words next, Words ok, (ThemeColor Here, ThemeColor Others) dots)
    {
        (Popup, _next, _ok) = (popup, next, ok);
        View = new Node("Pages", popup.Content);
        View.Add(new LayoutItem { PreferredWidth = page.X, PreferredHeight = page.Y });
        View.Size = page;
        View.Add(new InputCatcher());
        // Pages slide in and out at the edge of the card, and elements at a picture's corner may extend that far.
        var window = new Node("Window", View).Stretch(-PopupBody.Edge, -PopupBody.Edge, -PopupBody.Edge);
        window.Add(new Mask { Radius = 32 });
        var frame = new Node("Frame", window).Stretch(PopupBody.Edge, PopupBody.Edge, PopupBody.Edge);
        Strip = new Node("Strip", frame) { Anchor = new(0, 0.5f), Pivot = new(0, 0.5f), Size = page };
        Strip.Add(new Row { Spacing = PageGap, ControlWidth = false, ControlHeight = false });
        Drag = View.Add(new DragListener());
        View.Add(new DragMover(Strip));
        Dots = PaginatorPanel.Put(popup.Content, 10, currentWidth: 26, gap: 8, (dot, isCurrent) => dot.In(isCurrent ? dots.Here : dots.Others));
        ActiveButton = Buttons.Primary(popup.Buttons, next, "chevron-right");
    }

    public PopupBody Popup { get; }

    /// <summary>The frame that shows the current page.</summary>
    public Node View { get; }

    public Node Strip { get; }

    public DragListener Drag { get; }

    public PaginatorPanel Dots { get; }

    public SimpleButton ActiveButton { get; }

    /// <summary>Adds all parts to a popup's window.</summary>
    /// <param name="page">The size of a page.</param>
    /// <param name="dots">The colours in the page indicator, for the current page and for all others.</param>
    public static SlidedPopUpParts Put(
        Node window, Vector2 page, Words next, Words ok, Words? title = null, (ThemeColor Here, ThemeColor Others)? dots = null) =>
        new(PopupFrame.Put(window, title: title, width: page.X + PopupBody.Edge * 2), page, next, ok, dots ?? (Tone.Coral, Tone.Track));

    /// <summary>Changes the button's text: it either leads to the next page, which is also shown by an arrow, or closes the popup.</summary>
    internal void UpdateButtonText(bool next)
    {
        ActiveButton.SetText(next ? _next : _ok);
        ActiveButton.Node.Find("Body/chevron-right")?.Active = next;
    }
}

/// <summary>Moves the strip of pages while the player drags it.</summary>
internal sealed class DragMover(Node strip) : Component, IDragListener
{
    public void OnDragBegin(Pointer pointer) { }

    public void OnDrag(Pointer pointer)
    {
        float way = Node.FromScreen(pointer.Position).X - Node.FromScreen(pointer.Position - pointer.Movement).X;
        strip.Offset = strip.Offset with { X = strip.Offset.X + way };
    }

    public void OnDragEnd(Pointer pointer) { }
}
