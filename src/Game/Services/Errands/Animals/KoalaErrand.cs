/*
 * Builds a chain of body, neck, top and reward, so that each turn of the head carries the reward
 * along, then schedules waking, searching, finding and falling asleep again. The top joint turns
 * against the neck or later than it, which makes the reward wobble. Look and Turn do the
 * searching, and Snore adds the rising sleep icons.
 */
namespace Twinsight.Game;

/// <summary>An errand in which a koala searches for the reward that is on its head.</summary>
public sealed class KoalaErrand : Errand
{
    protected override void CreateScene()
    {
        PutBackground("room");
        var koala = PutJoint(World, -40, -16, 1.24f);
        PutStanding(koala, "koala");
        var neck = PutJoint(koala, 0, 66);
        PutStanding(neck, "koala-head");
        ErrandEye left = PutEye(neck, -25, 39), right = PutEye(neck, 25, 39);
        // A new ErrandEye starts open, so both are closed before the animation begins.
        left.Close();
        right.Close();
        var top = PutJoint(neck, 0, 78);
        var wanted = PutReward(top, 0, 34, 76);
        PutForeground("room");
        for (int i = 0; i < 2; i++) Snore(0.05 + 0.3 * i, 0.7f + 0.3f * i);

        // These two rotations cancel out, so the reward sits upright on the tilted head.
        neck.Rotation = -9;
        top.Rotation = 9;
        At(0, koala.ScaleTo(new Vector2(1.26f, 1.28f), 0.45).Ease(Easing.InOutSine));
        // ScaleTo takes an absolute value, so this has to repeat the scale given to PutJoint.
        At(0.45, koala.ScaleTo(1.24f, 0.3).Ease(Easing.InOutSine));

        // The koala opens one eye, then the other.
        At(0.7, left.Open);
        At(0.9, right.Open);
        At(0.9, neck.RotationTo(0, 0.14).Ease(Easing.OutBack));
        At(0.94, top.RotationTo(-8, 0.14));
        At(1.08, top.RotationTo(0, 0.1));
        Squash(0.9, neck, -0.06f, 0.3);
        Sound(0.9, "ErrandPop");

        // The koala looks left and right. The reward on its head follows with a delay.
        Look(1.16, -1, 0.2);
        Look(1.56, 1, 0.24);
        At(1.98, neck.RotationTo(0, 0.12));
        At(2.02, top.RotationTo(0, 0.14).Ease(Easing.OutBack));
        Turn(1.98, new Vector2(0, 0), 0.1);
        Squash(2, koala, -0.05f, 0.24);

        // The koala looks up and notices the reward.
        Turn(2.3, new Vector2(0, 6), 0.1);
        foreach (var eye in new[] { left, right }) At(2.3, eye.Pupil.ScaleTo(1.35f, 0.1).Ease(Easing.OutBack));
        Squash(2.34, neck, 0.07f, 0.3);
        // The neck rests at 66. It ducks to 58 and jerks up to 70, and Give takes the reward at
        // 2.72, as if it were tossed.
        At(2.62, neck.OffsetYTo(58, 0.08));
        At(2.7, neck.OffsetYTo(70, 0.1));
        Give(2.72, wanted, -40, 232);

        // The koala falls asleep again.
        At(2.95, left.Smile);
        At(2.95, right.Smile);
        At(3.2, neck.RotationTo(-12, 0.4).Ease(Easing.InOutSine));
        // After Smile this only turns the lid from 180 back to 0; the eyes don't open in between.
        At(3.25, left.Close);
        At(3.25, right.Close);

        // The eyes lead. The head then turns by 13 and the top by 20 the other way, so the reward
        // leans 7 against the turn, and settling at 8 leaves 5 with it. The settling lasts for
        // rest: 1.16 + 0.2 + 0.2 = 1.56, when the second look starts.
        void Look(double second, float side, double rest)
        {
            Turn(second, new Vector2(5 * side, 0), 0.08);
            At(second + 0.05, neck.RotationTo(-13 * side, 0.14).Ease(Easing.OutBack));
            At(second + 0.05, neck.OffsetXTo(10 * side, 0.14));
            At(second + 0.08, top.RotationTo(20 * side, 0.12));
            At(second + 0.2, top.RotationTo(8 * side, rest).Ease(Easing.OutBack));
        }

        // The target is relative to the eyes' resting places, which repeat the values given to
        // PutEye.
        void Turn(double second, Vector2 to, double seconds)
        {
            At(second, left.Pupil.OffsetTo(new Vector2(-25, 39) + to, seconds));
            At(second, right.Pupil.OffsetTo(new Vector2(25, 39) + to, seconds));
        }

        // The icon is created at once; only its rise and fading wait for the given second. A size
        // of 0.7 gives 18.2 units, and 1 gives 26.
        void Snore(double second, float size)
        {
            var letter = PutIcon(koala, "sleep", 62, 120, 26 * size).In(Tone.White);
            At(second, letter.Node.OffsetTo(new Vector2(104, 182), 0.7).Ease(Easing.OutSine));
            At(second, letter.AlphaTo(0, 0.7).Ease(Easing.InQuad));
        }
    }
}
