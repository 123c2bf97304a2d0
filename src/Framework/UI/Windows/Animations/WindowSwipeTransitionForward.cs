namespace Twinsight.Framework.UI.Animations;

/// <summary>Swipes the new window over the old one. It reports its end in time even if the game stands still.</summary>
public sealed class WindowSwipeTransitionForward(ESwipeAnimationType animationType, float duration) : IWindowTransition
{
    public void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        newWindow.Offset += animationType.Start(oldWindow.Size);
        Slide.To(newWindow, Vector2.Zero, duration, Easing.OutQuart);
        Tween.Call(duration, onComplete).InRealTime();
    }
}
