namespace Twinsight.Engine;

/// <summary>Scrolls content that is larger than its view, by dragging, with the mouse wheel or with a trackpad.</summary>
/// <remarks>
/// The content is a child of the node that shows a part of it. If that node has no mask or no graphic that receives input by the first frame,
/// they are added.
/// </remarks>
public class ScrollArea : Component, IDragListener, IWheelListener
{
    // The speeds at which the content springs back at its ends, slows down after a drag, and follows the wheel.
    private const float Spring = 14, Friction = 2, WheelSpeed = 16;
    private const float SlowestSpeed = 8, Tolerance = 0.25f;

    // A page scrolls by this part of the view, so that some content stays visible.
    private const float PageShare = 0.85f;

    private Node? _content;
    private Vector2 _dragFrom, _pressedAt, _wheelLeft, _lastScrolled, _velocity, _known;
    private Vector2 _knownSlack = new(float.NaN);
    private Pointer? _pointer;

    /// <summary>Raised at once whenever the content has moved.</summary>
    public event Action? Moved;

    /// <summary>Raised when the player has turned the wheel, before the content moves.</summary>
    public event Action? Wheeled;

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    public ScrollEnds Ends { get; set; }

    /// <summary>Whether the content keeps moving after a drag.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>The distance for each notch of the wheel.</summary>
    public float WheelStep { get; set; } = 90;

    /// <summary>The distance that <see cref="Reveal"/> keeps from the edges, so that the next item is partly visible too.</summary>
    public float Margin { get; set; } = 40;

    /// <summary>Whether <see cref="Reveal"/> shows the whole item of the content, such as a card, instead of only the control on it.</summary>
    public bool RevealsWhole { get; set; }

    /// <summary>The height at the top of the view that something else covers. <see cref="Reveal"/> places nodes below it.</summary>
    public float CoveredHeight { get; set; }

    /// <summary>
    /// The node that is scrolled. If none is set, one is created that starts at the upper left and is as large as the area in the directions
    /// that don't scroll.
    /// </summary>
    public Node Content
    {
        get => _content ??= CreateContent();
        set => _content = value;
    }

    /// <summary>The distance by which the content was moved from its start, to the left and upwards.</summary>
    public Vector2 Scrolled
    {
        get
        {
            // Computed from the node's position, because other code may move the content too.
            var content = Content;
            var (place, rect, view, scale) = (content.LocalPosition, content.Rect, View.Rect, Vector2.Abs(content.Scale));
            return new Vector2(view.Left - place.X - rect.Left * scale.X, place.Y + rect.Top * scale.Y - view.Top);
        }
        set
        {
            Stop();
            MoveTo(value);
        }
    }

    /// <summary>The largest distance by which the content can be scrolled.</summary>
    public Vector2 Range => Vector2.Max(Vector2.Zero, Slack);

    /// <summary>The scroll position from 0 to 1, from the left and from the bottom: (0, 1) is the start of a page.</summary>
    public Vector2 Position
    {
        get
        {
            var range = Range;
            return new Vector2(range.X > 0 ? Scrolled.X / range.X : 0, range.Y > 0 ? 1 - Scrolled.Y / range.Y : 1);
        }
        set
        {
            // The content may have been changed in this frame, so update its size first.
            App.Current.Layout.Run();
            Scrolled = new Vector2(value.X, 1 - value.Y) * Range;
        }
    }

    /// <summary>The speed in units per second, in the directions of <see cref="Scrolled"/>.</summary>
    public Vector2 Velocity => _velocity;

    public bool IsDragged => _pointer != null;

    /// <summary>The distance to which the content is gliding; without movement the current one.</summary>
    public Vector2 Goal => Scrolled + _wheelLeft;

    /// <summary>The scroll distance before the current drag; without a drag the current one.</summary>
    public Vector2 ScrolledBeforeDrag => IsDragged ? _dragFrom : Scrolled;

    /// <summary>Enables the component only if there is something to scroll, so that a press on a button isn't mistaken for a drag.</summary>
    public void EnableIfNeeded()
    {
        var range = Range * EnabledAxes;
        bool isNeeded = range.X > Tolerance || range.Y > Tolerance;
        if (!isNeeded) Scrolled = Vector2.Zero;
        Enabled = isNeeded;
    }

    /// <summary>Stops all movement.</summary>
    public void Stop() => _velocity = _wheelLeft = Vector2.Zero;

    /// <summary>Scrolls as little as needed to make a node of the content visible.</summary>
    public void Reveal(Node node)
    {
        while (RevealsWhole && node.Parent is { } parent && parent != Content) node = parent;
        Span<Vector2> corners = stackalloc Vector2[4];
        node.WorldCorners(corners);
        var view = View;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var corner in corners)
        {
            var inside = view.FromWorld(corner);
            (min, max) = (Vector2.Min(min, inside), Vector2.Max(max, inside));
        }
        var rect = view.Rect;
        float left = min.X - Margin - rect.Left, right = max.X + Margin - rect.Right;
        float above = max.Y + Margin + CoveredHeight - rect.Top, below = min.Y - Margin - rect.Bottom;
        var way = new Vector2(left < 0 ? left : Math.Max(0, right), above > 0 ? -above : Math.Max(0, -below));
        GlideTo(Scrolled + way * EnabledAxes);
    }

    /// <summary>Scrolls by a number of pages; infinity scrolls to the end.</summary>
    /// <param name="atOnce">Whether to scroll at once instead of gliding.</param>
    public void ScrollPages(float pages, bool atOnce)
    {
        int axis = Vertical ? 1 : 0;
        float page = (View.Size[axis] - CoveredHeight) * PageShare;
        var to = Goal;
        to[axis] = Math.Clamp(to[axis] + pages * page, 0, Range[axis]);
        if (atOnce) Scrolled = to;
        else GlideTo(to);
    }

    /// <summary>Glides to a scroll distance, within the limits of the content.</summary>
    public void GlideTo(Vector2 scrolled) => (_velocity, _wheelLeft) = (Vector2.Zero, ClampScroll(scrolled) - Scrolled);

    public virtual void OnDragPossible(Pointer pointer)
    {
        if (_pointer == null) Stop();
    }

    public virtual void OnDragBegin(Pointer pointer)
    {
        if (_pointer != null) return;
        var way = pointer.In(View) - pointer.PressPositionIn(View);
        bool across = Math.Abs(way.X) > Math.Abs(way.Y);
        if (!(across ? Horizontal : Vertical) && pointer.PassDrag(Node)) return;
        _pointer = pointer;
        _pressedAt = pointer.In(View);
        _dragFrom = _lastScrolled = Scrolled;
    }

    public virtual void OnDrag(Pointer pointer)
    {
        if (_pointer != pointer) return;
        var way = (pointer.In(View) - _pressedAt) * new Vector2(-1, 1);
        var wanted = _dragFrom + way * EnabledAxes;
        var inside = ClampScroll(wanted);
        if (Ends == ScrollEnds.Elastic) inside += ApplyResistance(wanted - inside);
        MoveTo(inside);
    }

    public virtual void OnDragEnd(Pointer pointer)
    {
        if (_pointer != pointer) return;
        _pointer = null;
        if (!Inertia) _velocity = Vector2.Zero;
    }

    public virtual bool OnWheel(Pointer pointer, Vector2 notches)
    {
        if (_pointer != null) return true;
        // A trackpad also reports a little sideways movement during an upright scroll, which must not keep the event from an outer page.
        if (Horizontal != Vertical) notches = Math.Abs(notches.X) > Math.Abs(notches.Y) ? notches with { Y = 0 } : notches with { X = 0 };
        bool mirrored = View.ToWorld.M11 < 0;
        var way = new Vector2(mirrored ? -notches.X : notches.X, -notches.Y) * WheelStep;
        // A normal wheel also scrolls a horizontal area, unless a vertical area around it needs the wheel.
        if (!Vertical && notches.X == 0 && Node.Parent?.GetAbove<ScrollArea>() is not { Vertical: true })
            way.X = Content.Pivot.X == 1 ? -way.Y : way.Y;
        var left = ClampScroll(Goal + way * EnabledAxes) - Scrolled;
        if (left == _wheelLeft) return false;
        _velocity = Vector2.Zero;
        _wheelLeft = left;
        Wheeled?.Invoke();
        return true;
    }

    protected override void OnEnable() => App.Current.Layout.Arranged += KeepInside;

    protected override void OnStart()
    {
        var view = View;
        if (view.Mask == null) view.Add(new Mask());
        if (view.Graphic == null) view.Add(new InputCatcher());
        KeepInside();
    }

    protected override void OnDisable()
    {
        App.Current.Layout.Arranged -= KeepInside;
        _pointer = null;
        Stop();
    }

    protected override void OnResize() => KeepInside();

    protected override void OnUpdate()
    {
        NotifyMoved();
        float seconds = App.Current.Clock.RealDelta;
        if (seconds <= 0) return;
        if (_pointer != null)
        {
            _velocity = Vector2.Lerp((Scrolled - _lastScrolled) / seconds, _velocity, MathF.Exp(-25 * seconds));
            _lastScrolled = Scrolled;
            return;
        }
        var over = Scrolled - ClampScroll(Scrolled);
        for (int axis = 0; axis < 2; axis++)
            if (Math.Abs(over[axis]) < Tolerance) over[axis] = 0;
        if (_wheelLeft == Vector2.Zero && _velocity == Vector2.Zero && over == Vector2.Zero) return;
        var to = Scrolled;
        for (int axis = 0; axis < 2; axis++) to[axis] = MoveAfterDrag(axis, over[axis], seconds);
        var step = Vector2.Abs(_wheelLeft).Length() < 0.5f ? _wheelLeft : _wheelLeft * (1 - MathF.Exp(-WheelSpeed * seconds));
        _wheelLeft -= step;
        MoveTo(to + step);
    }

    /// <summary>Whether a point of the screen lies in the visible part of the content.</summary>
    internal bool Shows(Vector2 screen) => View.FromScreen(screen) is var point && (View.Mask?.Contains(point) ?? View.Rect.Contains(point));

    /// <summary>The node that shows a part of the content.</summary>
    public Node View => Content.Parent ?? Node;

    private Vector2 EnabledAxes => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    private Vector2 Slack => Content.Size * Vector2.Abs(Content.Scale) - View.Size;

    /// <summary>Limits a scroll distance so that the view is always filled. Content smaller than the view stays at its pivot's side.</summary>
    private Vector2 ClampScroll(Vector2 scrolled)
    {
        var slack = Slack;
        var pivot = Content.Pivot;
        return new Vector2(
            slack.X > 0 ? Math.Clamp(scrolled.X, 0, slack.X) : slack.X * pivot.X,
            slack.Y > 0 ? Math.Clamp(scrolled.Y, 0, slack.Y) : slack.Y * (1 - pivot.Y));
    }

    /// <summary>Reduces the distance beyond an end while dragging: it grows ever more slowly, up to the size of the view.</summary>
    private Vector2 ApplyResistance(Vector2 over)
    {
        var view = View.Size;
        return new Vector2(Give(over.X, view.X), Give(over.Y, view.Y));

        static float Give(float over, float view) => view <= 0 ? 0 : MathF.Sign(over) * view * (1 - 1 / (MathF.Abs(over) * 0.55f / view + 1));
    }

    /// <summary>Moves one direction after a drag: slows down, or springs back at an end. The result doesn't depend on the frame rate.</summary>
    private float MoveAfterDrag(int axis, float over, float seconds)
    {
        float speed = _velocity[axis], at = Scrolled[axis];
        if (over != 0)
        {
            float fade = MathF.Exp(-Spring * seconds), push = speed + Spring * over;
            float left = (over + push * seconds) * fade;
            speed = (speed - Spring * push * seconds) * fade;
            if (Math.Abs(left) < Tolerance && Math.Abs(speed) < SlowestSpeed || left * over < 0) (left, speed) = (0, 0);
            _velocity[axis] = speed;
            return at - over + left;
        }
        if (speed == 0) return at;
        float slower = MathF.Exp(-Friction * seconds);
        at += speed * (1 - slower) / Friction;
        speed *= slower;
        float inside = ClampScroll(axis == 0 ? new Vector2(at, 0) : new Vector2(0, at))[axis];
        if (Ends == ScrollEnds.Clamped && inside != at) (at, speed) = (inside, 0);
        _velocity[axis] = Math.Abs(speed) < SlowestSpeed ? 0 : speed;
        return at;
    }

    /// <summary>Moves the content back into its limits at once after a resize. It only springs back after a drag.</summary>
    private void KeepInside()
    {
        var slack = Slack;
        if (slack == _knownSlack) return;
        _knownSlack = slack;
        if (_pointer == null && _velocity == Vector2.Zero) MoveTo(ClampScroll(Scrolled));
    }

    private void MoveTo(Vector2 scrolled)
    {
        var way = (scrolled - Scrolled) * EnabledAxes;
        if (way == Vector2.Zero) return;
        Content.Offset += new Vector2(-way.X, way.Y);
        NotifyMoved();
    }

    private void NotifyMoved()
    {
        var scrolled = Scrolled;
        if (_known == scrolled) return;
        _known = scrolled;
        Moved?.Invoke();
    }

    private Node CreateContent()
    {
        var content = new Node("Content", Node) { Pivot = new Vector2(0, 1) };
        content.AnchorMin = new Vector2(0, Vertical ? 1 : 0);
        content.AnchorMax = new Vector2(Horizontal ? 0 : 1, 1);
        return content;
    }
}
