namespace Twinsight.Game;

/// <summary>Turns mouse, touch and keyboard input on one of a level's prints into taps and camera movements.</summary>
internal sealed class ImageToCameraController(GameImagesController images, CameraView view) : Control, IClickListener, IDragListener, IWheelListener
{
    private enum Gesture
    {
        None,
        Pan,
        Pinch,
        /// <summary>One finger was lifted after a pinch. The other one is ignored until it is lifted too.</summary>
        PinchEnded,
    }

    private const float NotchZoom = 1.15f, WheelEndSeconds = 0.25f;

    // How far the pointer may move during a hasty tap, in pixels at density 1.
    private const float TapTolerance = 24;

    // Keyboard movement in widths of the print, per second while a key is held. It starts slowly, so that small differences can be reached.
    private const float KeyStep = 0.01f, KeySpeed = 0.05f, MaxKeySpeed = 0.8f, KeyAcceleration = 0.8f, KeyZoomSpeed = 8;

    // Taps on the very edge are moved slightly inside.
    private static readonly Vector2 EdgeInset = new(0.00625f, 0.01f);

    private IPictureListener? _listener;
    private CameraController? _cameras;
    private Gesture _gesture;
    private bool _hasLeftPrint;
    private float _wheelSecondsLeft, _keySeconds;
    private Node? _pointer;

    public CameraView View => view;

    public bool IsInit => _cameras != null;

    public void AddListener(IPictureListener listener, CameraController cameras)
    {
        (_listener, _cameras, _gesture, _wheelSecondsLeft) = (listener, cameras, Gesture.None, 0);
        Interactable = true;
    }

    public void RemoveListener()
    {
        (_listener, _cameras) = (null, null);
        Interactable = false;
    }

    /// <summary>Converts a view position, from (0, 0) to (1, 1), into a position on the screen.</summary>
    public Vector2 ViewToScreen(Vector2 viewPos) => Node.ToScreen(Node.Rect.Min + viewPos * Node.Size);

    public void OnClick(Pointer pointer)
    {
        if (_cameras == null || IsOtherPanelDragged || _gesture > Gesture.Pan || CountFingers(out _, out _) > 2) return;
        // A second finger during a drag starts a pinch, not a tap.
        if (images.DraggedPanel != null && !pointer.IsDragging) return;
        var place = pointer.PressPosition;
        // The whole picture can't be dragged, so a short movement counts as a tap.
        if (pointer.IsDragging && !(_cameras.IsZoomedOut && Vector2.Distance(place, pointer.Position) < TapTolerance * App.Current.Screen.Density)) return;
        images.KeyPlace = Vector2.Clamp(ScreenToView(place), EdgeInset, Vector2.One - EdgeInset);
        _listener?.ImageClick(images.KeyPlace, place);
    }

    /// <summary>Taps at the position of the keyboard's pointer.</summary>
    public override void Press()
    {
        if (IsOtherPanelDragged || !images.HasMovedByKeys) return;
        images.HasMovedByKeys = false;
        _listener?.ImageClick(images.KeyPlace, ViewToScreen(images.KeyPlace));
    }

    public void OnDragBegin(Pointer pointer)
    {
        if (_cameras == null || images.DraggedPanel != null) return;
        images.DraggedPanel = this;
        if (_gesture == Gesture.None) StartPan(pointer.PressPosition);
    }

    public void OnDrag(Pointer pointer)
    {
        if (_cameras == null || images.DraggedPanel != this) return;
        if (CountFingers(out var one, out var other) == 2) Pinch(one, other, pointer);
        else if (_gesture == Gesture.Pan) Pan(pointer);
    }

    public void OnDragEnd(Pointer pointer)
    {
        if (images.DraggedPanel == this) images.DraggedPanel = null;
        if (_gesture == Gesture.Pan) _gesture = Gesture.None;
    }

    public bool OnWheel(Pointer pointer, Vector2 notches)
    {
        if (_cameras == null || IsOtherPanelDragged || _gesture > Gesture.Pan || notches.Y == 0) return false;
        ZoomByNotches(_cameras, ScreenToView(pointer.Position), notches.Y);
        return true;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        HandleKeys(App.Current.Clock.RealDelta);
        if (_wheelSecondsLeft > 0 && (_wheelSecondsLeft -= App.Current.Clock.RealDelta) <= 0) _listener?.ImageZoomEnd();
        if (_gesture < Gesture.Pinch) return;
        int fingers = CountFingers(out _, out _);
        if (_gesture == Gesture.Pinch && fingers < 2)
        {
            _gesture = Gesture.PinchEnded;
            _listener?.ImageZoomEnd();
        }
        if (fingers == 0) _gesture = Gesture.None;
    }

    protected override void OnResize() => _cameras?.FitToPanels();

    private void ZoomByNotches(CameraController cameras, Vector2 place, float notches)
    {
        _listener?.ImageZoom(cameras.ZoomAt(place, MathF.Pow(NotchZoom, notches)));
        _wheelSecondsLeft = WheelEndSeconds;
    }

    /// <summary>Moves the keyboard's pointer by the arrow keys, scrolls the picture when the pointer is at its edge, and zooms by plus and minus.</summary>
    private void HandleKeys(float seconds)
    {
        bool isSteered = IsInFocus && _cameras != null && !IsOtherPanelDragged;
        if (isSteered) _pointer ??= PutPointer();
        _pointer?.Active = isSteered;
        if (!isSteered || _cameras == null) return;
        var way = new Vector2(ReadKey(Key.Right) - ReadKey(Key.Left), ReadKey(Key.Up) - ReadKey(Key.Down));
        int zoom = Math.Sign(ReadKey(Key.Plus) + ReadKey(Key.PageUp) - ReadKey(Key.Minus) - ReadKey(Key.PageDown));
        bool isFirst = _keySeconds == 0;
        _keySeconds = way == Vector2.Zero && zoom == 0 ? 0 : _keySeconds + seconds;
        if (zoom != 0) ZoomByNotches(_cameras, images.KeyPlace, isFirst ? zoom : zoom * KeyZoomSpeed * seconds);
        if (way != Vector2.Zero)
        {
            images.HasMovedByKeys = true;
            float step = isFirst ? KeyStep : Math.Min(KeySpeed + KeyAcceleration * _keySeconds, MaxKeySpeed) * seconds;
            var wanted = images.KeyPlace + way * step * Node.Width / Node.Size;
            images.KeyPlace = Vector2.Clamp(wanted, EdgeInset, Vector2.One - EdgeInset);
            if (wanted != images.KeyPlace)
            {
                _cameras.StartMoveCamera(wanted);
                _cameras.MoveCamera(images.KeyPlace);
            }
        }
        _pointer?.Anchor = images.KeyPlace;
    }

    private static int ReadKey(Key key) => App.Current.Input is var input && (input.IsHeldDown(key) || input.WasPressed(key)) ? 1 : 0;

    private Node PutPointer()
    {
        // In front of the darkness around a hint.
        var pointer = new Node("Pointer", Node) { Size = new Vector2(30), Order = AdBanner.Order + 2 };
        pointer.Add(new Plate { Radius = Plate.Pill, Color = SKColors.Transparent, Edge = new Line(6, SKColors.White), CatchesInput = false });
        new Node("Line", pointer).Stretch(1.5f, 1.5f, 1.5f, 1.5f)
            .Add(new Plate { Radius = Plate.Pill, Color = SKColors.Transparent, Edge = new Line(3, Tones.Violet), CatchesInput = false });
        return pointer;
    }

    private bool IsOtherPanelDragged => images.DraggedPanel != null && images.DraggedPanel != this;

    private void StartPan(Vector2 position)
    {
        (_gesture, _hasLeftPrint) = (Gesture.Pan, false);
        _cameras?.StartMoveCamera(ScreenToView(position));
    }

    private void Pan(Pointer pointer)
    {
        // A mouse drag continues outside the print. A finger that leaves the print ends its drag, and starts a new one when it returns.
        if (App.Current.Input.IsUsingTouch && !Node.Rect.Contains(pointer.In(Node))) _hasLeftPrint = true;
        else if (_hasLeftPrint) StartPan(pointer.Position);
        else _cameras?.MoveCamera(ScreenToView(pointer.Position));
    }

    private void Pinch(Pointer? one, Pointer? other, Pointer moving)
    {
        if (_cameras == null || _gesture == Gesture.PinchEnded || one == null || other == null) return;
        if (_gesture != Gesture.Pinch)
        {
            // Start from the positions before this movement, so that the movement counts too.
            Vector2 first = Before(one), second = Before(other);
            _cameras.StartZoom(Vector2.Distance(first, second), ScreenToView((first + second) / 2));
            _gesture = Gesture.Pinch;
        }
        _listener?.ImageZoom(_cameras.Zoom(Vector2.Distance(one.Position, other.Position), ScreenToView((one.Position + other.Position) / 2)));

        Vector2 Before(Pointer finger) => finger == moving ? finger.Position - finger.Movement : finger.Position;
    }

    private Vector2 ScreenToView(Vector2 position) => (Node.FromScreen(position) - Node.Rect.Min) / Node.Size;

    /// <summary>Returns the number of fingers that were pressed on this print, and the first two of them.</summary>
    private int CountFingers(out Pointer? one, out Pointer? other)
    {
        one = other = null;
        int count = 0;
        var touches = App.Current.Input.Touches;
        for (int i = 0; i < touches.Count; i++)
        {
            if (touches[i].PressedNode != Node) continue;
            if (count == 0) one = touches[i];
            else if (count == 1) other = touches[i];
            count++;
        }
        return count;
    }
}
