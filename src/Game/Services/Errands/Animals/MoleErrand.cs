/*
 * Builds a mole below the ground and a mound that travels to its hole, then schedules two
 * appearances, first with a boot and then with the reward. Both start as children of the mole, so
 * Pop lifts whichever is active. The foreground hides the mole while it is down, which is when the
 * reward is switched on.
 */
namespace Twinsight.Game;

/// <summary>An errand in which a mole digs for the reward and finds a boot first.</summary>
public sealed class MoleErrand : Errand
{
    /// <summary>
    /// The mole's hidden position in the hole's units. The reward's upper edge is then at 124 + 33
    /// - 175 = -18, below the ground.
    /// </summary>
    private const float Deep = -175;

    protected override void CreateScene()
    {
        PutBackground("field");
        var hole = PutJoint(World, 20, -6, 1.45f);
        var mole = PutJoint(hole, 0, Deep);
        var boot = Put(mole, "boot", 0, 122);
        var wanted = PutReward(mole, 0, 124, 66);
        wanted.Active = false;
        Node left = PutMirroredJoint(mole, -27, 26), right = PutJoint(mole, 27, 26);
        foreach (var arm in new[] { left, right }) Put(arm, "mole-arm");
        var body = PutJoint(mole);
        Put(body, "mole", 0, 28);
        var glasses = Put(body, "mole-glasses", 0, 70);
        // The mound is added after the hole, so it is drawn over it. Its last move has to end at
        // the hole's own position, (20, -6).
        var heap = PutJoint(World, -250, -30);
        PutStanding(heap, "mound");
        PutForeground("field");

        // The mole moves in under the grass in three pushes, then pauses before coming up.
        At(0.1, heap.OffsetTo(new Vector2(-170, -8), 0.22).Ease(Easing.OutCubic));
        At(0.36, heap.OffsetXTo(-80, 0.2).Ease(Easing.OutCubic));
        At(0.62, heap.OffsetTo(new Vector2(20, -6), 0.24).Ease(Easing.OutBack));
        for (int i = 0; i < 3; i++)
        {
            // The rounds start at 0.1, 0.36 and 0.62, like the moves above. Each squash lasts
            // 0.25, so it is over before the next one.
            Squash(0.1 + 0.26 * i, heap, -0.14f, 0.25);
            Spray(0.16 + 0.26 * i, "crumb", -190 + 95 * i, 12, count: 3, wide: 36, high: 44);
        }
        Sound(0.1, "ErrandDig");
        Squash(0.92, heap, 0.14f, 0.2);

        Pop(1.05);
        At(1.4, glasses.OffsetYTo(76, 0.08));
        At(1.4, body.RotationTo(-5, 0.12));
        // The mole looks at the boot and throws it away.
        At(1.66, body.RotationTo(4, 0.1));
        At(1.66, glasses.OffsetYTo(67, 0.1));
        // The target of Throw counts from World, and the boot must not sink with the mole at 1.92.
        At(1.8, () => boot.MoveTo(World));
        Throw(1.8, boot, new Vector2(330, 20), 290, 0.5);
        At(1.8, boot.RotationBy(-520, 0.5));
        At(1.8, right.PunchRotation(-40, 0.3, 8));
        Sound(1.8, "ErrandWhoosh");
        At(1.92, mole.OffsetYTo(Deep, 0.14).Ease(Easing.InQuad));
        // The mole reaches Deep at 1.92 + 0.14 = 2.06, so the reward is switched on out of sight.
        At(2.06, () => (boot.Active, wanted.Active) = (false, true));
        Squash(2.08, heap, -0.16f, 0.26);
        Spray(2.1, "crumb", 20, 20, count: 4);

        Pop(2.36);
        At(2.66, glasses.OffsetYTo(88, 0.1).Ease(Easing.OutBack));
        Give(2.92, wanted, 20, 214);
        // The mole holds up the reward.
        At(2.96, left.RotationTo(-16, 0.2).Ease(Easing.OutBack));
        At(2.96, right.RotationTo(16, 0.2).Ease(Easing.OutBack));

        // The stretch applies to the body alone, so the arms and the thing being carried keep
        // their shape.
        void Pop(double second)
        {
            At(second, mole.OffsetYTo(0, 0.26).Ease(Easing.OutBackBy(1.5f)));
            Squash(second, body, -0.16f, 0.5);
            Squash(second, heap, 0.18f, 0.4);
            Spray(second, "crumb", 20, 24, count: 8, wide: 110, high: 100);
            Sound(second, "ErrandPop");
        }
    }
}
