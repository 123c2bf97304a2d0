namespace Twinsight.Game;

/// <summary>Makes a row of banners stop with a whole banner at its beginning. Each swipe moves the row by one.</summary>
public sealed class ScrollSnap : Component, IDragListener
{
    private const float MoveSeconds = 0.33f, Tolerance = 1;

    private readonly ScrollArea _area;
    private float _dragFrom, _goal;
    private Tween? _move;
    private bool _isWheeled;

    private ScrollSnap(ScrollArea area)
    {
        _area = area;
        area.Wheeled += () =>
        {
            _isWheeled = true;
            _move?.Stop();
        };
    }

    /// <summary>The additional distance from the beginning at which a slide stops if there are others before it.</summary>
    public float StartInset { get; set; }

    /// <param name="area">The area to scroll. Its content is a row of slides.</param>
    public static ScrollSnap Put(ScrollArea area)
    {
        (area.Inertia, area.RevealsWhole) = (false, true);
        return area.Node.Add(new ScrollSnap(area));
    }

    public void MoveToPreviousSlide() => MoveTo(FindSlide(-1));

    public void MoveToNextSlide() => MoveTo(FindSlide(1));

    /// <summary>Changes the sizes of the slides without changing which slide is the first one in view.</summary>
    /// <param name="place">Sets the new sizes.</param>
    public void ResizeSlides(Action place)
    {
        float from = _move is { IsActive: true } ? _goal : _area.Scrolled.X;
        var slide = FindNearest(from);
        float start = slide != null ? StartOf(slide) : 0;
        place();
        if (slide == null) return;
        App.Current.Layout.Now(_area.Content);
        _move?.Stop();
        _area.Scrolled = new Vector2(Math.Clamp(from + StartOf(slide) - start, 0, _area.Range.X), 0);
    }

    public void OnDragBegin(Pointer pointer) => _dragFrom = _area.Scrolled.X;

    // Not in OnDragBegin, because the drag may belong to the page around the row.
    public void OnDrag(Pointer pointer) => _move?.Stop();

    public void OnDragEnd(Pointer pointer)
    {
        float way = _area.Scrolled.X - _dragFrom;
        if (way == 0) return;
        MoveTo(FindSlide(Math.Sign(way), _dragFrom));
    }

    protected override void OnUpdate()
    {
        // A wheel or a trackpad can stop the row between two slides.
        if (!_isWheeled || _area.IsDragged || Math.Abs(_area.Goal.X - _area.Scrolled.X) > Tolerance) return;
        _isWheeled = false;
        if (FindNearest(_area.Scrolled.X) is { } slide) MoveTo(StartOf(slide));
    }

    private Node? FindNearest(float place) =>
        _area.Content.Children.Where(static slide => slide.Active).MinBy(slide => Math.Abs(StartOf(slide) - place));

    private float FindSlide(int direction) => FindSlide(direction, _area.Scrolled.X);

    /// <summary>Returns the scroll position of the next slide in a direction, within the range that can be scrolled.</summary>
    private float FindSlide(int direction, float from)
    {
        float found = direction > 0 ? _area.Range.X : 0;
        foreach (var slide in _area.Content.Children)
        {
            if (!slide.Active) continue;
            float start = StartOf(slide);
            if (direction > 0 && start > from + Tolerance) return start;
            if (direction < 0 && start < from - Tolerance) found = start;
        }
        return found;
    }

    /// <summary>Returns the scroll position at which a slide is the first one in view.</summary>
    private float StartOf(Node slide)
    {
        var first = slide;
        foreach (var other in _area.Content.Children)
        {
            if (!other.Active) continue;
            first = other;
            break;
        }
        return Math.Clamp(LeftOf(slide) - LeftOf(first) - StartInset, 0, _area.Range.X);

        static float LeftOf(Node slide) => slide.LocalPosition.X + slide.Rect.Left;
    }

    private void MoveTo(float place)
    {
        _goal = place;
        _move?.Stop();
        _move = Tween.Value(_area.Scrolled.X, place, MoveSeconds, x => _area.Scrolled = new Vector2(x, 0), this).Ease(Easing.OutQuad).InRealTime();
    }
}
