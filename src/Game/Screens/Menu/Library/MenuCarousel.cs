namespace Twinsight.Game;

/// <summary>
/// The features' banners side by side above the library; it takes no room while none
/// has anything to show. Few of them share its whole width; a single one is only a strip.
/// Those that have room beside each other stand in the middle, and only more can be scrolled.
/// </summary>
internal sealed class MenuCarousel : Component
{
    // Shadows reach farther down than the room that the banners take.
    private const float Gap = 16, Above = 4, Below = 16, Shadow = 16, Strip = 104;

    // From the screen's sides, and what a banner needs at least.
    private const float Side = 24, Least = 280;

    // How much is seen of the last one in a row that goes on: its words, before it fades below the arrow.
    private const float Peek = 0.7f;

    private readonly Row _row;
    private readonly ScrollArea _area;
    private readonly SlideArrows? _arrows;
    private readonly HashSet<Node> _placed = [];
    private float _placedHeight, _slideHeight, _left;
    private int _count = -1;
    private bool _isSeen;

    private MenuCarousel(ScrollArea area, Row row, SlideArrows? arrows) => (_area, _row, _arrows) = (area, row, arrows);

    /// <summary>Raised when the first banner comes or the last one goes.</summary>
    public event Action? Resized;

    /// <summary>The room that it takes; 0 without banners.</summary>
    public float Height
    {
        get
        {
            Count();
            return _count == 0 ? 0 : Above + _slideHeight + Below;
        }
    }

    private static Vector2 Slide => Measures.Of(new Vector2(317, 164), phone: new Vector2(300, 148));

    public static MenuCarousel Put(Node library, Ground ground)
    {
        var node = new Node("Banners", library).Stretch().Inset(Edge.Top, 0, 0);
        var area = node.Add(new ScrollArea { Horizontal = true, Vertical = false });
        var row = area.Content.Add(new Row { Spacing = Gap, Align = new Vector2(0, 0.5f) });
        area.Content.Add(new Fitter { Width = Fit.Preferred });
        var snap = ScrollSnap.Put(area);
        // A finger needs none, and on a phone there is no room for them.
        var arrows = Measures.IsPhone ? null : SlideArrows.Put(area.Node, area, snap.MoveToPreviousSlide, snap.MoveToNextSlide, ground);
        var carousel = node.Add(new MenuCarousel(area, row, arrows));
        area.Content.Add(new SlidesWatch(carousel));
        return carousel;
    }

    public Node AddSlide()
    {
        var slide = new Node("Slide", _area.Content) { Size = Slide };
        slide.Add(new LayoutItem
        {
            MinWidth = Slide.X,
            PreferredWidth = Slide.X,
            FlexibleWidth = 1,
            MinHeight = Slide.Y,
            PreferredHeight = Slide.Y,
            Priority = 2
        });
        return slide;
    }

    /// <param name="left">Where the rows of levels begin.</param>
    public void SetSides(float left)
    {
        _area.Margin = _left = left;
        _area.Content.Need<LayoutItem>().MinWidth = Node.Width;
        _arrows?.Place(Side, Above + Slide.Y / 2);
        PlaceSlides();
    }

    /// <param name="top">Where it is, 0 being the upper edge of the library.</param>
    public void MoveTo(float top)
    {
        _placedHeight = Height;
        Node.Inset(Edge.Top, top, _placedHeight > 0 ? _placedHeight + Shadow : 0);
    }

    private void Count()
    {
        var slides = _area.Content.Children;
        int count = 0;
        Node? first = null;
        for (int i = slides.Count - 1; i >= 0; i--)
        {
            if (!slides[i].Active) continue;
            (count, first) = (count + 1, slides[i]);
            // The player may be about to press one of the others: what comes late goes behind them.
            if (_placed.Add(first) && _isSeen) first.ToFront();
        }
        if (count == _count) return;
        _count = count;
        // The goals are a list, which needs its height.
        _slideHeight = count == 1 && !Measures.IsPhone && first?.Children is [var banner, ..] && banner.Get<MenuBanner>() != null ? Strip : Slide.Y;
        foreach (var slide in slides)
        {
            var item = slide.Need<LayoutItem>();
            item.MinHeight = item.PreferredHeight = _slideHeight;
        }
        PlaceSlides();
    }

    /// <summary>The banners are as wide as the rows below them, or as the screen if there is room for all of them only then.</summary>
    private void PlaceSlides()
    {
        float left = _left, width = Slide.X;
        if (FindShare(left) is var share && share >= Least) width = Math.Min(width, share);
        else if (FindShare(Side) is var most && most >= Least)
        {
            width = Math.Min(width, most);
            left = (Node.Width - _count * (width + Gap) + Gap) / 2;
        }
        else width = FindScrolled(left);
        _row.Padding = new Padding(left, Above, left, Below + Shadow);
        foreach (var slide in _area.Content.Children)
        {
            var item = slide.Need<LayoutItem>();
            item.MinWidth = item.PreferredWidth = width;
        }
    }

    /// <summary>How wide each is if all of them share the room between the sides.</summary>
    private float FindShare(float side) => (Node.Width - 2 * side + Gap) / Math.Max(1, _count) - Gap;

    /// <summary>How wide each is if as many as possible are seen whole, and enough of the next one.</summary>
    private float FindScrolled(float left)
    {
        float room = Node.Width - left;
        int whole = (int)((room - Peek * Least) / (Least + Gap));
        // On a narrow screen whole ones say more.
        return whole < 2 ? Slide.X : (room - whole * Gap) / (whole + Peek);
    }

    /// <summary>Banners come and go by themselves, and the row becomes wider or narrower.</summary>
    private sealed class SlidesWatch(MenuCarousel carousel) : Component
    {
        protected override void OnLateUpdate()
        {
            if (carousel.Height != carousel._placedHeight) carousel.Resized?.Invoke();
            carousel._isSeen = true;
        }
    }
}
