/*
 * Builds a whale below the sea, with the spout and the reward behind its body, and a hat floating
 * above, then schedules the surfacing, the held breath and the sneeze. Spout and reward are
 * children of the whale and rise with it. The hat belongs to World so that it can drift and fly
 * off alone, so its moves have to be timed to match the whale's.
 */
namespace Twinsight.Game;

/// <summary>An errand in which a whale blows the reward out of its spout.</summary>
public sealed class WhaleErrand : Errand
{
    /// <summary>
    /// Size scales the body and the hat, but not the spout or the reward. ScaleTo is absolute, so
    /// each stretch of the body has to be multiplied by it.
    /// </summary>
    private const float Size = 0.76f, Deep = -190;

    protected override void CreateScene()
    {
        PutBackground("sea");
        var whale = PutJoint(World, 0, Deep);
        var spout = PutStanding(whale, "spout", 0, 132);
        // A height of 0 hides the spout. Its pivot is at the lower edge, so it grows upwards.
        spout.Scale = new Vector2(0.6f, 0);
        var wanted = PutReward(whale, 0, 150, 76);
        wanted.Active = false;
        var body = PutJoint(whale, 0, 0, Size);
        Node left = PutMirroredJoint(body, -96, 62), right = PutJoint(body, 92, 62);
        foreach (var fin in new[] { left, right }) Put(fin, "whale-fin");
        PutStanding(body, "whale");
        var eye = PutEye(body, -20, 138);
        var hat = PutStanding(World, "whale-hat", 0, -14);
        hat.Scale = new Vector2(Size);
        // At 1.12 times 580 units the sea has about 35 to spare on each side, more than its drift
        // of 26.
        var sea = PutForeground("sea");
        // The sea moves sideways, so it has to be wider than the picture.
        sea.Scale = new Vector2(1.12f, 1);

        // At first only the whale's hat is visible, drifting on the sea.
        At(0, sea.OffsetBy(new Vector2(26, 0), 3.5).Ease(Easing.InOutSine));
        At(0, hat.RotationTo(7, 0.3).Ease(Easing.InOutSine));
        At(0.3, hat.RotationTo(-6, 0.34).Ease(Easing.InOutSine));
        At(0.64, hat.RotationTo(0, 0.2));
        At(0, hat.OffsetYTo(-4, 0.3).Ease(Easing.InOutSine));
        At(0.3, hat.OffsetYTo(-16, 0.34).Ease(Easing.InOutSine));
        Spray(0.66, "drop", 0, 4, count: 4, wide: 130, high: 24);

        At(0.8, hat.OffsetYTo(-24, 0.12));
        At(0.94, whale.OffsetYTo(-32, 0.42).Ease(Easing.OutBackBy(1.1f)));
        // The hat starts 0.02 before the whale and overshoots further, so it seems to be tossed up
        // and to settle on the whale.
        At(0.92, hat.OffsetYTo(106, 0.42).Ease(Easing.OutBackBy(1.9f)));
        Spray(0.98, "drop", 0, 6, count: 12, wide: 330, high: 90);
        Sound(0.94, "ErrandWhoosh");
        At(1, left.RotationTo(24, 0.2));
        At(1, right.RotationTo(-24, 0.2));
        At(1.2, left.RotationTo(0, 0.3).Ease(Easing.OutBack));
        At(1.2, right.RotationTo(0, 0.3).Ease(Easing.OutBack));
        At(1.52, eye.Close);
        At(1.62, eye.Open);

        // The whale has to sneeze and holds its breath.
        At(1.72, eye.Pupil.OffsetYTo(143, 0.08));
        At(1.76, body.ScaleTo(new Vector2(Size * 1.12f, Size * 0.88f), 0.3).Ease(Easing.InOutSine));
        // The body becomes lower, and the hat has to sink with it separately.
        At(1.76, hat.OffsetYTo(90, 0.3).Ease(Easing.InOutSine));
        At(1.96, eye.Close);

        At(2.12, body.ScaleTo(new Vector2(Size * 0.94f, Size * 1.07f), 0.08));
        At(2.2, body.ScaleTo(Size, 0.3).Ease(Easing.OutBack));
        At(2.12, () => wanted.Active = true);
        At(2.12, spout.ScaleTo(new Vector2(0.8f, 0.72f), 0.14).Ease(Easing.OutBackBy(2.6f)));
        At(2.12, wanted.OffsetYTo(238, 0.18).Ease(Easing.OutBackBy(2)));
        Sound(2.12, "ErrandPop");
        // Lands at 2.12 + 0.62 = 2.74, when the drops fly up, at the height where the hat floated
        // at first. The full turn below leaves it upright.
        Throw(2.12, hat, new Vector2(152, -14), 300, 0.62);
        At(2.12, hat.RotationBy(-360, 0.62));
        Spray(2.74, "drop", 152, 2, count: 4, wide: 140, high: 44);
        At(2.24, eye.Open);
        for (int i = 0; i < 3; i++)
        {
            // The first bob starts at 2.32, after the reward's rise has ended at 2.3, and the
            // third ends at 2.91, before Give. The spout is lower when the reward is lower, so it
            // seems to carry it.
            At(2.32 + 0.2 * i, wanted.OffsetYTo(i % 2 == 0 ? 226 : 242, 0.19).Ease(Easing.InOutSine));
            At(2.32 + 0.2 * i, wanted.RotationTo(i % 2 == 0 ? 9 : -9, 0.19).Ease(Easing.InOutSine));
            At(2.32 + 0.2 * i, spout.ScaleTo(new Vector2(0.8f, i % 2 == 0 ? 0.66f : 0.74f), 0.19).Ease(Easing.InOutSine));
        }
        At(2.76, eye.Smile);
        At(2.76, right.RotationTo(22, 0.2).Ease(Easing.OutBack));
        Give(2.94, wanted, 0, 212);
        // The reward has left at 2.94, so the spout can collapse without it.
        At(3.06, spout.ScaleTo(new Vector2(0.6f, 0), 0.2).Ease(Easing.InQuad));
    }
}
