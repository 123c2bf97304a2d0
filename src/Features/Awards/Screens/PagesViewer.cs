namespace Twinsight.Awards;

/// <summary>Arranges pages side by side and shows one of them. Swiping switches to the next page.</summary>
internal sealed class PagesViewer : ScrollArea
{
    // Shorter drags don't switch pages.
    private const float MinDrag = 5;
    private const float SlideSeconds = 0.33f;

    private readonly List<Node> _pages = [];
    private Tween? _slide;
    private int _index;

    private PagesViewer() => (Horizontal, Vertical, Inertia) = (true, false, false);

    /// <summary>Raised when a drag starts and the neighbouring pages come into view.</summary>
    public event Action? DragStarted;

    /// <summary>Raised with the new index when a swipe has switched pages.</summary>
    public event Action<int>? PageChanged;

    /// <summary>Whether swiping switches pages.</summary>
    public bool CanSwipe { get; set; } = true;

    public static PagesViewer Put(Node parent) => new Node("Pages", parent).Stretch().Add(new PagesViewer());

    public Node AddPage(string name)
    {
        var page = new Node(name, Content);
        _pages.Add(page);
        return page;
    }

    /// <summary>Shows the given pages, starting with the one at <paramref name="index"/>.</summary>
    public void Show(IReadOnlyList<Node> pages, int index)
    {
        foreach (var page in _pages) page.Active = pages.Contains(page);
        _index = index;
        Arrange();
    }

    public void TurnTo(int index)
    {
        _index = index;
        _slide?.Stop();
        _slide = Tween.Value(Scrolled.X, index * Node.Width, SlideSeconds, x => Scrolled = new Vector2(x, 0), this).Ease(Easing.OutQuad).InRealTime();
    }

    public override void OnDragBegin(Pointer pointer)
    {
        if (!CanSwipe) return;
        base.OnDragBegin(pointer);
        if (!IsDragged) return;
        _slide?.Stop();
        DragStarted?.Invoke();
    }

    public override void OnDragEnd(Pointer pointer)
    {
        if (!IsDragged) return;
        base.OnDragEnd(pointer);
        // Measured in the node's coordinates, so that it also works in a mirrored window. Vertical drags are handled by the lists.
        float way = pointer.In(Node).X - pointer.PressPositionIn(Node).X;
        int index = Math.Abs(way) < MinDrag ? _index : Math.Clamp(_index - Math.Sign(way), 0, _pages.Count(static page => page.Active) - 1);
        bool isOther = index != _index;
        TurnTo(index);
        if (isOther) PageChanged?.Invoke(index);
    }

    // The lists on the pages handle the wheel.
    public override bool OnWheel(Pointer pointer, Vector2 notches) => false;

    protected override void OnResize()
    {
        Arrange();
        base.OnResize();
    }

    private void Arrange()
    {
        float width = Node.Width;
        int count = 0;
        foreach (var page in _pages)
        {
            if (!page.Active) continue;
            page.Stretch().Inset(Edge.Left, width * count++, width);
        }
        Content.Width = width * count;
        _slide?.Stop();
        Scrolled = new Vector2(_index * width, 0);
    }
}
