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
        Over,
    }

    private const float NotchZoom = 1.15f, WheelRest = 0.25f;

    // How far the pointer may move during a hasty tap, in pixels at density 1.
    private const float Slip = 24;

    // Keyboard movement in widths of the print, per second while a key is held. It starts slowly, so that small differences can be reached.
    private const float KeyStep = 0.01f, KeySpeed = 0.05f, MostKeySpeed = 0.8f, KeyHaste = 0.8f, KeyNotches = 8;

    // Taps on the very edge are moved slightly inside.
    private static readonly Vector2 Edge = new(0.00625f, 0.01f);

    private IPictureListener? _listener;
    private CameraController? _cameras;
    private Gesture _gesture;
    private bool _isBorderOut;
    private float _wheelTurns, _keysHeld;
    private Node? _pointer;

    public CameraView View => view;

    public bool IsInit => _cameras != null;

    public void AddListener(IPictureListener listener, CameraController cameras)
    {
        (_listener, _cameras, _gesture, _wheelTurns) = (listener, cameras, Gesture.None, 0);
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
        if (_cameras == null || IsTaken || _gesture > Gesture.Pan || CountFingers(out _, out _) > 2) return;
        // A second finger during a drag starts a pinch, not a tap.
        if (images.Busy != null && !pointer.IsDragging) return;
        var place = pointer.PressPosition;
        // The whole picture can't be dragged, so a short movement counts as a tap.
        if (pointer.IsDragging && !(_cameras.IsWhole && Vector2.Distance(place, pointer.Position) < Slip * App.Current.Screen.Density)) return;
        images.KeyPlace = Vector2.Clamp(ScreenToView(place), Edge, Vector2.One - Edge);
        _listener?.ImageClick(images.KeyPlace, place);
    }

    /// <summary>Taps at the position of the keyboard's pointer.</summary>
    public override void Press()
    {
        if (IsTaken || !images.IsKeyPlaceMeant) return;
        images.IsKeyPlaceMeant = false;
        _listener?.ImageClick(images.KeyPlace, ViewToScreen(images.KeyPlace));
    }

    public void OnDragBegin(Pointer pointer)
    {
        if (_cameras == null || images.Busy != null) return;
        images.Busy = this;
        if (_gesture == Gesture.None) Hold(pointer.PressPosition);
    }

    public void OnDrag(Pointer pointer)
    {
        if (_cameras == null || images.Busy != this) return;
        if (CountFingers(out var one, out var other) == 2) Pinch(one, other, pointer);
        else if (_gesture == Gesture.Pan) Pan(pointer);
    }

    public void OnDragEnd(Pointer pointer)
    {
        if (images.Busy == this) images.Busy = null;
        if (_gesture == Gesture.Pan) _gesture = Gesture.None;
    }

    public bool OnWheel(Pointer pointer, Vector2 notches)
    {
        if (_cameras == null || IsTaken || _gesture > Gesture.Pan || notches.Y == 0) return false;
        Turn(_cameras, ScreenToView(pointer.Position), notches.Y);
        return true;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Steer(App.Current.Clock.RealDelta);
        if (_wheelTurns > 0 && (_wheelTurns -= App.Current.Clock.RealDelta) <= 0) _listener?.ImageZoomEnd();
        if (_gesture < Gesture.Pinch) return;
        int fingers = CountFingers(out _, out _);
        if (_gesture == Gesture.Pinch && fingers < 2)
        {
            _gesture = Gesture.Over;
            _listener?.ImageZoomEnd();
        }
        if (fingers == 0) _gesture = Gesture.None;
    }

    protected override void OnResize() => _cameras?.Fit();

    private void Turn(CameraController cameras, Vector2 place, float notches)
    {
        _listener?.ImageZoom(cameras.ZoomAt(place, MathF.Pow(NotchZoom, notches)));
        _wheelTurns = WheelRest;
    }

    /// <summary>Moves the keyboard's pointer by the arrow keys, scrolls the picture when the pointer is at its edge, and zooms by plus and minus.</summary>
    private void Steer(float seconds)
    {
        bool isSteered = IsInFocus && _cameras != null && !IsTaken;
        if (isSteered) _pointer ??= PutPointer();
        _pointer?.Active = isSteered;
        if (!isSteered || _cameras == null) return;
        var way = new Vector2(Held(Key.Right) - Held(Key.Left), Held(Key.Up) - Held(Key.Down));
        int zoom = Math.Sign(Held(Key.Plus) + Held(Key.PageUp) - Held(Key.Minus) - Held(Key.PageDown));
        bool isFirst = _keysHeld == 0;
        _keysHeld = way == Vector2.Zero && zoom == 0 ? 0 : _keysHeld + seconds;
        if (zoom != 0) Turn(_cameras, images.KeyPlace, isFirst ? zoom : zoom * KeyNotches * seconds);
        if (way != Vector2.Zero)
        {
            images.IsKeyPlaceMeant = true;
            float step = isFirst ? KeyStep : Math.Min(KeySpeed + KeyHaste * _keysHeld, MostKeySpeed) * seconds;
            var wanted = images.KeyPlace + way * step * Node.Width / Node.Size;
            images.KeyPlace = Vector2.Clamp(wanted, Edge, Vector2.One - Edge);
            if (wanted != images.KeyPlace)
            {
                _cameras.StartMoveCamera(wanted);
                _cameras.MoveCamera(images.KeyPlace);
            }
        }
        _pointer?.Anchor = images.KeyPlace;
    }

    private static int Held(Key key) => App.Current.Input is var input && (input.IsHeldDown(key) || input.WasPressed(key)) ? 1 : 0;

    private Node PutPointer()
    {
        // In front of the darkness around a hint.
        var pointer = new Node("Pointer", Node) { Size = new Vector2(30), Order = BannerStrip.Order + 2 };
        pointer.Add(new Plate { Radius = Plate.Pill, Color = SKColors.Transparent, Edge = new Line(6, SKColors.White), CatchesInput = false });
        new Node("Line", pointer).Stretch(1.5f, 1.5f, 1.5f, 1.5f)
            .Add(new Plate { Radius = Plate.Pill, Color = SKColors.Transparent, Edge = new Line(3, Tones.Violet), CatchesInput = false });
        return pointer;
    }

    private bool IsTaken => images.Busy != null && images.Busy != this;

    private void Hold(Vector2 position)
    {
        (_gesture, _isBorderOut) = (Gesture.Pan, false);
        _cameras?.StartMoveCamera(ScreenToView(position));
    }

    private void Pan(Pointer pointer)
    {
        // A mouse drag continues outside the print. A finger that leaves the print ends its drag, and starts a new one when it returns.
        if (App.Current.Input.IsByFinger && !Node.Rect.Contains(pointer.In(Node))) _isBorderOut = true;
        else if (_isBorderOut) Hold(pointer.Position);
        else _cameras?.MoveCamera(ScreenToView(pointer.Position));
    }

    private void Pinch(Pointer? one, Pointer? other, Pointer moving)
    {
        if (_cameras == null || _gesture == Gesture.Over || one == null || other == null) return;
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
            if (touches[i].Pressed != Node) continue;
            if (count == 0) one = touches[i];
            else if (count == 1) other = touches[i];
            count++;
        }
        return count;
    }
}
