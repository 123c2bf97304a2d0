/*
 * Moves a search icon around a circle by setting its node's offset from the real time added up in
 * each update.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>A circling magnifying glass, as a loading indicator.</summary>
public sealed class MagnifierAnimation : Component
{
    private const float Radius = 24, Speed = 0.45f * MathF.Tau;

    /// <summary>
    /// Counts seconds, not radians; Speed turns them into 0.45 turns per second, about 2.2 seconds
    /// a circle.
    /// </summary>
    private float _angle;

    private MagnifierAnimation() { }

    public static MagnifierAnimation Put(Node parent) => Pictures.Icon(parent, "search", 96, Tone.Coral).Node.Add(new MagnifierAnimation());

    protected override void OnUpdate()
    {
        _angle += App.Current.Clock.RealDelta;
        var (sine, cosine) = MathF.SinCos(_angle * Speed);
        Node.Offset = new Vector2(cosine, sine) * Radius;
    }
}
