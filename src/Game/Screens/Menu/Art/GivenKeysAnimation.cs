namespace Twinsight.Game;

/// <summary>Shows the keys that the player gets at the start, with rays and sparkling stars.</summary>
internal sealed class GivenKeysAnimation : Component
{
    private const float StartDelay = 0.25f, AppearSeconds = 0.5f, PulseSeconds = 0.8f;

    // The stars stop pulsing after a while, so that the window no longer has to be redrawn.
    private const int Pulses = 10;

    private static readonly (Vector2 Place, float Size)[] Stars = [(new(-132, 52), 40), (new(-104, -60), 28), (new(118, 66), 30), (new(136, -42), 44)];

    private readonly Node _keys;
    private readonly Node[] _stars;
    private bool _hasAnimationStarted;

    private GivenKeysAnimation(Node stage, int keys)
    {
        Rays.Put(stage, 124);
        _stars = Array.ConvertAll(Stars, star => Pictures.Icon(stage, "star-on", star.Size).Node);
        _keys = CountMedal.Put(stage, "key-gold", 150, keys, 0);
        foreach (var node in (Node[])[_keys, .. _stars]) node.GetOrAdd<Group>().Alpha = 0;
    }

    /// <returns>The action that starts the animation; it has no effect after the first call.</returns>
    public static Action Put(Node stage, int keys) => stage.Add(new GivenKeysAnimation(stage, keys)).Start;

    private void Start()
    {
        if (_hasAnimationStarted) return;
        _hasAnimationStarted = true;
        _keys.Scale = new Vector2(0.4f);
        _keys.GetOrAdd<Group>().AlphaTo(1, AppearSeconds).After(StartDelay);
        _keys.ScaleTo(1, AppearSeconds).Ease(Easing.OutBack).After(StartDelay);
        for (int i = 0; i < _stars.Length; i++)
        {
            var star = _stars[i];
            star.GetOrAdd<Group>().AlphaTo(1, AppearSeconds).After(StartDelay);
            star.OffsetTo(Stars[i].Place, AppearSeconds).Ease(Easing.OutCubic).After(StartDelay)
                .OnEnd(() => star.ScaleTo(0.7f, PulseSeconds).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack, Pulses));
            star.RotationTo(i % 2 == 0 ? 14 : -14, PulseSeconds * 1.3).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack, Pulses);
        }
    }
}
