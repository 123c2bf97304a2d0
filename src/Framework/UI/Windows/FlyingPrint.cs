namespace Twinsight.Framework.UI.Screens;

/// <summary>
/// A level's print on its way from screen to screen: out of its cell into the level, from there to the page after the win, and home again.
/// </summary>
/// <remarks>
/// It lies over the windows while they change. One screen lets it rise, the next one lets it land on a print of its own, wherever
/// that is by then. Where nobody awaits it, it fades.
/// </remarks>
public sealed class FlyingPrint : Graphic
{
    // Over the game's windows, under the device's pages.
    internal const int Above = 900;

    private const double FadeSeconds = 0.25, AppearSeconds = 0.15;
    private const float Tilt = 2.5f;

    // On the last part of its way it lies straight and has its size: to glide costs least.
    private const float Settled = 0.9f;

    // Nothing moves while a scene is built, and nothing is to jump after that.
    private const float LongestStep = 1 / 30f;

    private static readonly PerApp<FlyingPrint> Last = new();

    private readonly Scene _scene = App.Current.Scenes.Active;
    private readonly PrintPainter _painter;
    private SKRect? _square;
    private PrintPlace _from, _place;
    private float _way, _wideFrom, _early, _lean;
    private double _appeared;
    private Node? _covered;
    private bool _isMirrored;
    private Routine? _flight, _patience;
    private Action? _arrived;

    private FlyingPrint(string level, Picture picture, SKRect? square) =>
        (Level, _painter, _square, CatchesInput) = (level, new PrintPainter(PrintPainter.Copy(picture)), square, false);

    /// <summary>The one that rose last, until it has landed or begins to fade.</summary>
    public static FlyingPrint? Current => Last.Value;

    /// <summary>The address of the level in whose cell it is at home; empty when it does not go there.</summary>
    public string Level { get; }

    /// <summary>Whether it comes from another scene than this one.</summary>
    public bool IsFromElsewhere => App.Current.Scenes.Active != _scene;

    /// <summary>Whether somebody gets ready to take it in.</summary>
    public bool IsAwaited { private get; set; }

    protected override float Overhang => PrintPainter.Overhang;

    /// <summary>Takes a print off its screen, where its place stays empty.</summary>
    /// <param name="picture">What it shows; it is copied.</param>
    /// <param name="square">The part of it that stands for the level in menus, from (0, 0) to (1, 1) and y downwards; null when nobody knows.</param>
    public static FlyingPrint Rise(Node print, Picture picture, string level = "", SKRect? square = null)
    {
        var flying = Put(PutLayer(), picture, level, square);
        flying.TakePlaceOf(print);
        return flying;
    }

    /// <summary>The screen to which it is on its way is left already: from where it is now, it can go elsewhere. One that goes along with it fades.</summary>
    /// <inheritdoc cref="Rise"/>
    public void TurnBack(Picture picture, string level, SKRect? square)
    {
        var coming = Canvas.AllBelow<FlyingPrint>();
        var back = Put(Canvas, picture, level, square);
        back.Show(_place with { Part = PrintPlace.Whole });
        (back.Node.Rotation, back._isMirrored) = (Node.Rotation, _isMirrored);
        foreach (var print in coming)
        {
            print.GiveUpPlace();
            if (print != this) print.Fade();
        }
        Node.DestroyNow();
    }

    /// <summary>Lets the print of a level that no screen had a picture of appear in the middle.</summary>
    /// <param name="picture">What it shows; it is copied.</param>
    public static void Appear(Picture picture)
    {
        var print = Put(PutLayer(), picture);
        print.Show(PrintPlace.InMiddle(LevelFit.In(print.Canvas.Size).Size));
        var all = print.Canvas.Need<Group>();
        all.Alpha = 0;
        all.AlphaTo(1, AppearSeconds).InRealTime();
        print._appeared = App.Current.Clock.RealNow + AppearSeconds;
    }

    /// <summary>Lets the print of the next level come into the middle of the screen, from the side to which this one does not leave.</summary>
    /// <param name="picture">What it shows; it is copied.</param>
    public void LetFollow(Picture picture, double seconds)
    {
        var next = Put(PutLayer(), picture);
        next.Show(next.Beside(PrintPlace.InMiddle(LevelFit.In(next.Canvas.Size).Size), isRight: !_isMirrored));
        next.ToMiddle(seconds);
    }

    /// <summary>Shows all of the picture of which only the menus' square was there.</summary>
    /// <param name="whole">It belongs to the print from now on.</param>
    /// <param name="square">Where in it the square is.</param>
    public void Widen(Texture whole, SKRect? square)
    {
        if (IsDead)
        {
            whole.Dispose();
            return;
        }
        // What was seen stays in its place.
        var part = square is { } known ? PrintPlace.PartOf(known, _painter.Inside(_place)) : _painter.HasSquare ? PrintPlace.Whole : _place.Part;
        (_painter.Picture, _square, _wideFrom) = (whole, square, _way);
        _from = _from with { Part = part };
        Show(_place with { Part = part });
        // It is there before its picture.
        if (_way == 1) ToMiddle(FadeSeconds);
    }

    /// <summary>Goes to the middle of the screen, as large as a level's prints are.</summary>
    public void ToMiddle(double seconds) => Fly(() => PrintPlace.InMiddle(LevelFit.In(Canvas.Size).Size), seconds, isWaitedFor: false);

    /// <summary>Takes a second print off the screen, and becomes one with it in the middle.</summary>
    public void Join(Node other, Picture picture, double seconds, Action then)
    {
        var (size, second) = (_place.Size, PutBehind(picture));
        second.TakePlaceOf(other);
        second.Fly(() => PrintPlace.InMiddle(size), seconds, then: second.End);
        Fly(() => PrintPlace.InMiddle(size), seconds, then: then);
    }

    /// <summary>Becomes a level's two prints, which lie down in their places.</summary>
    /// <param name="square">The part of the pictures that stands for the level in menus.</param>
    /// <returns>The seconds until they lie there.</returns>
    public double Split(Node first, Picture firstPicture, Node second, Picture secondPicture, SKRect? square, double seconds)
    {
        // Of a level that had to be fetched, only the square was seen so far.
        Widen(PrintPainter.Copy(firstPicture), _painter.HasSquare ? square : null);
        var other = PutBehind(secondPicture);
        other.Show(_place);
        Land(first, seconds, tilt: Tilt);
        other.Land(second, seconds, tilt: -Tilt);
        // As long as one shines through the other they lie there as one.
        _early = other._early = (float)Math.Max(0, _appeared - App.Current.Clock.RealNow);
        return _early + seconds;
    }

    /// <summary>Goes to where a print is by then, and gives way to it.</summary>
    /// <param name="isStill">Whether that is still the same one; where a list has put another one into its place, this one fades.</param>
    /// <param name="tilt">How far it leans to the left on its way.</param>
    /// <param name="arc">How far above the straight way it flies, in units.</param>
    /// <param name="then">Called when it has landed, or will not.</param>
    public void Land(Node print, double seconds, Func<bool>? isStill = null, float tilt = 0, float arc = 0, Action? then = null)
    {
        IsAwaited = true;
        Cover(print);
        Fly(() => print is { IsDead: false, ActiveInTree: true } && isStill?.Invoke() != false ? PlaceOf(print) : null, seconds, tilt, arc, End);
        _arrived = then;
    }

    /// <summary>A screen is there, or a start has come to nothing: who wants the print says so within a moment.</summary>
    /// <param name="patience">More seconds, where another scene may be on its way.</param>
    public void FadeUnlessAwaited(double patience = 0)
    {
        // Who asks last knows best how long that may take.
        _patience?.Stop();
        if (Last.Value == this) _patience = Run(Waiting());

        IEnumerator<Wait> Waiting()
        {
            yield return Wait.RealSeconds(patience);
            yield return Wait.Frames(3);
            if (!IsAwaited && Last.Value == this) Fade();
        }
    }

    /// <summary>Leaves the screen on the left, or on the right where that is read first. Its place stays empty.</summary>
    public void Leave(double seconds)
    {
        if (Last.Value == this) Last.Value = null;
        GiveUpPlace();
        var away = Beside(_place, isRight: _isMirrored);
        Fly(() => away, seconds, then: End, isWaitedFor: false);
    }

    /// <summary>Fades where it is, and its place on the screen is filled again.</summary>
    public void Fade(double seconds = FadeSeconds)
    {
        if (Last.Value == this) Last.Value = null;
        _flight?.Stop();
        Arrive();
        Node.Need<Group>().AlphaTo(0, seconds).InRealTime().OnEnd(End);
    }

    /// <summary>Puts an icon on the lower corner at which it will stand in the cell.</summary>
    public void Carry(Picture? icon, float size, Vector2 corner)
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
        Arrive();
        _painter.Dispose();
        // The last one takes its layer along; two may end in the same frame.
        if (Canvas.Children.Count == 1) Canvas.Parent?.Destroy();
    }

    private Node Canvas => Node.Parent!; // it is never without one

    /// <summary>Pixels of the screen for each unit.</summary>
    private float Unit => Canvas.ToWorld.M11;

    /// <summary>Makes room for one, which takes the place of any other.</summary>
    private static Node PutLayer()
    {
        Current?.End();
        var layer = LastingNode.Create("Flying print");
        layer.Order = Above;
        return PanelLayer.Canvas("Canvas", layer);
    }

    private static FlyingPrint Put(Node canvas, Picture picture, string level = "", SKRect? square = null) =>
        Last.Value = new Node("Print", canvas).Add(new FlyingPrint(level, picture, square));

    private FlyingPrint PutBehind(Picture picture)
    {
        var other = new Node("Print", Canvas).Add(new FlyingPrint("", picture, null));
        other.Node.ToBack();
        return other;
    }

    /// <summary>Where nothing of it is seen any more.</summary>
    private PrintPlace Beside(in PrintPlace place, bool isRight)
    {
        float width = place.Size.X * Unit;
        return place with { Middle = place.Middle with { X = isRight ? App.Current.Screen.Size.X + width : -width } };
    }

    private void TakePlaceOf(Node print)
    {
        Show(PlaceOf(print));
        Node.Rotation = MathF.Atan(print.ToWorld.M12 / print.ToWorld.M11) * 180 / MathF.PI;
        Cover(print);
    }

    /// <summary>Leaves a print's own place empty as long as this one takes it, or is on the way there.</summary>
    private void Cover(Node? print)
    {
        if (_covered.IsAlive()) _covered.Need<Group>().Alpha = 1;
        _covered = print;
        if (print == null) return;
        print.Need<Group>().Alpha = 0;
        _isMirrored = print.ToWorld.M11 < 0;
    }

    /// <summary>Nobody fills its place on the screen again, which is being left.</summary>
    private void GiveUpPlace() => (_covered, _arrived) = (null, null);

    /// <summary>The place on the screen is filled again.</summary>
    private void Arrive()
    {
        Cover(null);
        var arrived = _arrived;
        _arrived = null;
        arrived?.Invoke();
    }

    /// <param name="isWaitedFor">Whether a player who clicks ahead is there sooner when it hurries.</param>
    private void Fly(Func<PrintPlace?> to, double seconds, float tilt = 0, float arc = 0, Action? then = null, bool isWaitedFor = true)
    {
        _flight?.Stop();
        (_from, _way, _wideFrom, _lean, _arrived) = (_place, 0, 0, Node.Rotation, null);
        _flight = Run(Flying(to, seconds, tilt, arc, then, isWaitedFor));
    }

    private IEnumerator<Wait> Flying(Func<PrintPlace?> to, double seconds, float tilt, float arc, Action? then, bool isWaitedFor)
    {
        for (float passed = 0; _way < 1;)
        {
            // By then the screens have arranged their parts.
            yield return Wait.EndOfFrame;
            if (to() is not { } aim)
            {
                Fade();
                yield break;
            }
            float step = Math.Min(App.Current.Clock.RealDelta, LongestStep);
            passed = isWaitedFor && App.Current.Input.WentDown ? float.PositiveInfinity : passed + Math.Max(0, step - _early);
            _early = Math.Max(0, _early - step);
            _way = passed < seconds ? Easing.OutCubic(passed / (float)seconds) : 1;
            float settled = Math.Min(1, _way / Settled), bow = MathF.Sin(settled * MathF.PI);
            Show(PrintPlace.Between(_from, aim, _way, settled, (_way - _wideFrom) / (1 - _wideFrom)));
            Node.Rotation = settled < 1 ? _lean * (1 - settled) + tilt * bow : 0;
            Node.Offset += new Vector2(0, arc * bow);
        }
        then?.Invoke();
    }

    private void End()
    {
        if (!IsDead) Node.Destroy();
    }

    private void Show(in PrintPlace place)
    {
        _place = place;
        (Node.Position, Node.Size) = (place.Middle, place.Size);
        Changed();
    }

    private PrintPlace PlaceOf(Node print)
    {
        // It may lie there tilted.
        var m = print.ToWorld;
        var size = print.Size * new Vector2(new Vector2(m.M11, m.M12).Length(), new Vector2(m.M21, m.M22).Length()) / Unit;
        var plate = print.Get<Plate>();
        float frame = print.Find("Picture") is { } inside ? (print.Width - inside.Width) / 2 : 0;
        var part = PrintPlace.IsSquare(size) ? _square ?? PrintPlace.Whole : PrintPlace.Whole;
        return new PrintPlace(print.ToScreen(print.Rect.Middle), size, frame, plate?.Radius ?? 0, plate?.Color ?? Tones.Of(Tone.Print), part);
    }
}
