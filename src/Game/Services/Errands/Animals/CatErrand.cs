/*
 * Builds a cat on a shelf and schedules its movements at absolute seconds, so nothing plays while
 * CreateScene runs. The local helpers each hold a gesture that can be repeated at other times and
 * strengths. The reward belongs to World and not to the cat, so its moves are timed by hand to
 * meet the paw.
 */
namespace Twinsight.Game;

/// <summary>An errand in which a cat pushes the reward off a shelf.</summary>
public sealed class CatErrand : Errand
{
    /// <summary>
    /// The height of the shelf's surface. The reward is 82 high and its centre is at Board + 40, so
    /// its lower edge is at about this height.
    /// </summary>
    private const float Board = 52;

    protected override void CreateScene()
    {
        PutBackground("wall");
        Put(World, "shelf", -64, Board + 6);
        Put(World, "shadow", -50, Board + 2).Scale = new Vector2(1.1f, 0.7f);
        var cat = PutJoint(World, -56, Board, 1.2f);
        var tail = Put(cat, "cat-tail", -34, 14);
        var wanted = PutReward(World, 70, Board + 40, 82);
        var body = PutJoint(cat);
        PutStanding(body, "cat");
        var paw = PutJoint(cat, 26, 26);
        Put(paw, "cat-paw");
        var foot = PutStanding(cat, "cat-foot", 16);
        paw.Active = false;
        paw.Scale = new Vector2(0.4f, 1);
        var head = PutJoint(body, 0, 54);
        PutStanding(head, "cat-head");
        ErrandEye left = PutCatEye(-16), right = PutCatEye(16);
        PutForeground("wall");

        At(0, tail.RotationTo(12, 0.5).Ease(Easing.InOutSine));
        At(0.5, tail.RotationTo(-8, 0.5).Ease(Easing.InOutSine));
        Look(0.3, 5);
        At(0.34, head.RotationTo(-6, 0.16));

        // Paw and foot swap together, or the cat would show both. They swap back at 2.54, when the
        // paw has shrunk again.
        At(0.66, () => (paw.Active, foot.Active) = (true, false));
        // The cat pushes the reward a little, looks innocent, and does it again.
        Push(0.66, 0.94f, 86);
        Innocent(0.86);
        Push(1.3, 1.12f, 106);
        Innocent(1.5);
        At(1.56, tail.RotationTo(14, 0.4).Ease(Easing.InOutSine));
        At(1.7, left.Close);
        At(1.7, right.Close);
        At(1.82, left.Open);
        At(1.82, right.Open);

        // The reward hangs over the edge. The cat tips it off without looking.
        At(2.06, wanted.RotationTo(-10, 0.12));
        At(2.18, wanted.RotationTo(-4, 0.12));
        At(2.34, paw.ScaleTo(new Vector2(1.26f, 1), 0.06));
        At(2.38, wanted.RotationTo(-70, 0.2).Ease(Easing.InQuad));
        At(2.38, wanted.OffsetXTo(164, 0.2).Ease(Easing.Linear));
        // The picture ends 80 below the ground, so at -150 the reward is out of sight by 2.7,
        // before Give moves it to the layer that doesn't clip.
        At(2.44, wanted.OffsetYTo(-150, 0.26).Ease(Easing.InQuad));
        Sound(2.4, "ErrandFall");
        At(2.44, paw.ScaleTo(new Vector2(0.4f, 1), 0.1));
        At(2.54, () => (paw.Active, foot.Active) = (false, true));
        Look(2.56, 5);
        At(2.56, head.RotationTo(-12, 0.12));
        At(2.56, head.OffsetXTo(10, 0.12));

        // The falling reward is caught and given to the player.
        Give(2.86, wanted, 96, 176);
        At(2.9, head.RotationTo(4, 0.2).Ease(Easing.OutBack));
        At(2.9, head.OffsetXTo(0, 0.2));
        At(3, left.Smile);
        At(3, right.Smile);
        At(2.9, tail.RotationTo(-16, 0.5).Ease(Easing.InOutSine));

        // The pupil has to be added second, because Look moves Children[1]. The lid is outside the
        // open joint, which Close hides.
        ErrandEye PutCatEye(float x)
        {
            var open = PutJoint(head, x, 34);
            Put(open, "cat-eye");
            Put(open, "cat-pupil");
            return new ErrandEye(open, Put(head, "lid", x, 34));
        }

        void Look(double second, float x)
        {
            foreach (var eye in new[] { left, right }) At(second, eye.Pupil.Children[1].OffsetXTo(x, 0.07));
        }

        // The paw starts at the given second and the reward 0.08 later, as if it had been touched.
        // The paw isn't drawn back afterwards, so the next push needs a larger reach and a larger
        // target.
        void Push(double second, float reach, float to)
        {
            Look(second - 0.08, 5);
            At(second, paw.ScaleTo(new Vector2(reach, 1), 0.12).Ease(Easing.InOutSine));
            At(second + 0.08, wanted.OffsetXTo(to, 0.1).Ease(Easing.OutQuad));
            At(second + 0.08, wanted.PunchRotation(-6, 0.3, 8));
            Sound(second + 0.08, "ErrandTap");
        }

        // Takes 0.44 in all: started at 0.86, it ends at 1.3, when the second push begins.
        void Innocent(double second)
        {
            Look(second, 0);
            At(second, head.RotationTo(3, 0.1).Ease(Easing.OutBack));
            At(second + 0.3, head.RotationTo(-5, 0.14));
        }
    }
}
