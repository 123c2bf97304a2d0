namespace Twinsight.Engine;

/// <summary>The keyboard focus: Tab and the arrow keys move it from control to control, Enter and Space press the focused control.</summary>
/// <remarks>While the player uses the mouse no focus ring shows, and Enter and Space press the main control of the screen.</remarks>
public sealed class Focus
{
    // Added to the distance of controls in other lines. Larger than any distance on a screen.
    private const float OtherLineCost = 1e6f;

    private readonly List<Control> _controls = [];
    private readonly FocusRing _ring = new();
    private Control? _control, _held;
    private FocusScope? _scope;
    private bool _isScopeStale;

    /// <summary>The focused control; null when there is none or it was destroyed.</summary>
    public Control? Control
    {
        get => _control.IsAlive() ? _control : null;
        private set
        {
            if (_control == value) return;
            var before = Control;
            _control = value;
            value?.Node.GetAbove<FocusScope>()?.Last = value;
            (before as IKeyListener)?.OnKeyboardFocus(false);
            (value as IKeyListener)?.OnKeyboardFocus(true);
        }
    }

    /// <summary>The focused control if it handles all keys itself, whether the focus ring shows or not; else null.</summary>
    internal IKeyListener? Listener => Control is IKeyListener listener && Control.IsInteractable ? listener : null;

    /// <summary>Whether the focus ring shows. It doesn't while the player uses the mouse.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>Returns how far away a target seems when an arrow key is pressed; <see cref="float.MaxValue"/> when it lies in another direction.</summary>
    public static float CostOf(Vector2 way, Vector2 direction)
    {
        float ahead = Vector2.Dot(way, direction), aside = MathF.Abs(way.X * direction.Y - way.Y * direction.X);
        // Being straight ahead counts more than being near. A target that lies mostly to the side belongs to another arrow key.
        return ahead <= 1 || aside > ahead * 3 ? float.MaxValue : ahead + aside * 2;
    }

    /// <summary>Moves the focus to a control and shows the ring; null removes the focus.</summary>
    public void Set(Control? control)
    {
        // Forget the last control too, because it may show something else when the focus returns.
        if (control == null) Control?.Node.GetAbove<FocusScope>()?.Last = null;
        Take(control, isVisible: control != null || IsVisible);
        for (var area = control?.Node.Parent?.GetAbove<ScrollArea>(); area != null; area = area.Node.Parent?.GetAbove<ScrollArea>())
            // Only controls in the scrolled content can be brought into view, not a header beside it.
            if (control!.Node.IsWithin(area.Content)) area.Reveal(control.Node); // the loop doesn't run when the control is null
    }

    /// <summary>
    /// Moves the focus into a part of the interface: to the given control if it can be used. Otherwise, if the focus ring is visible, to the
    /// main control, to one that uses the arrow keys, or to the first one.
    /// </summary>
    public void Enter(Node area, Control? control = null)
    {
        if (!control.IsAlive() || !control.IsInteractable || (IsVisible && control.IsPointerOnly)) control = IsVisible ? FindFirst(area) : null;
        if (IsVisible && control != null) Set(control);
        // With the ring hidden, don't scroll. With no usable control yet, keep the ring's state, because controls may appear soon.
        else Take(control, IsVisible);
    }

    /// <summary>Makes <see cref="EnterFrontScope"/> check whether another <see cref="FocusScope"/> is in front.</summary>
    internal void InvalidateScope() => _isScopeStale = true;

    /// <summary>Moves the focus into the frontmost <see cref="FocusScope"/> as soon as that accepts keys.</summary>
    internal void EnterFrontScope()
    {
        // A scope may also be closed or destroyed without a call of InvalidateScope.
        if (!_isScopeStale && _scope is not { IsActive: false }) return;
        if (App.Current.Renderer.FindFront<FocusScope>() is not { CanTakeFocus: true } place) return;
        (_scope, _isScopeStale) = (place, false);
        Enter(place.Node, place.Last);
    }

    /// <summary>The graphic with the focus ring; null when no ring shows.</summary>
    internal Graphic? RingedGraphic => IsVisible && Control is { IsActive: true } ? Control.Target : null;

    /// <summary>Draws the focus ring. (0, 0) of the canvas is the graphic's upper left corner.</summary>
    internal void DrawRing(SkiaSharp.SKCanvas canvas, Vector2 size)
    {
        var plate = Control?.Target as Plate;
        // A plate's lower edge (lip) is outside its rectangle but part of its visible shape.
        if (plate != null) size.Y += plate.Lip.Width;
        _ring.Draw(canvas, size, Control?.Corner ?? plate?.Radius ?? 0);
    }

    /// <summary>Hides the focus ring and moves the focus to the control on which a pointer was pressed.</summary>
    internal void MoveToPressed(Node? node)
    {
        Release();
        if (IsVisible) App.Current.RedrawChanges();
        IsVisible = false;
        Control = node?.GetAbove<Control>();
    }

    internal void Release()
    {
        if (_held != null) _held.IsHeldByKey = false;
        _held = null;
    }

    internal void Handle(Key key, bool shift, bool repeated)
    {
        switch (key)
        {
            case Key.Tab when IsVisible && Control is { IsInteractable: true } control && control.OnTabKey(shift ? -1 : 1): break;
            case Key.Tab: MoveInReadingOrder(shift ? -1 : 1); break;
            case Key.Left: MoveInDirection(-Vector2.UnitX); break;
            case Key.Right: MoveInDirection(Vector2.UnitX); break;
            case Key.Up: MoveInDirection(Vector2.UnitY); break;
            case Key.Down: MoveInDirection(-Vector2.UnitY); break;
            case Key.PageUp: ScrollPages(-1); break;
            case Key.PageDown: ScrollPages(1); break;
            case Key.Home: ScrollPages(float.NegativeInfinity); break;
            case Key.End: ScrollPages(float.PositiveInfinity); break;
            case Key.Enter or Key.Space when !repeated && FindControlToPress() is { } control:
                _held = control;
                control.IsHeldByKey = true;
                control.Press();
                break;
        }
    }

    private void Take(Control? control, bool isVisible)
    {
        Release();
        IsVisible = isVisible;
        Control = control;
        App.Current.RedrawChanges();
    }

    /// <summary>Returns the control that Enter or Space should press: the one with the ring, or the main control without a ring.</summary>
    private Control? FindControlToPress()
    {
        Gather();
        if (!IsVisible || Control is not { IsActive: true } marked || IsScrolledAway(marked)) return _controls.Find(static c => c.IsMain);
        return _controls.Contains(marked) ? marked : null;
    }

    /// <summary>Whether the control was scrolled out of view, so that the player can't see what Enter would press. False while the list scrolls.</summary>
    private static bool IsScrolledAway(Control control)
    {
        bool isShown = true;
        // Check all scroll areas around the control, since they can be nested.
        for (var area = control.Node.Parent?.GetAbove<ScrollArea>(); area != null; area = area.Node.Parent?.GetAbove<ScrollArea>())
        {
            if (area.Goal != area.Scrolled) return false;
            isShown &= area.Shows(Middle(control));
        }
        return !isShown && !IsPartlyInView(control);
    }

    private static Control? FindFirst(Node area)
    {
        var controls = new List<Control>();
        // Controls that use the arrow keys count even if they are still disabled, such as puzzle pieces that are moving in.
        ReadingOrder.Gather(area, static c => !c.IsPointerOnly && (c.IsInteractable || c.TakesArrows), controls);
        // Skip controls that were moved off the screen, such as those of another page.
        if (controls.FindAll(CanBeSeen) is { Count: > 0 } seen) controls = seen;
        return controls.Find(static c => c.IsMain) ?? controls.Find(static c => c.TakesArrows) ?? controls.FirstOrDefault();
    }

    /// <summary>Whether a control is on the screen, or in a list on the screen that can scroll to it.</summary>
    private static bool CanBeSeen(Control control)
    {
        var place = control.Node;
        for (var area = place.Parent?.GetAbove<ScrollArea>(); area != null; area = area.Node.Parent?.GetAbove<ScrollArea>())
            // A header can be a child of the scroll area without being part of the scrolled content.
            if (place.IsWithin(area.Content)) place = area.View;
        return new Box(default, App.Current.Screen.Size).Contains(place.ToScreen(place.Rect.Middle));
    }

    /// <summary>Moves the focus to the next or previous control in reading order.</summary>
    private void MoveInReadingOrder(int step)
    {
        Gather();
        if (_controls.Count == 0) return;
        int index = Control == null ? -1 : _controls.IndexOf(Control);
        if (index < 0) index = _controls.FindIndex(static c => c.TakesArrows) is var played and >= 0 ? played : step > 0 ? 0 : _controls.Count - 1;
        // The first Tab after a click only shows the ring at the focused control. In a text field the caret already shows where the focus is.
        else if (IsVisible || Control is IKeyListener { TextInputArea: not null }) index = (index + step + _controls.Count) % _controls.Count;
        Set(_controls[FindInView(index, step)]);
    }

    /// <summary>Returns the index of the control with which the focus enters a list: one that is in view, so that the list doesn't scroll back.</summary>
    private int FindInView(int index, int step)
    {
        var area = _controls[index].Node.Parent?.GetAbove<ScrollArea>();
        if (area == null || Control is { } marked && marked.Node.IsWithin(area.Content) && IsInView(marked)) return index;
        return Find(step) ?? Find(-step) ?? index;

        int? Find(int way)
        {
            for (int i = index; i >= 0 && i < _controls.Count && _controls[i].Node.IsWithin(area.Content); i += way)
                if (IsInView(_controls[i])) return i;
            return null;
        }
    }

    /// <summary>Moves the focus to the nearest control in a direction of the screen.</summary>
    private void MoveInDirection(Vector2 direction)
    {
        if (IsVisible && Control is { TakesArrows: true, IsInteractable: true } player && player.OnArrowKey(direction)) return;
        Gather();
        if (_controls.Count == 0)
        {
            Scroll(direction);
            return;
        }
        if (Control == null || !IsVisible || !_controls.Contains(Control))
        {
            MoveInReadingOrder(1);
            return;
        }
        var from = Middle(Control);
        Control? best = null;
        float least = float.MaxValue;
        foreach (var control in _controls)
        {
            if (control == Control) continue;
            float cost = CostOf(Middle(control) - from, direction);
            if (cost < float.MaxValue && !IsInLine(Control, control, direction)) cost += OtherLineCost;
            if (cost >= least || !IsSeenFrom(Control, control)) continue;
            (best, least) = (control, cost);
        }
        if (best == null) Scroll(direction);
        else if (!TryScrollFurther(Control, best, direction)) Set(best);
    }

    /// <summary>Whether two controls are in the same line, which the left and right arrow keys prefer. Always true for up and down.</summary>
    private static bool IsInLine(Control from, Control to, Vector2 direction) =>
        direction.X == 0 || MathF.Abs(Middle(from).Y - Middle(to).Y) < MathF.Max(HeightOf(from), HeightOf(to)) / 2;

    private static float HeightOf(Control control) =>
        MathF.Abs(control.Node.ToScreen(new Vector2(0, control.Node.Rect.Top)).Y - control.Node.ToScreen(new Vector2(0, control.Node.Rect.Bottom)).Y);

    /// <summary>
    /// Whether the focus can move to a control. In another list only controls in view count, because the others aren't where they seem to be.
    /// </summary>
    private static bool IsSeenFrom(Control from, Control to) =>
        to.Node.Parent?.GetAbove<ScrollArea>() is not { } area || from.Node.IsWithin(area.Content) || area.Shows(Middle(to));

    /// <summary>Scrolls a list further, if possible, before the arrow keys move the focus out of it. Returns whether it did.</summary>
    private static bool TryScrollFurther(Control from, Control to, Vector2 direction) =>
        from.Node.Parent?.GetAbove<ScrollArea>() is { } area && !to.Node.IsWithin(area.Content)
        && (direction.X != 0 ? area.Horizontal : area.Vertical) && area.OnWheel(App.Current.Input.First, direction);

    /// <summary>Scrolls when there is no control left in the direction of an arrow key.</summary>
    private void Scroll(Vector2 direction)
    {
        var app = App.Current;
        // Scroll the area around the focused control, else the one in the middle of the screen, which may show a text beside buttons.
        if (!IsVisible || Control == null || !TryScroll(Control.Node)) TryScroll(HitTest.AtWithoutUpdate(app, app.Screen.Size / 2));

        bool TryScroll(Node? node) => node?.GetAbove<ScrollArea>() is { Enabled: true } area && area.OnWheel(app.Input.First, direction);
    }

    /// <summary>Scrolls by pages in the list of the focused control, else in the one in the middle of the screen.</summary>
    private void ScrollPages(float pages)
    {
        var app = App.Current;
        Gather();
        var marked = IsVisible ? Control : null;
        if (marked != null && FindPagedArea(marked.Node) is { } own)
        {
            var (place, before) = (Middle(marked), own.Scrolled);
            own.ScrollPages(pages, atOnce: true);
            // If the focused control stands beside the content, such as a banner, the focus moves into the content only if that has scrolled.
            if (own.Scrolled == before && !marked.Node.IsWithin(own.Content)) return;
            app.Layout.Run();
            Gather();
            _controls.RemoveAll(control => !control.Node.IsWithin(own.Content));
            if (_controls.Count == 0) return;
            // At either end focus the first or last control, else the one nearest to the old position on the screen.
            Set(pages == float.NegativeInfinity ? _controls[0] : pages == float.PositiveInfinity ? _controls[^1]
                : _controls.MinBy(control => Vector2.DistanceSquared(Middle(control), place)));
        }
        else if (FindPagedArea(HitTest.AtWithoutUpdate(app, app.Screen.Size / 2)) is { } shown) shown.ScrollPages(pages, atOnce: false);
        else if (float.IsFinite(pages)) Scroll(new Vector2(0, -pages));
    }

    /// <summary>Returns the vertical scroll area around a node that has more than one page. Horizontal ones have their own steps, such as months.</summary>
    private static ScrollArea? FindPagedArea(Node? node)
    {
        for (var area = node?.GetAbove<ScrollArea>(); area != null; area = area.Node.Parent?.GetAbove<ScrollArea>())
            if (area is { Enabled: true, Vertical: true } && area.Range.Y > 0) return area;
        return null;
    }

    private void Gather()
    {
        var app = App.Current;
        _controls.Clear();
        app.Renderer.Gather(app.Root);
        ReadingOrder.Gather(app.Root, static c => c is { IsPointerOnly: false, IsInteractable: true } && IsReachable(c), _controls);
    }

    /// <summary>Whether a pointer could press the control, perhaps after scrolling. Controls under a popup can't be reached by the keyboard either.</summary>
    private static bool IsReachable(Control control)
    {
        var app = App.Current;
        if (!app.Input.Enabled) return false;
        if (IsInView(control)) return true;
        if (control.Node.Parent?.GetAbove<ScrollArea>() is not { } area || area.Shows(Middle(control))) return IsPartlyInView(control);
        return area.Enabled && HitTest.AtWithoutUpdate(app, area.View.ToScreen(area.View.Rect.Middle)) is { } shown && shown.IsWithin(area.Node);
    }

    private static bool IsInView(Control control) => HitTest.AtWithoutUpdate(App.Current, Middle(control)) is { } hit && hit.IsWithin(control.Node);

    /// <summary>Whether the control is in view although something small covers its middle, such as a badge on a picture.</summary>
    private static bool IsPartlyInView(Control control)
    {
        var rect = control.Node.Rect;
        foreach (var part in (ReadOnlySpan<Vector2>)[new(0.25f), new(0.75f), new(0.25f, 0.75f), new(0.75f, 0.25f)])
            if (HitTest.AtWithoutUpdate(App.Current, control.Node.ToScreen(rect.Min + part * rect.Size)) is { } hit && hit.IsWithin(control.Node)) return true;
        return false;
    }

    private static Vector2 Middle(Control control) => control.Node.ToScreen(control.Node.Rect.Middle);
}
