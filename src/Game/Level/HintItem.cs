namespace Twinsight.Game;

/// <summary>Two pulsing white rings around a difference that has not been found yet.</summary>
/// <remarks>Has the same size and units as a <see cref="ClickItem"/>.</remarks>
public sealed class HintItem : Component
{
    private const float MinScaleMain = 0.88f, MinScaleSmall = 0.76f, AnimationTime = 0.6f;
    private static readonly Picture Main = MarkPicture.Hint(80), Small = MarkPicture.Hint(56);

    private readonly Node _circleMain, _circleSmall;

    private HintItem(Node circleMain, Node circleSmall) => (_circleMain, _circleSmall) = (circleMain, circleSmall);

    public static Template Blueprint { get; } = new("Hint marker", node => node.Add(new HintItem(Put(node, Main), Put(node, Small))));

    protected override void OnStart()
    {
        Pulse(_circleMain, MinScaleMain);
        Pulse(_circleSmall, MinScaleSmall);
    }

    private static Node Put(Node marker, Picture picture) => new Node("Ring", marker).Add(new Sprite(picture)).Node;

    private static void Pulse(Node circle, float least) =>
        circle.ScaleTo(new Vector2(least), AnimationTime).Ease(Easing.InOutCubic).Loop(LoopKind.ThereAndBack);
}
