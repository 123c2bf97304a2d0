namespace Twinsight.Framework.UI.Windows;

/// <summary>What a paged popup consists of: a strip of pages behind a frame, a dot for each page, and a button.</summary>
public sealed class SlidedPopUpParts
{
    /// <summary>Between two pages.</summary>
    internal const float PageGap = 2 * PopupBody.Edge;

    private readonly Words _next, _ok;

    private SlidedPopUpParts(PopupBody popup, Vector2 page, Words next, Words ok, (ThemeColor Here, ThemeColor Others) dots)
    {
        (Popup, _next, _ok) = (popup, next, ok);
        View = new Node("Pages", popup.Content);
        View.Add(new LayoutItem { PreferredWidth = page.X, PreferredHeight = page.Y });
        View.Size = page;
        View.Add(new InputCatcher());
        // Pages come and go at the card's edge, and what stands on a picture's corner may reach there.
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

    /// <summary>The frame through which one page is seen.</summary>
    public Node View { get; }

    public Node Strip { get; }

    public DragListener Drag { get; }

    public PaginatorPanel Dots { get; }

    public SimpleButton ActiveButton { get; }

    /// <summary>Puts all of it on a popup window.</summary>
    /// <param name="page">The size of a page.</param>
    /// <param name="dots">The colour of the page that is seen, and that of the others.</param>
    public static SlidedPopUpParts Put(
        Node window, Vector2 page, Words next, Words ok, Words? title = null, (ThemeColor Here, ThemeColor Others)? dots = null) =>
        new(PopupFrame.Put(window, title: title, width: page.X + PopupBody.Edge * 2), page, next, ok, dots ?? (Tone.Coral, Tone.Track));

    /// <summary>Says whether the button leads to another page, to which an arrow points, or ends the popup.</summary>
    internal void SayNext(bool next)
    {
        ActiveButton.Say(next ? _next : _ok);
        ActiveButton.Node.Find("Body/chevron-right")?.Active = next;
    }
}

/// <summary>Lets a strip follow the finger that drags over its frame.</summary>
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
