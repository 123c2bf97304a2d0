namespace Twinsight.Framework.UI.Animations;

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
