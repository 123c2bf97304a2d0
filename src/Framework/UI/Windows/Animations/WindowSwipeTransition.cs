namespace Twinsight.Framework.UI.Animations;

/// <summary>A transition that swipes the new window over the old one. Its end is reported on time even if the game is paused.</summary>
public sealed class WindowSwipeTransitionForward(ESwipeAnimationType animationType, float duration) : IWindowTransition
{
    public void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        newWindow.Offset += animationType.Start(oldWindow.Size);
        Slide.To(newWindow, Vector2.Zero, duration, Easing.OutQuart);
        Tween.Call(duration, onComplete).InRealTime();
    }
}

/// <summary>A transition that swipes the old window away. Its end is reported on time even if the game is paused.</summary>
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

/// <summary>The direction of a swipe. "Down" starts at the bottom of the screen, "DownUp" at the top.</summary>
public enum ESwipeAnimationType { FromLeftToRight, FromRightToLeft, Down, DownUp }

/// <summary>Start positions for swiped windows.</summary>
internal static class SwipeStartPositions
{
    /// <summary>Returns the offset at which a new window starts. A closing window moves to the opposite side.</summary>
    public static Vector2 Start(this ESwipeAnimationType type, Vector2 size) => type switch
    {
        ESwipeAnimationType.FromLeftToRight => new Vector2(-size.X, 0),
        ESwipeAnimationType.FromRightToLeft => new Vector2(size.X, 0),
        ESwipeAnimationType.Down => new Vector2(0, -size.Y),
        ESwipeAnimationType.DownUp => new Vector2(0, size.Y),
        _ => Vector2.Zero,
    };
}

/// <summary>Slides windows. The tween continues to its end even if the window is destroyed, because other code waits for the end.</summary>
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

/// <summary>Easing curves for moving windows.</summary>
public static class AnimationUtils
{
    /// <summary>The curve that is called "ease" in CSS.</summary>
    internal static readonly Func<float, float> Ease = CreateCurve(0.25f, 0.1f, 0.25f, 1);

    /// <summary>Creates a cubic Bézier curve from (0, 0) to (1, 1) with two control points.</summary>
    public static Func<float, float> CreateCurve(float x1, float y1, float x2, float y2) => Easing.Curve(x1, y1, x2, y2);
}
