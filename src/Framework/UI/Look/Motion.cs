namespace Twinsight.Framework.UI.Look;

/// <summary>The ways in which elements move where a screen has no idea of its own.</summary>
public static class Motion
{
    private const float RiseHeight = 16, RiseSeconds = 0.3f, Apart = 0.06f;
    private const float BreathScale = 1.03f, BreathSeconds = 1.2f;

    /// <summary>Lets the cards of a screen fade in and rise to their places, one shortly after the other.</summary>
    public static void Rise(params ReadOnlySpan<Node> cards)
    {
        for (int i = 0; i < cards.Length; i++)
        {
            var (card, group) = (cards[i], cards[i].Need<Group>());
            group.Alpha = 0;
            card.Offset -= new Vector2(0, RiseHeight);
            group.AlphaTo(1, RiseSeconds).Ease(Easing.OutCubic).After(i * Apart);
            card.OffsetBy(new Vector2(0, RiseHeight), RiseSeconds).Ease(Easing.OutCubic).After(i * Apart);
        }
    }

    /// <summary>Lets a play button that waits for the player grow and shrink a little; stop the tween when it is used.</summary>
    public static Tween Breathe(Node button) => button.ScaleTo(BreathScale, BreathSeconds).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack);
}
