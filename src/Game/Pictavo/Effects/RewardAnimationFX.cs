namespace Twinsight.Game.Pictavo;

/// <summary>Animates a part of a picture, usually when the picture is finished: fades, moves, turns or flickers it, or changes its drawing.</summary>
/// <param name="frames">The drawings to show one after the other.</param>
public sealed class RewardAnimationFX(BundleEffect effect, IReadOnlyList<Picture> frames) : Component
{
    private const float DarkestFlicker = 0.5f, FastestFlicker = 0.2f, SlowestFlicker = 0.4f;

    private Sprite? _sprite;
    private Vector2 _scale;
    private float _alpha;

    /// <summary>Starts the animation when the picture is finished, unless it has been running from the start.</summary>
    public void OnReward()
    {
        if (!effect.atStart) Play();
    }

    protected override void OnCreate()
    {
        _sprite = Node.Get<Sprite>();
        (_scale, _alpha) = (Node.Scale, (_sprite?.Color.Alpha ?? 255) / 255f);
        if (effect.scale) Node.Scale = Vector2.Zero;
        if (effect.fade) _sprite?.Color = _sprite.Color.WithAlpha(0);
    }

    protected override void OnStart()
    {
        if (effect.atStart) Play();
    }

    private void Play()
    {
        if (effect.gone)
        {
            _sprite?.Enabled = false;
            return;
        }
        if (effect.scale) Node.ScaleTo(_scale, effect.showSeconds);
        if (effect.fade) _sprite?.AlphaTo(_alpha, effect.showSeconds).OnEnd(Flicker);
        else Flicker();
        var way = new Vector2(effect.moveX, effect.moveY);
        // Falling things accelerate, all others start and stop smoothly.
        if (way != Vector2.Zero)
            ApplyTiming(
                Node.OffsetBy(way, effect.seconds), LoopKind.ThereAndBack, !effect.loop && -way.Y > MathF.Abs(way.X) ? Easing.InQuad : Easing.InOutSine);
        // A full turn repeats in the same direction, like a wheel; a smaller one swings back and forth.
        bool isWheel = MathF.Abs(effect.turn) >= 360;
        if (effect.turn != 0) ApplyTiming(Node.RotationBy(effect.turn, effect.seconds), isWheel ? LoopKind.Restart : LoopKind.ThereAndBack,
            isWheel ? Easing.Linear : Easing.InOutSine);
        if (frames.Count > 0 && _sprite != null) Run(effect.smooth ? FadeFrames(_sprite) : ShowFrames(_sprite));
    }

    private Tween ApplyTiming(Tween tween, LoopKind kind, Func<float, float> ease)
    {
        tween.Ease(ease).After(effect.delay);
        return effect.loop ? tween.Loop(kind) : tween;
    }

    private void Flicker()
    {
        if (!effect.flicker || _sprite is not { } sprite) return;
        var random = App.Current.Random;
        float alpha = _alpha * float.Lerp(DarkestFlicker, 1, random.NextSingle());
        sprite.AlphaTo(alpha, float.Lerp(FastestFlicker, SlowestFlicker, random.NextSingle())).OnEnd(Flicker);
    }

    private IEnumerator<Wait> ShowFrames(Sprite sprite)
    {
        for (int i = 0; ; i = (i + 1) % frames.Count)
        {
            sprite.Picture = frames[i];
            yield return Wait.Seconds(effect.secondsPerFrame);
        }
    }

    /// <summary>Fades from one drawing to the next, with two sprites that take turns.</summary>
    private IEnumerator<Wait> FadeFrames(Sprite last)
    {
        if (effect.fade) yield return Wait.Seconds(effect.showSeconds);
        var next = new Node("Double", Node).Add(new Sprite(frames[0]) { Color = last.Color.WithAlpha(0), Material = last.Material, OnlyInside = last.OnlyInside });
        next.Node.LocalPosition = Vector2.Zero;
        for (int i = 0; ; i = (i + 1) % frames.Count)
        {
            next.Picture = frames[i];
            next.AlphaTo(_alpha, effect.secondsPerFrame).Ease(Easing.OutSine);
            last.AlphaTo(0, effect.secondsPerFrame).Ease(Easing.InSine);
            yield return Wait.Seconds(effect.secondsPerFrame);
            (last, next) = (next, last);
        }
    }
}
