/*
 * Builds a figure from pictures and plain plates, and describes its gesture as one timed sequence.
 * Put creates the parts and hands them to the animator, which passes them on to its base class.
 * CreateEmotionTween then reads where the parts stand and inserts movements at fixed times: the
 * hand waves while the hat and face move, everything but the hat returns, and a second hand
 * picture takes over.
 */
namespace Twinsight.Game;

/// <summary>An animated figure that waves, lifts its hat and gives an OK sign.</summary>
public sealed class Emotion5Animator(Node hat, Node leftBrow, Node rightBrow, Node leftEye, Node rightEye, Node mouth, Node hand, Node okHand)
    : BaseEmotionAnimator(hat, leftBrow, rightBrow, leftEye, rightEye, mouth, hand, okHand)
{
    private const float BaseTweenTime = 0.25f, HandPositionOffset = 12, HandRotationOffset = 75, FinalHandRotationOffset = 4;
    private const float OkHandRotation = 15, OkHandPositionOffsetX = 12, OkHandPositionOffsetY = 6;
    private const float HatPositionOffset = 12, HatRotationOffset = 25, HatInsertTime = 0.5f, HatTimeDivisor = 1.5f, FaceElementsPositionOffset = 5;

    /// <summary>Creates the figure, 200 units wide and high.</summary>
    public static Emotion5Animator Put(Node parent)
    {
        var figure = new Node("Emotion 5", parent) { Size = new Vector2(200) };
        Pictures.Icon(figure, "figure-face", 190);
        var leftBrow = PutPlate(figure, -28, 34, 26, 7);
        var rightBrow = PutPlate(figure, 28, 34, 26, 7);
        var leftEye = PutPlate(figure, -28, 12, 14, 20);
        var rightEye = PutPlate(figure, 28, 12, 14, 20);
        var mouth = PutPicture(figure, "figure-mouth", 0, -26, 58);
        var hat = PutPicture(figure, "figure-hat", 0, 74, 120);
        var hand = PutPicture(figure, "figure-hand", 84, -40, 84);
        var okHand = PutPicture(figure, "figure-hand-ok", 84, -40, 84);
        // Both hands share one place and size, so only one may be visible at a time; the waving
        // hand comes first.
        okHand.Active = false;
        return figure.Add(new Emotion5Animator(hat, leftBrow, rightBrow, leftEye, rightEye, mouth, hand, okHand));
    }

    /// <summary>
    /// Targets are computed from the offsets and angles at the time of this call, not when the
    /// sequence plays. Call it while the parts are at rest, or displaced values become the new
    /// starting point.
    /// </summary>
    public override Sequence CreateEmotionTween()
    {
        (okHand.Active, hand.Active) = (false, true);
        var (handPlace, handAngle) = (hand.Offset, hand.Rotation);
        float brow = leftBrow.Offset.Y, eye = leftEye.Offset.Y, lips = mouth.Offset.Y;
        // The hat starts at 0.25 * 0.5 = 0.125 s and takes 0.25 / 1.5, about 0.167 s, so it stops
        // at about 0.29 s.
        const float hatStart = BaseTweenTime * HatInsertTime, hatTime = BaseTweenTime / HatTimeDivisor;

        var emotion = new Sequence(this);
        emotion.Insert(0, hand.RotationTo(handAngle + HandRotationOffset, BaseTweenTime));
        emotion.Insert(0, hand.OffsetTo(handPlace + new Vector2(HandPositionOffset), BaseTweenTime));
        // No later step brings the hat back: it ends turned by 25 and shifted by 12.
        emotion.Insert(hatStart, hat.RotationTo(hat.Rotation - HatRotationOffset, hatTime));
        emotion.Insert(hatStart, hat.OffsetXTo(hat.Offset.X + HatPositionOffset, hatTime));
        MoveFace(hatStart, -FaceElementsPositionOffset);

        // The return starts at 0.125 + 0.25 = 0.375 s and ends at 0.625 s; the OK sign then runs
        // until 0.875 s.
        const float back = hatStart + BaseTweenTime, end = back + BaseTweenTime;
        emotion.Insert(back, hand.RotationTo(handAngle - FinalHandRotationOffset, BaseTweenTime));
        emotion.Insert(back, hand.OffsetTo(handPlace, BaseTweenTime));
        MoveFace(back, 0);
        // The swap waits until the hand is back in its place, where Put also set the OK hand, so
        // the change of picture doesn't jump.
        emotion.Call(end, () => (hand.Active, okHand.Active) = (false, true));
        emotion.Insert(end, okHand.RotationTo(OkHandRotation, BaseTweenTime));
        emotion.Insert(end, okHand.OffsetTo(okHand.Offset - new Vector2(OkHandPositionOffsetX, OkHandPositionOffsetY), BaseTweenTime));
        return emotion;

        // The shift counts from the captured resting height, not from the current one, so 0 means
        // back to rest. The right brow and eye use the left ones' heights, so each pair must be
        // level.
        void MoveFace(float at, float by)
        {
            foreach (var (part, height) in (ReadOnlySpan<(Node, float)>)[(leftBrow, brow), (rightBrow, brow), (leftEye, eye), (rightEye, eye), (mouth, lips)])
                emotion.Insert(at, part.OffsetYTo(height + by, BaseTweenTime));
        }
    }

    private static Node PutPlate(Node figure, float x, float y, float width, float height)
    {
        var node = new Node("Part", figure) { Offset = new Vector2(x, y), Size = new Vector2(width, height) };
        node.Add(new Plate { Radius = Plate.Pill, Color = Tones.DarkInk });
        return node;
    }

    private static Node PutPicture(Node figure, string name, float x, float y, float size)
    {
        var node = Pictures.Icon(figure, name, size).Node;
        node.Offset = new Vector2(x, y);
        return node;
    }
}
