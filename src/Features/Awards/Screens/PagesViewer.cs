namespace Twinsight.Awards;

/// <summary>Pages side by side, of which one is seen. A drag to the side turns to the next one.</summary>
internal sealed class PagesViewer : ScrollArea
{
    // What moves less than this was no swipe.
    private const float LeastDrag = 5;
    private const float SlideSeconds = 0.33f;

    private readonly List<Node> _pages = [];
    private Tween? _slide;
    private int _index;

    private PagesViewer() => (Horizontal, Vertical, Inertia) = (true, false, false);

    /// <summary>A drag has begun, and the pages beside this one come into view.</summary>
    public event Action? DragStarted;

    /// <summary>The player has turned to another page.</summary>
    public event Action<int>? PageChanged;

    /// <summary>Whether a drag turns pages.</summary>
    public bool HasSwipes { get; set; } = true;

    public static PagesViewer Put(Node parent) => new Node("Pages", parent).Stretch().Add(new PagesViewer());

    public Node AddPage(string name)
    {
        var page = new Node(name, Content);
        _pages.Add(page);
        return page;
    }

    /// <summary>Shows some of the pages, and begins with the one at an index among these.</summary>
    public void Show(IReadOnlyList<Node> pages, int index)
    {
        foreach (var page in _pages) page.Active = pages.Contains(page);
        _index = index;
        Arrange();
    }

    public void Turn(int index)
    {
        _index = index;
        _slide?.Stop();
        _slide = Tween.Value(Scrolled.X, index * Node.Width, SlideSeconds, x => Scrolled = new Vector2(x, 0), this).Ease(Easing.OutQuad).InRealTime();
    }

    public override void OnDragBegin(Pointer pointer)
    {
        if (!HasSwipes) return;
        base.OnDragBegin(pointer);
        if (!IsDragged) return;
        _slide?.Stop();
        DragStarted?.Invoke();
    }

    public override void OnDragEnd(Pointer pointer)
    {
        if (!IsDragged) return;
        base.OnDragEnd(pointer);
        // In the page's own coordinates, so that it holds in a mirrored window too. Upright drags belong to the lists and don't come here.
        float way = pointer.In(Node).X - pointer.PressedIn(Node).X;
        int index = Math.Abs(way) < LeastDrag ? _index : Math.Clamp(_index - Math.Sign(way), 0, _pages.Count(static page => page.Active) - 1);
        bool isOther = index != _index;
        Turn(index);
        if (isOther) PageChanged?.Invoke(index);
    }

    // The wheel belongs to the lists on the pages.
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
