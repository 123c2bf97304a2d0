namespace Twinsight.Game;

/// <summary>The mark that a tap leaves on a level's picture: a ring around a difference, or a cross that soon fades after a miss.</summary>
/// <remarks>Sized for a world in which 100 pixels of the picture are one unit. Elsewhere, scale the node.</remarks>
public sealed class ClickItem : Component
{
    private const float NormalCircleScale = 1.46f, MaxCircleScale = 1.55f, MaxBackScale = 2.5f, WinCircleScale = 1.2f;
    private const float RightClickAnimationTime = 0.1f, MissClickAnimationTime = 0.075f, MissSeconds = 2;
    private const int MissWigglesCount = 5;
    private const float MissAngle = 10;
    private static readonly SKColor TransparentWhite = SKColors.White.WithAlpha(0);

    // The pixels per unit include the ring's normal scale, so that the ring has its intended size at that scale.
    private static readonly Picture FoundPicture = MarkPicture.Found(100 * NormalCircleScale), WonPicture = MarkPicture.Won(100 * NormalCircleScale);
    private static readonly Picture MissPicture = MarkPicture.Miss(), HaloPicture = MarkPicture.Halo();

    private readonly Sprite _found, _won, _miss, _halo;

    private ClickItem(Sprite found, Sprite won, Sprite miss, Sprite halo) => (_found, _won, _miss, _halo) = (found, won, miss, halo);

    /// <summary>The template of a mark, which is invisible until <see cref="CreateMark"/> is called.</summary>
    public static Template Blueprint { get; } = new("Mark", node => node.Add(new ClickItem(
        Put(node, "Found", FoundPicture, NormalCircleScale), Put(node, "Won", WonPicture, NormalCircleScale),
        halo: Put(node, "Halo", HaloPicture, 1), miss: Put(node, "Miss", MissPicture, 1))));

    /// <param name="state">True for a found difference, false for a miss.</param>
    /// <param name="useAnimation">False for marks that are restored when a level begins.</param>
    public void CreateMark(bool state, bool useAnimation)
    {
        (_found.Node.Active, _miss.Node.Active) = (state, !state);
        if (!useAnimation) return;
        if (state) PlayFound();
        else PlayMiss();
    }

    /// <summary>Fades out the ring, so that the finished picture is shown without it.</summary>
    public void Fade(float seconds) => _found.AlphaTo(0, seconds);

    /// <summary>Flashes the ring in white when the level is won.</summary>
    public void StartWinAnimation(float animationTime)
    {
        _won.Color = TransparentWhite;
        _won.Node.Active = true;
        new Sequence(this)
            .Append(Node.ScaleTo(Node.Scale * WinCircleScale, animationTime / 2))
            .Append(Node.ScaleTo(Node.Scale, animationTime));
        float fade = animationTime * 0.8f, back = animationTime * 0.3f;
        new Sequence(this)
            .Append(_found.ColorTo(TransparentWhite, fade).Ease(Easing.OutCubic)).Join(_won.ColorTo(SKColors.White, fade).Ease(Easing.OutCubic))
            .Append(_won.ColorTo(TransparentWhite, back).Ease(Easing.InCubic)).Join(_found.ColorTo(SKColors.White, back).Ease(Easing.InCubic));
    }

    private static Sprite Put(Node mark, string name, Picture picture, float scale) =>
        new Node(name, mark) { Active = false, Scale = new Vector2(scale) }.Add(new Sprite(picture));

    private void PlayFound()
    {
        // Start at a visible scale, so that the player sees a reaction in the frame of the tap.
        _found.Node.Scale = new Vector2(NormalCircleScale * 0.6f);
        new Sequence(this)
            .Append(_found.Node.ScaleTo(MaxCircleScale, RightClickAnimationTime))
            .Append(_found.Node.ScaleTo(NormalCircleScale, RightClickAnimationTime));
    }

    private void PlayMiss()
    {
        const float wiggle = MissClickAnimationTime, half = wiggle / 2;
        var sign = _miss.Node;
        new Sequence(this)
            .Append(sign.RotationTo(-MissAngle, half).Ease(Easing.InOutCubic))
            .Append(sign.RotationTo(MissAngle, wiggle).Ease(Easing.InOutCubic).Loop(LoopKind.ThereAndBack, MissWigglesCount))
            .Append(sign.RotationTo(0, half).Ease(Easing.InOutCubic))
            .Append(_miss.AlphaTo(0, 1));

        _halo.Color = SKColors.White.WithAlpha(38);
        _halo.Node.Active = true;
        new Sequence(this)
            .Insert(wiggle, _halo.Node.ScaleTo(MaxBackScale, 1.5f * wiggle).Ease(Easing.OutQuint))
            .Insert(wiggle, _halo.AlphaTo(0.3f, 3 * wiggle))
            .Append(_halo.AlphaTo(0, 7 * wiggle));
        Tween.Call(MissSeconds, Node.Destroy, this);
    }
}
