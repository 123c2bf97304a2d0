namespace Twinsight.Game;

/// <summary>
/// The features' banners side by side above the library. They share the width of the rows below; if there are too many, the others can be scrolled to. A single
/// banner is only a strip, and without any the carousel has no height.
/// </summary>
internal sealed class MenuCarousel : Component
{
    // The shadows extend below the space that the banners take.
    private const float Gap = 16, Above = 4, Shadow = 16, StripHeight = 104;

    // The distance of the arrows from the screen's sides, and the space that an arrow needs there.
    private const float ArrowSide = 24, ArrowRoom = ArrowSide + SlideArrows.Size + 8;

    // The minimum width of a banner.
    private const float MinBannerWidth = 196;

    // The visible part of the next banner under an arrow. It is too small to show any text, which would be cut off.
    private const float PeekShare = 0.35f;

    private readonly Row _row;
    private readonly ScrollArea _area;
    private readonly ScrollSnap _snap;
    private readonly SlideArrows? _arrows;
    private readonly HashSet<Node> _placed = [];
    private float _placedHeight, _slideHeight, _left;
    private int _count = -1;
    private bool _wasVisible;

    private MenuCarousel(ScrollArea area, Row row, ScrollSnap snap, SlideArrows? arrows) => (_area, _row, _snap, _arrows) = (area, row, snap, arrows);

    /// <summary>Raised when the height has changed, because banners have appeared or disappeared.</summary>
    public event Action? HeightChanged;

    /// <summary>The height that the banners take; 0 without banners.</summary>
    public float Height
    {
        get
        {
            Count();
            return _count == 0 ? 0 : Above + _slideHeight + Below;
        }
    }

    private static Vector2 SlideSize => new(Measures.Of(317, phone: 300), 164);

    // On phones, the second row of levels is visible down to the numbers, which must not be cut off.
    private static float Below => Measures.Of(16, phone: 22);

    public static MenuCarousel Put(Node library, ScreenBackground background)
    {
        var node = new Node("Banners", library).Stretch().Inset(Edge.Top, 0, 0);
        var area = node.Add(new ScrollArea { Horizontal = true, Vertical = false });
        var row = area.Content.Add(new Row { Spacing = Gap, Align = new Vector2(0, 0.5f) });
        area.Content.Add(new Fitter { Width = Fit.Preferred });
        var snap = ScrollSnap.Put(area);
        // Phones have no space for arrows, and a finger doesn't need them.
        var arrows = Measures.IsPhone ? null : SlideArrows.Put(area.Node, area, snap.MoveToPreviousSlide, snap.MoveToNextSlide, background);
        var carousel = node.Add(new MenuCarousel(area, row, snap, arrows));
        area.Content.Add(new HeightWatcher(carousel));
        return carousel;
    }

    public Node AddSlide()
    {
        var slide = new Node("Slide", _area.Content) { Size = SlideSize };
        slide.Add(new LayoutItem
        {
            MinWidth = SlideSize.X,
            PreferredWidth = SlideSize.X,
            FlexibleWidth = 1,
            MinHeight = SlideSize.Y,
            PreferredHeight = SlideSize.Y,
            Priority = 2
        });
        return slide;
    }

    /// <param name="left">The position where the rows of levels begin.</param>
    public void SetSideMargin(float left)
    {
        _left = left;
        _area.Content.GetOrAdd<LayoutItem>().MinWidth = Node.Width;
        _snap.ResizeSlides(PlaceSlides);
    }

    /// <param name="top">The upper edge, from the upper edge of the library.</param>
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
            // New banners are added at the end, because the player may be about to press one of the others.
            if (_placed.Add(first) && _wasVisible) first.ToFront();
        }
        if (count == _count) return;
        _count = count;
        // The goals are a list, which needs the full height.
        _slideHeight = count == 1 && !Measures.IsPhone && first?.Children is [var banner, ..] && banner.Get<MenuBanner>() != null ? StripHeight : SlideSize.Y;
        foreach (var slide in slides)
        {
            var item = slide.GetOrAdd<LayoutItem>();
            item.MinHeight = item.PreferredHeight = _slideHeight;
        }
        _snap.ResizeSlides(PlaceSlides);
    }

    /// <summary>Computes the width of the banners, so that they end with the rows below them, or leave the same space to the arrows on both sides.</summary>
    private void PlaceSlides()
    {
        float room = Node.Width - 2 * _left, width = GetBannerWidth(room, Math.Max(1, _count)), side = _left;
        if (width < MinBannerWidth && _left >= ArrowRoom) width = GetBannerWidth(room, (int)((room + Gap) / (MinBannerWidth + Gap)));
        else if (width < MinBannerWidth)
        {
            // The arrows cover the row here, and need a part of the next banner below them. Narrow screens show only whole banners.
            float wide = Node.Width - _left;
            int whole = (int)((wide - PeekShare * MinBannerWidth) / (MinBannerWidth + Gap));
            width = whole < 2 ? SlideSize.X : (wide - whole * Gap) / (whole + PeekShare);
            if (whole >= 2) side = (Node.Width - whole * (width + Gap) + Gap) / 2;
        }
        (_area.Margin, _area.WheelStep) = (side, width + Gap);
        _snap.StartInset = side - _left;
        _arrows?.Place(ArrowSide, Above + SlideSize.Y / 2, side - Gap / 2);
        _row.Padding = new Padding(_left, Above, _left, Below + Shadow);
        foreach (var slide in _area.Content.Children)
        {
            var item = slide.GetOrAdd<LayoutItem>();
            item.MinWidth = item.PreferredWidth = width;
        }
    }

    /// <summary>Returns the width of each banner when several share a given width.</summary>
    private static float GetBannerWidth(float room, int count) => (room + Gap) / count - Gap;

    /// <summary>Reports a changed height, because banners appear and disappear by themselves.</summary>
    private sealed class HeightWatcher(MenuCarousel carousel) : Component
    {
        protected override void OnLateUpdate()
        {
            if (carousel.Height != carousel._placedHeight) carousel.HeightChanged?.Invoke();
            carousel._wasVisible = true;
        }
    }
}
