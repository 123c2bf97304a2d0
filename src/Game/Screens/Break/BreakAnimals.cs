/*
 * Builds the animals of a break out of drawn parts and describes the movement of each as one
 * sequence. A function from the list puts a disc, the animal's drawing and its moving parts under
 * a node, and adds the animator to the drawing's node. CreateEmotionTween then takes the pose of
 * that moment as the rest and builds steps that lead away from it and back, so it has to be called
 * while the parts are at rest. GameScreenInterAnimation keeps one animator per index, saves its
 * state before it asks for the sequence, and restores it once the picture has shrunk away.
 */
namespace Twinsight.Game;

/// <summary>The animals shown during a break. Each one stands in a disc and plays a short animation.</summary>
public static class BreakAnimals
{
    /// <summary>
    /// The diameter, from which the mask's outline and the ring in BreakPicture are computed too.
    /// The scales of the drawings are set apart from it.
    /// </summary>
    public const float DiscSize = 340;

    /// <summary>
    /// Bounds the saved index in GameScreenInterAnimation: with 4 animals, 3 is the last valid
    /// index and 4 becomes 0, so the animals go round.
    /// </summary>
    public static int Count => All.Length;

    /// <summary>The functions that create the animals, in the order of appearance. Each puts its animal on the middle of a node.</summary>
    internal static readonly Func<Node, BaseEmotionAnimator>[] All = [Emotion2Animator.Put, Emotion3Animator.Put, Emotion4Animator.Put, KoalaAnimator.Put];

    /// <summary>Adds a disc with an animal, which is clipped by the lower half of the disc but not by the upper half.</summary>
    /// <param name="y">How far the middle of the drawing lies above the middle of the disc.</param>
    /// <returns>The node of the animal. Its moving parts are placed in units of the drawing, from its middle.</returns>
    internal static Node PutAnimal(Node parent, string name, float scale, float y, SKColor top, SKColor bottom)
    {
        var disc = new Node(name, parent) { Size = new Vector2(DiscSize) };
        disc.Add(new Plate { Radius = Plate.Pill, Fill = new Gradient(top, bottom), CatchesInput = false });
        disc.Add(new LowerDiscMask());
        // The animator is later added to the node of this drawing. GameScreenInterAnimation shows
        // and hides an animal by switching the parent of the animator's node, so that parent has
        // to be the disc.
        var animal = Drawings.Put(disc, "break/" + name);
        (animal.Scale, animal.Offset) = (new Vector2(scale), new Vector2(0, y));
        return animal;
    }

    /// <summary>
    /// The part is a child of the drawing, so its place is scaled along with it. The fox's brow at
    /// 66 comes to lie 66 * 2.136 + 3, about 144, above the middle of the disc, whose radius is
    /// 170.
    /// </summary>
    internal static Node PutPart(Node animal, string name, float x, float y)
    {
        var part = Drawings.Put(animal, "break/" + name);
        part.Offset = new Vector2(x, y);
        return part;
    }

    /// <summary>Clips to the disc below its middle, and doesn't clip above.</summary>
    private sealed class LowerDiscMask : Mask
    {
        /// <summary>
        /// How far the free area reaches beyond the disc to the left, to the right and above. What
        /// stands out further is clipped.
        /// </summary>
        private const float Beside = 300;

        /// <summary>
        /// Built once, as the size of the disc is constant, and disposed of with the component
        /// because a path holds native memory.
        /// </summary>
        private readonly SKPath _shape = Outline();

        protected override void Clip(SKCanvas canvas, Vector2 size) => canvas.ClipPath(_shape, antialias: true);

        protected override void OnDestroy()
        {
            _shape.Dispose();
            base.OnDestroy();
        }

        private static SKPath Outline()
        {
            using var path = new SKPathBuilder();
            // On the canvas y grows downwards, so this rectangle from -300 to 170 is the free
            // upper half, and the circle adds the lower one. Both run clockwise by default, so
            // their overlap still counts as inside.
            path.AddRect(new SKRect(-Beside, -Beside, DiscSize + Beside, DiscSize / 2));
            path.AddCircle(DiscSize / 2, DiscSize / 2, DiscSize / 2);
            return path.Detach();
        }
    }
}

/// <summary>A fox with a cup of tea: it blinks, and lifts its brows.</summary>
public sealed class Emotion2Animator(Node leftBrow, Node rightBrow, Node leftEye, Node rightEye) : BaseEmotionAnimator(leftBrow, rightBrow, leftEye, rightEye)
{
    private const float StepTime = 0.25f, BrowOffset = 3, LowBrowOffset = 5;

    public static Emotion2Animator Put(Node parent)
    {
        var fox = BreakAnimals.PutAnimal(parent, "fox", 2.136f, 3, new(0xFF, 0xE2, 0xB0), new(0xFF, 0xC9, 0x8A));
        Node left = BreakAnimals.PutPart(fox, "fox-brow", -21.5f, 66), right = BreakAnimals.PutPart(fox, "fox-brow", 21.5f, 66);
        // Both brows use the same drawing; the negative width mirrors this one.
        right.Scale = new Vector2(-1, 1);
        return fox.Add(new Emotion2Animator(left, right, BreakAnimals.PutPart(fox, "fox-eye", -21, 50), BreakAnimals.PutPart(fox, "fox-eye", 21, 50)));
    }

    /// <summary>
    /// Five steps of 0.25 s: the brows sink while both eyes close, return, and rise; then the right
    /// eye winks under its lowered brow, and all comes back to rest.
    /// </summary>
    public override Sequence CreateEmotionTween()
    {
        // Each step aims at heights counted from these two, not from the step before, so changing
        // one step doesn't shift the next.
        float left = leftBrow.Offset.Y, right = rightBrow.Offset.Y;
        var emotion = new Sequence(this);
        Step(left - BrowOffset, right - BrowOffset, 0, 0);
        Step(left, right, 1, 1);
        Step(left + BrowOffset, right + BrowOffset, 1, 1);
        Step(left, right - LowBrowOffset, 1, 0);
        Step(left, right, 1, 1);
        return emotion;

        // The appended tween sets where the step begins, and the joined ones run beside it. An eye
        // closes by losing its height and keeps its width.
        void Step(float leftHeight, float rightHeight, float leftOpen, float rightOpen)
        {
            emotion.Append(leftBrow.OffsetYTo(leftHeight, StepTime)).Join(rightBrow.OffsetYTo(rightHeight, StepTime));
            emotion.Join(leftEye.ScaleTo(new Vector2(1, leftOpen), StepTime)).Join(rightEye.ScaleTo(new Vector2(1, rightOpen), StepTime));
        }
    }
}

/// <summary>A badger that lifts its glasses and winks.</summary>
public sealed class Emotion3Animator(Node mouth, Node eye, Node glasses, Node hand) : BaseEmotionAnimator(mouth, eye, glasses, hand)
{
    private const float StepTime = 0.25f, GlassesTime = StepTime / 2;

    public static Emotion3Animator Put(Node parent)
    {
        var badger = BreakAnimals.PutAnimal(parent, "badger", 2.11f, 4, new(0xCD, 0xEF, 0xE8), new(0x93, 0xD8, 0xCB));
        return badger.Add(new Emotion3Animator(BreakAnimals.PutPart(badger, "badger-mouth", 0, 18), BreakAnimals.PutPart(badger, "badger-eye", 23, 49),
            BreakAnimals.PutPart(badger, "badger-glasses", 0, 48), BreakAnimals.PutPart(badger, "badger-hand", -40, -7)));
    }

    public override Sequence CreateEmotionTween()
    {
        // The pose at rest, to which the last steps return.
        var (handPlace, handAngle, mouthX, mouthAngle) = (hand.Offset, hand.Rotation, mouth.Offset.X, mouth.Rotation);
        var (glassesY, glassesAngle) = (glasses.Offset.Y, glasses.Rotation);
        var emotion = new Sequence(this);
        emotion.Append(hand.RotationTo(handAngle - 4, StepTime)).Join(hand.OffsetTo(handPlace + new Vector2(-2, -4), StepTime));
        emotion.Append(hand.RotationTo(handAngle + 45, StepTime)).Join(hand.OffsetTo(handPlace + new Vector2(5, 4), StepTime));
        // Placed by time, not appended: 0.25 + 0.125 = 0.375 s is the middle of the hand's second
        // step, and both end at 0.5 s. The glasses thus follow the hand without delaying the wink.
        emotion.Insert(StepTime + GlassesTime, glasses.OffsetYTo(glassesY + 3, GlassesTime)).Join(glasses.RotationTo(glassesAngle + 22, GlassesTime));
        emotion.Append(Wink(0)).Join(mouth.OffsetXTo(mouthX + 6, StepTime)).Join(mouth.RotationTo(mouthAngle + 16, StepTime));
        emotion.Append(Wink(1)).Join(mouth.OffsetXTo(mouthX, StepTime)).Join(mouth.RotationTo(mouthAngle, StepTime));
        emotion.Append(hand.RotationTo(handAngle, StepTime)).Join(hand.OffsetTo(handPlace, StepTime));
        return emotion.Join(glasses.OffsetYTo(glassesY, StepTime)).Join(glasses.RotationTo(glassesAngle, StepTime));

        Tween Wink(float open) => eye.ScaleTo(new Vector2(1, open), StepTime);
    }
}

/// <summary>A mole at a table that swings its fork and spoon.</summary>
public sealed class Emotion4Animator(Node leftEye, Node rightEye, Node mouth, Node leftHand, Node rightHand)
    : BaseEmotionAnimator(leftEye, rightEye, mouth, leftHand, rightHand)
{
    private const float StepTime = 0.55f, PauseTime = 0.1f, HandRotation = -35, EyesOffset = 7, MouthScale = 1.4f;

    public static Emotion4Animator Put(Node parent)
    {
        var mole = BreakAnimals.PutAnimal(parent, "mole", 2.695f, -32, new(0xE4, 0xDB, 0xFF), new(0xBB, 0xA6, 0xF5));
        Node left = BreakAnimals.PutPart(mole, "mole-left-eye", -15, 60), right = BreakAnimals.PutPart(mole, "mole-right-eye", 15, 60);
        // On a mirrored node, so that both hands turn towards the mouth.
        var mirrored = new Node("Mirrored", mole) { Scale = new Vector2(-1, 1) };
        // The mirrored parent turns -48 into a place 48 to the right, opposite the fork.
        var spoon = BreakAnimals.PutPart(mirrored, "mole-spoon", -48, -2);
        return mole.Add(
            new Emotion4Animator(left, right, BreakAnimals.PutPart(mole, "mole-mouth", 0, 35), BreakAnimals.PutPart(mole, "mole-fork", -48, -2), spoon));
    }

    public override Sequence CreateEmotionTween()
    {
        // One height serves both eyes, because Put places both at 60.
        float eyes = leftEye.Offset.Y, left = leftHand.Rotation, right = rightHand.Rotation;
        var emotion = new Sequence(this);
        // Up for 0.55 s, held for 0.1 s, back for 0.55 s. In the second call, zero turn and lift
        // lead back to the starting values, while the mouth's scale is absolute and rests at 1.
        Step(HandRotation, EyesOffset, MouthScale);
        emotion.Interval(PauseTime);
        Step(0, 0, 1);
        // Eases the sequence as a whole, on top of the easing of each tween.
        emotion.Ease(Easing.OutSine);
        return emotion;

        void Step(float turn, float up, float open)
        {
            emotion.Append(leftHand.RotationTo(left + turn, StepTime).Ease(Easing.OutSine))
                .Join(rightHand.RotationTo(right + turn, StepTime).Ease(Easing.OutSine));
            emotion.Join(leftEye.OffsetYTo(eyes + up, StepTime).Ease(Easing.OutSine)).Join(rightEye.OffsetYTo(eyes + up, StepTime).Ease(Easing.OutSine));
            emotion.Join(mouth.ScaleTo(open, StepTime).Ease(Easing.OutSine));
        }
    }
}

/// <summary>A koala that brushes its teeth.</summary>
public sealed class KoalaAnimator(Node leftEye, Node rightEye, Node hand) : BaseEmotionAnimator(leftEye, rightEye, hand)
{
    /// <summary>
    /// EyesOpen is no time like its neighbour, but the share of their height that the eyes keep
    /// while brushing.
    /// </summary>
    private const float StrokeTime = 0.16f, StrokeLength = 8, EyesTime = 0.2f, EyesOpen = 0.12f;
    /// <summary>
    /// Has to be even, or the hand would end 8 away from its place.
    /// </summary>
    private const int Strokes = 6;

    public static KoalaAnimator Put(Node parent)
    {
        var koala = BreakAnimals.PutAnimal(parent, "koala", 4, -38, new(0xFF, 0xDC, 0xE4), new(0xFB, 0xB0, 0xC2));
        return koala.Add(new KoalaAnimator(BreakAnimals.PutPart(koala, "koala-eye", -16, 28), BreakAnimals.PutPart(koala, "koala-eye", 16, 28),
            BreakAnimals.PutPart(koala, "koala-hand", 20, -10)));
    }

    public override Sequence CreateEmotionTween()
    {
        float place = hand.Offset.X;
        var emotion = new Sequence(this);
        // Odd strokes go 8 to the left and even ones back: -8, 0, -8, 0, -8, 0. At 0.16 s each,
        // the brushing takes 0.96 s.
        for (int i = 1; i <= Strokes; i++) emotion.Append(hand.OffsetXTo(place - i % 2 * StrokeLength, StrokeTime).Ease(Easing.InOutSine));
        foreach (var eye in (ReadOnlySpan<Node>)[leftEye, rightEye])
        {
            emotion.Insert(0, eye.ScaleTo(new Vector2(1, EyesOpen), EyesTime));
            // Starts at 0.96 - 0.2 = 0.76 s, so that the eyes are open again just when the last
            // stroke ends.
            emotion.Insert(Strokes * StrokeTime - EyesTime, eye.ScaleTo(Vector2.One, EyesTime));
        }
        return emotion;
    }
}
