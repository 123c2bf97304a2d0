namespace Twinsight.Framework.UI.Animations;

/// <summary>Names the part of a window that slides, and the dark layer over it.</summary>
public sealed class TransitionWindowBehaviour(Node contentRect, Graphic contentBlackout) : Component, IAnimatedTransitionWindow
{
    public Node GetContent() => contentRect;

    public void PlayContentBlackoutFade(QuorTransitionType type, float duration, Func<float, float> curve) =>
        Blackout.Fade(contentBlackout, type, duration, curve);

    public void DisableBlackout() => contentBlackout.Node.Active = false;
}
