/*
 * Builds a penguin and, separate from it, a parcel made of a folded parachute and the reward, then
 * schedules the flight, the crash and the parcel's glide. The parcel isn't a child of the penguin:
 * it gets a similar flight path and goes its own way from 1.8. Lift moves both wings and Turn both
 * eyes, so that each pair stays together.
 */
namespace Twinsight.Game;

/// <summary>An errand in which a penguin flies in and crashes, while the reward has a parachute.</summary>
public sealed class PenguinErrand : Errand
{
    /// <summary>
    /// Where the flight ends. The parcel stops 50 lower, so it seems to hang from the penguin.
    /// </summary>
    private static readonly Vector2 High = new(-20, 96);

    protected override void CreateScene()
    {
        PutBackground("snow");
        var penguin = PutJoint(World, -380, 60, 0.92f);
        Put(penguin, "penguin-scarf", -26, 92).Scale = new Vector2(-1, 1);
        Node left = PutMirroredJoint(penguin, -28, 96), right = PutJoint(penguin, 28, 96);
        foreach (var wing in new[] { left, right }) Put(wing, "penguin-wing");
        var body = PutJoint(penguin);
        PutStanding(body, "penguin");
        ErrandEye one = PutEye(body, -13, 127), other = PutEye(body, 13, 127);
        var propeller = PutStanding(body, "propeller", 0, 160);
        var parcel = PutJoint(World, -380, 20);
        var silk = PutStanding(parcel, "parachute", 0, 30);
        // The parachute starts folded. Its pivot is at the lower edge, so it opens upwards from
        // the reward.
        silk.Scale = new Vector2(0.3f, 0.12f);
        var wanted = PutReward(parcel, 0, 0, 76);
        PutShadow(penguin, 130, y: 2);
        PutShadow(parcel, 70, y: 2);
        PutForeground("snow");

        // The penguin flies in, flapping hard.
        At(0.05, penguin.OffsetTo(High, 1.05).Ease(Easing.OutSine));
        At(0.1, parcel.OffsetTo(High + new Vector2(0, -50), 1.05).Ease(Easing.OutSine));
        At(0, parcel.RotationTo(-16, 0.1));
        At(1, parcel.RotationTo(10, 0.2));
        At(1.2, parcel.RotationTo(0, 0.16));
        // Eight beats that alternate in direction. The last ends at 0.05 + 0.945 + 0.13 = 1.125,
        // about when the penguin arrives at 1.1.
        for (int i = 0; i < 8; i++) Lift(0.05 + 0.135 * i, i % 2 == 0 ? 30 : -26, 0.13);
        // Flipping the width between 1 and -1 looks like spinning. The number of flips has to be
        // even, or the propeller would stop mirrored; 18 of them end at 1.08.
        for (int i = 0; i < 18; i++) At(0.06 * i, propeller.ScaleTo(new Vector2(i % 2 == 0 ? -1 : 1, 1), 0.06).Ease(Easing.Linear));
        Sound(0.05, "ErrandHum");

        // The propeller has stopped. The penguin looks up, then at the player, and falls.
        At(1.12, propeller.PunchRotation(14, 0.3, 10));
        Turn(1.24, new Vector2(0, 4), 0.08);
        Lift(1.24, -50, 0.2);
        Turn(1.5, default, 0.06);
        Blink(1.62, one, other);

        At(1.8, penguin.OffsetXTo(-96, 0.2).Ease(Easing.Linear));
        At(1.8, penguin.OffsetYTo(0, 0.2).Ease(Easing.InQuad));
        At(1.8, body.ScaleTo(new Vector2(0.82f, 1.2f), 0.16));
        Lift(1.8, 66, 0.1);
        Sound(1.8, "ErrandFall");
        // The fall ends at 2. The body, stretched until then, is flattened within 0.05 and springs
        // back.
        At(2, body.ScaleTo(new Vector2(1.34f, 0.62f), 0.05));
        At(2.05, body.ScaleTo(1, 0.3).Ease(Easing.OutBackBy(3)));
        Lift(2, -10, 0.1);
        Spray(2, "snow", -96, 8, count: 8, wide: 130, high: 70);
        Sound(2, "ErrandThud");
        // This shakes what stands on the ground but not the scenery, which is outside World.
        At(2, World.PunchOffset(new Vector2(0, -9), 0.3, 14));
        At(2, one.Close);
        At(2, other.Close);

        At(1.8, parcel.OffsetTo(new Vector2(40, 116), 0.24));
        At(1.94, silk.ScaleTo(0.95f, 0.2).Ease(Easing.OutBackBy(2.4f)));
        Sound(1.94, "ErrandPop");
        // Ends at 2.92 with the reward's centre at 54 and its lower edge at about 16, so Give
        // takes it just above the ground.
        At(2.06, parcel.OffsetTo(new Vector2(70, 54), 0.86).Ease(Easing.InOutSine));
        At(2.06, parcel.RotationTo(9, 0.4).Ease(Easing.InOutSine));
        At(2.46, parcel.RotationTo(-7, 0.4).Ease(Easing.InOutSine));
        At(2.34, one.Open);
        At(2.34, other.Open);
        Turn(2.42, new Vector2(4, 2), 0.08);
        At(2.42, body.RotationTo(-5, 0.14));
        // The penguin looks from the parachute to the player.
        Turn(2.74, default, 0.06);
        At(2.74, body.RotationTo(0, 0.1));
        Lift(2.8, 24, 0.12);
        Blink(2.84, one, other);
        Give(2.98, wanted, 76, 172);
        // Give has taken the reward out of the parcel, so the empty parachute sinks alone.
        At(3, silk.OffsetYTo(-40, 0.5).Ease(Easing.InSine));
        At(3, silk.ScaleTo(new Vector2(1.1f, 0.3f), 0.5));
        At(3.06, one.Smile);
        At(3.06, other.Smile);
        Lift(3.06, 44, 0.2);

        // The wings need opposite angles to move symmetrically.
        void Lift(double second, float angle, double seconds)
        {
            At(second, left.RotationTo(-angle, seconds));
            At(second, right.RotationTo(angle, seconds));
        }

        // The target is relative to the places given to PutEye, which are repeated here, so
        // default makes the eyes look straight ahead again.
        void Turn(double second, Vector2 to, double seconds)
        {
            At(second, one.Pupil.OffsetTo(new Vector2(-13, 127) + to, seconds));
            At(second, other.Pupil.OffsetTo(new Vector2(13, 127) + to, seconds));
        }
    }
}
