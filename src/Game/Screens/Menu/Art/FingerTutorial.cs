namespace Twinsight.Game;

/// <summary>A hand that comes softly and then points again and again at what is to be pressed next.</summary>
public sealed class FingerTutorial : Component
{
    private const float Delay = 0.5f, GrowSeconds = 0.5f, PressSeconds = 0.6f, PressedScale = 0.9f;

    private readonly Group _group;

    private FingerTutorial(Group group) => _group = group;

    /// <summary>Puts the hand on something.</summary>
    /// <param name="tip">Where the fingertip is, from the middle of the target.</param>
    /// <param name="length">Of the hand with its sleeve.</param>
    /// <param name="tilt">To which side it points.</param>
    public static FingerTutorial Put(Node target, Vector2 tip, float length, float tilt = Drawings.HandTilt)
    {
        var hand = Drawings.PutHand(target, length, tilt);
        hand.Offset = tip;
        hand.Add(new LayoutItem { Ignored = true });
        return hand.Add(new FingerTutorial(hand.Add(new Group { CatchesInput = false })));
    }

    protected override void OnEnable()
    {
        (_group.Alpha, Node.Scale) = (0, Vector2.Zero);
        new Sequence(this).Interval(Delay)
            .Append(_group.AlphaTo(1, GrowSeconds).Ease(Easing.OutSine))
            .Join(Node.ScaleTo(1, GrowSeconds).Ease(Easing.OutSine))
            .Call(() => Node.ScaleTo(PressedScale, PressSeconds).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack));
    }
}
