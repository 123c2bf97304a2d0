namespace Twinsight.Framework.UI.Animations;

/// <summary>The curves on which windows move.</summary>
public static class AnimationUtils
{
    /// <summary>The curve that style sheets call "ease".</summary>
    internal static readonly Func<float, float> Ease = CreateCurve(0.25f, 0.1f, 0.25f, 1);

    /// <summary>The cubic Bézier curve from (0, 0) to (1, 1) with two control points.</summary>
    public static Func<float, float> CreateCurve(float x1, float y1, float x2, float y2) => Easing.Curve(x1, y1, x2, y2);
}
