namespace Twinsight.DailyChallenge;

/// <summary>The animation of a new star: the calendar appears in a growing hole around the star, which then jumps up and falls onto its day.</summary>
internal sealed class StarFlight : Component
{
    private const float OpenSeconds = 0.35f, JumpAfter = 0.2f, RiseSeconds = 0.2f, FallSeconds = 0.6f;

    // The hole starts small enough to be hidden behind the star.
    private const float FirstReach = 0.2f, StarPart = 0.86f;

    private readonly Node _star;
    private readonly CircleMask _hole;
    private readonly Particles _trail;

    private StarFlight(Node star, CircleMask hole, Particles trail) => (_star, _hole, _trail) = (star, hole, trail);

    /// <summary>Covers a window with the previous background, and places the star where the previous screen showed it.</summary>
    public static StarFlight Create(Node window, ScreenArea from)
    {
        var node = new Node("Flight", window).Stretch();
        var (middle, size) = (from.MiddleIn(node), from.SizeIn(node).X);
        var cover = new Node("Cover", node).Stretch();
        var hole = cover.Add(new CircleMask { IsHole = true, Middle = middle, CircleRadius = size * FirstReach });
        new Node("Ground", cover).Stretch().Add(ScreenBackground.CreateForTransition());
        var carrier = new Node("Carrier", node);
        var trail = new Node("Trail", carrier)
            .Add(new Particles(ParticleEffects.Trail(Tones.Honey, Tones.HoneyLight, SKColors.White)) { StartsByItself = false });
        var star = FillingStar.Put(carrier, size);
        star.Fill = 1;
        carrier.LocalPosition = middle;
        return node.Add(new StarFlight(carrier, hole, trail));
    }

    /// <param name="find">Returns the node of the day; called when the star starts to jump.</param>
    /// <param name="land">Called when the star has reached its day.</param>
    public IEnumerator<Wait> Fly(Func<Node?> find, Action land)
    {
        yield return Wait.EndOfFrame;
        // Large enough to uncover the farthest corner.
        float all = (Vector2.Abs(_hole.Middle - Node.Rect.Middle) + Node.Size / 2).Length();
        Tween.Value(_hole.CircleRadius, all, OpenSeconds, reach => _hole.CircleRadius = reach, this).Ease(Easing.InQuad);
        yield return Wait.Seconds(JumpAfter);
        if (find() is { } day)
        {
            var place = ScreenArea.Of(day);
            var star = _star.Children[^1];
            _trail.Play();
            // The star jumps only as far as there is room above it.
            float jump = Math.Clamp(Node.Height / 2 - _star.LocalPosition.Y - star.Height / 2, 0, star.Height / 2);
            _star.LocalPositionTo(_star.LocalPosition + new Vector2(0, jump), RiseSeconds).Ease(Easing.OutCubic)
                .OnEnd(() => _star.LocalPositionTo(place.MiddleIn(Node), FallSeconds).Ease(Easing.InSine));
            star.ScaleTo(place.SizeIn(Node).X * StarPart / star.Width, RiseSeconds + FallSeconds).Ease(Easing.InSine);
            star.RotationBy(-360, RiseSeconds + FallSeconds).Ease(Easing.InOutSine);
            yield return Wait.Seconds(RiseSeconds + FallSeconds);
        }
        land();
    }
}
