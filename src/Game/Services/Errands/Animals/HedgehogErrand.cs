/*
 * Builds a hat and a hedgehog beside it, then schedules two taps of the wand, a look into the hat,
 * the reward's burst upwards and its landing on the hedgehog. The reward is inactive until the
 * burst and belongs to World, so it moves independently of both. Tap and Look hold the gestures
 * that recur.
 */
namespace Twinsight.Game;

/// <summary>An errand in which a hedgehog conjures the reward out of a hat, but later than planned.</summary>
public sealed class HedgehogErrand : Errand
{
    protected override void CreateScene()
    {
        PutBackground("stage");
        var hat = PutJoint(World, 112, 0, 1.2f);
        PutStanding(hat, "hat-back");
        var wanted = PutReward(World, 112, 40, 72);
        wanted.Active = false;
        var front = PutStanding(hat, "hat");
        // Everything inside is mirrored: the wand at x = -46 appears at -74 + 46 * 1.2 = -19, on
        // the hat's side, and angles turn the other way.
        var hedgehog = PutMirroredJoint(World, -74, 0, 1.2f);
        var body = PutJoint(hedgehog);
        PutStanding(body, "hedgehog");
        ErrandEye left = PutEye(body, -28, 68), right = PutEye(body, 2, 68);
        var wand = Put(body, "hedgehog-wand", -46, 36);
        PutShadow(hedgehog, 150);
        PutShadow(hat, 130);
        PutForeground("stage");

        Tap(0.3, 26, 0.16);
        At(0.72, left.Close);
        At(0.72, right.Close);
        At(0.82, left.Open);
        At(0.82, right.Open);
        Tap(0.94, 44, 0.2);

        // Nothing has happened, so the hedgehog looks into the hat.
        At(1.34, hedgehog.OffsetTo(new Vector2(30, 62), 0.14).Ease(Easing.OutQuad));
        At(1.48, hedgehog.OffsetYTo(44, 0.08).Ease(Easing.InQuad));
        At(1.38, body.RotationTo(34, 0.18).Ease(Easing.OutBack));
        At(1.56, body.PunchRotation(4, 0.3, 12));
        At(1.34, () => wand.Active = false);
        At(1.62, hat.PunchRotation(7, 0.26, 16));
        Sound(1.62, "ErrandDig");

        At(1.84, () => wanted.Active = true);
        At(1.84, wanted.ScaleTo(new Vector2(0.8f, 1.3f), 0.06));
        // The picture ends 290 above the ground, so at 400 the reward is out of sight from 2.1.
        // That lets it change sides unseen at 2.2.
        At(1.84, wanted.OffsetTo(new Vector2(60, 400), 0.26).Ease(Easing.OutSine));
        Squash(1.82, hat, -0.22f, 0.4);
        Sound(1.84, "ErrandPop");
        At(1.84, hedgehog.OffsetTo(new Vector2(-112, 0), 0.2));
        At(1.84, body.RotationTo(-20, 0.12));
        At(2, body.RotationTo(0, 0.16).Ease(Easing.OutBack));
        Look(1.88, new Vector2(0, 4));

        // The hedgehog is still looking up when the reward lands on it from the other side.
        At(2.2, () => wanted.Offset = new Vector2(-152, 400));
        At(2.3, wanted.ScaleTo(1, 0.1));
        // Lands at 2.3 + 0.18 = 2.48, the moment of both squashes and the thud.
        At(2.3, wanted.OffsetYTo(146, 0.18).Ease(Easing.InQuad));
        Squash(2.48, body, 0.16f);
        Squash(2.48, wanted, 0.14f, 0.3);
        At(2.48, wanted.RotationTo(14, 0.08));
        Sound(2.48, "ErrandThud");
        // The x direction is mirrored here as well: -4 looks towards the hat, and 4 towards the
        // reward.
        Look(2.68, new Vector2(-4, 0));
        Look(2.82, new Vector2(4, 3));
        At(2.96, left.Smile);
        At(2.96, right.Smile);
        Give(3, wanted, 30, 184);

        // Swings the wand back and then strikes. Tap(0.3, 26, 0.16) strikes at 0.46 and hits at
        // 0.52, when the hat's front is squashed by 26 / 500 = 0.052. The second tap, with 44,
        // gives 0.088.
        void Tap(double second, float swing, double seconds)
        {
            At(second, wand.RotationTo(-swing, seconds).Ease(Easing.OutSine));
            At(second, body.RotationTo(-swing / 8, seconds));
            At(second + seconds, wand.RotationTo(swing, 0.07).Ease(Easing.InQuad));
            At(second + seconds, body.RotationTo(swing / 6, 0.07));
            Squash(second + seconds + 0.06, front, swing / 500, 0.3);
            Sound(second + seconds + 0.06, "ErrandTap");
            At(second + seconds + 0.2, wand.RotationTo(0, 0.14));
            At(second + seconds + 0.2, body.RotationTo(0, 0.14));
        }

        // Pupil is the whole open eye, so its offset has to include the place given to PutEye.
        // Change both together.
        void Look(double second, Vector2 to)
        {
            At(second, left.Pupil.OffsetTo(new Vector2(-28, 68) + to, 0.06));
            At(second, right.Pupil.OffsetTo(new Vector2(2, 68) + to, 0.06));
        }
    }
}
