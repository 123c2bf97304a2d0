/*
 * Builds a fox with the reward on a joint of its own, then schedules a walk, two staggers, the
 * setting down and the step aside. The load is first a child of the fox, so it is carried along,
 * and moves to World when it is put down. All times after the walk count from Stop or Down.
 */
namespace Twinsight.Game;

/// <summary>An errand in which a fox carries a reward that is much too big.</summary>
public sealed class FoxErrand : Errand
{
    private const int Steps = 6;
    /// <summary>
    /// With 6 steps the walk ends at 0.05 + 1.08 = 1.13, and the load is lowered from 1.87. Another
    /// number of steps shifts everything after the walk.
    /// </summary>
    private const double StepSeconds = 0.18, Stop = 0.05 + Steps * StepSeconds, Down = Stop + 0.74;

    protected override void CreateScene()
    {
        PutBackground("path");
        var fox = PutJoint(World, -360);
        var tail = Put(fox, "fox-tail", 18, 40);
        // The right leg is inside a mirrored joint, so the same angle turns it the opposite way
        // and the legs alternate.
        Node left = Put(fox, "fox-leg", -15, 31), right = Put(PutMirroredJoint(fox, 15, 31), "fox-leg");
        var body = PutJoint(fox, 0, 12);
        PutStanding(body, "fox-body");
        var head = PutJoint(body, 0, 98);
        PutStanding(head, "fox-head", 0, -4);
        ErrandEye one = PutEye(head, -21, 42), other = PutEye(head, 21, 42);
        // The reward is 212 high and centred 106 above this joint, so the load tilts around its
        // lower edge.
        var load = PutJoint(fox, 0, 34);
        var wanted = PutReward(load, 0, 106, 212);
        Node leftHand = Put(load, "fox-hand", -50, 66), rightHand = Put(load, "fox-hand", 50, 66);
        PutShadow(fox, 130);
        PutForeground("path");

        // The fox hurries in. The reward sways slightly later than the fox.
        At(0.05, fox.OffsetXTo(0, Steps * StepSeconds).Ease(Easing.Linear));
        for (int i = 0; i < Steps; i++)
        {
            double second = 0.05 + i * StepSeconds;
            float side = i % 2 == 0 ? 1 : -1;
            At(second, fox.OffsetYTo(9, StepSeconds / 2));
            At(second + StepSeconds / 2, fox.OffsetYTo(0, StepSeconds / 2).Ease(Easing.InQuad));
            At(second, left.RotationTo(26 * side, StepSeconds));
            At(second, right.RotationTo(26 * side, StepSeconds));
            At(second, tail.RotationTo(8 * side, StepSeconds));
            At(second + 0.06, load.RotationTo(5 * side, StepSeconds));
            if (i % 2 == 0) Sound(second + StepSeconds, "ErrandStep");
        }
        At(Stop, left.RotationTo(0, 0.1));
        At(Stop, right.RotationTo(0, 0.1));

        // The fox has stopped, but the reward keeps swaying.
        Sway(Stop + 0.08, -22, 30, left);
        Sway(Stop + 0.36, 17, -20, right);
        At(Stop + 0.62, load.RotationTo(0, 0.12));
        At(Stop + 0.62, fox.OffsetXTo(0, 0.12));
        // Without this the load would follow the fox when it steps aside. The offset now counts
        // from the ground, where -6 sets it down.
        At(Down - 0.01, () => load.MoveTo(World));
        At(Down, load.OffsetYTo(-6, 0.08).Ease(Easing.InQuad));
        Squash(Down + 0.08, load, 0.1f, 0.4);
        Sound(Down + 0.08, "ErrandThud");
        // The hands belong to the load, so they would stay on it when the fox leaves.
        At(Down + 0.08, () => (leftHand.Active, rightHand.Active) = (false, false));

        // The fox looks out from behind the reward and then steps beside it.
        At(Down + 0.22, fox.OffsetXTo(62, 0.16).Ease(Easing.OutBack));
        At(Down + 0.22, body.RotationTo(-12, 0.16));
        Blink(Down + 0.48, one, other);
        At(Down + 0.66, fox.OffsetXTo(116, 0.18).Ease(Easing.OutBack));
        At(Down + 0.66, body.RotationTo(0, 0.18).Ease(Easing.OutBack));
        At(Down + 0.7, tail.PunchRotation(18, 0.9, 7));
        At(Down + 0.86, head.RotationTo(7, 0.14).Ease(Easing.OutBack));
        At(Down + 0.86, one.Smile);
        // The reward is already 212 wide, so the default size of 150 would shrink it on its way to
        // the player.
        Give(Down + 1, wanted, -56, 148, 206);

        // The load tilts first and the fox follows 0.04 later. Its leg swings out by 1.3 times the
        // way, so 30 gives 39, and then returns to 0.
        void Sway(double second, float lean, float way, Node leg)
        {
            At(second, load.RotationTo(lean, 0.26).Ease(Easing.InOutSine));
            At(second + 0.04, fox.OffsetXTo(way, 0.22));
            At(second + 0.04, leg.RotationTo(way * 1.3f, 0.14));
            At(second + 0.2, leg.RotationTo(0, 0.1));
        }
    }
}
