namespace Twinsight.LiveOps;

/// <summary>A level on the path: locked, completed or current. Only the current level can be pressed.</summary>
public sealed class MapLevel : Component
{
    private const float PulseScale = 1.1666666f, PulseSeconds = 1.5f;

    private readonly Node _locked, _current, _done, _begun;
    private readonly RoundedProgressBar _progress;
    private readonly SimpleButton _button;
    private readonly BadgeController? _badge;

    private MapLevel(Node locked, Node current, Node done, Node begun, RoundedProgressBar progress, SimpleButton button, BadgeController? badge) =>
        (_locked, _current, _done, _begun, _progress, _button, _badge) = (locked, current, done, begun, progress, button, badge);

    public MapLevelStateType State { get; private set; }

    /// <summary>The distance from the centre of the current level to its lower end.</summary>
    internal static float CurrentLevelRadius => Measures.Of(64, phone: 52);

    /// <summary>The size of a locked or completed level with its ring.</summary>
    internal static float Size => Measures.Of(82, phone: 68);

    /// <param name="index">The index of the level; its label starts at 1.</param>
    /// <param name="medal">The medal that the level brings; null for none.</param>
    internal static MapLevel Put(Node parent, int index, MapVisualSettings look, Picture? medal, Action<int> onClick)
    {
        var node = new Node($"Level {index + 1}", parent);
        float size = Measures.Of(70, phone: 58), large = Measures.Of(92, phone: 76), ring = Measures.Of(6, phone: 5);
        var locked = new Node("Locked", node);
        var lid = PutRing(locked, size, ring);
        lid.Add(new Plate { Radius = Plate.Pill, Color = look.LockedColor, Lip = new Line(3, look.LockedEdgeColor) });
        PutIcon(lid, "lock", size * 0.45f, look.LockColor);
        var done = new Node("Done", node);
        var tick = Disc.Raised(PutRing(done, size, ring), size, ButtonColors.Teal, glows: false).Node;
        Pictures.Icon(tick, "check", size * 0.5f, Tone.White);

        var current = new Node("Current", node);
        var pulsing = new Node("Pulsing", current);
        pulsing.Add(new IdleMotion(time => pulsing.Scale = new Vector2(float.Lerp(1, PulseScale, IdleMotion.Wave(time, PulseSeconds)))));
        new Node("Halo", pulsing) { Size = new Vector2(large + 6 * ring) }
            .Add(new Plate { Radius = Plate.Pill, Color = SKColors.White.WithAlpha(64), CatchesInput = false });
        var begun = new Node("Begun", pulsing) { Size = new Vector2(large + 5.2f * ring) };
        begun.Add(new Plate { Radius = Plate.Pill, Color = SKColors.White });
        var progress = RoundedProgressBar.Put(begun, large + 4.6f * ring, Tone.Shade, hasValue: false);
        var body = PutRing(pulsing, large, ring);
        var (button, face) = Buttons.CreateEmpty(body, "Play", ButtonColors.Coral.In(LiveOpsColors.Button, ink: LiveOpsColors.ButtonText), new Vector2(large), 5);
        button.Button.IsMain = true;
        Labels.Line(face.Node, TypeStyle.H1.WithSize(large * 0.42f).In(Tone.White), index + 1);
        button.Subscribe(onClick, index);
        return node.Add(new MapLevel(locked, current, done, begun, progress, button, medal == null ? null : BadgeController.Put(node, medal)));
    }

    /// <param name="onAnimationDone">Called when the medal has disappeared, or immediately.</param>
    public void SetState(MapLevelStateType state, bool isAnimated = false, Action? onAnimationDone = null)
    {
        State = state;
        Node.Active = state != MapLevelStateType.Hidden;
        (_locked.Active, _current.Active, _done.Active) = (state == MapLevelStateType.Locked, state == MapLevelStateType.Current,
            state == MapLevelStateType.Done);
        _button.Interactable = state == MapLevelStateType.Current;
        if (isAnimated && state == MapLevelStateType.Done) _done.PunchScale(new Vector2(0.3f), 0.4, vibrations: 0).InRealTime();
        // The current level is larger than the others.
        _badge?.Node.Scale = new Vector2(state == MapLevelStateType.Current ? 1.2f : 1);
        _badge?.Node.Offset = BadgeController.DefaultOffset * (state == MapLevelStateType.Current ? 1.35f : 1);
        if (state == MapLevelStateType.Done && _badge != null) _badge.Hide(isAnimated, onAnimationDone);
        else onAnimationDone?.Invoke();
    }

    /// <summary>Shows the progress of the level on its ring; hides the ring at 0.</summary>
    public void SetProgress(float progress)
    {
        _begun.Active = progress > 0;
        _progress.ShowLevel(progress);
    }

    /// <summary>Adds an icon in a colour of the event.</summary>
    internal static void PutIcon(Node parent, string name, float size, SKColor color) =>
        new Node(name, parent) { Size = new Vector2(size) }.Add(new Image(Icons.Get(name)) { Fit = PictureFit.Inside, Color = color, CatchesInput = false });

    /// <summary>Adds the white ring around a level.</summary>
    private static Node PutRing(Node parent, float size, float width)
    {
        var ring = new Node("Ring", parent) { Size = new Vector2(size + 2 * width) };
        ring.Add(new Plate { Radius = Plate.Pill, Color = SKColors.White, Shadows = [new Shadow(0, 4, 10, SKColors.Black.WithAlpha(46))] });
        return new Node("Face", ring) { Size = new Vector2(size) };
    }
}

/// <summary>The state of a level on the map.</summary>
public enum MapLevelStateType { Hidden = 0, Locked = 1, Current = 2, Done = 3 }

/// <summary>The medal at a level, which flies away when the level is completed.</summary>
public sealed class BadgeController(Node medal) : Component
{
    private const float UpSeconds = 0.6f, UpDistance = 90, ScaleSeconds = 0.35f;

    private Sequence? _flight;

    /// <summary>The position of the medal, above the level and to its right.</summary>
    internal static Vector2 DefaultOffset => Measures.Of(new Vector2(38, 32), phone: new Vector2(32, 27));

    internal static BadgeController Put(Node level, Picture picture)
    {
        float size = Measures.Of(50, phone: 40);
        var node = new Node("Badge", level) { Offset = DefaultOffset };
        var medal = new Node("Medal", node) { Size = new Vector2(size) };
        medal.Add(new Image(picture) { Fit = PictureFit.Inside, CatchesInput = false });
        return node.Add(new BadgeController(medal));
    }

    public void Hide(bool isAnimated, Action? onDone)
    {
        _flight?.Complete();
        if (!isAnimated || !Node.Active)
        {
            Node.Active = false;
            onDone?.Invoke();
            return;
        }
        _flight = new Sequence(this);
        _flight.Append(medal.OffsetYTo(UpDistance, UpSeconds).Ease(Easing.InOutQuad));
        _flight.Join(medal.ScaleTo(1.7f, UpSeconds).Ease(Easing.OutBack));
        _flight.Append(medal.ScaleTo(0, ScaleSeconds).Ease(Easing.InOutQuad));
        _flight.InRealTime().OnEnd(() =>
        {
            (Node.Active, _flight) = (false, null);
            onDone?.Invoke();
        });
    }
}
