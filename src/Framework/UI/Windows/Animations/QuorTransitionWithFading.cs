namespace Twinsight.Framework.UI.Animations;

/// <summary>The same slide, while the window that stays underneath darkens or brightens.</summary>
public sealed class QuorTransitionWithFading(QuorTransitionType type, QuorTransitionDirection direction) : QuorTransition(type, direction)
{
    public override void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        base.Transition(oldWindow, newWindow, onComplete);
        var below = Type == QuorTransitionType.Forward ? oldWindow : newWindow;
        below.Get<IAnimatedTransitionWindow>()?.PlayContentBlackoutFade(Type, AnimationDuration, AnimationUtils.Ease);
    }
}
