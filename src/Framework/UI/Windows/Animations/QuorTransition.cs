namespace Twinsight.Framework.UI.Animations;

/// <summary>A transition that slides the new window over the old one, or slides the old window away.</summary>
public class QuorTransition(QuorTransitionType type, QuorTransitionDirection direction) : IWindowTransition
{
    protected const float AnimationDuration = 0.3f;

    protected QuorTransitionType Type => type;

    public virtual void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        Node old = GetMovingNode(oldWindow), next = GetMovingNode(newWindow);
        switch (type)
        {
            case QuorTransitionType.Forward:
                next.Offset = -GetDistance(old.Size);
                newWindow.Get<PopupFrame>()?.FadeBackground(0, 1, AnimationDuration);
                Slide.To(next, Vector2.Zero, AnimationDuration, AnimationUtils.Ease).InRealTime().OnEnd(onComplete);
                break;
            case QuorTransitionType.Back:
                oldWindow.ToFront();
                oldWindow.Get<PopupFrame>()?.FadeBackground(1, 0, AnimationDuration);
                Slide.To(old, GetDistance(old.Size), AnimationDuration, AnimationUtils.Ease).InRealTime().OnEnd(() =>
                {
                    onComplete();
                    Slide.Reset(old);
                });
                break;
            default: throw new InvalidOperationException($"There is no transition {type}.");
        }
    }

    private static Node GetMovingNode(Node window) => window.Get<IAnimatedTransitionWindow>()?.GetContent() ?? window.Get<PopupFrame>()?.SlidingNode ?? window;

    private Vector2 GetDistance(Vector2 size) => direction switch
    {
        QuorTransitionDirection.FromLeftToRight => new Vector2(size.X, 0),
        QuorTransitionDirection.FromRightToLeft => new Vector2(-size.X, 0),
        QuorTransitionDirection.UpToDown => new Vector2(0, -size.Y),
        _ => new Vector2(0, size.Y),
    };
}

/// <summary>The direction in which a window slides.</summary>
public enum QuorTransitionDirection { FromLeftToRight, FromRightToLeft, UpToDown, DownToUp }

/// <summary>Whether a transition opens a new window or goes back to an earlier one.</summary>
public enum QuorTransitionType { Forward, Back }

/// <summary>A window of which only a part slides in transitions, and that can be darkened while another window slides over it.</summary>
public interface IAnimatedTransitionWindow
{
    Node GetContent();

    void PlayContentBlackoutFade(QuorTransitionType type, float duration, Func<float, float> curve);

    void DisableBlackout();
}

/// <summary>A transition without an animation.</summary>
public sealed class EmptyTransition : IWindowTransition
{
    public void Transition(Node oldWindow, Node newWindow, Action onComplete) => onComplete();
}
