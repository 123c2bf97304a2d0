/*
 * Builds a turtle with the reward on its shell, then schedules two slow steps, a dash without the
 * reward and the return to fetch it. The reward is a child of World, so it can stay behind, but a
 * move they make together has to be scheduled for both. Around the dashes, Hide draws in the head
 * and feet and Show brings them out again.
 */
namespace Twinsight.Game;

/// <summary>An errand in which a slow turtle suddenly runs off and forgets the reward.</summary>
public sealed class TurtleErrand : Errand
{
    /// <summary>
    /// The height of the reward's centre on the shell. On the ground the centre is at 42, half its
    /// size of 84.
    /// </summary>
    private const float Top = 122;

    protected override void CreateScene()
    {
        PutBackground("dunes");
        var wanted = PutReward(World, -206, Top, 84);
        var turtle = PutJoint(World, -200, 0, 1.15f);
        Node back = Put(turtle, "turtle-foot", -36, 12), front = Put(turtle, "turtle-foot", 26, 12);
        var head = PutJoint(turtle, 52, 44);
        Put(head, "turtle-head");
        var glasses = Put(head, "turtle-glasses", 28, 46);
        var shell = PutJoint(turtle);
        PutStanding(shell, "turtle-shell");
        // The reward was added before the turtle and would otherwise be drawn behind it.
        wanted.ToFront();
        PutShadow(turtle, 190, 8);
        PutForeground("dunes");

        // The turtle takes two slow steps.
        for (int i = 0; i < 2; i++)
        {
            double second = 0.1 + 0.36 * i;
            At(second, front.RotationTo(24, 0.16));
            At(second + 0.16, turtle.OffsetXTo(-192 + 8 * i, 0.16));
            // Keeps the reward at the distance of 6 it has at the start: -198 with the turtle at
            // -192, then -190 with -184.
            At(second + 0.16, wanted.OffsetXTo(-198 + 8 * i, 0.16));
            At(second + 0.16, front.RotationTo(0, 0.16));
            At(second + 0.1, back.RotationTo(-20, 0.1));
            At(second + 0.22, back.RotationTo(0, 0.1));
            At(second + 0.1, head.RotationTo(-5, 0.12));
            At(second + 0.24, head.RotationTo(0, 0.12));
            Sound(second + 0.2, "ErrandStep");
        }
        // The turtle looks at the player over its glasses.
        At(0.84, glasses.OffsetTo(new Vector2(30, 34), 0.1));
        At(0.84, head.RotationTo(6, 0.1));

        Hide(1.12);
        // The turtle draws back until 1.42, just before it dashes off at 1.44.
        At(1.22, turtle.OffsetXTo(-212, 0.2));
        At(1.22, shell.ScaleTo(new Vector2(0.86f, 1.14f), 0.2));
        Rush(1.44, 134, 0.16);

        // The turtle has left, and the reward falls a moment later.
        At(1.86, wanted.OffsetYTo(42, 0.2).Ease(Easing.InQuad));
        Squash(2.06, wanted, 0.2f);
        Sound(2.06, "ErrandThud");
        Show(1.72);
        At(2.02, head.RotationTo(30, 0.12));
        At(2.02, head.OffsetTo(new Vector2(40, 50), 0.12));
        At(2.08, glasses.OffsetYTo(66, 0.08).Ease(Easing.OutBack));
        Hide(2.28);
        Rush(2.38, -190, 0.14);
        // The turtle is back at 2.38 + 0.14 = 2.52. Lifting the reward takes until 2.6, before
        // both leave at 2.62.
        At(2.52, wanted.OffsetTo(new Vector2(-186, Top), 0.08));
        Rush(2.62, 0, 0.14);
        At(2.62, wanted.OffsetXTo(-6, 0.14));
        Squash(2.76, wanted, -0.14f);
        // Show doesn't set the rotation, so the head is straightened here, while it is hidden.
        At(2.44, head.RotationTo(0, 0.1));
        Show(2.84);
        At(2.94, glasses.OffsetTo(new Vector2(28, 64), 0.1).Ease(Easing.OutBack));
        Give(3.04, wanted, -10, 204);

        // The shell is added after the head and feet and so drawn over them, which lets the
        // shrunken head disappear behind it.
        void Hide(double second)
        {
            At(second, head.OffsetTo(new Vector2(12, 26), 0.08));
            At(second, head.ScaleTo(0.3f, 0.08));
            At(second, front.OffsetYTo(24, 0.08));
            At(second, back.OffsetYTo(24, 0.08));
            Squash(second + 0.06, shell, 0.08f, 0.16);
        }

        // Undoes Hide with absolute values, which have to match the places where the head and feet
        // were created.
        void Show(double second)
        {
            At(second, head.OffsetTo(new Vector2(52, 44), 0.16).Ease(Easing.OutBackBy(2.4f)));
            At(second, head.ScaleTo(1, 0.12));
            At(second, front.OffsetYTo(12, 0.08));
            At(second, back.OffsetYTo(12, 0.08));
            Sound(second, "ErrandPop");
        }

        // The shell is longest after half the time and normal again after one and a half times,
        // when the squash starts. Rush(1.44, 134, 0.16) gives 1.52 and 1.68.
        void Rush(double second, float x, double seconds)
        {
            At(second, turtle.OffsetXTo(x, seconds).Ease(Easing.InOutQuad));
            At(second, shell.ScaleTo(new Vector2(1.5f, 0.8f), seconds / 2));
            At(second + seconds / 2, shell.ScaleTo(1, seconds));
            Squash(second + seconds * 1.5, shell, -0.1f, 0.24);
            Sound(second, "ErrandWhoosh");
        }
    }
}
