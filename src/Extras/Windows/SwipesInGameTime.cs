namespace Twinsight.Framework.UI;

/// <summary>Slides the new window in over the old one, in game time.</summary>
public sealed class WindowSwipeTransitionForward(ESwipeAnimationType animationType, float duration) : IWindowTransition
{
    public void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        newWindow.Offset = animationType.Start(oldWindow.Size);
        Slide.To(newWindow, Vector2.Zero, duration, Easing.OutQuart).OnEnd(onComplete);
    }
}

/// <summary>Slides the old window out to reveal the new one, in game time.</summary>
public sealed class WindowSwipeTransitionBack(ESwipeAnimationType animationType, float duration) : IWindowTransition
{
    public void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        oldWindow.ToFront();
        Slide.To(oldWindow, -animationType.Start(oldWindow.Size), duration, Easing.OutQuart).OnEnd(() =>
        {
            onComplete();
            Slide.Reset(oldWindow);
        });
    }
}
