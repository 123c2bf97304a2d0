namespace Twinsight.Engine;

/// <summary>The control that the keyboard acts on: Tab and the arrows move it, Enter and Space press it.</summary>
/// <remarks>While a player uses the mouse no control is marked, and Enter and Space press the main one on the screen.</remarks>
public sealed class Focus
{
    // More than any way on a screen.
    private const float OutOfLine = 1e6f;

    private readonly List<Control> _controls = [];
    private readonly FocusRing _ring = new();
    private Control? _control, _held;
    private FocusPlace? _place;
    private bool _looksAround;

    /// <summary>The control in focus; null when there is none, or when it is gone.</summary>
    public Control? Control
    {
        get => _control.IsAlive() ? _control : null;
        private set
        {
            if (_control == value) return;
            var before = Control;
            _control = value;
            value?.Node.GetAbove<FocusPlace>()?.Last = value;
            (before as IKeyListener)?.OnKeyboard(false);
            (value as IKeyListener)?.OnKeyboard(true);
        }
    }

    /// <summary>The control in focus if it wants to hear of all keys, whether the ring shows or not.</summary>
    internal IKeyListener? Listener => Control is IKeyListener listener && Control.IsInteractable ? listener : null;

    /// <summary>Whether the ring shows: a player who uses the mouse does not need it.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>How far off a thing seems to a player who presses an arrow; beyond all measure when it lies in another direction.</summary>
    public static float CostOf(Vector2 way, Vector2 direction)
    {
        float ahead = Vector2.Dot(way, direction), aside = MathF.Abs(way.X * direction.Y - way.Y * direction.X);
        // Straight ahead counts more than near by; what lies mostly aside belongs to another direction.
        return ahead <= 1 || aside > ahead * 3 ? float.MaxValue : ahead + aside * 2;
    }

    /// <summary>Puts the focus on a control, with the ring; null where there is none to go on at.</summary>
    public void Set(Control? control)
    {
        // Its place would go on there later, though it may show something else by then.
        if (control == null) Control?.Node.GetAbove<FocusPlace>()?.Last = null;
        Take(control, isVisible: control != null || IsVisible);
        for (var area = control?.Node.Parent?.GetAbove<ScrollArea>(); area != null; area = area.Node.Parent?.GetAbove<ScrollArea>())
            // What stands beside the content, as a header does, stays where it is.
            if (control!.Node.IsWithin(area.Content)) area.Reveal(control.Node); // there is no area without a control
    }

    /// <summary>
    /// Goes on inside a part of the interface: at the control given if it can be used, else at the main one, else at
    /// what the arrows play with, else at the first. The ring shows only if it did before, where there is something to go on at.
    /// </summary>
    public void Enter(Node area, Control? control = null)
    {
        if (!control.IsAlive() || !control.IsInteractable || (IsVisible && control.IsForPointers)) control = IsVisible ? FindFirst(area) : null;
        if (IsVisible && control != null) Set(control);
        // Nothing moves below the hand of a player who uses the mouse. Who uses keys still does so after a moment without anything to press.
        else Take(control, IsVisible);
    }

    /// <summary>Another place may lie in front at the end of this frame, or soon.</summary>
    internal void LookAround() => _looksAround = true;

    /// <summary>Goes on in the place that lies in front, as soon as that takes keys.</summary>
    internal void Follow()
    {
        // A place may also go without a word.
        if (!_looksAround && _place is not { IsWorking: false }) return;
        if (App.Current.Renderer.FindFront<FocusPlace>() is not { TakesKeys: true } place) return;
        (_place, _looksAround) = (place, false);
        Enter(place.Node, place.Last);
    }

    /// <summary>The graphic that the ring is drawn around.</summary>
    internal Graphic? Ringed => IsVisible && Control is { IsWorking: true } ? Control.Target : null;

    /// <summary>Draws the ring into a canvas whose (0, 0) is the graphic's upper left corner.</summary>
    internal void DrawRing(SkiaSharp.SKCanvas canvas, Vector2 size)
    {
        var plate = Control?.Target as Plate;
        // The lip belongs to the shape that a player sees.
        if (plate != null) size.Y += plate.Lip.Width;
        _ring.Draw(canvas, size, Control?.Corner ?? plate?.Radius ?? 0);
    }

    /// <summary>A pointer went down: the keyboard goes on from there.</summary>
    internal void Touch(Node? node)
    {
        Release();
        if (IsVisible) App.Current.RedrawChanges();
        IsVisible = false;
        Control = node?.GetAbove<Control>();
    }

    internal void Release()
    {
        if (_held != null) _held.HeldByKey = false;
        _held = null;
    }

    internal void Handle(Key key, bool shift, bool repeated)
    {
        switch (key)
        {
            case Key.Tab when IsVisible && Control is { IsInteractable: true } control && control.Walk(shift ? -1 : 1): break;
            case Key.Tab: Walk(shift ? -1 : 1); break;
            case Key.Left: Go(-Vector2.UnitX); break;
            case Key.Right: Go(Vector2.UnitX); break;
            case Key.Up: Go(Vector2.UnitY); break;
            case Key.Down: Go(-Vector2.UnitY); break;
            case Key.PageUp: Turn(-1); break;
            case Key.PageDown: Turn(1); break;
            case Key.Home: Turn(float.NegativeInfinity); break;
            case Key.End: Turn(float.PositiveInfinity); break;
            case Key.Enter or Key.Space when !repeated && FindMeant() is { } control:
                _held = control;
                control.HeldByKey = true;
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

    /// <summary>What the player means who presses a key: the marked control, or without one the main control.</summary>
    private Control? FindMeant()
    {
        Gather();
        if (!IsVisible || Control is not { IsWorking: true } marked || IsLeftBehind(marked)) return _controls.Find(static c => c.IsMain);
        return _controls.Contains(marked) ? marked : null;
    }

    /// <summary>Whether its list was scrolled on without it, and does not glide towards it. Nobody means what is not to be seen.</summary>
    private static bool IsLeftBehind(Control control)
    {
        bool isShown = true;
        // A strip that shows it may itself stand on a page that does not.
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
        // What the arrows play with may still be on its way, such as the pieces of a picture.
        ReadingOrder.Gather(area, static c => !c.IsForPointers && (c.IsInteractable || c.TakesArrows), controls);
        // A strip may have moved off the screen with the page beside it.
        if (controls.FindAll(CanBeSeen) is { Count: > 0 } seen) controls = seen;
        return controls.Find(static c => c.IsMain) ?? controls.Find(static c => c.TakesArrows) ?? controls.FirstOrDefault();
    }

    /// <summary>Whether it is on the screen, or in a list there that can scroll to it.</summary>
    private static bool CanBeSeen(Control control)
    {
        var place = control.Node;
        for (var area = place.Parent?.GetAbove<ScrollArea>(); area != null; area = area.Node.Parent?.GetAbove<ScrollArea>())
            // A header may move with the content and yet stand beside it.
            if (place.IsWithin(area.Content)) place = area.View;
        return new Box(default, App.Current.Screen.Size).Contains(place.ToScreen(place.Rect.Middle));
    }

    /// <summary>To the next or previous control, as the eye goes through them.</summary>
    private void Walk(int step)
    {
        Gather();
        if (_controls.Count == 0) return;
        int index = Control == null ? -1 : _controls.IndexOf(Control);
        if (index < 0) index = _controls.FindIndex(static c => c.TakesArrows) is var played and >= 0 ? played : step > 0 ? 0 : _controls.Count - 1;
        // The first Tab after a click shows where the focus is before it moves on; where one writes, that is seen already.
        else if (IsVisible || Control is IKeyListener { WritingPlace: not null }) index = (index + step + _controls.Count) % _controls.Count;
        Set(_controls[FindInView(index, step)]);
    }

    /// <summary>Enters a list where the player looks: what he has scrolled away would take him back there.</summary>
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

    /// <summary>To the nearest control in a direction of the screen.</summary>
    private void Go(Vector2 direction)
    {
        if (IsVisible && Control is { TakesArrows: true, IsInteractable: true } player && player.Go(direction)) return;
        Gather();
        if (_controls.Count == 0)
        {
            Scroll(direction);
            return;
        }
        if (Control == null || !IsVisible || !_controls.Contains(Control))
        {
            Walk(1);
            return;
        }
        var from = Middle(Control);
        Control? best = null;
        float least = float.MaxValue;
        foreach (var control in _controls)
        {
            if (control == Control) continue;
            float cost = CostOf(Middle(control) - from, direction);
            if (cost < float.MaxValue && !IsInLine(Control, control, direction)) cost += OutOfLine;
            if (cost >= least || !IsSeenFrom(Control, control)) continue;
            (best, least) = (control, cost);
        }
        if (best == null) Scroll(direction);
        else if (!ScrollsOn(Control, best, direction)) Set(best);
    }

    /// <summary>Whether one thing stands beside another in the same line, where the arrows to the sides lead first.</summary>
    private static bool IsInLine(Control from, Control to, Vector2 direction) =>
        direction.X == 0 || MathF.Abs(Middle(from).Y - Middle(to).Y) < MathF.Max(HeightOf(from), HeightOf(to)) / 2;

    private static float HeightOf(Control control) =>
        MathF.Abs(control.Node.ToScreen(new Vector2(0, control.Node.Rect.Top)).Y - control.Node.ToScreen(new Vector2(0, control.Node.Rect.Bottom)).Y);

    /// <summary>Of a list in which the focus is not yet, the arrows only reach what is in view: the rest is not where it seems to be.</summary>
    private static bool IsSeenFrom(Control from, Control to) =>
        to.Node.Parent?.GetAbove<ScrollArea>() is not { } area || from.Node.IsWithin(area.Content) || area.Shows(Middle(to));

    /// <summary>Before the arrows lead out of a list they go to its end: more of it comes into view instead, if there is more.</summary>
    private static bool ScrollsOn(Control from, Control to, Vector2 direction) =>
        from.Node.Parent?.GetAbove<ScrollArea>() is { } area && !to.Node.IsWithin(area.Content)
        && (direction.X != 0 ? area.Horizontal : area.Vertical) && area.OnWheel(App.Current.Input.First, direction);

    /// <summary>Where no control is left in a direction, there may still be something to read.</summary>
    private void Scroll(Vector2 direction)
    {
        var app = App.Current;
        // What the marked control stands in, else what fills the screen: buttons may stand beside a text or a list.
        if (!IsVisible || Control == null || !TryScroll(Control.Node)) TryScroll(HitTest.AtKnown(app, app.Screen.Size / 2));

        bool TryScroll(Node? node) => node?.GetAbove<ScrollArea>() is { Enabled: true } area && area.OnWheel(app.Input.First, direction);
    }

    /// <summary>Turns the pages of the list in which the marked control stands, else of what fills the screen.</summary>
    private void Turn(float pages)
    {
        var app = App.Current;
        Gather();
        var marked = IsVisible ? Control : null;
        if (marked != null && FindPages(marked.Node) is { } own)
        {
            var (place, before) = (Middle(marked), own.Scrolled);
            own.Turn(pages, atOnce: true);
            // The mark goes on into the content from what stands beside it, such as banners, but only if the content has moved.
            if (own.Scrolled == before && !marked.Node.IsWithin(own.Content)) return;
            app.Layout.Run();
            Gather();
            _controls.RemoveAll(control => !control.Node.IsWithin(own.Content));
            if (_controls.Count == 0) return;
            // At an end that is the outermost one, else what comes where the mark was on the screen.
            Set(pages == float.NegativeInfinity ? _controls[0] : pages == float.PositiveInfinity ? _controls[^1]
                : _controls.MinBy(control => Vector2.DistanceSquared(Middle(control), place)));
        }
        else if (FindPages(HitTest.AtKnown(app, app.Screen.Size / 2)) is { } shown) shown.Turn(pages, atOnce: false);
        else if (float.IsFinite(pages)) Scroll(new Vector2(0, -pages));
    }

    /// <summary>The area around a node that runs down over more than one page; what runs across has steps of its own, such as months.</summary>
    private static ScrollArea? FindPages(Node? node)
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
        ReadingOrder.Gather(app.Root, static c => c is { IsForPointers: false, IsInteractable: true } && IsReachable(c), _controls);
    }

    /// <summary>
    /// Whether a pointer could press it, perhaps after some scrolling: what lies under a popup is out of the keyboard's
    /// reach as well.
    /// </summary>
    private static bool IsReachable(Control control)
    {
        var app = App.Current;
        if (!app.Input.Enabled) return false;
        if (IsInView(control)) return true;
        if (control.Node.Parent?.GetAbove<ScrollArea>() is not { } area || area.Shows(Middle(control))) return IsPartlyInView(control);
        return area.Enabled && HitTest.AtKnown(app, area.View.ToScreen(area.View.Rect.Middle)) is { } shown && shown.IsWithin(area.Node);
    }

    private static bool IsInView(Control control) => HitTest.AtKnown(App.Current, Middle(control)) is { } hit && hit.IsWithin(control.Node);

    /// <summary>Whether it is in view beside something small that lies over its middle, such as a sign on a picture.</summary>
    private static bool IsPartlyInView(Control control)
    {
        var rect = control.Node.Rect;
        foreach (var part in (ReadOnlySpan<Vector2>)[new(0.25f), new(0.75f), new(0.25f, 0.75f), new(0.75f, 0.25f)])
            if (HitTest.AtKnown(App.Current, control.Node.ToScreen(rect.Min + part * rect.Size)) is { } hit && hit.IsWithin(control.Node)) return true;
        return false;
    }

    private static Vector2 Middle(Control control) => control.Node.ToScreen(control.Node.Rect.Middle);
}
