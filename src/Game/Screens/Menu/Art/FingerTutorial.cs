namespace Twinsight.Game;

/// <summary>A hand that fades in and taps at the next button to press, a few times at first and again after any input.</summary>
public sealed class FingerTutorial : Component
{
    private const float Delay = 0.5f, GrowSeconds = 0.5f;

    private readonly Group _group;
    private readonly AttentionPulse _press;

    private FingerTutorial(Group group, AttentionPulse press) => (_group, _press) = (group, press);

    /// <summary>Adds a hand that points at a node.</summary>
    /// <param name="tip">The position of the fingertip, from the middle of the target.</param>
    /// <param name="length">The length of the hand, including the sleeve.</param>
    /// <param name="tilt">The rotation of the hand, in degrees.</param>
    public static FingerTutorial Put(Node target, Vector2 tip, float length, float tilt = Drawings.HandTilt)
    {
        var hand = Drawings.PutHand(target, length, tilt);
        hand.Offset = tip;
        hand.Add(new LayoutItem { Ignored = true });
        return hand.Add(new FingerTutorial(hand.Add(new Group { CatchesInput = false }),
            hand.Add(new AttentionPulse { Size = 0.9f, Seconds = 0.6f, Repetitions = 6, Enabled = false })));
    }

    protected override void OnEnable()
    {
        (_group.Alpha, Node.Scale) = (0, Vector2.Zero);
        new Sequence(this).Interval(Delay)
            .Append(_group.AlphaTo(1, GrowSeconds).Ease(Easing.OutSine))
            .Join(Node.ScaleTo(1, GrowSeconds).Ease(Easing.OutSine))
            .Call(() => _press.Enabled = true);
    }

    protected override void OnDisable() => _press.Enabled = false;
}
