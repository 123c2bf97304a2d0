namespace Twinsight.Framework.UI.Screens;

/// <summary>A level's picture that flies from screen to screen: from its cell into the level, then to the result page, and back.</summary>
/// <remarks>
/// The picture is drawn over the windows while they change. One screen starts the flight with <see cref="StartFrom"/>, and the
/// next one ends it with <see cref="Land"/> at a framed picture of its own. If no screen takes the picture, it fades out.
/// </remarks>
public sealed class FlyingPrint : Graphic
{
    // Above the game's windows, but below the device's pages.
    internal const int DrawOrder = 900;

    private const double FadeSeconds = 0.25, AppearSeconds = 0.15;
    private const float Tilt = 2.5f;

    // From this progress on, the picture only moves and is no longer rotated or scaled, because that is the fastest to draw.
    private const float Settled = 0.9f;

    // The maximum time step of the animation, so that it doesn't jump after a slow frame in which a scene was created.
    private const float LongestStep = 1 / 30f;

    private static readonly PerApp<FlyingPrint> Last = new();

    private readonly Scene _scene = App.Current.Scenes.Active;
    private readonly PrintPainter _painter;
    private SKRect? _square;
    private PrintPlace _from, _place;
    private float _progress, _wideFrom, _startDelay, _startRotation;
    private double _fadeInEnd;
    private Node? _hiddenTarget;
    private bool _isMirrored;
    private Routine? _flight, _fadeTimeout;
    private Action? _onLanded;

    private FlyingPrint(string level, Picture picture, SKRect? square) =>
        (Level, _painter, _square, CatchesInput) = (level, new PrintPainter(PrintPainter.Copy(picture)), square, false);

    /// <summary>The flying picture that was started last, until it has landed or starts to fade out.</summary>
    public static FlyingPrint? Current => Last.Value;

    /// <summary>The address of the level whose cell the picture returns to; empty if it doesn't return to a cell.</summary>
    public string Level { get; }

    /// <summary>Whether the flight was started in another scene.</summary>
    public bool IsFromElsewhere => App.Current.Scenes.Active != _scene;

    /// <summary>Whether a screen is preparing to take the picture.</summary>
    public bool IsAwaited { private get; set; }

    protected override float Overhang => PrintPainter.Overhang;

    /// <summary>Starts a flight from a framed picture on the screen, which is hidden until the flying one gets another target or fades out.</summary>
    /// <param name="picture">The picture to show; it is copied.</param>
    /// <param name="square">The section of the picture that menus show, from (0, 0) at the top left to (1, 1); null if unknown.</param>
    public static FlyingPrint StartFrom(Node print, Picture picture, string level = "", SKRect? square = null)
    {
        var flying = Put(CreateLayer(), picture, level, square);
        flying.Replace(print);
        return flying;
    }

    /// <summary>Starts a new flight from the current position, because the player has left the target screen. A second flying picture fades out.</summary>
    /// <inheritdoc cref="StartFrom"/>
    public void TurnBack(Picture picture, string level, SKRect? square)
    {
        var coming = Canvas.AllBelow<FlyingPrint>();
        var back = Put(Canvas, picture, level, square);
        back.Show(_place with { Part = PrintPlace.Whole });
        (back.Node.Rotation, back._isMirrored) = (Node.Rotation, _isMirrored);
        foreach (var print in coming)
        {
            print.KeepTargetHidden();
            if (print != this) print.Fade();
        }
        Node.DestroyNow();
    }

    /// <summary>Shows a flying picture in the middle of the screen, for a level whose picture was not visible before.</summary>
    /// <param name="picture">The picture to show; it is copied.</param>
    public static void ShowInMiddle(Picture picture)
    {
        var print = Put(CreateLayer(), picture);
        print.Show(PrintPlace.InMiddle(LevelPictureLayout.In(print.Canvas.Size).Size));
        var all = print.Canvas.GetOrAdd<Group>();
        all.Alpha = 0;
        all.AlphaTo(1, AppearSeconds).InRealTime();
        print._fadeInEnd = App.Current.Clock.RealNow + AppearSeconds;
    }

    /// <summary>Moves the picture of the next level into the middle of the screen, from the side opposite to where this one leaves.</summary>
    /// <param name="picture">The picture to show; it is copied.</param>
    public void ShowNext(Picture picture, double seconds)
    {
        var next = Put(CreateLayer(), picture);
        next.Show(next.GetPlaceBeside(PrintPlace.InMiddle(LevelPictureLayout.In(next.Canvas.Size).Size), isRight: !_isMirrored));
        next.FlyToMiddle(seconds);
    }

    /// <summary>Replaces the square section for menus with the whole picture.</summary>
    /// <param name="whole">The whole picture. It is disposed at the end of the flight.</param>
    /// <param name="square">The position of the square section in the whole picture.</param>
    public void ShowWhole(Texture whole, SKRect? square)
    {
        if (IsDestroyed)
        {
            whole.Dispose();
            return;
        }
        // Keep the visible section in its place.
        var part = square is { } known ? PrintPlace.PartOf(known, _painter.GetVisiblePart(_place)) : _painter.HasSquare ? PrintPlace.Whole : _place.Part;
        (_painter.Picture, _square, _wideFrom) = (whole, square, _progress);
        _from = _from with { Part = part };
        Show(_place with { Part = part });
        // The flight has ended before the whole picture was loaded.
        if (_progress == 1) FlyToMiddle(FadeSeconds);
    }

    /// <summary>Flies to the middle of the screen and takes the size of the pictures in a level.</summary>
    public void FlyToMiddle(double seconds) => Fly(() => PrintPlace.InMiddle(LevelPictureLayout.In(Canvas.Size).Size), seconds, isWaitedFor: false);

    /// <summary>Takes a second picture off the screen. Both fly to the middle and become one.</summary>
    public void MergeWith(Node other, Picture picture, double seconds, Action then)
    {
        var (size, second) = (_place.Size, CreateBehind(picture));
        second.Replace(other);
        second.Fly(() => PrintPlace.InMiddle(size), seconds, then: second.End);
        Fly(() => PrintPlace.InMiddle(size), seconds, then: then);
    }

    /// <summary>Splits into the level's two pictures, which fly to their places.</summary>
    /// <param name="square">The section of the pictures that menus show.</param>
    /// <returns>The time until both pictures have landed, in seconds.</returns>
    public double Split(Node first, Picture firstPicture, Node second, Picture secondPicture, SKRect? square, double seconds)
    {
        // If the level had to be downloaded, only the square section was visible so far.
        ShowWhole(PrintPainter.Copy(firstPicture), _painter.HasSquare ? square : null);
        var other = CreateBehind(secondPicture);
        other.Show(_place);
        Land(first, seconds, tilt: Tilt);
        other.Land(second, seconds, tilt: -Tilt);
        // While the picture is still fading in, both must stay in the same place, so that they look like one.
        _startDelay = other._startDelay = (float)Math.Max(0, _fadeInEnd - App.Current.Clock.RealNow);
        return _startDelay + seconds;
    }

    /// <summary>Flies to a framed picture on the screen, which then takes its place. The target may move during the flight.</summary>
    /// <param name="isStill">Returns whether the target still shows the same level.
    /// If a list has reused it for another one, the flying picture fades out.</param>
    /// <param name="tilt">The maximum rotation during the flight, in degrees counterclockwise.</param>
    /// <param name="arc">How far the flight curves upwards, in canvas units.</param>
    /// <param name="then">Called when the picture has landed, or fades out because it can't land.</param>
    public void Land(Node print, double seconds, Func<bool>? isStill = null, float tilt = 0, float arc = 0, Action? then = null)
    {
        IsAwaited = true;
        HideTarget(print);
        Fly(() => print is { IsDestroyed: false, ActiveInTree: true } && isStill?.Invoke() != false ? PlaceOf(print) : null, seconds, tilt, arc, End);
        _onLanded = then;
    }

    /// <summary>Fades out the picture unless a screen takes it within a few frames. Call this when a screen has opened or a start has failed.</summary>
    /// <param name="extraSeconds">Additional seconds to wait, for when another scene may still be loading.</param>
    public void FadeUnlessAwaited(double extraSeconds = 0)
    {
        // The latest caller knows best how long to wait.
        _fadeTimeout?.Stop();
        if (Last.Value == this) _fadeTimeout = Run(Waiting());

        IEnumerator<Wait> Waiting()
        {
            yield return Wait.RealSeconds(extraSeconds);
            yield return Wait.Frames(3);
            if (!IsAwaited && Last.Value == this) Fade();
        }
    }

    /// <summary>Flies off the screen to the left, or to the right in right-to-left languages. The original place on the screen stays empty.</summary>
    public void FlyAway(double seconds)
    {
        if (Last.Value == this) Last.Value = null;
        KeepTargetHidden();
        var away = GetPlaceBeside(_place, isRight: _isMirrored);
        Fly(() => away, seconds, then: End, isWaitedFor: false);
    }

    /// <summary>Fades out the picture where it is, and shows the framed picture again that is hidden for it.</summary>
    public void Fade(double seconds = FadeSeconds)
    {
        if (Last.Value == this) Last.Value = null;
        _flight?.Stop();
        RevealTarget();
        Node.GetOrAdd<Group>().AlphaTo(0, seconds).InRealTime().OnEnd(End);
    }

    /// <summary>Shows an icon in the lower corner, at the same position as in the level's cell.</summary>
    public void ShowIcon(Picture? icon, float size, Vector2 corner)
    {
        corner += new Vector2(size / 2);
        var mark = new Node("Mark", Node) { Size = new Vector2(size), Scale = Vector2.Zero };
        (mark.Anchor, mark.Offset) = _isMirrored ? (Vector2.UnitX, corner with { X = -corner.X }) : (Vector2.Zero, corner);
        mark.Add(new Image(icon) { CatchesInput = false });
        mark.ScaleTo(1, FadeSeconds).Ease(Easing.OutBack);
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        int bare = canvas.Save();
        if (alpha < 1)
        {
            using var faded = new SKPaint { Color = SKColors.White.WithAlpha((byte)(alpha * 255)) };
            canvas.SaveLayer(SKRect.Inflate(new SKRect(0, 0, size.X, size.Y), Overhang, Overhang), faded);
        }
        _painter.Draw(canvas, _place, Unit);
        canvas.RestoreToCount(bare);
    }

    protected override void OnSceneLoaded(Scene scene) => FadeUnlessAwaited();

    protected override void OnDestroy()
    {
        RevealTarget();
        _painter.Dispose();
        // Remove the layer with its last picture. Two flights can end in the same frame.
        if (Canvas.Children.Count == 1) Canvas.Parent?.Destroy();
    }

    private Node Canvas => Node.Parent!; // a flying print always has a parent

    /// <summary>The number of screen pixels per canvas unit.</summary>
    private float Unit => Canvas.ToWorld.M11;

    /// <summary>Creates the layer for a new flight and ends the current one.</summary>
    private static Node CreateLayer()
    {
        Current?.End();
        var layer = PersistentNode.Create("Flying print");
        layer.Order = DrawOrder;
        return PanelLayer.Canvas("Canvas", layer);
    }

    private static FlyingPrint Put(Node canvas, Picture picture, string level = "", SKRect? square = null) =>
        Last.Value = new Node("Print", canvas).Add(new FlyingPrint(level, picture, square));

    private FlyingPrint CreateBehind(Picture picture)
    {
        var other = new Node("Print", Canvas).Add(new FlyingPrint("", picture, null));
        other.Node.ToBack();
        return other;
    }

    /// <summary>Returns a place beside the screen, where the picture is not visible.</summary>
    private PrintPlace GetPlaceBeside(in PrintPlace place, bool isRight)
    {
        float width = place.Size.X * Unit;
        return place with { Middle = place.Middle with { X = isRight ? App.Current.Screen.Size.X + width : -width } };
    }

    private void Replace(Node print)
    {
        Show(PlaceOf(print));
        Node.Rotation = MathF.Atan(print.ToWorld.M12 / print.ToWorld.M11) * 180 / MathF.PI;
        HideTarget(print);
    }

    /// <summary>Hides a framed picture on the screen while this one replaces it or flies to it. The previously hidden one is shown again.</summary>
    private void HideTarget(Node? print)
    {
        if (_hiddenTarget.IsAlive()) _hiddenTarget.GetOrAdd<Group>().Alpha = 1;
        _hiddenTarget = print;
        if (print == null) return;
        print.GetOrAdd<Group>().Alpha = 0;
        _isMirrored = print.ToWorld.M11 < 0;
    }

    /// <summary>Leaves the hidden picture hidden, because its screen is being closed.</summary>
    private void KeepTargetHidden() => (_hiddenTarget, _onLanded) = (null, null);

    /// <summary>Shows the hidden picture again and calls the callback.</summary>
    private void RevealTarget()
    {
        HideTarget(null);
        var arrived = _onLanded;
        _onLanded = null;
        arrived?.Invoke();
    }

    /// <param name="isWaitedFor">Whether a click ends the flight early, because the player is waiting for it.</param>
    private void Fly(Func<PrintPlace?> to, double seconds, float tilt = 0, float arc = 0, Action? then = null, bool isWaitedFor = true)
    {
        _flight?.Stop();
        (_from, _progress, _wideFrom, _startRotation, _onLanded) = (_place, 0, 0, Node.Rotation, null);
        _flight = Run(Flying(to, seconds, tilt, arc, then, isWaitedFor));
    }

    private IEnumerator<Wait> Flying(Func<PrintPlace?> to, double seconds, float tilt, float arc, Action? then, bool isWaitedFor)
    {
        for (float passed = 0; _progress < 1;)
        {
            // At the end of the frame, the layout of the screens is complete.
            yield return Wait.EndOfFrame;
            if (to() is not { } aim)
            {
                Fade();
                yield break;
            }
            float step = Math.Min(App.Current.Clock.RealDelta, LongestStep);
            passed = isWaitedFor && App.Current.Input.HasTouchStarted ? float.PositiveInfinity : passed + Math.Max(0, step - _startDelay);
            _startDelay = Math.Max(0, _startDelay - step);
            _progress = passed < seconds ? Easing.OutCubic(passed / (float)seconds) : 1;
            float settled = Math.Min(1, _progress / Settled), bow = MathF.Sin(settled * MathF.PI);
            Show(PrintPlace.Lerp(_from, aim, _progress, settled, (_progress - _wideFrom) / (1 - _wideFrom)));
            Node.Rotation = settled < 1 ? _startRotation * (1 - settled) + tilt * bow : 0;
            Node.Offset += new Vector2(0, arc * bow);
        }
        then?.Invoke();
    }

    private void End()
    {
        if (!IsDestroyed) Node.Destroy();
    }

    private void Show(in PrintPlace place)
    {
        _place = place;
        (Node.Position, Node.Size) = (place.Middle, place.Size);
        Changed();
    }

    private PrintPlace PlaceOf(Node print)
    {
        // The picture on the screen may be rotated.
        var m = print.ToWorld;
        var size = print.Size * new Vector2(new Vector2(m.M11, m.M12).Length(), new Vector2(m.M21, m.M22).Length()) / Unit;
        var plate = print.Get<Plate>();
        float frame = print.Find("Picture") is { } inside ? (print.Width - inside.Width) / 2 : 0;
        var part = PrintPlace.IsSquare(size) ? _square ?? PrintPlace.Whole : PrintPlace.Whole;
        return new PrintPlace(print.ToScreen(print.Rect.Middle), size, frame, plate?.Radius ?? 0, plate?.Color ?? Tones.Of(Tone.Print), part);
    }
}
