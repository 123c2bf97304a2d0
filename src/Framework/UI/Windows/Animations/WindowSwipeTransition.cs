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

/// <summary>The way that a window is swiped. Down comes from below, DownUp from above.</summary>
public enum ESwipeAnimationType { FromLeftToRight, FromRightToLeft, Down, DownUp }

/// <summary>Where swiped windows come from.</summary>
internal static class SwipeWays
{
    /// <summary>Where a window that is swiped in comes from; one that is swiped out goes to the opposite side.</summary>
    public static Vector2 Start(this ESwipeAnimationType type, Vector2 size) => type switch
    {
        ESwipeAnimationType.FromLeftToRight => new Vector2(-size.X, 0),
        ESwipeAnimationType.FromRightToLeft => new Vector2(size.X, 0),
        ESwipeAnimationType.Down => new Vector2(0, -size.Y),
        ESwipeAnimationType.DownUp => new Vector2(0, size.Y),
        _ => Vector2.Zero,
    };
}

/// <summary>Moves windows. A slide takes its time and ends also when its window is destroyed on the way: others wait for that end.</summary>
internal static class Slide
{
    public static Tween To(Node window, Vector2 place, double seconds, Func<float, float> ease)
    {
        var from = window.Offset;
        return Tween.Value(0, 1, seconds, part =>
        {
            if (window.IsAlive()) window.Offset = Vector2.Lerp(from, place, part);
        }).Ease(ease);
    }

    public static void Reset(Node window)
    {
        if (window.IsAlive()) window.Offset = Vector2.Zero;
    }
}

/// <summary>The curves on which windows move.</summary>
public static class AnimationUtils
{
    /// <summary>The curve that style sheets call "ease".</summary>
    internal static readonly Func<float, float> Ease = CreateCurve(0.25f, 0.1f, 0.25f, 1);

    /// <summary>The cubic Bézier curve from (0, 0) to (1, 1) with two control points.</summary>
    public static Func<float, float> CreateCurve(float x1, float y1, float x2, float y2) => Easing.Curve(x1, y1, x2, y2);
}
