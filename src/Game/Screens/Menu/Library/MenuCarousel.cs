namespace Twinsight.Game;

/// <summary>
/// The features' banners side by side above the library; it takes no room while none
/// has anything to show. They share the width of the rows below them; a single one is only a strip.
/// Where there are more, as many as have room are seen whole, and the others can be scrolled to.
/// </summary>
internal sealed class MenuCarousel : Component
{
    // Shadows reach farther down than the room that the banners take.
    private const float Gap = 16, Above = 4, Shadow = 16, Strip = 104;

    // From the screen's sides to the arrows, and what one of them takes there.
    private const float ArrowSide = 24, ArrowRoom = ArrowSide + SlideArrows.Size + 8;

    // What a banner needs at least.
    private const float Least = 196;

    // How much is seen of the next one below an arrow that stands over the row: no words, which would be cut.
    private const float Peek = 0.35f;

    private readonly Row _row;
    private readonly ScrollArea _area;
    private readonly ScrollSnap _snap;
    private readonly SlideArrows? _arrows;
    private readonly HashSet<Node> _placed = [];
    private float _placedHeight, _slideHeight, _left;
    private int _count = -1;
    private bool _isSeen;

    private MenuCarousel(ScrollArea area, Row row, ScrollSnap snap, SlideArrows? arrows) => (_area, _row, _snap, _arrows) = (area, row, snap, arrows);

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

    private static Vector2 Slide => new(Measures.Of(317, phone: 300), 164);

    // A phone shows the second row of levels as far as their numbers, and not half of those.
    private static float Below => Measures.Of(16, phone: 22);

    public static MenuCarousel Put(Node library, Ground ground)
    {
        var node = new Node("Banners", library).Stretch().Inset(Edge.Top, 0, 0);
        var area = node.Add(new ScrollArea { Horizontal = true, Vertical = false });
        var row = area.Content.Add(new Row { Spacing = Gap, Align = new Vector2(0, 0.5f) });
        area.Content.Add(new Fitter { Width = Fit.Preferred });
        var snap = ScrollSnap.Put(area);
        // A finger needs none, and on a phone there is no room for them.
        var arrows = Measures.IsPhone ? null : SlideArrows.Put(area.Node, area, snap.MoveToPreviousSlide, snap.MoveToNextSlide, ground);
        var carousel = node.Add(new MenuCarousel(area, row, snap, arrows));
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
        _left = left;
        _area.Content.Need<LayoutItem>().MinWidth = Node.Width;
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

    /// <summary>The banners stand as wide as the rows below them. Those that are scrolled to stand as far from the arrows on both sides.</summary>
    private void PlaceSlides()
    {
        float room = Node.Width - 2 * _left, width = ShareOf(room, Math.Max(1, _count)), side = _left;
        if (width < Least && _left >= ArrowRoom) width = ShareOf(room, (int)((room + Gap) / (Least + Gap)));
        else if (width < Least)
        {
            // The arrows stand over the row, and need the edge of the next one below them. On a narrow screen whole ones say more.
            float wide = Node.Width - _left;
            int whole = (int)((wide - Peek * Least) / (Least + Gap));
            width = whole < 2 ? Slide.X : (wide - whole * Gap) / (whole + Peek);
            if (whole >= 2) side = (Node.Width - whole * (width + Gap) + Gap) / 2;
        }
        _area.Margin = side;
        _snap.Lead = side - _left;
        _arrows?.Place(ArrowSide, Above + Slide.Y / 2, side - Gap / 2);
        _row.Padding = new Padding(_left, Above, _left, Below + Shadow);
        foreach (var slide in _area.Content.Children)
        {
            var item = slide.Need<LayoutItem>();
            item.MinWidth = item.PreferredWidth = width;
        }
    }

    /// <summary>How wide each of so many is if they share a room.</summary>
    private static float ShareOf(float room, int count) => (room + Gap) / count - Gap;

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
