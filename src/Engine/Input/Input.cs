namespace Twinsight.Engine;

/// <summary>Turns device events into presses, clicks, drags and keys, and calls the components that listen for them.</summary>
/// <remarks>An event goes to the node under the pointer, or to the nearest parent with a component that listens for it.</remarks>
public sealed class Input
{
    // The distance from which a movement counts as a drag, in units of the desktop. Shorter ones are normal during a click.
    private const float DragDistance = 8;

    // In seconds. After this time without input, background motion stops.
    private const double IdleSeconds = 30;

    private readonly Queue<InputEvent> _events = new();
    private readonly List<Pointer> _pointers = [];
    private readonly List<Pointer> _touches = [];
    private uint _keysDown, _keysPressed;
    private bool _enabled = true;
    private int _seenChanges = -1;
    private double _lastInputAt;

    internal Input() => _pointers.Add(new Pointer(0));

    /// <summary>Whether the interface receives pointer and key events. When false, touches and keys can still be read from this class.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (!value) CancelAll();
        }
    }

    /// <summary>Whether several fingers can touch at the same time. When false, only the first one counts.</summary>
    public bool IsMultiTouchEnabled { get; set; } = true;

    /// <summary>The mouse, or the first finger.</summary>
    public Pointer First => _pointers[0];

    /// <summary>The fingers that are down; a pressed left mouse button counts as one.</summary>
    public IReadOnlyList<Pointer> Touches => _touches;

    /// <summary>Whether a touch started in this frame, even if no component handled it.</summary>
    public bool HasTouchStarted { get; private set; }

    /// <summary>Whether there was any input in this frame.</summary>
    public bool HasInput { get; private set; }

    /// <summary>The speed of purely decorative motion: 1, falling to 0 after a long time without input.</summary>
    public float DecorationSpeed => (float)Math.Clamp(_lastInputAt + IdleSeconds - App.Current.Clock.RealNow, 0, 1);

    /// <summary>Whether the last press came from a finger, not from the mouse.</summary>
    public bool IsUsingTouch { get; private set; }

    /// <summary>Whether a touch ended in this frame, even if no component handled it.</summary>
    public bool HasTouchEnded { get; private set; }

    /// <summary>The keyboard focus.</summary>
    public Focus Focus { get; } = new();

    /// <summary>Adds a device event, which is handled in the next frame.</summary>
    public void Push(InputEvent happened) => _events.Enqueue(happened);

    /// <summary>Whether a key was pressed in this frame.</summary>
    public bool WasPressed(Key key) => (_keysPressed & Bit(key)) != 0;

    /// <summary>Marks a key press as handled, so that other code doesn't see it in this frame.</summary>
    public void Take(Key key) => _keysPressed &= ~Bit(key);

    public bool IsHeldDown(Key key) => (_keysDown & Bit(key)) != 0;

    /// <summary>Returns the frontmost node that receives input at a point of the screen.</summary>
    public Node? NodeAt(Vector2 point) => _enabled ? HitTest.At(App.Current, point) : null;

    internal void Step()
    {
        _keysPressed = 0;
        HasTouchStarted = HasTouchEnded = false;
        // Release the references, because a clicked node may belong to a closed window that would stay in memory.
        foreach (var pointer in _pointers)
            if (!pointer.IsDown) pointer.PressedNode = null;
        HasInput = _events.Count > 0;
        if (HasInput) _lastInputAt = App.Current.Clock.RealNow;
        // Events that listeners add meanwhile are handled in the next frame.
        for (int count = _events.Count; count > 0; count--)
        {
            var happened = _events.Dequeue();
            try
            {
                Handle(happened);
            }
            catch (Exception e)
            {
                Log.Error($"Handling the input event {happened} failed; later events are still handled.", e);
            }
        }
        // Update what is under each pointer, since nodes may have moved under a resting one.
        if (_seenChanges == App.Current.ChangeCount) return;
        _seenChanges = App.Current.ChangeCount;
        foreach (var pointer in _pointers)
            if (pointer.HasPosition) UpdateHovered(pointer);
    }

    /// <summary>Cancels all presses and held keys. Called when the window loses the focus.</summary>
    internal void ReleaseAll()
    {
        CancelAll();
        _touches.Clear();
        _keysDown = 0;
        Focus.Release();
    }

    private static uint Bit(Key key) => 1u << (int)key;

    private void Handle(InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.KeyDown:
                bool repeated = IsHeldDown(e.Key);
                _keysDown |= Bit(e.Key);
                if (!repeated) _keysPressed |= Bit(e.Key);
                if (!_enabled) break;
                if (Focus.Listener?.OnKey(e.Key, e.Shift) == true) Take(e.Key);
                else Focus.Handle(e.Key, e.Shift, repeated);
                break;
            case InputKind.KeyUp:
                _keysDown &= ~Bit(e.Key);
                Focus.Release();
                break;
            case InputKind.Text when _enabled:
                Focus.Listener?.OnText(e.Text);
                break;
            case InputKind.Compose when _enabled:
                Focus.Listener?.OnCompose(e.Text);
                break;
            case InputKind.Wheel:
                HandleWheel(e);
                break;
            case InputKind.Down:
                IsUsingTouch = e.IsFinger;
                Press(Get(e.Pointer), e.Position);
                break;
            case InputKind.Move:
                Move(Get(e.Pointer), e.Position);
                break;
            case InputKind.Up:
                Release(Get(e.Pointer), e.Position);
                break;
            case InputKind.Cancel:
                var lost = Get(e.Pointer);
                if (lost.IsDown) End(lost, null);
                ResetPointer(lost);
                break;
        }
    }

    private Pointer Get(int number)
    {
        foreach (var known in _pointers)
            if (known.Number == number) return known;
        var pointer = new Pointer(number);
        _pointers.Add(pointer);
        return pointer;
    }

    private void Press(Pointer pointer, Vector2 position)
    {
        if (pointer.IsDown || !IsMultiTouchEnabled && _touches.Count > 0) return;
        _touches.Add(pointer);
        HasTouchStarted = pointer.IsDown = pointer.HasPosition = true;
        (pointer.Position, pointer.PressPosition, pointer.Movement) = (position, position, Vector2.Zero);
        UpdateHovered(pointer);
        var hit = pointer.PressedNode = pointer.HoveredNode;
        bool isMeant = pointer.PressGuard.TryPress();
        pointer.PressTarget = isMeant ? FindTarget<IPressListener>(hit) : null;
        pointer.ClickTarget = isMeant ? FindTarget<IClickListener>(hit) : null;
        pointer.DragTarget = FindTarget<IDragListener>(hit);
        Focus.MoveToPressed(hit);
        NotifyListeners<IPressListener>(pointer.PressTarget, pointer, static (l, p) => l.OnPress(p));
        NotifyListeners<IDragListener>(pointer.DragTarget, pointer, static (l, p) => l.OnDragPossible(p));
    }

    private void Move(Pointer pointer, Vector2 position)
    {
        if (!pointer.IsDown && pointer.Number > 0) return;
        if (!pointer.HasPosition || pointer.Position != position) _seenChanges = -1;
        pointer.HasPosition = true;
        pointer.Movement = position - pointer.Position;
        pointer.Position = position;
        if (!pointer.IsDown || pointer.DragTarget == null) return;
        if (!pointer.IsDragging)
        {
            if (Vector2.Distance(position, pointer.PressPosition) < DragDistance * App.Current.Screen.Density) return;
            pointer.Movement = position - pointer.PressPosition;
            BeginDrag(pointer);
        }
        NotifyListeners<IDragListener>(pointer.DragTarget, pointer, static (l, p) => l.OnDrag(p));
    }

    private static void BeginDrag(Pointer pointer)
    {
        pointer.IsDragging = true;
        // Dragging a list by one of its buttons must not press the button.
        if (pointer.PressTarget != pointer.DragTarget)
        {
            NotifyListeners<IPressListener>(pointer.PressTarget, pointer, static (l, p) => l.OnRelease(p));
            pointer.PressTarget = null;
        }
        if (pointer.ClickTarget != pointer.DragTarget) pointer.ClickTarget = null;
        OfferDrag(pointer, pointer.DragTarget);
    }

    /// <summary>Starts a drag on a node, unless a component there passes it on.</summary>
    internal static void OfferDrag(Pointer pointer, Node? taker)
    {
        pointer.DragTarget = taker;
        NotifyListeners<IDragListener>(taker, pointer, static (l, p) => l.OnDragBegin(p));
        // If the drag was passed on, components of this node that were told about its start must also be told about its end.
        if (pointer.DragTarget != taker) NotifyListeners<IDragListener>(taker, pointer, static (l, p) => l.OnDragEnd(p));
    }

    private void Release(Pointer pointer, Vector2 position)
    {
        if (!pointer.IsDown) return;
        if (pointer.Position != position) Move(pointer, position);
        UpdateHovered(pointer);
        End(pointer, pointer.HoveredNode);
        // A finger that was lifted doesn't hover over anything.
        if (pointer.Number > 0) ResetPointer(pointer);
    }

    /// <summary>Ends a touch. It counts as a click if it ends on the node where it started.</summary>
    private void End(Pointer pointer, Node? over)
    {
        HasTouchEnded = true;
        // Clear the state first: a listener may disable the input, which would end all touches a second time.
        var (press, click, drag) = (pointer.PressTarget, pointer.ClickTarget, pointer.IsDragging ? pointer.DragTarget : null);
        pointer.PressTarget = pointer.ClickTarget = pointer.DragTarget = null;
        NotifyListeners<IPressListener>(press, pointer, static (l, p) => l.OnRelease(p));
        if (click != null && FindTarget<IClickListener>(over) == click) NotifyListeners<IClickListener>(click, pointer, static (l, p) => l.OnClick(p));
        NotifyListeners<IDragListener>(drag, pointer, static (l, p) => l.OnDragEnd(p));
        pointer.IsDown = pointer.IsDragging = false;
        pointer.PressGuard.Release(pointer.PressPosition, pointer.Position);
        _touches.Remove(pointer);
    }

    private void CancelAll()
    {
        for (int i = _touches.Count - 1; i >= 0; i--)
            if (i < _touches.Count) End(_touches[i], null);
        foreach (var pointer in _pointers) ResetPointer(pointer);
    }

    private static void ResetPointer(Pointer pointer)
    {
        pointer.PressGuard.Reset();
        pointer.HasPosition = false;
        pointer.HoveredNode = null;
        Hover(pointer, null);
    }

    private void HandleWheel(InputEvent e)
    {
        var pointer = First;
        pointer.PressGuard.AllowPresses();
        if (!pointer.IsDown) (pointer.Position, pointer.HasPosition) = (e.Position, true);
        var notches = e.Shift && e.Wheel.X == 0 ? new Vector2(-e.Wheel.Y, 0) : e.Wheel;
        for (var node = FindTarget<IWheelListener>(NodeAt(e.Position)); node != null; node = FindTarget<IWheelListener>(node.Parent))
        {
            var components = node.Components;
            for (int i = 0; i < components.Count; i++)
                if (components[i] is IWheelListener listener && components[i].IsActive && listener.OnWheel(pointer, notches)) return;
        }
    }

    /// <summary>Updates which node is under a pointer.</summary>
    private void UpdateHovered(Pointer pointer)
    {
        pointer.HoveredNode = NodeAt(pointer.Position);
        pointer.PressGuard.Track(pointer.Position, FindTarget<IClickListener>(pointer.HoveredNode));
        Hover(pointer, FindTarget<IHoverListener>(pointer.HoveredNode));
    }

    private static void Hover(Pointer pointer, Node? taker)
    {
        var before = pointer.HoverTarget;
        if (before == taker) return;
        pointer.HoverTarget = taker;
        NotifyListeners<IHoverListener>(before, pointer, static (l, p) => l.OnLeave(p));
        NotifyListeners<IHoverListener>(taker, pointer, static (l, p) => l.OnHover(p));
    }

    internal static Node? FindTarget<T>(Node? node) where T : class
    {
        for (; node != null; node = node.Parent)
        {
            var components = node.Components;
            for (int i = 0; i < components.Count; i++)
                if (components[i] is T && components[i].IsActive) return node;
        }
        return null;
    }

    internal static void NotifyListeners<T>(Node? node, Pointer pointer, Action<T, Pointer> call) where T : class
    {
        if (!node.IsAlive()) return;
        var components = node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not T listener || !components[i].IsActive) continue;
            try
            {
                call(listener, pointer);
            }
            catch (Exception e)
            {
                Log.Error($"{listener.GetType().Name} on '{node.Path}' failed to handle a pointer event; the other listeners are still called.", e);
            }
        }
    }
}
