namespace Twinsight.Framework.UI.Animations;

/// <summary>Swipes the old window away from the new one. It reports its end in time even if the game stands still.</summary>
public sealed class WindowSwipeTransitionBack(ESwipeAnimationType animationType, float duration) : IWindowTransition
{
    public void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        oldWindow.ToFront();
        var slide = Slide.To(oldWindow, -animationType.Start(oldWindow.Size), duration, Easing.OutQuart);
        Tween.Call(duration, () =>
        {
            onComplete();
            slide.Stop();
            Slide.Reset(oldWindow);
        }).InRealTime();
    }
}
