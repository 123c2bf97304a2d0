namespace Twinsight.Framework.UI.Animations;

/// <summary>A component on a window of which only a part slides, and which darkens while another one slides over it.</summary>
public interface IAnimatedTransitionWindow
{
    Node GetContent();

    void PlayContentBlackoutFade(QuorTransitionType type, float duration, Func<float, float> curve);

    void DisableBlackout();
}
