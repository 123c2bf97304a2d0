namespace Twinsight.Slots;

/// <summary>The lever at the side of the machine. It is pulled down quickly, held for a moment, and moved back by a spring.</summary>
public sealed class SlotsMachineLever : Component, IDragListener
{
    private const float DurationStart = 0.1f, DurationWait = 0.7f, DurationFinish = 0.3f, SoundStopDelay = 0.8f;

    // At rest and pulled, seen from the front: the ball comes closer, and the stick points at the viewer.
    private static readonly (Vector2 Place, Vector2 Size)
        BallStart = (new(373.5f, -73), new(42)), BallEnd = (new(373.5f, -228), new(50)),
        StickStart = (new(373.5f, -150), new(11, 124)), StickEnd = (new(373.5f, -212), new(14, 26));

    private readonly Node _ball, _stick;
    private Sequence? _animation;
    private Tween? _sound;

    private SlotsMachineLever(Node ball, Node stick, Button button) => (_ball, _stick, Button) = (ball, stick, button);

    /// <summary>The button over the lever. Players can click it or drag it down.</summary>
    public Button Button { get; }

    internal static SlotsMachineLever Put(Node machine)
    {
        var node = new Node("Lever", machine).Stretch();
        var stick = new Node("Stick", node) { Anchor = new Vector2(0, 1) };
        stick.Add(new Plate { Radius = Plate.Pill, Fill = new Gradient(new(0xFF, 0xE9, 0xC4), new(0xD9, 0xA6, 0x5C), Angle: 90) });
        var ball = new Node("Ball", node) { Anchor = new Vector2(0, 1) };
        ball.Add(new Plate
        {
            Radius = Plate.Pill,
            Fill = new Gradient(new(0xFF, 0x7C, 0x5C), new(0xF5, 0x5B, 0x3A)),
            Lip = new Line(3, new(0xC9, 0x3C, 0x21))
        });
        var shine = new Node("Shine", ball) { AnchorMin = new Vector2(0.18f, 0.53f), AnchorMax = new Vector2(0.47f, 0.81f) };
        shine.Add(new Plate { Radius = Plate.Pill, Color = new(0xFF, 0xB9, 0xA2), CatchesInput = false });
        var grip = new Node("Grip", node).At(350, 44, 48, 208);
        grip.Add(new InputCatcher());
        var lever = node.Add(new SlotsMachineLever(ball, stick, grip.Add(new Button { Target = ball.Get<Plate>(), Colors = ControlColors.Unchanged })));
        lever.SetStartParams();
        return lever;
    }

    /// <summary>Plays the animation of the lever. If it is already running, it starts again.</summary>
    public void PlayLever()
    {
        StopLever();
        SlotsSoundController.StartLever();
        _animation = new Sequence(this);
        _animation.InRealTime();
        Move(BallEnd, StickEnd, DurationStart);
        _animation.Interval(DurationWait);
        Move(BallStart, StickStart, DurationFinish);
        _sound = Tween.Call(SoundStopDelay, SlotsSoundController.StopLever, this).InRealTime();

        void Move((Vector2 Place, Vector2 Size) ball, (Vector2 Place, Vector2 Size) stick, float seconds) => _animation
            .Append(_ball.OffsetTo(ball.Place, seconds).Ease(SlotsMachineColumn.SpinEase))
            .Join(_ball.SizeTo(ball.Size, seconds).Ease(SlotsMachineColumn.SpinEase))
            .Join(_stick.OffsetTo(stick.Place, seconds).Ease(SlotsMachineColumn.SpinEase))
            .Join(_stick.SizeTo(stick.Size, seconds).Ease(SlotsMachineColumn.SpinEase));
    }

    /// <summary>Moves the lever back without an animation.</summary>
    public void StopLever()
    {
        _animation?.Stop();
        _sound?.Stop();
        SetStartParams();
    }

    void IDragListener.OnDragBegin(Pointer pointer)
    {
        if (pointer.Position.Y < pointer.PressPosition.Y) Button.Press();
    }

    void IDragListener.OnDrag(Pointer pointer) { }

    void IDragListener.OnDragEnd(Pointer pointer) { }

    private void SetStartParams() =>
        (_ball.Offset, _ball.Size, _stick.Offset, _stick.Size) = (BallStart.Place, BallStart.Size, StickStart.Place, StickStart.Size);
}
